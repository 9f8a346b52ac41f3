namespace Roadmirth.World;

/// The lanes of all regions as one network for routes, yards included. Places are on the plan, as the world root sees them:
/// they stay the same wherever the root is moved.
public sealed partial class RoadNetwork
{
    static readonly Lazy<RoadNetwork> whole = new(() => new(Layout.Whole));

    readonly IReadOnlyList<Layout> layouts;
    readonly LaneGraph[] graphs;
    readonly Vector2[] shifts;
    readonly int[] firsts, regions;
    readonly Link[] links;
    readonly int[][] ways;
    readonly Yard[] yards;

    /// Of the whole world. Takes a moment at first: ask for it on another thread while something loads.
    public static RoadNetwork Whole => whole.Value;

    public RoadNetwork(IReadOnlyList<Layout> layouts)
    {
        this.layouts = layouts;
        graphs = [.. layouts.AsParallel().AsOrdered().Select(layout => LaneGraphBuilder.Build(layout, withYards: true))];
        shifts = [.. layouts.Select(layout => layout.Record.Placement.WorldPosition.At.Plan())];
        firsts = new int[graphs.Length];
        for (int i = 1; i < graphs.Length; i++) firsts[i] = firsts[i - 1] + graphs[i - 1].Links.Length;
        links = [.. graphs.SelectMany(graph => graph.Links)];
        regions = [.. graphs.SelectMany((graph, region) => graph.Links.Select(_ => region))];
        ways = [.. links.Select((link, i) => link.Next.Select(next => next + firsts[regions[i]]).ToArray())];
        yards = [.. layouts.SelectMany((layout, region) => layout.Places.Select(place => new Yard(place, region, shifts[region], YardLane(region, layout.LaneOf(place).Id))))];
        JoinBorders();
        SkipPosts();
    }

    int YardLane(int region, string road) => firsts[region] + Array.FindIndex(graphs[region].Links, link => link.Kind == LinkKind.Yard && link.Road == road);

    public int Count => links.Length;
    /// A link's own ids and points are those of its region.
    public Link this[int link] => links[link];
    public ReadOnlySpan<int> Ways(int link) => ways[link];
    public int RegionOf(int link) => regions[link];
    public Vector2 PointAt(int link, float along) => links[link].PointAt(along) + shifts[regions[link]];

    /// The road as its signs have it: its name, and kilometres an hour. Ways round a corner lie on both of its roads, and have none.
    public (string Name, int Limit) SignsAt(LanePlace place) =>
        RoadAt(ref place) is { } road ? (NameOf(layouts[regions[place.Link]], road), LimitOn(road, place)) : ("", 0);

    /// Only the kilometres an hour, for who asks all the time.
    public int LimitAt(LanePlace place) => RoadAt(ref place) is { } road ? LimitOn(road, place) : 0;

    /// Whose signs count there, and where on it that is.
    Road? RoadAt(ref LanePlace place)
    {
        const float inYard = .4f; // of its way
        if (links[place.Link] is { Turn: not TurnWay.Straight } arc && Before(place.Link) is var before)
            place = place.Along < arc.Length * (links[before].Kind == LinkKind.Yard ? inYard : 1 - inYard) ? new(before, links[before].Length) : new(ways[place.Link][0], 0);
        return layouts[regions[place.Link]].RoadRecords.GetValueOrDefault(links[place.Link].Road);
    }

    int LimitOn(Road road, LanePlace place)
    {
        var link = links[place.Link];
        return LaneSpeeds.SignedAt(road, float.Lerp(link.RoadFrom, link.RoadTo, Math.Clamp(place.Along / link.Length, 0, 1)));
    }

    public string NameOf(string road)
    {
        foreach (var layout in layouts) if (layout.RoadRecords.TryGetValue(road, out var found)) return NameOf(layout, found);
        return "";
    }

    /// A yard is called after its place.
    static string NameOf(Layout layout, Road road) =>
        layout.Record.Sites.FirstOrDefault(site => site.Id == road.Place)?.Name ?? layout.Record.Stops.FirstOrDefault(stop => stop.Id == road.Place)?.Name ?? road.Name;

