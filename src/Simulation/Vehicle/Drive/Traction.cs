namespace Roadmirth.Simulation;

/// Takes a truck over grass, mud and humps: gives the driven wheels no more than the ground bears, and locks their
/// differentials while one of them spins. Without it a single wheel in the air would hold the whole rig. An empty truck has
/// its weight in front, a full rig on its trailer, and both would stand on every wet slope: their driven wheels hold as if
/// more of it were on them; on a bank beside the road all of it, so that who came down gets up again.
public sealed class Traction
{
    const float spins = .5f, share = .12f;          // m/s, and of the road's speed: faster than the others
    const float slowest = 9, holds = 1.5f;          // m/s; seconds after the last slip
    const float reserve = .96f;
    const float carries = .6f, mostBite = 1.8f;     // share of the weight
    const float climbs = 1.15f, climbingBite = 5;   // the same on a bank
    const float steepRoad = .08f, bank = .16f;      // metres of rise a metre
    const float crawls = 3, rolls = 6;              // m/s: nobody needs it faster
    const float gravity = 9.81f;
    float sinceSlip = holds;

    public bool IsEnabled { get; set; } = true;
    /// The differentials are locked.
    public bool IsLocked => IsEnabled && sinceSlip < holds;
    /// Newton metres that all driven wheels together can bring to the ground.
    internal float Most { get; private set; } = float.MaxValue;

    internal void Advance(Wheel[] driven, float mass, bool pulls, float speed, float slope, float seconds)
    {
        speed = Math.Abs(speed);
        (float most, bool slips) = (0, false);
        float climb = Math.Clamp((rolls - speed) / (rolls - crawls), 0, 1) * Math.Clamp((Math.Abs(slope) - steepRoad) / (bank - steepRoad), 0, 1);
        float carried = carries + (climbs - carries) * climb, mostNow = mostBite + (climbingBite - mostBite) * climb;
        float bite = IsEnabled && pulls ? Math.Clamp(carried * mass * gravity / Math.Max(1, Load(driven)), 1, mostNow) : 1;
        foreach (var wheel in driven)
        {
            wheel.Bite = bite;
            most += wheel.Tyre.Grip * wheel.Radius;
            slips |= Math.Abs(wheel.AngularSpeed) * wheel.Radius > speed * (1 + share) + spins;
        }
        Most = IsEnabled && most > 0 ? most * reserve : float.MaxValue;
        sinceSlip = slips && speed < slowest ? 0 : Math.Min(holds, sinceSlip + seconds);
    }

    static float Load(Wheel[] wheels)
    {
        float sum = 0;
        foreach (var wheel in wheels) sum += wheel.Load;
        return sum;
    }
}
