namespace Roadmirth.Simulation;

/// A box seen from above, with the height of the road under it: roads cross on bridges.
public readonly record struct Footprint(Vector2 Centre, float Heading, float HalfLength, float HalfWidth, float Height)
{
    public Vector2 Forward => Bearing.Forward(Heading);
    public Vector2 Right => Bearing.Right(Heading);

    public bool Touches(in Footprint other)
    {
        if (MathF.Abs(other.Height - Height) > LaneGraph.Storey) return false;
        var away = other.Centre - Centre;
        float reach = HalfLength + other.HalfLength + 1;
        if (away.LengthSquared() > reach * reach) return false;
        Vector2 forward = Forward, right = Right, itsForward = other.Forward, itsRight = other.Right;
        float along = MathF.Abs(Vector2.Dot(forward, itsForward)), across = MathF.Abs(Vector2.Dot(forward, itsRight));
        return MathF.Abs(Vector2.Dot(away, forward)) < HalfLength + other.HalfLength * along + other.HalfWidth * across
            && MathF.Abs(Vector2.Dot(away, right)) < HalfWidth + other.HalfLength * across + other.HalfWidth * along
            && MathF.Abs(Vector2.Dot(away, itsForward)) < other.HalfLength + HalfLength * along + HalfWidth * across
            && MathF.Abs(Vector2.Dot(away, itsRight)) < other.HalfWidth + HalfLength * across + HalfWidth * along;
    }

    /// Distance of a point, 0 inside. Another storey is far away.
    public float Distance(Vector2 point, float height)
    {
        if (MathF.Abs(height - Height) > LaneGraph.Storey) return float.MaxValue;
        var away = point - Centre;
        float along = MathF.Max(0, MathF.Abs(Vector2.Dot(away, Forward)) - HalfLength);
        float across = MathF.Max(0, MathF.Abs(Vector2.Dot(away, Right)) - HalfWidth);
        return MathF.Sqrt(along * along + across * across);
    }
}
