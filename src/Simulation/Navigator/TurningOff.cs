namespace Roadmirth.Simulation;

/// Nobody takes a trailer round a corner with a key that knows only all or nothing. So whoever holds it where a road leaves to that
/// side is led round into the new lane, as wide as his trailer needs it, and also when he lets go halfway.
public sealed class TurningOff(RoadNetwork roads)
{
    const int before = 20, after = 25; // metres of the road that he leaves, and of the one that he takes
    const float reach = 5, perSpeed = .7f, beside = 4, far = 50, skew = .7f; // m, s, m, m, radians: who is farther from the way round isn't on it
    const float sure = .15f, likely = .4f, unlikely = .8f; // seconds for which he holds the key: where his route turns, without one, where it leads elsewhere
    const float wide = 1; // metres outside
    const float turned = .15f; // radians: whoever lets go earlier goes straight on
    const float swingsRight = 1.25f, swingsLeft = .25f; // how much of what the trailer cuts is made good in front: to the left there is room
    const float looksAhead = 3, aheadPerSpeed = .5f; // m, s
    const float bears = 2, brakes = 1, hurries = 2.5f; // m/s², m/s², m/s

    Vector2[] line = [];
    Link? arc;
    int near, side, pressed;
    float held, leaves;
    bool isFirst, runsWide;

    public bool IsLeading => arc != null;
    /// The key that he holds has said all that it means, unless the bend gets too wide: then it helps.
    public bool TakesKey => IsLeading && isFirst && !runsWide;

    /// How far the front wheels have to point to the right, in radians. `front` is between them; `route` says whether his GPS leads
    /// over a link, if it leads at all.
    public float Steer(VehicleController truck, Vector2 front, float heading, float height, float wish, float seconds, Func<int, bool>? route)
    {
        int way = wish switch { 1 => 1, -1 => -1, _ => 0 }; // a stick says how far he means it
        (held, pressed) = (way != 0 && way == pressed ? held + seconds : 0, way);
        isFirst &= way == side;
        if (arc == null && held > sure) Begin(truck, front, heading, height, way, route);
        else if (arc != null && (way == -side || wish != 0 && way == 0 || way == 0 && !HasTurned(heading) || !Follows(front) || truck.SignedSpeed < -.3f))
            (arc, held) = (null, float.NegativeInfinity); // what he still holds is his own will
        if (arc == null) return 0;
        runsWide = Vector2.Dot(front - line[near], Bearing.Right(Bearing.Of(line[near + 1] - line[near]))) * side < -wide;
        float points = Bearing.Turn(heading, Bearing.Of(line[Math.Min(line.Length - 1, near + (int)(looksAhead + aheadPerSpeed * truck.Speed))] - front));
        return HasTurned(heading) ? points : side * MathF.Max(0, side * points); // never against his key
    }

    bool HasTurned(float heading) => Bearing.Turn(leaves, heading) * side > turned;

    /// Metres a second at which the bend asks for no more than a push to the side, in m/s², if he brakes in time.
    public float Pace(float sideways) => arc == null || near > before + arc.Length ? float.MaxValue : Pace(arc, sideways, before - near);

    /// The same before the next turn of his route: there he only has to hold the key.
    public float Pace(LanePlace lane, float speed, float sideways, Func<int, bool> route)
    {
        float ahead = roads[lane.Link].Length - lane.Along;
        for (int link = lane.Link; ahead < speed * speed / (2 * brakes); ahead += roads[link].Length)
        {
            int from = link;
            link = -1;
            foreach (int way in roads.Ways(from)) if (route(way)) link = way;
            if (link < 0) return float.MaxValue;
            if (roads[link].Turn != TurnWay.Straight) return Pace(roads[link], sideways, ahead);
        }
        return float.MaxValue;
    }

    static float Pace(Link arc, float sideways, float ahead) =>
        MathF.Sqrt(MathF.Min(bears, sideways) * arc.Length / MathF.Abs(Bearing.Turn(arc.Headings[0], arc.Headings[^1])) + 2 * brakes * MathF.Max(0, ahead));

    bool Follows(Vector2 front)
    {
        while (near < line.Length - 1 && Vector2.DistanceSquared(line[near + 1], front) <= Vector2.DistanceSquared(line[near], front)) near++;
        return near < line.Length - 3 && Vector2.Distance(line[near], front) < 2 * beside;
    }

    void Begin(VehicleController truck, Vector2 front, float heading, float height, int way, Func<int, bool>? route)
    {
        var (best, least, isRoute) = (-1, beside, false);
        for (int i = 0; i < roads.Count; i++)
        {
            if (roads[i].Kind != LinkKind.Turn || roads[i].Turn != (way > 0 ? TurnWay.Right : TurnWay.Left) || Vector2.Distance(roads.PointAt(i, 0), front) > far) continue;
            bool leads = route?.Invoke(i) == true;
            float trust = leads ? 2 : 1, away = Away(i, front, heading, height, trust * (reach + perSpeed * truck.Speed));
            if (away < beside && truck.Speed < Pace(roads[i], truck.Steering.Sideways, 0) + trust * hurries && (leads == isRoute ? away < least : leads))
                (best, least, isRoute) = (i, away, leads);
        }
        if (best < 0 || held < (isRoute ? sure : route == null ? likely : unlikely)) return;
        (arc, near, side, isFirst) = (roads[best], 0, way, true);
        leaves = Bearing.Turn(arc.Headings[0], heading) * side > 0 ? heading : arc.Headings[0]; // perhaps the lane bends to the other side first
        var middle = Enumerable.Range(-before, before + (int)arc.Length).Select(metres => roads.Through(best, metres).At).Concat(roads.Line(roads.Ways(best)[0], after));
        line = [.. WideTurn.Around([.. middle.Select(at => new Vector3(at.X, 0, at.Y))], truck, way > 0 ? swingsRight : swingsLeft).Select(at => at.Plan())];
        Follows(front);
    }

    /// Metres from his place to the way round, if he looks along it.
    float Away(int turn, Vector2 front, float heading, float height, float ahead)
    {
        float least = float.MaxValue;
        if (MathF.Abs(roads[turn].Heights[0] - height) > LaneGraph.Storey) return least;
        for (float s = -ahead; s < roads[turn].Length; s++)
        {
            var (at, leads) = roads.Through(turn, s);
            if (MathF.Abs(Bearing.Turn(leads, heading)) < skew) least = MathF.Min(least, Vector2.Distance(front, at));
        }
        return least;
    }
}
