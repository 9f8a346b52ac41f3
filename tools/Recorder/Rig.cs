namespace Roadmirth.Recorder;

/// The room that the player's rig takes, in metres right of the truck, above its road and ahead of it.
static class Rig
{
    const float low = .35f, high = 4.3f, back = -20, front = 6, aside = 1.6f;

    /// Its trailer swings out in bends.
    public static bool Holds(Vector3 at) => at is { Y: > low and < high, Z: > back and < front } && MathF.Abs(at.X) < aside + .4f * Math.Max(0, -at.Z);

    public static bool Shades(Vector3 at, Vector3 toSun)
    {
        const int longest = 40;
        for (int i = 1; i <= longest; i++) if (Holds(at + toSun * i)) return true;
        return false;
    }
}
