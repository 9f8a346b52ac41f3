using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In a yard nobody sees lanes. Who only keeps his foot on the throttle is led along the yard's own, and out of its spots. He halts where
/// he wants to go: beside a pump or a door, or so far past a trailer or a bay that he only has to back up.
public sealed class YardKeeping(RoadNetwork roads)
{
    const float across = 1.7f, waits = .3f;              // radians: from there on he wants to go elsewhere; seconds for each radian: he may only pause
    const float swings = .5f;                            // share of what the trailer cuts
    const float past = 5, pastLoaded = 23;               // metres from where a spot's way out meets the lane: then he backs in
    const float atLane = 25, runOut = 12;                // metres
    const float patient = 20;                            // seconds with his foot on the throttle: until then he reads that he only has to back up
    internal const float Close = .4f;                    // metres
    readonly TruckTurning turning = new();
    /// The yard's lane, and the ways out of its spots.
    Vector2[][] ways = [];
    Yard? yard;
    YardWay? way;
    Vector2? goal;
    int? fitsFrom;
    float rests;

    public bool IsLeading => way != null;
    /// He turns where there is room, however near a wall his bonnet swings past.
    public bool IsFree => way is { IsRound: true };
    /// He has driven past a trailer or a bay, and only has to back up now.
    public bool IsPastSpot => IsCornered || way is { Stop: YardStop.Past, IsThere: true };
    /// Where he stands there is no room to get round.
    public bool IsCornered => turning.IsCornered;
    /// There is room for him now to drive on.
    public bool HasBackedOut => turning.HasBackedOut;
    /// A trailer's or a bay's, where he only has to back up then.
    public bool HaltsAhead => way is { Stop: YardStop.Past, Left: not null };
    /// He wants out again, whatever stands here for him: he has pressed on where he only had to back up.
    public bool HasToLeave { get; private set; }

    /// Where he halts past a trailer or a bay he stands too far aside to be led back into it: he drives on a little, or would read in turn that he has to back up and to drive on.
    public void GoFarther()
    {
        const int piece = 4, most = 12; // metres
        if (way is { Stop: YardStop.Past { Farther: < 0 } early }) way.Stop = new YardStop.Past(early.Metre - early.Farther) { Farther = 1 }; // on to where one usually halts
        else if (way is { Stop: YardStop.Past { Farther: < most } past } && past.Metre + piece < way.Course.Line.Length - (int)runOut) way.Stop = new YardStop.Past(past.Metre + piece) { Farther = past.Farther + piece };
    }

    /// From there he can be led into his bay: farther on he would only wait longer.
    public void HaltAt(Vector2 front, float speed)
    {
        if (way is { Stop: YardStop.Past { Farther: 0 } stop } && Nearest(way.Course.Line, front) is var metre && metre < stop.Metre && metre > way.Course.Near + speed * speed / (2 * YardWay.Brakes))
            way.Stop = new YardStop.Past(metre) { Farther = metre - stop.Metre };
    }

    /// He could back into his bay from here, or not. Once that is sure he halts: farther on he would only wait longer.
    public void Rehearse(bool fits, float speed)
    {
        const int sure = 5, late = 4; // metres
        if (way is { Stop: YardStop.Past { Farther: < 0 }, Left: < late } && !fits) GoFarther(); // he has steered, and comes askew
        if (way == null || !fits) { fitsFrom = null; return; }
        fitsFrom ??= way.Course.Near;
        int metre = way.Course.Near + 1 + (int)MathF.Ceiling(speed * speed / (2 * YardWay.Brakes));
        if (way.Course.Near >= fitsFrom + sure && way.Stop is YardStop.Past { Farther: 0 } stop && metre < stop.Metre) way.Stop = new YardStop.Past(metre) { Farther = metre - stop.Metre };
    }

    /// How far the front wheels have to point to the right, in radians, once it leads. `front` is between them.
    public float Steer(VehicleController truck, Vector2 front, float heading, Yard? yard, Vector2? goal, bool steers, float seconds)
    {
        rests = steers ? 0 : rests + seconds;
        HasToLeave &= yard != null;
        if (yard == null || steers) { Forget(); return 0; }
        if (way?.Holds(front) != true) way = null;
        if (turning.IsBack) turning.DriveOn();
        if (IsCornered) return 0;
        bool isNew = way == null && (way = Begin(truck, front, heading, yard)) != null || goal != this.goal && !HasLedHim(goal, yard);
        this.goal = goal;
        if (isNew) way?.Stop = StopOn(way.Course.Line, truck, yard);
        if (truck.Hitch is not { IsAttached: true } && turning.HasToLook(truck, way, isNew, front, heading, seconds)) turning.Look(truck, front, heading, yard, Onto(front, yard));
        way = turning.Find(front, way) ?? way;
        if (way == null) return 0;
        if (way is { IsThere: true, Stop: not YardStop.Past } && truck.Input.Throttle == 0) // he has been there, and drives on
        {
            way.GoOn();
            if (way.HasRound) { Forget(); return 0; } // from below a price tag not straight on, where the yard ends
        }
        if (way.Pushes(truck, seconds) > patient)
        {
            way.GoOn();
            HasToLeave = true;
        }
        return way.Turn(truck, front, heading);
    }

