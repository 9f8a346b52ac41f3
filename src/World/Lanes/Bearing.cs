namespace Roadmirth.World;

/// Directions on the plan, where a Vector2 is (x, z). Radians, 0 along z, growing to the right.
public static class Bearing
{
    public static Vector2 Forward(float heading) => new(MathF.Sin(heading), MathF.Cos(heading));
    public static Vector2 Right(float heading) => new(MathF.Cos(heading), -MathF.Sin(heading));
    public static float Of(Vector2 way) => MathF.Atan2(way.X, way.Y);

    /// From one heading to the other; right is positive.
    public static float Turn(float from, float to) => MathF.IEEERemainder(to - from, MathF.Tau);

    public static Vector2 Plan(this Vector3 place) => new(place.X, place.Z);
}
