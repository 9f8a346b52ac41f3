/*
 * Turns the area's points into the closed outline that the surface, kerb, wall and shoulder are
 * built on. GetOrderedPointComponents drops doubles and sorts, then Plan makes local corners,
 * turns them counter-clockwise, rounds them and carries the removal flags over to the finer
 * outline. Corners, radii and flags run in parallel by index, and flag i belongs to the edge from
 * corner i to the next. BuildRoundedWorldOutline takes the same path for the guides and the
 * groundwork.
 */
using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// From points to a closed outline, counter-clockwise, whose corners are round.
public sealed partial class PavementArea
{
    [Setting(Group = "Points")] public PavementPointOrdering pointOrdering { get; set; }
    [Setting] public bool includeInactivePoints { get; set; } = true;
    [Setting(0, Group = "Corner Roundness")] public float cornerRadius { get; set; }
    [Setting(1, 16)] public int cornerSegments { get; set; } = 5;
    [Setting] public bool roundConvexCornersOnly { get; set; } = true;

    [Setting(Group = "Gizmos")] public bool drawGizmos { get; set; } = true;
    [Setting] public Color outlineColor { get; set; } = new(0xFFAD26);
    [Setting(IsHidden = true)] public Color fillColor { get; set; } = new(0xFFAD26, .12f);

    void IGuided.DrawGuides(GuidePen pen)
    {
        if (!drawGizmos) return;
        var line = BuildRoundedWorldOutline(GetOrderedPointComponents());
        for (int i = 0; i < line.Count; i++) pen.Line(line[i], line[(i + 1) % line.Count], outlineColor);
    }

    /// Of its points as they are, also before anything can be built from them.
    public List<Vector3> BuildRoundedWorldOutline(List<PavementPoint> points) =>
        points.Count < 3 ? [.. points.Select(static point => point.Thing.WorldPosition)] : [.. Plan(points).Outline.Select(Thing.ToWorld)];

    /// The corners in the area's own space, the outline around them, and which of its segments have no kerb and no wall.
    (List<Vector3> Corners, List<Vector3> Outline, bool[] Curbs, bool[] Walls) Plan(List<PavementPoint> points)
    {
        // Corners, radii and flags are taken from the same list in the same order, which is what
        // lets one index serve for them.
        var corners = BuildLocalSurfacePoints([.. points.Select(point => point.Thing.WorldPosition)]);
        var radii = BuildCornerRadii(points);
        bool[] curbs = [.. points.Select(point => point.RemoveCurbToNextPoint)], walls = [.. points.Select(point => point.RemoveWallToNextPoint)];
        // Turns the lists in place, so its result is not needed here. It must come before the
        // rounding, which tells convex from hollow corners by the sign of a cross product.
        EnsureCounterClockwise(corners, radii, curbs, walls);
        var outline = BuildRoundedOutline(corners, radii);
        // Rounding adds segments, so the flags per corner no longer fit by index and are matched
        // by distance.
        return (corners, outline, BuildOutlineSegmentRemovalFlags(outline, corners, curbs), BuildOutlineSegmentRemovalFlags(outline, corners, walls));
    }

    /// <summary>
    /// A point's own radius may be negative here; BuildRoundedOutline raises it to zero.
    /// </summary>
    float[] BuildCornerRadii(List<PavementPoint> points) => [.. points.Select(point => point.OverrideCornerRadius ? point.CornerRadius : CornerRadius)];

    public PavementPoint[] GetPavementPoints() => [.. Own<PavementPoint>(includeInactivePoints)];
    public bool OwnsPoint(PavementPoint point) => IsOwn(point.Thing);

    /// <summary>
    /// A point too close to the last one kept is dropped along with its radius and flags, and so is
    /// a last point that meets the first. "Next point" in the removal flags means next in the order
    /// returned here.
    /// </summary>
    public List<PavementPoint> GetOrderedPointComponents()
    {
        var points = new List<PavementPoint>();
        foreach (var point in Own<PavementPoint>(includeInactivePoints))
            if (points.Count == 0 || !IsSame(points[^1].Thing.WorldPosition, point.Thing.WorldPosition)) points.Add(point);
        if (points.Count > 2 && IsSame(points[^1].Thing.WorldPosition, points[0].Thing.WorldPosition)) points.RemoveAt(points.Count - 1);
        if (pointOrdering != PavementPointOrdering.AroundCenter || points.Count <= 2) return points;
        var centre = points.Aggregate(Vector3.Zero, (sum, point) => sum + point.Thing.WorldPosition) / points.Count;
        // Sorts by angle around the mean position, from -pi to pi. Points at (1,1), (-1,-1),
        // (1,-1), (-1,1) come out as (-1,-1), (1,-1), (1,1), (-1,1). The "is var" only names the
        // difference and is always true.
        return [.. points.OrderBy(point => point.Thing.WorldPosition - centre is var way ? MathF.Atan2(way.Z, way.X) : 0)];
    }

