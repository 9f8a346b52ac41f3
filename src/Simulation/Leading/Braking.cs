namespace Roadmirth.Simulation;

static class Braking
{
    /// Metres a second at which one may still drive so many metres before a place where it has to be no more than `there`.
    public static float Pace(float there, float brakes, float metres) => MathF.Sqrt(MathF.Max(0, there * there + 2 * brakes * metres));
}
