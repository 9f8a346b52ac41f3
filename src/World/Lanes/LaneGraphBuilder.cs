namespace Roadmirth.World;

/// Cuts each road into stretches, gives both directions their lanes and joins them through the junctions.
public sealed class LaneGraphBuilder
{
    /// How far traffic drives on behind a border.
    const float scenery = 300;
    const float usualGreen = 15;

    readonly Layout region;
    readonly Junction[] junctions;
    readonly bool yards;
    readonly List<Link> links = [];
    readonly List<string> remarks = [];
    readonly Dictionary<string, List<(Link Link, bool Arrives, float Approach)>> ends = [];
    readonly List<(string Name, List<Slot> Slots, Lights Lights)> areas = [];

    LaneGraphBuilder(Layout region, bool yards)
    {
        (this.region, this.yards) = (region, yards);
        junctions = [.. region.Record.Junctions.Where(one => yards || one.Kind != JunctionKind.Gate)];
    }

    /// The navigator needs yards and their gates. Traffic does without: its lanes run through from junction to junction.
    public static LaneGraph Build(Layout region, bool withYards) => new LaneGraphBuilder(region, withYards).Run();

    LaneGraph Run()
    {
        foreach (var road in region.Record.Roads)
        {
            if (road.IsYard && !yards) continue;
            if (road.Points.Length < 2) { remarks.Add($"{road.Id} has no length"); continue; }
            Follow(road);
        }
        foreach (var junction in junctions) Join(junction);
        foreach (var link in links) link.Previous = [.. links.Where(other => other.Next.Contains(link.Id)).Select(other => other.Id)];
        foreach (var link in links) LaneSpeeds.Set(link, region.RoadRecords[link.Road]);
        var table = areas.Select((area, i) => ConflictTable.Build(i, area.Name, area.Slots, area.Lights)).ToArray();
        ConflictTable.FindForks(links);
        ConflictTable.FindJoins(links);
        TrafficWays.CloseDeadEnds(links, region, remarks);
        TrafficWays.MarkThroughRoads(links);
        return new() { Links = [.. links], Areas = table, Remarks = remarks };
    }

    // ---- Along one road ----

    void Follow(Road road)
    {
        var cuts = RoadCuts.Of(road, region, junctions, remarks);
        int first = links.Count;
        Chain(road, cuts, forward: true);
        if (road.OneWay) return;
        int middle = links.Count;
        Chain(road, cuts, forward: false);
        FindTwins(first, middle);
    }

    void Chain(Road road, List<Cut> cuts, bool forward)
    {
        float length = (float)region.Roads[road.Id].Length, at = forward ? 0 : length, end = length - at, way = forward ? 1 : -1;
        var plain = road.IsYard ? LinkKind.Yard : LinkKind.Lane;
        Link? last = null, beside = null;
        string? left = null; // the junction that the next lane leads out of
        if (IsOpenBorder(road, at)) last = Add(road, at - way * scenery, at, LinkKind.Scenery);
        foreach (var cut in forward ? cuts : Enumerable.Reverse(cuts))
        {
            var (from, to) = forward ? (cut.From, cut.To) : (cut.To, cut.From);
            if ((from - at) * way > .3f) Go(Add(road, at, from, plain));
            at = to;
            if (cut.Junction is { } junction)
            {
                if (last != null) Touch(junction.Id, last, true, cut.Approach);
                (last, left) = (null, junction.Id);
                if (cut.Approach > 0 && (end - to) * way > .3f) Go(Add(road, to - way * cut.Approach, to, plain));
                continue;
            }
            var before = last;
            var link = Add(road, from, to, cut.Kind);
            Go(link);
            if (cut.Kind == LinkKind.OneLane) Pass(road.Id + " one lane", link, forward ? 0 : 1, new(2, Green(road.Id), 0, 0, TakesTurns: true));
            if (cut.Kind == LinkKind.RailCrossing) Pass(cut.Name, link, 0, default);
            if (cut.Kind != LinkKind.Post) continue;
            link.Boom = MathF.Abs(cut.Boom - from);
            beside = Add(road, from, to, LinkKind.TruckPost);
            (beside.ForTraffic, beside.Beside, link.Beside) = (false, link.Id, beside.Id);
            if (before != null) before.Next = [.. before.Next, beside.Id];
        }
        if ((end - at) * way > .3f) Go(Add(road, at, end, plain));
        if (!IsOpenBorder(road, end)) return;
        Go(Add(road, end, end + way * scenery, LinkKind.Scenery));
        last!.LeavesRegion = true;

        void Go(Link link)
        {
            if (last != null) last.Next = [.. last.Next, link.Id];
            else if (left != null) Touch(left, link, false, 0);
            if (beside != null) beside.Next = [link.Id];
            (last, beside) = (link, null);
        }
    }

    bool IsOpenBorder(Road road, float at)
    {
        var curve = region.Roads[road.Id];
        var here = curve.At(at).Position;
        var other = curve.At(curve.Length - at).Position;
        return region.Record.Borders.Any(border => border.Road == road.Id && border.Closed == null
            && Away(border, here) < Away(border, other));

        static float Away(Border border, Vector3 place) => Vector2.DistanceSquared(place.Plan(), new((float)border.StopBox.X, (float)border.StopBox.Z));
    }

