namespace Roadmirth.Simulation;

/// Makes of keys what a foot would do. The key to go back brakes, and once the truck stands, drives backwards; the key to
/// go on does the same the other way round.
public sealed class Pedals
{
    const float presses = 2.2f, lifts = 5, brakes = 2.8f, stands = .4f;
    const float backs = 3.6f; // metres a second: nobody hurries with a trailer behind
    const float walks = 2.5f, creeps = .16f; // slower than this, feet off the pedals bring it to a stop
    // Seconds: whoever steps on the brake at a red light doesn't wish to go back. Who shunts changes his direction often, and quickly.
    const float meant = 1, again = .3f, shunts = 15, asks = .25f;
    const float waits = 3; // seconds: whoever stands and waits looks ahead again
    float ahead, back, pressed, still, sinceBack = shunts;
    bool wasBack, isMeant;

    /// The key to go back is held on: in a moment the truck will.
    public bool AsksBack => isMeant && Direction > 0 && pressed > asks;

    /// 1 forward, −1 backward. Only an automatic gearbox follows it.
    public int Direction { get; private set; } = 1;

    /// `ahead` and `back` are 0 to 1: keys, or the triggers of a gamepad.
    public (float Throttle, float Brakes) Advance(float ahead, float back, float speed, bool isAutomatic, float seconds)
    {
        sinceBack = Direction < 0 ? 0 : sinceBack + seconds;
        if (!isAutomatic) Direction = 1;
        else if (Math.Abs(speed) < stands)
        {
            // a new press is needed: who only stops the truck shall not roll back into whoever waits behind
            bool isBack = back > .1f && ahead < .1f;
            if (!isBack) isMeant = false;
            else if (!wasBack) (isMeant, pressed) = (true, 0);
            pressed += seconds;
            if (isMeant && pressed > (sinceBack < shunts ? again : meant)) Direction = -1;
            still = ahead + back < .1f ? still + seconds : 0;
            if (ahead > .1f && back < .1f || still > waits) Direction = 1;
        }
        else isMeant = false;
        wasBack = back > .1f;
        this.ahead = Follow(this.ahead, ahead, Direction > 0 ? presses : brakes, seconds);
        this.back = Follow(this.back, back, Direction > 0 ? brakes : presses, seconds);
        var (drives, slows) = Direction > 0 ? (this.ahead, this.back) : (Math.Min(this.back, Math.Clamp((backs + speed) * 2.5f, 0, 1)), this.ahead);
        bool isFree = ahead + back < .01f;
        return (drives, isAutomatic && isFree && (Direction < 0 || Math.Abs(speed) < walks) ? Math.Max(slows, creeps) : slows);
    }

    static float Follow(float now, float wanted, float pace, float seconds) =>
        now + Math.Clamp(wanted - now, -lifts * seconds, pace * seconds);

    public void Reset(int direction) => (ahead, back, sinceBack, wasBack, isMeant, Direction) = (0, 0, shunts, false, false, direction);
}
