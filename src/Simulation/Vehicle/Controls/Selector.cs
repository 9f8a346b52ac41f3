namespace Roadmirth.Simulation;

/// Forward or back: what an automatic gearbox reads from a driver's feet while the truck stands.
sealed class Selector
{
    const float stands = .4f; // m/s
    // Seconds: whoever steps on the brake at a red light doesn't wish to go back. Who shunts changes his direction often, and quickly.
    const float meant = 1, again = .3f, shunts = 15, asks = .25f;
    const float waits = 3; // seconds: whoever stands and waits looks ahead again
    const float shaken = 2; // seconds after running into something
    float pressed, still, sinceBack = shunts, bumped;
    bool wasBack, isMeant;

    /// 1 forward, −1 backward.
    public int Direction { get; private set; } = 1;

    /// The key to go back is held on: in a moment the truck will.
    public bool AsksBack => isMeant && Direction > 0 && pressed > asks;

    public void Advance(float ahead, float back, float speed, float seconds)
    {
        const float touched = .1f;
        sinceBack = Direction < 0 ? 0 : sinceBack + seconds;
        bumped -= seconds;
        bool isBack = back > touched, isAhead = ahead > touched;
        if (Math.Abs(speed) >= stands) isMeant = false;
        else
        {
            // a new press is needed: who only stops the truck shall not roll back into whoever waits behind
            if (!isBack || isAhead) isMeant = false;
            else if (!wasBack || bumped > 0) (isMeant, bumped, pressed) = (true, 0, 0);
            pressed += seconds;
            still = isBack || isAhead ? 0 : still + seconds;
            if (isMeant && pressed > (sinceBack < shunts ? again : meant)) Direction = -1;
            else if (isAhead && !isBack || still > waits) Direction = 1;
        }
        wasBack = isBack;
    }

    /// He has run into something ahead. Who holds the brake on wishes to get off it: he needn't let go first.
    public void Bump() => bumped = shaken;

    public void Reset(int direction) => (sinceBack, bumped, wasBack, isMeant, Direction) = (shunts, 0, false, false, direction);
}
