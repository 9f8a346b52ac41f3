namespace Roadmirth.Game.Navigation;

/// A point of the roads in the driving scene. It moves with the world. What it lists can be reached from it; a road for both
/// ways is listed at both ends.
public class RoadNode : Component
{
    public Group<RoadNode> connectedNodes { get; } = new();

    /// All roads of the world, for its root.
    public static IEnumerable<Thing> All()
    {
        var points = RoadPoint.Whole;
        RoadNode[] nodes = [.. points.Select(point => point.Site == null ? new RoadNode() : new RoadAreaNode { areaId = point.Site })];
        for (int i = 0; i < nodes.Length; i++)
        {
            foreach (int next in points[i].Next) nodes[i].connectedNodes.Add(nodes[next]);
            yield return new Thing("Road", nodes[i]) { Position = points[i].Place };
        }
    }
}

/// One that belongs to a job location. A yard has several.
public sealed class RoadAreaNode : RoadNode
{
    public string areaId { get; init; } = "";
}