    public IReadOnlyList<string> Remarks => [.. graphs.SelectMany(graph => graph.Remarks)];

    /// Within a yard's fence: from there one gets out by its own lane alone.
    public bool IsInYard(Vector2 point) => YardAt(point) != null;

    public Yard? YardAt(Vector2 point)
    {
        foreach (var yard in yards) if (yard.Contains(point)) return yard;
        return null;
    }

    /// Whose lane a link is.
    public Yard? YardOf(int link) => Array.Find(yards, yard => yard.Lane == link);

    /// Where one is so many metres on who keeps to his lane: straight over junctions unless he is turning already, and with the
    /// trucks past a post. False where that isn't possible, or in a yard.
    public bool Onward(LanePlace from, float metres, out Vector2 point, out float heading)
    {
        const float turning = .35f; // radians
        (point, heading) = default((Vector2, float));
        if (links[from.Link] is { Turn: not TurnWay.Straight } arc && MathF.Abs(Bearing.Turn(arc.Headings[0], arc.HeadingAt(from.Along))) < turning) return false;
        if (!GoOn(ref from, metres) || links[from.Link].Kind == LinkKind.Yard) return false;
        (point, heading) = (PointAt(from.Link, from.Along), links[from.Link].HeadingAt(from.Along));
        return true;
    }

    /// Moves a place so many metres along its lane, straight over junctions. False where the lane ends before.
    public bool GoOn(ref LanePlace place, float metres)
    {
        var (link, along) = (place.Link, place.Along + metres);
        while (link >= 0 && along > links[link].Length)
        {
            along -= links[link].Length;
            link = StraightOn(link);
        }
        place = new(link, along);
        return link >= 0;
    }

    /// Beside a turn: where he is who doesn't take it. None where his road ends there.
    public LanePlace? StraightPast(LanePlace turn, Vector2 point) =>
        links[turn.Link].Turn != TurnWay.Straight && new LanePlace(Before(turn.Link), 0) is var road && Follow(point, ref road) ? road : null;

    /// Metres, up to so many, until his road comes to a post, to rails, or to where it has one lane: nobody is on the other side there. Nor does anybody
    /// pass others at lights.
    public float OpenFor(LanePlace from, float most, bool toPass = false)
    {
        float ahead = -from.Along;
        for (int link = from.Link; link >= 0 && ahead < most; link = StraightOn(link))
        {
            if (links[link].Kind is not (LinkKind.Lane or LinkKind.Turn) || toPass && HasLights(link)) return ahead;
            ahead += links[link].Length;
        }
        return most;
    }

    bool HasLights(int link) => links[link].Area is >= 0 and var area && graphs[regions[link]].Areas[area].HasLights;

    /// Metres, up to so many, until his lane ends and he has to turn off.
    public float ToEnd(LanePlace from, float most)
    {
        float ahead = -from.Along;
        for (int link = from.Link; link >= 0 && ahead < most; link = StraightOn(link)) ahead += links[link].Length;
        return MathF.Min(ahead, most);
    }

    /// The middle of the lane from a place on a link, a point for each metre.
    public IEnumerable<Vector2> Line(int link, float metres, float from = 0)
    {
        for (; link >= 0 && metres > 0; link = StraightOn(link))
        {
            for (; metres > 0 && from < links[link].Length; from++, metres--) yield return PointAt(link, from);
            from -= links[link].Length;
        }
    }

    /// The same, until it is beside a point.
    public bool Follow(Vector2 point, ref LanePlace place)
    {
        var (link, along) = place;
        return GoOn(ref place, Vector2.Dot(point - PointAt(link, along), Bearing.Forward(links[link].HeadingAt(along)))) && place.Along >= 0;
    }

    /// Radians by which somebody points off his lane.
    public float Skew(LanePlace lane, float heading) => MathF.Abs(Bearing.Turn(links[lane.Link].HeadingAt(lane.Along), heading));

