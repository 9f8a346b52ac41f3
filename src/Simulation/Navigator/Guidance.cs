namespace Roadmirth.Simulation;

/// Guides a truck to a target: distance by road, next turn, and the line for the map. All places are on the plan, as the
/// world root sees them.
public sealed class Guidance(RoadNetwork roads)
{
    const float offRoute = 25, patience = 1.5f, targetReach = 140;
    /// Metres: how wide a road is for whoever drives on it, and from how far off one is led back to his own and to any.
    const float wide = 12, far = 300, wilderness = 900;
    /// Whoever looks further away from his road than across it goes the other way.
    const float across = -.2f;
    readonly RouteSearch search = new(roads);
    List<int> route = [], other = [], spare = [];
    readonly RouteLine line = new();
    LanePlace target;
    /// Beside a road one halts in either lane: who had to come along the goal's own would be led past it, and round.
    LanePlace? opposite;
    float lost, metresLeft; // from the present link's start
    int at;
    /// Metres that he has driven on the present link.
    float along;
    /// By which his way would have been shorter back then if he had turned round, and how long it was.
    float saved, began;
    /// He is led back, and only has to turn round for it.
    bool beginsBehind;

    /// Metres that he'd rather drive on than turn round: alone, and with a trailer, for which no street is wide enough.
    public const float Alone = 600, Never = 1e6f;
    public float Turning { private get; set; } = Alone;

    public bool IsActive { get; private set; }
    /// A way to the target is known.
    public bool HasRoute => route.Count > 0;
    public float Metres { get; private set; }
    public NextTurn Next { get; private set; }
    /// Metres that he would save by turning round on the road right here.
    public float TurningSaves => !HasRoute || WayBack != null ? 0 : !beginsBehind ? saved - 2 * (began - Metres) : Next.IsBehind ? saved : 0;
    /// Where his road is, while he is on none.
    public Vector2? WayBack { get; private set; }
    /// The route for the map, from the truck on.
    public IReadOnlyList<Vector2> Line => line.Points;
    public int Searches { get; private set; }

    /// The nearest road point counts. False when there is no road near: then nothing is shown.
    public bool Start(Vector2 place, float height = float.NaN)
    {
        Stop();
        lost = patience;
        IsActive = roads.NearestFrom(place, height, out target, targetReach);
        opposite = IsActive ? Opposite(target) : null;
        return IsActive;
    }

    /// The way for who sets off from one place to another. False: none is known.
    public bool Find(Vector3 to, Vector3 from, Vector2 ahead)
    {
        if (Start(to.Plan(), to.Y)) Update(from.Plan(), ahead, from.Y, 0);
        return HasRoute;
    }

    LanePlace? Opposite(LanePlace lane)
    {
        var link = roads[lane.Link];
        return link.Kind == LinkKind.Lane && roads.Nearest(roads.PointAt(lane.Link, lane.Along), -Bearing.Forward(link.HeadingAt(lane.Along)), out var other, link.HeightAt(lane.Along), wide)
            && roads[other.Link] is { Kind: LinkKind.Lane } its && its.Road == link.Road ? other : null;
    }

    /// Where his way ends.
    LanePlace End => opposite is { } other && route[^1] == other.Link ? other : target;

    public void Stop()
    {
        IsActive = false;
        Forget();
    }

    void Forget()
    {
        route.Clear();
        line.Clear();
        (Metres, Next, WayBack, saved) = (0, default, null, 0);
    }

    /// His way leads over a link.
    public bool Leads(int link) => route.IndexOf(link, at) >= 0;

    /// The middle of the lane on his way, a point for each metre, from so far behind him on.
    public IEnumerable<Vector2> Lane(float behind, float metres)
    {
        float from = MathF.Max(0, along - behind);
        for (int i = at; i < route.Count; from -= roads[route[i++]].Length)
            for (; from < roads[route[i]].Length; from++)
                if (metres-- > 0) yield return roads.PointAt(route[i], from);
                else yield break;
    }

    /// A few times a second.
    public void Update(Vector2 truck, Vector2 forward, float height, float seconds)
    {
        if (!IsActive) return;
        if (!IsOnRoute(truck, forward, height))
        {
            if ((lost += seconds) < patience)
            {
                line.Begin(truck);
                return;
            }
            lost = 0;
            if (!IsBeside(truck, height) && !Search(truck, forward, height)) return;
        }
        float road = MathF.Max(0, metresLeft - along);
        var there = roads.PointAt(route[at], along);
        bool isInYard = roads.IsInYard(truck);
        float beside = isInYard ? 0 : MathF.Max(0, Vector2.Distance(truck, there) - wide);
        (Metres, WayBack) = (road - Skipped + beside, beside > 0 && !roads.Nearest(truck, Vector2.Zero, out _, height, wide) ? there : null);
        Next = NextTurn.Of(roads, route, at, along, Metres, Bearing.Of(forward)) with { IsBehind = !isInYard && IsAgainst(forward) };
        line.Follow(truck, road, WayBack);
    }

    bool IsAgainst(Vector2 forward) => Vector2.Dot(Bearing.Forward(roads[route[at]].HeadingAt(along)), forward) <= across;

