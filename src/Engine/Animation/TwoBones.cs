namespace Roadmirth.Engine;

/// An arm or a leg: where its middle joint goes when both ends are given.
public static class TwoBones
{
    /// By the law of cosines. Bend: the side to which elbow or knee points, at right angles to the way from end to end.
    public static Vector3 Joint(Vector3 from, Vector3 way, float distance, Vector3 bend, float upper, float lower)
    {
        float along = (upper * upper + distance * distance - lower * lower) / (2 * distance);
        return from + way * along + bend * MathF.Sqrt(Math.Max(0, upper * upper - along * along));
    }
}
