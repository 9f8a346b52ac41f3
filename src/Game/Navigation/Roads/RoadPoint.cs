namespace Roadmirth.Game.Navigation;

/// The roads of all regions as one graph of points: the ground for the distance to a job's end, and for routes on the job
/// map. Takes a moment at first: ask on another thread.
public sealed record RoadPoint(Vector3 Place, string? Site, int[] Next)
{
    static readonly Lazy<RoadPoint[]> whole = new(static () => From(WorldRouteGraph.Whole));

    public static IReadOnlyList<RoadPoint> Whole => whole.Value;

    static RoadPoint[] From(WorldRouteGraph roads) =>
        [.. Enumerable.Range(0, roads.NodeCount).Select(i => new RoadPoint(roads.Point(i).Place, roads.Point(i).Site, [.. roads.Edges(i).Select(edge => edge.to)]))];
}
