using System.Threading;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// The roads of all regions as one network: what each region's map knows of its own roads, joined where they meet at the
/// borders. Places are on the plan, as the world root sees them. Never changes once it is built.
public sealed partial class WorldRouteGraph
{
    public readonly record struct Edge(int to, float length);
    /// The road points of one map, and the square that its picture shows.
    public sealed record PointSet(IReadOnlyList<MapPoint> Points, Vector2 Corner, float Metres);

    /// Nearer than this, points of two maps are the same place on the road.
    const float JoinDistance = 15;

    static readonly Lazy<WorldRouteGraph> whole = new(static () => Build([.. WorldMap.Pages.Select(page => new PointSet(page.Points, page.Corner, page.Metres))], keepPointsOutsideTheirImage: true));
    /// Takes a moment at first: ask on another thread.
    public static WorldRouteGraph Whole => whole.Value;

    readonly List<MapPoint> points = [];
    readonly List<Vector2> position = [];
    readonly List<int> owner = [];
    readonly List<List<Edge>> edges = [];

    WorldRouteGraph() => network = new(FindComponents, LazyThreadSafetyMode.ExecutionAndPublication);

    public int NodeCount => position.Count;
    /// Taken from the points' own connections.
    public int LinkCount { get; private set; }
    public int OneWayLinkCount { get; private set; }
    /// Pairs of points that join two maps.
    public int JoinCount { get; private set; }
    public int OutsideImageCount { get; private set; }

    public Vector2 NodePosition(int node) => position[node];
    public int NodeOwner(int node) => owner[node];
    public int OutDegree(int node) => edges[node].Count;
    public IReadOnlyList<Edge> Edges(int node) => edges[node];
    public MapPoint Point(int node) => points[node];

    /// A map without a place in the world is left out. Points at a border lie on the rim of their picture: without them no two
    /// regions join.
    public static WorldRouteGraph Build(IReadOnlyList<PointSet?> pointSets, bool keepPointsOutsideTheirImage)
    {
        var graph = new WorldRouteGraph();
        for (int i = 0; i < pointSets.Count; i++) if (pointSets[i] is { } map) graph.Take(map, i, keepPointsOutsideTheirImage);
        graph.Link();
        graph.Join();
        return graph;
    }

    void Take(PointSet map, int index, bool keepsAll)
    {
        foreach (var point in map.Points)
        {
            var place = point.Place.Plan() - map.Corner;
            if (place.X < 0 || place.Y < 0 || place.X >= map.Metres || place.Y >= map.Metres)
            {
                OutsideImageCount++;
                if (!keepsAll) continue;
            }
            points.Add(point);
            position.Add(point.Place.Plan());
            owner.Add(index);
            edges.Add(new(3));
        }
    }

    void Link()
    {
        var numbers = new Dictionary<MapPoint, int>(points.Count);
        for (int i = 0; i < points.Count; i++) numbers[points[i]] = i;
        for (int i = 0; i < points.Count; i++)
            foreach (var next in points[i].Connected)
                if (numbers.TryGetValue(next, out int to) && to != i) { Connect(i, to); LinkCount++; }
        for (int i = 0; i < edges.Count; i++)
            foreach (var edge in edges[i]) if (!edges[edge.to].Exists(back => back.to == i)) OneWayLinkCount++;
    }

    void Connect(int from, int to) => edges[from].Add(new(to, Vector2.Distance(position[from], position[to])));

    void Join()
    {
        static (int, int) Cell(Vector2 place) => ((int)MathF.Floor(place.X / JoinDistance), (int)MathF.Floor(place.Y / JoinDistance));
        var grid = new Dictionary<(int X, int Y), List<int>>();
        for (int i = 0; i < position.Count; i++)
        {
            if (!grid.TryGetValue(Cell(position[i]), out var cell)) grid[Cell(position[i])] = cell = [];
            cell.Add(i);
        }
        for (int i = 0; i < position.Count; i++)
        {
            var (x, y) = Cell(position[i]);
            for (int dx = -1; dx <= 1; dx++)
                for (int dy = -1; dy <= 1; dy++)
                {
                    if (!grid.TryGetValue((x + dx, y + dy), out var cell)) continue;
                    foreach (int other in cell)
                    {
                        if (other <= i || owner[other] == owner[i] || Vector2.DistanceSquared(position[i], position[other]) >= JoinDistance * JoinDistance) continue;
                        Connect(i, other);
                        Connect(other, i);
                        JoinCount++;
                    }
                }
        }
    }
}
