/*
 * Collects the points of a cliff and settles what each one says, taking its own height, depth or
 * scree width where it overrides them and the cliff's otherwise.
 */
namespace Roadmirth.World;

/// Which points belong to a cliff, and what each says.
public sealed partial class RoadsideCliffGenerator
{
    public RoadsideCliffPoint[] GetRoadsideCliffPoints() => [.. Own<RoadsideCliffPoint>(includeInactivePoints)];
    public bool OwnsPoint(RoadsideCliffPoint point) => IsOwn(point.Thing);

    public List<RoadsideCliffPoint> GetOrderedPointComponents()
    {
        var points = new List<RoadsideCliffPoint>();
        // Measures from the last point kept, not the last one seen: if the minimum were 1, points
        // at 0, .6 and 1.2 would leave 0 and 1.2.
        foreach (var point in Own<RoadsideCliffPoint>(includeInactivePoints))
            if (points.Count == 0 || Vector3.Distance(points[^1].Thing.WorldPosition, point.Thing.WorldPosition) >= MinimumPointDistance) points.Add(point);
        return points;
    }

    /// <summary>
    /// A null point overrides nothing and so gets the cliff's value; the same holds for the two
    /// below.
    /// </summary>
    public float GetPointHeight(RoadsideCliffPoint? point) => point is { OverrideCliffHeight: true } ? point.CliffHeight : cliffHeight;
    public float GetPointDepth(RoadsideCliffPoint? point) => point is { OverrideCliffDepth: true } ? point.CliffDepth : cliffDepth;
    public float GetPointScreeWidth(RoadsideCliffPoint? point) => point is { OverrideScreeWidth: true } ? point.ScreeWidth : screeWidth;
}