    float Green(string road)
    {
        var control = region.Record.Controls.FirstOrDefault(one => one.Kind == ControlKind.OneLane && one.Road == road);
        if (control == null) remarks.Add($"{road} has a one-lane stretch without a control");
        return control is { GreenSeconds: > 0 } ? (float)control.GreenSeconds : usualGreen;
    }

    void Touch(string junction, Link link, bool arrives, float approach)
    {
        if (!ends.TryGetValue(junction, out var all)) ends[junction] = all = [];
        all.Add((link, arrives, approach));
    }

    /// Both directions of a one-lane stretch or a crossing share an area.
    void Pass(string name, Link link, int group, Lights lights)
    {
        int known = areas.FindIndex(area => area.Name == name);
        if (known < 0) areas.Add((name, [new(link, 0, group)], lights));
        else areas[known].Slots.Add(new(link, 0, group));
    }

    Link Add(Road road, float from, float to, LinkKind kind)
    {
        var link = Add(road.Id, kind, LaneCourse.Beside(road, region.Roads[road.Id], from, to, kind == LinkKind.TruckPost));
        (link.RoadFrom, link.RoadTo, link.ForTraffic) = (from, to, kind != LinkKind.Yard);
        return link;
    }

    Link Add(string road, LinkKind kind, Vector3[] line)
    {
        var (points, heights, length) = LaneCourse.Even(line);
        var headings = new float[points.Length];
        for (int i = 0; i < points.Length; i++)
            headings[i] = Bearing.Of(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
        var link = new Link { Id = links.Count, Road = road, Kind = kind, Points = points, Heights = heights, Headings = headings, Length = length };
        links.Add(link);
        return link;
    }

    void FindTwins(int first, int middle)
    {
        for (int a = first; a < middle; a++)
            for (int b = middle; b < links.Count; b++)
            {
                var (one, other) = (links[a], links[b]);
                if (one.Kind != LinkKind.Lane || other.Kind != LinkKind.Lane) continue;
                if (MathF.Abs(one.RoadFrom - other.RoadTo) < .1f && MathF.Abs(one.RoadTo - other.RoadFrom) < .1f) (one.Twin, other.Twin) = (b, a);
            }
    }

    // ---- Through a junction ----

    void Join(Junction junction)
    {
        if (!ends.TryGetValue(junction.Id, out var touching)) return;
        bool gate = junction.Kind == JunctionKind.Gate;
        var lights = LightsOf(junction);
        var slots = new List<Slot>();
        float axis = Heading(junction.Roads[0]);
        foreach (var (come, arrives, approach) in touching)
        {
            if (!arrives) continue;
            foreach (var (go, arriving, _) in touching)
            {
                float turn = Bearing.Turn(come.Headings[^1], go.Headings[0]);
                if (arriving || MathF.Abs(turn) > 2.6f) continue; // nobody turns round on the road
                var link = Lead(come, go, turn, approach);
                link.ForTraffic = !gate || come.Road == go.Road;
                if (gate) continue;
                int group = MathF.Abs(MathF.Sin(Bearing.Turn(axis, come.Headings[^1]))) < .7f ? 0 : 1;
                slots.Add(new(link, Rank(junction, come, link.Turn, lights.Groups > 0), group));
            }
        }
        if (!gate && slots.Count > 0) areas.Add((junction.Id, slots, lights));
    }

    Link Lead(Link come, Link go, float turn, float approach)
    {
        var link = come.Road == go.Road
            ? Add(region.RoadRecords[come.Road], come.RoadTo, go.RoadFrom, LinkKind.Turn)
            : Add(come.Road, LinkKind.Turn, LaneCourse.Bend(come, go, approach));
        link.Turn = MathF.Abs(turn) < .7f ? TurnWay.Straight : turn < 0 ? TurnWay.Left : TurnWay.Right;
        // No kink where they meet, for those who drive beside their lane.
        (link.Headings[0], link.Headings[^1]) = (come.Headings[^1], go.Headings[0]);
        link.Next = [go.Id];
        come.Next = [.. come.Next, link.Id];
        return link;
    }

    /// The road that runs on has priority; with lights only who turns left gives way.
    int Rank(Junction junction, Link come, TurnWay turn, bool lights)
    {
        if (lights) return turn == TurnWay.Left ? 2 : 0;
        bool main = junction.Roads.Any(end => end.Road == come.Road && end.At > 5 && end.At < region.Roads[end.Road].Length - 5);
        return turn switch { TurnWay.Left => main ? 2 : 5, TurnWay.Right => main ? 0 : 3, _ => main ? 0 : 4 };
    }

    Lights LightsOf(Junction junction)
    {
        if (junction.Signals is not { } signals) return default;
        if (signals.Groups >= 2) return new(signals.Groups, (float)signals.GreenSeconds, (float)signals.YellowSeconds, (float)signals.ClearSeconds);
        remarks.Add($"{junction.Id} has signals without a group for each road: everybody gives way instead");
        return default;
    }

    float Heading(RoadEnd end) => (float)(region.Roads[end.Road].At(end.At).Heading * Math.PI / 180);
}
