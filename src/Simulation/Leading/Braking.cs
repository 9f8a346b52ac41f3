namespace Roadmirth.Simulation;

static class Braking
{
    /// Metres a second at which one may still drive so many metres before a place where it has to be no more than `there`.
    public static float Pace(float there, float brakes, float metres) => MathF.Sqrt(MathF.Max(0, there * there + 2 * brakes * metres));

    /// The same for who brakes himself: at the last moment, and then with all that the brakes have.
    public static float Late(float speed, float there, float metres)
    {
        const float hard = 3, creeps = .5f, stands = .1f; // m/s², m/s
        return speed > there - stands && Pace(there, hard, metres) < MathF.Max(speed, creeps) ? RollGuard.AtOnce : float.MaxValue;
    }
}
