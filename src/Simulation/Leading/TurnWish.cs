using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Nobody presses a key on the very metre where a road leaves his own. Whoever holds it before, or sets his indicator, means the next
/// one to that side. Where his GPS leads, or his only way, he needn't say so: some turns by themselves and others not would only confuse.
public sealed class TurnWish(RoadNetwork roads)
{
    const float asked = 300, early = 150, key = 80, yard = 60, soon = 20, beside = 4, astray = 8; // metres before it: that of his route, any for his indicator, any other; and from the way round for whoever is near it, and for whoever presses his key where the GPS leads out of a yard
    const float likely = .4f, unlikely = .8f; // seconds for which he holds the key: without a route, and where that leads elsewhere
    const float brakes = 2.5f, hurries = 2.5f; // m/s², m/s
    const float forgets = .2f; // of a second, in each second without a key
    const float askew = .1f, turns = .25f, across = .6f, other = 2; // radians off his lane's course, beyond it, and where he stands across his road; metres beside its middle
    const float bends = .35f, passes = -1.5f; // radians that his lane still turns; metres past the mouth of its yard
    float held, shown, steered;
    int pressed, shows;
    /// He has pressed his key in the last bend before a gate: he steers round it, and until he lets go it means no more.
    bool isForBend;
    /// He has cut a corner or swung out, and pressed it to get back along his lane. Until he turns beyond that it means no street either.
    bool isForLane;

    /// Who taps again and again steers.
    public bool IsTouch => pressed != 0 && steered <= likely;

    /// With the metres that his front wheels have left to it. None that comes too soon for his speed.
    public (int Turn, float Metres)? Find(VehicleController truck, Vector2 front, LanePlace? lane, int way, float seconds, Func<int, bool>? route, bool byItself)
    {
        int lamps = truck.Lights.Shows, side = way != 0 ? way : lamps;
        bool isAcross = lane is { } crossed && IsAcross(truck, crossed); // his key says which way he goes along it
        isForLane = way != 0 && (isAcross || lane is { } on && !(byItself && roads[on.Link].Kind == LinkKind.Yard) && IsForLane(truck, front, on, way)); // who is led out at a gate may want the other way
        held = way == pressed && !isForLane ? held + seconds : 0;
        steered = way != 0 ? steered + seconds : MathF.Max(0, MathF.Min(steered, 2 * likely) - forgets * seconds);
        shown = lamps == shows ? shown + truck.Speed * seconds : 0;
        if (way != pressed) isForBend = way != 0 && !byItself && lane is { } his && roads[his.Link] is { Kind: LinkKind.Yard } yard && Bearing.Turn(yard.HeadingAt(his.Along), yard.Headings[^1]) * way > bends;
        (pressed, shows) = (way, lamps);
        if (lane is not { } from || side == 0 && !byItself) return null;
        (int, float)? next = null;
        float axle = truck.Wheels[0].Axle.Z;
        bool isInYard = roads[from.Link].Kind == LinkKind.Yard;
        foreach (var (turn, along, isEnd) in roads.TurnsOff(from, axle + (side == 0 || isInYard ? yard : asked)))
        {
            float metres = along - axle;
            bool leads = route?.Invoke(turn) == true;
            bool isPlain = leads || isEnd && metres <= soon && isInYard && route == null && roads[turn].Turn == TurnWay.Right;
            if (side == 0 ? !isPlain : roads[turn].Turn != (side > 0 ? TurnWay.Right : TurnWay.Left)) continue;
            if (metres < (isInYard ? yard : soon) && Vector2.Distance(roads.Through(turn, -metres), front) > (isInYard && leads && way != 0 ? astray : beside) || truck.Speed > Fastest(roads[turn], truck, metres, leads ? 2 : 1)) continue;
            if (isAcross && metres > soon) continue;
            if (leads || side == 0) return (turn, metres);
            if (metres > (isForBend ? passes : isInYard ? soon : way != 0 && byItself ? key : early)) continue;
            if (way != 0 ? held > (isEnd || route == null || !byItself ? likely : unlikely) : metres + shown < early) next ??= (turn, metres);
        }
        return next;
    }

    bool IsAcross(VehicleController truck, LanePlace lane) =>
        roads[lane.Link].Kind != LinkKind.Yard && roads.Skew(lane, Bearing.Of(truck.Thing.Forward.Plan())) > across;

    bool IsForLane(VehicleController truck, Vector2 front, LanePlace lane, int way)
    {
        float heading = roads[lane.Link].HeadingAt(lane.Along), points = way * Bearing.Turn(heading, Bearing.Of(truck.Thing.Forward.Plan()));
        if (way == pressed) return isForLane && points < turns;
        return points < -askew || way * Vector2.Dot(front - roads.PointAt(lane.Link, lane.Along), Bearing.Right(heading)) < -other;
    }

    static float Fastest(Link turn, VehicleController truck, float metres, float trust) =>
        Braking.Pace(TurningOff.Pace(turn, truck.Steering.Sideways) + trust * hurries, brakes, MathF.Max(0, metres));
}
