using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In a yard nobody sees lanes. Who only keeps his foot on the throttle is led along the yard's own, and out of its spots. He halts where
/// he wants to go: beside a pump or a door, or so far past a trailer or a bay that he only has to back up.
public sealed class YardKeeping(RoadNetwork roads)
{
    const float beside = 9, across = 1.7f, waits = .3f;  // metres, radians: from there on he wants to go elsewhere; seconds for each radian: he may only pause
    const float swings = .5f, brakes = 1.3f;             // share of what the trailer cuts; m/s²
    const float past = 5, pastLoaded = 23;               // metres from where a spot's way out meets the lane: then he backs in
    const float atLane = 25, runOut = 12, over = 3;      // metres
    const float close = .15f, askew = .03f;              // metres and radians beside his way, for each metre that is left of it
    const float exact = 1, nearly = .5f, again = 1, soon = .3f; // metres, seconds
    const float swift = 4, slow = .6f;                   // m/s
    const float sharp = .7f, late = .35f;                // radians: what front wheels can, and how far behind they may be before he waits for them
    const float stands = .5f;                            // m/s
    const float patient = 8;                             // seconds: until then he reads that he only has to back up
    internal const float Close = .4f;                    // metres
    /// The yard's lane, and the ways out of its spots.
    Vector2[][] ways = [];
    Course? course;
    Yard? yard;
    Vector2? goal;
    int free;
    int? halt;
    bool isSpot, seeksSpot, seeksTag;
    /// The lane leads past the price tag that he wants to: he has to be led over to it.
    bool isBeside;
    float rests, pushes, tried = again, turns;
    /// How he gets out of a corner, and the metres that are left of it.
    (float Turn, float Metres)? backs;
    IEnumerator<YardPlan?>? thinks;
    /// Where he has thought about it last, and whether that was elsewhere than before.
    Vector2 thought;
    bool isNew;
    /// He has backed up for the plan that comes next, and may pass closer.
    bool hasBacked;
    /// He has to back up, but has moved since he thought about it: he thinks again once he stands.
    bool halts;

    public bool IsLeading => course != null;
    /// He turns where there is room, however near a wall his bonnet swings past.
    public bool IsFree => course?.Near < free;
    /// He has driven past a trailer or a bay, and only has to back up now.
    public bool IsPastSpot => IsCornered || isSpot && IsThere;
    /// Where he stands there is no room to get round.
    public bool IsCornered => backs is { Metres: > nearly };
    /// There is room for him now to drive on.
    public bool HasBackedOut => backs is { Metres: < nearly };
    /// A trailer's or a bay's, where he only has to back up then.
    public bool HaltsAhead => isSpot && Left != null;
    /// He wants out again, whatever stands here for him: he has pressed on where he only had to back up.
    public bool HasToLeave { get; private set; }
    bool IsThere => Left < 2;
    /// Metres to where he halts, if that is ahead of him.
    float? Left => halt - (float?)course?.Near is >= -over and var left ? left : null;

    /// How far the front wheels have to point to the right, in radians, once it leads. `front` is between them.
    public float Steer(VehicleController truck, Vector2 front, float heading, Yard? yard, Vector2? goal, bool steers, float seconds)
    {
        rests = steers ? 0 : rests + seconds;
        HasToLeave &= yard != null;
        if (yard == null || steers) { Forget(); return 0; }
        if (!Follows(front)) course = null;
        if (backs is { Metres: < nearly }) (backs, hasBacked) = (null, true);
        if (backs != null) return 0;
        bool begins = !IsLeading && Begin(truck, front, heading, yard) || goal != this.goal && !HasLedHim(goal, yard);
        this.goal = goal;
        if (begins) halt = HaltFor(truck, yard);
        bool hasHalted = halts && truck.Speed < stands;
        if (hasHalted) (halts, tried) = (false, again);
        if ((tried += seconds) > (isBeside ? soon : again) && (isBeside && thinks == null || (begins || hasHalted || !IsLeading) && !IsOnWay(front, heading))) thinks = Join(truck, front, heading, yard);
        if (thinks != null) Think(front);
        if (course == null) return 0;
        if (IsThere && !isSpot && truck.Input.Throttle == 0) // he has been there, and drives on
        {
            halt = null;
            if (free > 0) { Forget(); return 0; } // from below a price tag not straight on, where the yard ends
        }
        pushes = IsThere && truck.Speed < .1f && truck.Input.Throttle > 0 ? pushes + seconds : 0;
        if (pushes > patient) (halt, HasToLeave) = (null, true);
        float turn = course.Turn(truck, front, heading);
        turns = float.Lerp(swift, slow, Math.Clamp(MathF.Abs(Math.Clamp(turn, -sharp, sharp) - truck.Steering.Angle * MathF.PI / 180) / late, 0, 1));
        return turn;
    }

