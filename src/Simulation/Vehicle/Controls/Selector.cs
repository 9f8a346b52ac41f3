namespace Roadmirth.Simulation;

/// Forward or back: what an automatic gearbox reads from a driver's feet while the truck stands.
sealed class Selector
{
    const float stands = .4f, touched = .1f; // m/s; share of a pedal
    const float rests = .3f;                 // seconds: who only wishes to stop has let go by then
    const float waits = 3;                   // seconds: whoever stands and waits looks ahead again
    float standing, idle;

    /// 1 forward, −1 backward.
    public int Direction { get; private set; } = 1;

    public void Advance(float ahead, float back, float speed, float seconds)
    {
        bool isAhead = ahead > touched, isBack = back > touched;
        standing = Math.Abs(speed) < stands ? standing + seconds : 0;
        idle = standing > 0 && !isAhead && !isBack ? idle + seconds : 0;
        if (standing > rests && isAhead != isBack) Direction = isAhead ? 1 : -1;
        else if (idle > waits) Direction = 1;
    }

    public void Reset(int direction) => (standing, idle, Direction) = (0, 0, direction);
}