    /// Off the road he is led back to his own until he comes to another: else the metres that are left would leap.
    bool IsBeside(Vector2 truck, float height)
    {
        if (!HasRoute || roads.IsInYard(truck) || roads.Nearest(truck, Vector2.Zero, out _, height, wide)) return false;
        float least = far;
        int link = -1;
        for (int i = at; i < Math.Min(at + 4, route.Count); i++)
        {
            int where = PointNear(route[i], truck, Vector2.Zero, float.NaN, least);
            if (where < 0) continue;
            (link, along) = (i, roads[route[i]].Along(where));
            least = Vector2.Distance(truck, roads.PointAt(route[i], along));
        }
        if (link < 0) return false;
        at = link;
        Measure();
        return true;
    }

    bool Search(Vector2 truck, Vector2 forward, float height)
    {
        Searches++;
        Forget();
        if (!FindStart(truck, forward, height, out var start)) return false;
        (at, along) = (0, start.Along);
        Measure();
        began = metresLeft - along - Skipped;
        line.Draw(PointsFrom(start), metresLeft - start.Along);
        return true;
    }

    /// On the road he goes on, unless turning round is much shorter. Beside it he is led to the lane that leads there; in a
    /// yard that is the yard's own, whichever way he looks.
    bool FindStart(Vector2 truck, Vector2 forward, float height, out LanePlace start)
    {
        bool isInYard = roads.IsInYard(truck), isOnRoad = roads.Nearest(truck, Vector2.Zero, out start, height, wide) && !isInYard;
        if (!isOnRoad && !roads.NearestFrom(truck, height, out start, wilderness)) return false;
        var lane = Bearing.Forward(roads[start.Link].HeadingAt(start.Along));
        if (!isOnRoad) (truck, forward, height) = (roads.PointAt(start.Link, start.Along), lane, roads[start.Link].HeightAt(start.Along));
        else if (forward == default || !roads.Nearest(truck, forward, out _, height, wide)) forward = Vector2.Dot(lane, forward) < 0 ? -lane : lane; // he stands across it
        float ahead = Way(truck, forward, height, route, out start), back = float.MaxValue;
        var behind = start;
        if (!isInYard) back = Way(truck, -forward, height, other, out behind);
        saved = isOnRoad && back < ahead ? ahead - back : 0;
        beginsBehind = back + (isOnRoad ? Turning : 0) < ahead;
        if (beginsBehind) (start, route, other) = (behind, other, route);
        return route.Count > 0;
    }

    /// Metres by road, if one sets off this way.
    float Way(Vector2 truck, Vector2 forward, float height, List<int> links, out LanePlace start)
    {
        links.Clear();
        if (!roads.Nearest(truck, forward, out start, height)) return float.MaxValue;
        float least = search.Find(start, target, links, out float metres) ? metres : float.MaxValue;
        if (opposite is not { } beside || !search.Find(start, beside, spare, out metres) || metres >= least) return least;
        links.Clear();
        links.AddRange(spare);
        return metres;
    }

    void Measure()
    {
        metresLeft = End.Along;
        for (int i = at; i < route.Count - 1; i++) metresLeft += roads[route[i]].Length;
    }

    /// Metres of his way that he doesn't drive: borders take him over them.
    float Skipped
    {
        get
        {
            float metres = 0;
            for (int i = at; i < route.Count; i++) metres += roads.Skipped(route[i], i == at ? along : 0, i == route.Count - 1 ? End.Along : float.MaxValue);
            return metres;
        }
    }

    /// Looks for the truck on this link and the next few. Turning back or leaving the line counts as lost. Who still has to turn round isn't farther
    /// on, and who drives along a yard's fence isn't on the lane behind it.
    bool IsOnRoute(Vector2 truck, Vector2 forward, float height)
    {
        const float mouth = 6; // metres
        bool isInYard = roads.IsInYard(truck);
        if (Next.IsBehind && !isInYard && IsAgainst(forward)) return false;
        for (int i = at; i < Math.Min(at + 4, route.Count); i++)
        {
            int where = PointNear(route[i], truck, forward, height, isInYard || roads[route[i]].Kind != LinkKind.Yard ? offRoute : mouth), last = roads[route[i]].Points.Length - 2;
            if (where < 0 || where >= last && i + 1 < route.Count) continue;
            along = roads[route[i]].Along(where);
            if (i != at) { at = i; Measure(); }
            lost = 0;
            return true;
        }
        return false;
    }

    int PointNear(int link, Vector2 truck, Vector2 forward, float height, float reach = offRoute)
    {
        var way = roads[link];
        var shift = roads.PointAt(link, 0) - way.Points[0];
        float best = reach * reach;
        int where = -1;
        for (int i = 0; i < way.Points.Length; i += 2)
        {
            float away = Vector2.DistanceSquared(way.Points[i] + shift, truck);
            if (away < best && Vector2.Dot(Bearing.Forward(way.Headings[i]), forward) > across && !(MathF.Abs(way.Heights[i] - height) > LaneGraph.Storey)) (best, where) = (away, i);
        }
        return where;
    }

    /// A point for every few metres of it.
    IEnumerable<Vector2> PointsFrom(LanePlace start)
    {
        const float step = 3;
        var goal = End;
        for (int i = 0; i < route.Count; i++)
        {
            float end = i == route.Count - 1 ? goal.Along : roads[route[i]].Length;
            for (float s = i == 0 ? start.Along : 0; s < end; s += step) yield return roads.PointAt(route[i], s);
        }
        yield return roads.PointAt(goal.Link, goal.Along);
    }
}