    public void Forget() => (course, backs, thinks, halts, hasBacked) = (null, null, null, false, false);

    public float Pace(VehicleController truck)
    {
        if (backs != null) return 0;
        if (halts || thinks != null && isNew && truck.Speed < stands) return 0; // what he finds out holds from where he stands
        if (!IsLeading) return float.MaxValue;
        return MathF.Min(IsFree ? turns : isBeside ? LeadingHand.Strolls : Pace(truck, course), Left is { } left ? Braking.Pace(0, brakes, left) : float.MaxValue);
    }

    /// Metres a second along a yard's lane: briskly where it is straight, unless somebody walks or works on his way.
    internal static float Pace(VehicleController truck, Course? course)
    {
        const float brisk = 9, aside = 3; // m/s, metres
        const int sees = 24; // metres
        if (course == null) return LeadingHand.Strolls;
        var shift = course.Front - truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z)).Plan();
        foreach (var body in truck.Game.Stage.Bodies)
            if (!Rides(body.Thing, truck.Thing) && course.Passes(body.Thing.WorldPosition.Plan() + shift, aside, sees)) return LeadingHand.Strolls;
        return MathF.Max(LeadingHand.Strolls, course.Pace(brisk));
    }

    /// The driver himself, or whom he has with him.
    static bool Rides(Thing who, Thing truck) => who == truck || who.Parent is { } carrier && Rides(carrier, truck);

    bool Follows(Vector2 front) => course?.Holds(front, beside, end: 2) == true;

    /// He needn't turn much to follow it, and hasn't passed where he wants to halt. Before its beginning a trailer may stand.
    bool IsOnWay(Vector2 front, float heading) => course is var (line, near) && (near >= 1 || Vector2.Distance(line[0], front) < exact) && (halt ?? line.Length) - (float)near is > -over and var left && Vector2.Distance(line[near], front) < exact + close * left
        && MathF.Abs(Bearing.Turn(heading, Bearing.Of(line[near + 1] - line[near]))) < askew * (exact + left) + .1f;

    /// Round whatever stands there to where he only has to back up under his trailer, or else onto the yard's lane.
    IEnumerator<YardPlan?>? Join(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        if (truck.Hitch is { IsAttached: true }) return null;
        tried = 0;
        isNew = Vector2.Distance(front, thought) > exact;
        thought = front;
        seeksSpot = goal is { } place && yard.Contains(place);
        var room = new YardRoom(truck, front, heading, yard, hasBacked);
        var under = seeksSpot ? yard.UnderTag(goal!.Value) : null;
        seeksTag = under != null;
        if (under != null) return room.Onto(under, under.Length - (int)past).GetEnumerator();
        if (seeksSpot) return yard.SpotAt(goal!.Value) is { WayOut.Length: > 1 } spot ? room.Onto(WayPast(spot, yard, ways[0]), WayOut(spot, yard).Length + (int)past).GetEnumerator() : null;
        var lane = ways[0][Nearest(ways[0], front)..];
        return IsLeading || lane.Length < runOut ? null : room.Onto(lane, lane.Length - (int)runOut).GetEnumerator();
    }

    void Think(Vector2 front)
    {
        if (!thinks!.MoveNext()) thinks = null;
        if (thinks?.Current is not { } plan) return;
        if (plan.Back > 0 && !isBeside && Vector2.Distance(front, thought) > nearly) halts = true;
        else if (plan.Back > 0) { if (!isBeside || IsThere) backs = (plan.Turn, plan.Back); } // farther on there may be more room
        else (course, free, halt, isSpot, isBeside) = (new(plan.Line), plan.Joins, seeksSpot ? plan.Joins : null, seeksSpot && !seeksTag, false);
        (thinks, hasBacked) = (null, hasBacked && halts);
    }

    /// How far the front wheels have to point to the right for who backs up to get round afterwards. None where that doesn't help.
    public float? Back(VehicleController truck, bool steers, float seconds)
    {
        (course, thinks, tried, halts, HasToLeave) = (null, null, again, false, false);
        if (steers || backs is not var (turn, metres)) { backs = null; return null; }
        backs = (turn, MathF.Max(0, metres + truck.SignedSpeed * seconds));
        return turn;
    }

    public float BackPace => backs is var (_, metres) ? Braking.Pace(0, brakes, metres) : float.MaxValue;

    /// Takes the way that is nearest and leads where he looks; a parked truck may stand square to it.
    bool Begin(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        var line = WayFor(front, heading, yard, rests);
        if (line == null) return false;
        free = 0;
        line = [.. WideTurn.Around([.. line.Select(static at => new Vector3(at.X, 0, at.Y))], truck, swings).Select(static at => at.Plan())];
        int near = Nearest(line, front);
        if (yard.Spots.Count == 0) StayBeside(line, near, front, heading);
        course = new(line, near);
        return Follows(front);
    }

    /// Whoever drives on from there is led.
    public bool HasWay(Vector2 front, float heading, Yard yard) => WayFor(front, heading, yard, float.MaxValue) != null;

    Vector2[]? WayFor(Vector2 front, float heading, Yard yard, float rests)
    {
        if (yard != this.yard) (this.yard, ways) = (yard, Ways(yard));
        float least = beside;
        Vector2[]? line = null;
        foreach (var way in ways)
        {
            int at = Math.Min(Nearest(way, front), way.Length - 2);
            float away = Vector2.Distance(way[at], front), skew = MathF.Abs(Bearing.Turn(heading, Bearing.Of(way[at + 1] - way[at])));
            if (away + skew < least && skew < across && rests >= waits * skew) (least, line) = (away + skew, way);
        }
        return line;
    }

    /// Between two pumps he drives straight on before he takes the yard's lane.
    static void StayBeside(Vector2[] line, int near, Vector2 front, float heading)
    {
        const float straight = .3f, wide = 3, past = 12, over = 15; // radians, metres
        if (near > line.Length - 2 || MathF.Abs(Bearing.Turn(heading, Bearing.Of(line[near + 1] - line[near]))) > straight) return;
        var aside = front - line[near];
        if (aside.Length() < wide) return;
        for (int i = near; i < line.Length; i++) line[i] += aside * (1 - Math.Clamp((i - near - past) / over, 0, 1));
    }

    Vector2[][] Ways(Yard yard)
    {
        var link = roads[yard.Lane];
        var (end, ahead) = (roads.PointAt(yard.Lane, link.Length), Bearing.Forward(link.Headings[^1]));
        Vector2[] lane = [.. roads.Line(yard.Lane, link.Length), .. Enumerable.Range(0, (int)runOut).Select(metres => end + ahead * metres)];
        return [lane, .. yard.Spots.Where(static spot => spot.WayOut is { Length: > 1 }).Select(spot => WayPast(spot, yard, lane))];
    }

    /// Out of a spot, and on along the lane.
    static Vector2[] WayPast(TrailerSpot spot, Yard yard, Vector2[] lane) => WayOut(spot, yard) is var way ? [.. way, .. lane.Skip(Nearest(lane, way[^1]) + 1)] : [];

    /// A point for each metre.
    static Vector2[] WayOut(TrailerSpot spot, Yard yard)
    {
        if (spot.WayOut is not { Length: > 1 } points) return [];
        var curve = new Curve(points, 0);
        return [.. Enumerable.Range(0, (int)curve.Length + 1).Select(metres => curve.At(metres).Position.Plan() + yard.Shift)];
    }

    /// His GPS ends a little before he is there.
    bool HasLedHim(Vector2? next, Yard yard)
    {
        const float last = 25; // metres
        return !isSpot && Left < last && (next is not { } other || !yard.Contains(other));
    }

    int? HaltFor(VehicleController truck, Yard yard)
    {
        isSpot = isBeside = false;
        if (course is not var (line, _) || goal is not { } place || !yard.Contains(place)) return null;
        if (yard.SpotAt(place) is { WayOut.Length: > 1 } spot)
        {
            isSpot = true;
            return Math.Min(Nearest(line, WayOut(spot, yard)[^1]) + (int)(truck.Hitch is { IsAttached: true } ? pastLoaded : past), line.Length - (int)runOut);
        }
        int at = Nearest(line, place);
        float away = Vector2.Distance(line[at], place);
        isBeside = away > exact && yard.UnderTag(place) != null;
        return away < atLane ? at + (int)truck.Wheels[0].Axle.Z : null;
    }

    static int Nearest(Vector2[] line, Vector2 place)
    {
        int best = 0;
        for (int i = 1; i < line.Length; i++) if (Vector2.DistanceSquared(line[i], place) < Vector2.DistanceSquared(line[best], place)) best = i;
        return best;
    }
}
