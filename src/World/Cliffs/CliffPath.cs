/*
 * Turns the points of a cliff into a line of segments that can be sampled anywhere. The
 * constructor copies positions, heights, depths and scree widths, and only then works out the
 * sides at the points, because those already need positions and gap flags. Builders and guides ask
 * CanGenerateSegment before they sample a segment, and BuildSample derives foot and edge from the
 * path. Values are read once, so points that move need a new path.
 */
using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// One place along a cliff: on its path, at its foot, at its edge.
public readonly record struct CliffSample(Vector3 PathPosition, Vector3 Side, Vector3 CliffBase, Vector3 CliffTop, float Distance, float Height, float Depth, float ScreeWidth);

/// The open line that a cliff follows. It turns evenly at its points.
sealed class CliffPath
{
    readonly float clearance;
    readonly bool isLeft;
    readonly (float Height, float Depth, float Scree, bool IsGap)[] points;
    readonly Vector3[] at, joins;

    public CliffPath(RoadsideCliffGenerator cliff, List<RoadsideCliffPoint> points)
    {
        (clearance, isLeft, at) = (cliff.roadClearance, cliff.cliffSide == RoadsideCliffSide.Left, [.. points.Select(point => point.Thing.WorldPosition)]);
        this.points = [.. points.Select(point => (cliff.GetPointHeight(point), cliff.GetPointDepth(point), cliff.GetPointScreeWidth(point), point.SkipCliffToNextPoint))];
        HasAnyScreeWidth = cliff.screeWidth > 0 || points.Exists(static point => point is { OverrideScreeWidth: true, ScreeWidth: > 0 });
        joins = [.. at.Select((_, i) => GetPointJoinSide(i))];
        Starts = new float[at.Length];
        // Segments of 4, 6 and 5 metres give 0, 4, 10 and 15: one entry for each point, the last
        // being the whole length.
        for (int k = 1; k < at.Length; k++) Starts[k] = Starts[k - 1] + GetSegmentLength(k - 1);
    }

    public int Segments => at.Length - 1;
    /// Metres along the path at which each segment begins, gaps included.
    public float[] Starts { get; }
    public bool HasAnyScreeWidth { get; }

    public float GetSegmentLength(int k) => Vector3.Distance(at[k], at[k + 1]);
    /// <summary>
    /// A gap belongs to the point where it begins, so the flag of the last point has no effect.
    /// </summary>
    public bool CanGenerateSegment(int k) => k >= 0 && k < Segments && !points[k].IsGap && GetSegmentLength(k) >= Generator.MinimumPointDistance;

    static Vector3 FlattenDirection(Vector3 d) => d.X * d.X + d.Z * d.Z < .0001f ? Vector3.UnitZ : XZDirection(d);

    Vector3 GetSideDirection(Vector3 tangent)
    {
        // A path towards +Z gives (1, 0, 0) here, and the opposite for a cliff on the left.
        var side = new Vector3(tangent.Z, 0, -tangent.X);
        side = side.LengthSquared() < .0001f ? Vector3.UnitX : Vector3.Normalize(side);
        return isLeft ? -side : side;
    }

    bool TryGetSegmentSide(int k, out Vector3 side)
    {
        bool isUsable = CanGenerateSegment(k);
        side = isUsable ? GetSideDirection(FlattenDirection(at[k + 1] - at[k])) : Vector3.UnitX;
        return isUsable;
    }

    /// Half way between the sides of both segments that meet there.
    Vector3 GetPointJoinSide(int i)
    {
        // At an end or beside a gap only one segment counts, so the cliff stands square to it.
        // Sides (1, 0, 0) and (0, 0, 1) give (.71, 0, .71). Opposite sides cancel out; then one
        // segment's own side is taken, as a zero vector can't be normalized.
        var sum = Vector3.Zero;
        foreach (int k in (ReadOnlySpan<int>)[i - 1, i]) if (TryGetSegmentSide(k, out var side)) sum += side;
        if (sum.LengthSquared() > .0001f) return Vector3.Normalize(sum);
        return TryGetSegmentSide(Math.Clamp(i, 0, Math.Max(0, Segments - 1)), out var own) ? own : GetSideDirection(Vector3.UnitZ);
    }

    public CliffSample BuildSample(int k, float t, float distance)
    {
        t = Math.Clamp(t, 0, 1);
        // Segments that meet share the join at their point, so both end in the same foot and edge
        // and leave no crack.
        var side = Vector3.Lerp(joins[k], joins[k + 1], Ease.Smooth(t));
        side = side.LengthSquared() < .0001f ? GetSideDirection(FlattenDirection(at[k + 1] - at[k])) : Vector3.Normalize(side);
        var (a, b) = (points[k], points[k + 1]);
        float height = float.Lerp(a.Height, b.Height, t), depth = float.Lerp(a.Depth, b.Depth, t), scree = float.Lerp(a.Scree, b.Scree, t);
        // With a clearance of .2, scree of 1.25, depth of 1.75 and height of 5, the foot is 1.45 m
        // from the path, and the edge 3.2 m from it and 5 m up.
        Vector3 on = Vector3.Lerp(at[k], at[k + 1], t), foot = on + side * (clearance + scree);
        return new(on, side, foot, foot + side * depth + Vector3.UnitY * height, distance, height, depth, scree);
    }

    /// Evenly along a segment, none farther from the next than the step.
    public CliffSample[] Samples(int k, float step)
    {
        float length = GetSegmentLength(k);
        // Rounds up: 5 m with a step of 2 makes 3 steps of 1.67 m, thus 4 samples with both ends
        // among them.
        int steps = Math.Max(1, (int)MathF.Ceiling(length / step));
        return [.. Enumerable.Range(0, steps + 1).Select(i => i / (float)steps).Select(t => BuildSample(k, t, Starts[k] + length * t))];
    }
}