    /// The turns that leave his lane within so many metres, how far they are, and whether it ends there. The junction in which he is counts, too.
    public IEnumerable<(int Turn, float Metres, bool IsEnd)> TurnsOff(LanePlace from, float metres)
    {
        var (link, ahead) = (from.Link, -from.Along);
        if (links[link].Kind == LinkKind.Turn) ahead -= links[link = Before(link)].Length;
        while (link >= 0 && (ahead += links[link].Length) < metres)
        {
            int on = StraightOn(link);
            foreach (int way in ways[link]) if (links[way].Turn != TurnWay.Straight) yield return (way, ahead, on < 0);
            link = on;
        }
    }

    /// A street or a yard on that side leaves his lane within so many metres.
    public bool HasTurnOff(LanePlace from, float metres, TurnWay side) => TurnsOff(from, metres).Any(off => links[off.Turn].Turn == side);

    /// The rank of whoever comes out of a yard.
    public const int OutOfYard = 9;

    /// Who goes first where he takes a turn: 0 does, higher ranks give way, and whoever comes out of a yard to all.
    public int RankOf(int turn)
    {
        const int leftOff = 2;
        var way = links[turn];
        if (way.Area >= 0) return graphs[regions[turn]].Areas[way.Area].Rank[way.Slot];
        return links[Before(turn)].Kind == LinkKind.Yard ? OutOfYard : way.Turn == TurnWay.Left ? leftOff : 0;
    }

    /// The lane that leads to a turn.
    public int Before(int turn) => links[turn].Previous[0] + firsts[regions[turn]];

    /// So many metres after the start of a turn, or before it on the lane that leads there.
    public Vector2 Through(int turn, float metres)
    {
        int link = metres < 0 ? Before(turn) : turn;
        float along = metres < 0 ? links[link].Length + metres : metres, missing = Math.Min(0, along); // the lane may be shorter
        return PointAt(link, along) + Bearing.Forward(links[link].HeadingAt(along)) * missing;
    }

    /// The middle of the lane round a turn, a point for each metre, from so far before it to so far behind.
    public IEnumerable<Vector3> Round(int turn, float before, float after)
    {
        int from = Before(turn), to = ways[turn][0];
        (int Link, float From, float To)[] pieces = [(from, MathF.Max(0, links[from].Length - before), links[from].Length), (turn, 0, links[turn].Length), (to, 0, MathF.Min(after, links[to].Length))];
        foreach (var (link, begins, ends) in pieces)
            for (float at = begins; at < ends; at++)
                if (PointAt(link, at) is var point) yield return new(point.X, links[link].HeightAt(at), point.Y);
    }

    int StraightOn(int link)
    {
        int best = -1;
        foreach (int way in ways[link])
            if (links[way] is { Turn: TurnWay.Straight, Kind: not LinkKind.Yard } next && (best < 0 || next.Kind == LinkKind.TruckPost)) best = way;
        return best;
    }

    /// From where somebody is beside the road, or wants to go there: nobody climbs onto a bridge, so what lies on his own level
    /// counts first.
    public bool NearestFrom(Vector2 point, float height, out LanePlace place, float reach)
    {
        const float level = 60;
        return Nearest(point, Vector2.Zero, out place, height, MathF.Min(level, reach)) || Nearest(point, Vector2.Zero, out place, float.NaN, reach);
    }

    /// The lane place nearest to a point. With a direction it is the lane that leads there.
    public bool Nearest(Vector2 point, Vector2 forward, out LanePlace place, float height = float.NaN, float reach = 80)
    {
        place = new(-1, 0);
        float best = float.MaxValue;
        var yard = YardAt(point);
        for (int i = 0; i < graphs.Length; i++)
        {
            var here = point - shifts[i];
            if (!graphs[i].Nearest(here, forward, out var found, false, height, reach, yard?.Region == i ? links[yard.Lane].Road : null)) continue;
            float away = Vector2.DistanceSquared(here, graphs[i].Links[found.Link].PointAt(found.Along));
            if (away < best) (best, place) = (away, new(firsts[i] + found.Link, found.Along));
        }
        return place.Link >= 0;
    }
}