    /// <summary>
    /// Height counts too, so two points above one another are not the same.
    /// </summary>
    static bool IsSame(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < MinimumPointDistance;

    /// Turns a clockwise loop round. Flags stay on their edges.
    public static List<Vector3> EnsureCounterClockwise(List<Vector3> points, float[] radii, params ReadOnlySpan<bool[]> flagLists)
    {
        // An area of zero passes as it is.
        if (SignedAreaXZ(points) >= 0) return points;
        points.Reverse();
        if (radii.Length == points.Count) Array.Reverse(radii);
        // The last flag stays put, because the closing edge remains the last one. Corners A B C D
        // have edges AB BC CD DA; turned to D C B A they are CD BC AB DA, so just the first three
        // swap.
        foreach (var flags in flagLists) if (flags.Length == points.Count) Array.Reverse(flags, 0, flags.Length - 1);
        return points;
    }

    /// <summary>
    /// Corners without a radius, or that cannot be rounded, stay sharp. If fewer than three points
    /// are left, the result is a copy of the corners given.
    /// </summary>
    public List<Vector3> BuildRoundedOutline(List<Vector3> points, IReadOnlyList<float> radii)
    {
        if (points.Count <= 2) return [.. points];
        var outline = new List<Vector3>();
        int n = points.Count;
        for (int i = 0; i < n; i++)
        {
            float radius = i < radii.Count ? Math.Max(0, radii[i]) : 0;
            if (radius <= 0 || !TryAppendRoundedCorner(outline, points[(i + n - 1) % n], points[i], points[(i + 1) % n], radius, Math.Max(1, cornerSegments))) AddPointIfFar(outline, points[i]);
        }
        // The loop closes by index, so a last point on top of the first would make a segment
        // without length.
        if (outline.Count > 1 && IsSame(outline[^1], outline[0])) outline.RemoveAt(outline.Count - 1);
        return outline.Count < 3 ? [.. points] : outline;
    }

    static void AddPointIfFar(List<Vector3> outline, Vector3 point)
    {
        if (outline.Count == 0 || !IsSame(outline[^1], point)) outline.Add(point);
    }

    /// A curve in place of a corner. It never takes more than half of an edge.
    bool TryAppendRoundedCorner(List<Vector3> outline, Vector3 before, Vector3 corner, Vector3 after, float radius, int steps)
    {
        // Each refusal comes before anything is appended, so the caller can add the sharp corner
        // instead.
        if (roundConvexCornersOnly && CrossXZ(before, corner, after) <= Nothing) return false;
        float a = XZDistance(before, corner), b = XZDistance(after, corner);
        if (a <= MinimumPointDistance || b <= MinimumPointDistance) return false;
        // The clamp keeps the angle off 0 and pi, so the tangent below is neither zero nor
        // endless.
        float angle = MathF.Acos(Math.Clamp(XZDot(XZDirection(before - corner, a), XZDirection(after - corner, b)), -.999f, .999f));
        // How far the curve starts from the corner. A right angle with radius 2 gives 2 / tan 45°
        // = 2, but edges of 3 cut that to 1.5, so curves at both ends of an edge cannot overlap.
        float reach = Math.Min(radius / MathF.Tan(angle / 2), Math.Min(a, b) / 2);
        if (reach <= MinimumPointDistance) return false;
        Vector3 start = Vector3.Lerp(corner, before, Math.Clamp(reach / a, 0, 1)), end = Vector3.Lerp(corner, after, Math.Clamp(reach / b, 0, 1));
        // Both ends are included, so 5 steps give up to 6 points. The corner is the control point,
        // which the curve bends towards without reaching.
        for (int k = 0; k <= steps; k++) AddPointIfFar(outline, QuadraticBezier(start, corner, end, k / (float)steps));
        return true;
    }

    /// Each segment takes the flag of the edge that it lies nearest to.
    public static bool[] BuildOutlineSegmentRemovalFlags(IReadOnlyList<Vector3>? outline, IReadOnlyList<Vector3>? sourcePolygon, IReadOnlyList<bool>? sourceEdgeRemovalFlags)
    {
        var flags = new bool[outline?.Count ?? 0];
        int edges = Math.Min(sourcePolygon?.Count ?? 0, sourceEdgeRemovalFlags?.Count ?? 0);
        // With nothing to match against, every segment keeps its kerb or wall.
        if (edges < 2 || flags.Length < 2) return flags;
        for (int i = 0; i < flags.Length; i++)
        {
            // The middle is measured, not an end, since an end on a corner would be equally near
            // to two edges. Equal distances go to the earlier edge.
            var middle = (outline![i] + outline[(i + 1) % flags.Length]) / 2;
            int nearest = 0;
            float least = float.MaxValue;
            for (int j = 0; j < edges; j++)
                if (DistanceToSegmentXZSquared(middle, sourcePolygon![j], sourcePolygon[(j + 1) % sourcePolygon.Count]) is var distance && distance < least) (nearest, least) = (j, distance);
            flags[i] = sourceEdgeRemovalFlags![nearest];
        }
        return flags;
    }

    /// <summary>
    /// No flags, or an index outside them, means not removed.
    /// </summary>
    public static bool IsSegmentRemoved(IReadOnlyList<bool>? flags, int index) => flags != null && index >= 0 && index < flags.Count && flags[index];
}
