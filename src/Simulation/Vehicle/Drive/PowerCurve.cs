namespace Roadmirth.Simulation;

/// The share of an engine's full power over the share of its limiter's speed.
public sealed class PowerCurve(params Vector2[] points)
{
    readonly Vector2[] points = [.. points.OrderBy(point => point.X)];

    public float At(float share)
    {
        if (points.Length == 0) return 0;
        if (share <= points[0].X) return points[0].X > 0 ? points[0].Y * Math.Max(0, share) / points[0].X : points[0].Y;
        for (int i = 1; i < points.Length; i++)
            if (share <= points[i].X)
                return float.Lerp(points[i - 1].Y, points[i].Y, (share - points[i - 1].X) / (points[i].X - points[i - 1].X));
        return 0;
    }
}
