using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// Lines beside an outline. All of them have as many points as it, one for each.
static class Outlines
{
    /// Outwards for a counter-clockwise outline; below 0 inwards.
    public static List<Vector3> BuildOffsetOutline(IReadOnlyList<Vector3> outline, float offset)
    {
        int n = outline.Count;
        return [.. Enumerable.Range(0, n).Select(i => BuildOffsetPoint(outline[(i + n - 1) % n], outline[i], outline[(i + 1) % n], offset))];
    }

    /// Where both edges meet when they are moved, but never far from a sharp corner.
    public static Vector3 BuildOffsetPoint(Vector3 before, Vector3 corner, Vector3 after, float offset)
    {
        Vector2 p = ToXZ(before), c = ToXZ(corner), q = ToXZ(after);
        if (!TryNormalize(c - p, out var d1) || !TryNormalize(q - c, out var d2)) return corner;
        Vector2 e1 = GetOutwardNormal(d1), e2 = GetOutwardNormal(d2);
        if (!TryGetLineIntersection(p + e1 * offset, c + e1 * offset, c + e2 * offset, q + e2 * offset, out var m))
            return FromXZ(c + (TryNormalize(e1 + e2, out var both) ? both : e2) * offset, corner.Y);
        float limit = Math.Max(4 * MathF.Abs(offset), MathF.Abs(offset) + .25f), away = Vector2.Distance(c, m);
        return FromXZ(away > limit ? c + (m - c) / away * limit : m, corner.Y);
    }

    public static List<Vector3> BuildCenterOutline(IReadOnlyList<Vector3> inner, IReadOnlyList<Vector3> outer) => [.. inner.Zip(outer, static (a, b) => (a + b) / 2)];

    public static float[] BuildPathDistances(IReadOnlyList<Vector3> points, out float perimeter)
    {
        var distances = new float[points.Count];
        for (int i = 1; i < distances.Length; i++) distances[i] = distances[i - 1] + XZDistance(points[i - 1], points[i]);
        perimeter = distances[^1] + XZDistance(points[^1], points[0]);
        return distances;
    }

    /// Towards what lies outside a segment.
    public static Vector3 GetSegmentOutwardNormal(Vector3 start, Vector3 end)
    {
        float length = XZDistance(start, end);
        return length <= Nothing ? Vector3.UnitZ : XZDirection(end - start, length) is var d ? new(d.Z, 0, -d.X) : default;
    }
}

/// An outline with the way along it, for whatever repeats there.
sealed class MeasuredOutline
{
    readonly float[] distances;
    public readonly IReadOnlyList<Vector3> Points;
    public readonly float Perimeter;

    public MeasuredOutline(IReadOnlyList<Vector3> points) => (Points, distances) = (points, Outlines.BuildPathDistances(points, out Perimeter));

    public float GetNextDistance(int index) => index == distances.Length - 1 ? Perimeter : distances[index + 1];
    public float GetSegmentDistance(int index, float t) => distances[index] + Math.Clamp(t, 0, 1) * (GetNextDistance(index) - distances[index]);
    public Vector3 At(int index, float t) => Vector3.Lerp(Points[index], Points[(index + 1) % Points.Count], Math.Clamp(t, 0, 1));
    public float Length(int index) => XZDistance(Points[index], Points[(index + 1) % Points.Count]);
}
