namespace Roadmirth.Models;

/// The way of a belt: from an anchor up over one edge of the cargo, across it with a little sag, and down over the other.
public sealed class StrapPath
{
    const float apart = .001f;

    public int CurveResolution { get; init; } = 6;
    public int TopCurveResolution { get; init; } = 18;
    /// How far it lies above what it holds.
    public float Clearance { get; init; } = .03f;
    public float Sag { get; init; } = .05f;
    /// How far from an edge its bend begins and ends.
    public float CornerOffset { get; init; } = .15f;
    /// Tight over both edges, or in one easy curve.
    public bool PassesThroughEdges { get; init; } = true;

    public List<Vector3> GenerateManualStrapPoints(Vector3 left, Vector3 edgeLeft, Vector3 edgeRight, Vector3 right)
    {
        edgeLeft.Y += Clearance;
        edgeRight.Y += Clearance;
        Vector3 a = Turns.Unit(edgeLeft - left) * CornerOffset, b = Turns.Unit(edgeRight - edgeLeft) * CornerOffset, c = Turns.Unit(right - edgeRight) * CornerOffset;
        List<Vector3> points = [left];
        if (PassesThroughEdges)
        {
            AddCurvePoints(points, CreateCurve(edgeLeft - a, edgeLeft, edgeLeft + b, CurveResolution));
            AddCurvePoints(points, CreateCurveThroughMid(edgeLeft + b, (edgeLeft + edgeRight) / 2 - Vector3.UnitY * Sag, edgeRight - b, TopCurveResolution));
            AddCurvePoints(points, CreateCurve(edgeRight - b, edgeRight, edgeRight + c, CurveResolution));
        }
        else AddCurvePoints(points, CreateCubicCurve(edgeLeft - a, edgeLeft, edgeRight, edgeRight + c, CurveResolution + TopCurveResolution));
        points.Add(right);
        return points;
    }

    static void AddCurvePoints(List<Vector3> points, IEnumerable<Vector3> curve)
    {
        foreach (var point in curve) if (Vector3.DistanceSquared(points[^1], point) >= apart * apart) points.Add(point);
    }

    static IEnumerable<float> Steps(int resolution)
    {
        resolution = Math.Max(2, resolution);
        return Enumerable.Range(0, resolution + 1).Select(i => i / (float)resolution);
    }

    static IEnumerable<Vector3> CreateCurve(Vector3 start, Vector3 corner, Vector3 end, int resolution) =>
        Steps(resolution).Select(t => (1 - t) * (1 - t) * start + 2 * t * (1 - t) * corner + t * t * end);

    static IEnumerable<Vector3> CreateCurveThroughMid(Vector3 start, Vector3 mid, Vector3 end, int resolution) => CreateCurve(start, 2 * mid - (start + end) / 2, end, resolution);

    IEnumerable<Vector3> CreateCubicCurve(Vector3 start, Vector3 controlA, Vector3 controlB, Vector3 end, int resolution) => Steps(resolution).Select(t =>
        (1 - t) * (1 - t) * (1 - t) * start + 3 * t * (1 - t) * (1 - t) * controlA + 3 * t * t * (1 - t) * controlB + t * t * t * end - Vector3.UnitY * (MathF.Sin(MathF.PI * t) * Sag));

    /// To one side of a stretch, so that the belt is as wide at its upright ends as on top.
    public static Vector3 SideOf(IReadOnlyList<Vector3> points)
    {
        var across = points[^1] - points[0];
        var side = Turns.Unit(Vector3.Cross(Vector3.UnitY, across));
        return side == Vector3.Zero ? Vector3.UnitZ : side;
    }
}