    public void Forget()
    {
        way = null;
        turning.Forget();
    }

    public float Pace(VehicleController truck) => turning.Waits(truck) ? 0 : way?.Pace(truck) ?? float.MaxValue;

    /// Where he can get to from anywhere: where he only has to back up under his trailer, or else the yard's lane.
    (Vector2[] Line, int To, Func<int, YardStop?> StopAt)? Onto(Vector2 front, Yard yard)
    {
        if (goal is { } place && yard.Contains(place))
        {
            if (yard.UnderTag(place) is { } under) return (under, under.Length - (int)past, static metre => new YardStop.Beside(metre));
            if (yard.SpotAt(place) is { WayOut.Length: > 1 } spot) return (WayPast(spot, yard, ways[0]), WayOut(spot, yard).Length + (int)past, static metre => new YardStop.Past(metre));
        }
        var lane = ways[0][Nearest(ways[0], front)..];
        return IsLeading || lane.Length < runOut ? null : (lane, lane.Length - (int)runOut, static _ => null);
    }

    /// How far the front wheels have to point to the right for who backs up to get round afterwards. None where that doesn't help.
    public float? Back(VehicleController truck, Vector2 front, float heading, Yard? yard, bool steers, float seconds)
    {
        (way, HasToLeave) = (null, false);
        if (yard != null && turning is { IsBack: true, HasBackedOut: false }) turning.LookOn(truck, front, heading, yard, Onto(front, yard));
        return turning.Back(truck, steers, seconds);
    }

    public float BackPace => turning.BackPace;

    /// Something may stand right before him while he has his foot on the throttle.
    public void Push(bool isBlocked, float seconds) => turning.Push(isBlocked, seconds);

    /// Takes the way that is nearest and leads where he looks; a parked truck may stand square to it.
    YardWay? Begin(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        var line = WayFor(front, heading, yard, rests);
        if (line == null) return null;
        line = [.. WideTurn.Around([.. line.Select(static at => new Vector3(at.X, 0, at.Y))], truck, swings).Select(static at => at.Plan())];
        int near = Nearest(line, front);
        if (yard.Spots.Count == 0) StayBeside(line, near, front, heading);
        var found = new YardWay(new(line, near));
        return found.Holds(front) ? found : null;
    }

    /// Whoever drives on from there is led.
    public bool HasWay(Vector2 front, float heading, Yard yard) => WayFor(front, heading, yard, float.MaxValue) != null;

    Vector2[]? WayFor(Vector2 front, float heading, Yard yard, float rests)
    {
        if (yard != this.yard) (this.yard, ways) = (yard, Ways(yard));
        float least = YardWay.Beside;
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
        return way is { Stop: not YardStop.Past } && way.Left < last && (next is not { } other || !yard.Contains(other));
    }

    YardStop? StopOn(Vector2[] line, VehicleController truck, Yard yard)
    {
        if (goal is not { } place || !yard.Contains(place)) return null;
        if (yard.SpotAt(place) is { WayOut.Length: > 1 } spot)
        {
            int further = (int)(truck.Hitch is { IsAttached: true } ? pastLoaded : past);
            return new YardStop.Past(Math.Min(Nearest(line, WayOut(spot, yard)[^1]) + further, line.Length - (int)runOut));
        }
        int at = Nearest(line, place);
        float away = Vector2.Distance(line[at], place);
        int? halt = away < atLane ? at + (int)truck.Wheels[0].Axle.Z : null;
        if (away > YardWay.Exact && yard.UnderTag(place) != null) return new YardStop.Aside(halt);
        return halt is { } metre ? new YardStop.Beside(metre) : null;
    }

    static int Nearest(Vector2[] line, Vector2 place)
    {
        int best = 0;
        for (int i = 1; i < line.Length; i++) if (Vector2.DistanceSquared(line[i], place) < Vector2.DistanceSquared(line[best], place)) best = i;
        return best;
    }
}
