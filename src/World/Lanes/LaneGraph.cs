namespace Roadmirth.World;

/// A place on a lane.
public readonly record struct LanePlace(int Link, float Along);

/// All lanes of a region, in the region's own frame. Traffic drives on one, the navigator searches another.
public sealed class LaneGraph
{
    /// Roads cross on bridges: what differs more in height doesn't meet.
    public const float Storey = 3.5f;
    const float cell = 40;

    /// Sorted by whoever asks first: all games and their background work share the roads.
    readonly Lazy<Dictionary<(int, int), List<(int Link, int Point)>>> grid;

    public LaneGraph() => grid = new(Sort);

    public required Link[] Links { get; init; }
    public required ConflictArea[] Areas { get; init; }
    /// What is wrong or odd in the region's roads, for whoever draws them.
    public required IReadOnlyList<string> Remarks { get; init; }

    public ConflictArea? Area(string name)
    {
        foreach (var area in Areas) if (area.Name == name) return area;
        return null;
    }

    /// The nearest lane point that leads roughly in a direction. A zero direction takes any; so does an unknown height. With a
    /// yard's lane only that counts.
    public bool Nearest(Vector2 place, Vector2 forward, out LanePlace found, bool trafficOnly = false, float height = float.NaN, float reach = 80, string? yard = null)
    {
        found = new(-1, 0);
        float best = reach * reach;
        var (x, z) = Cell(place);
        int span = (int)MathF.Ceiling(reach / cell);
        for (int i = x - span; i <= x + span; i++)
            for (int k = z - span; k <= z + span; k++)
            {
                if (!grid.Value.TryGetValue((i, k), out var here)) continue;
                foreach (var (id, point) in here)
                {
                    var link = Links[id];
                    float distance = Vector2.DistanceSquared(link.Points[point], place);
                    // Who drives himself is on the neighbour's road there.
                    if (distance >= best || (trafficOnly ? !link.ForTraffic : link.Kind == LinkKind.Scenery)) continue;
                    if (yard != null && (link.Kind != LinkKind.Yard || link.Road != yard)) continue;
                    if (forward != Vector2.Zero && Vector2.Dot(Bearing.Forward(link.Headings[point]), forward) < .5f) continue;
                    if (MathF.Abs(link.Heights[point] - height) > Storey) continue;
                    (best, found) = (distance, new(id, link.Along(point)));
                }
            }
        return found.Link >= 0;
    }

    Dictionary<(int, int), List<(int Link, int Point)>> Sort()
    {
        var sorted = new Dictionary<(int, int), List<(int Link, int Point)>>();
        foreach (var link in Links)
            for (int i = 0; i < link.Points.Length; i += 2)
            {
                var key = Cell(link.Points[i]);
                if (!sorted.TryGetValue(key, out var here)) sorted[key] = here = [];
                here.Add((link.Id, i));
            }
        return sorted;
    }

    static (int, int) Cell(Vector2 place) => ((int)MathF.Floor(place.X / cell), (int)MathF.Floor(place.Y / cell));
}
