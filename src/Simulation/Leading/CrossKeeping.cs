using Roadmirth.World;

namespace Roadmirth.Simulation;

/// The way of his front axle where somebody turns off, on the plan with a point for each metre: where he is on it, where it leaves his
/// lane and reaches the new one, and who goes first there, as junctions have it.
public readonly record struct WayRound(Vector2[] Line, int At, int Mouth, int End, int Rank);

/// Who turns off across others, or comes out of a yard, lets them pass: a truck that is led round waits before the mouth until its
/// trailer, too, will be through before anybody comes.
public sealed class CrossKeeping
{
    const float brakes = 1.6f, early = .9f;                // m/s², m/s: brakes only bite beyond what is allowed
    const float sight = 140, apart = 2.8f, body = 1.5f;    // metres; between the middles of two ways, and from his own to somebody's side
    const float strength = .8f, top = 5, reserve = 1;      // m/s², m/s, s
    const float asks = 2, insists = 4;                    // seconds after which others let him in who can slow down softly, or at all
    const float softly = 1.6f, hard = 3.6f, least = 4;     // m/s², metres before him
    const float alike = .7f, over = 1, keeps = 2.5f, stands = 1; // cosine; metres, m/s
    readonly List<(int Axle, Footprint Body)> ahead = [];
    float waited, since, pace = float.MaxValue;

    /// Where his rig will be, for those who let him in or wait until he is round, as traffic has it. Nowhere as long as he lets them pass.
    public List<Footprint> Claims { get; } = [];

    /// He has driven on across the others: if he has to stop now, somebody is in his way.
    public bool IsIn { get; private set; }

    /// He doesn't turn off any more.
    public void Forget()
    {
        (waited, pace) = (0, float.MaxValue);
        Claims.Clear();
    }

    /// Metres a second that end before the mouth, or before whoever is in his way. `shift` leads from the plan into the world.
    public float Pace(VehicleController truck, in WayRound way, Vector3 shift, float seconds)
    {
        if (TrafficSimulation.Instance is not { Flow: { } flow } traffic || truck.SignedSpeed < -.1f) return float.MaxValue;
        if ((since += seconds) < TrafficFlow.ThinkSeconds) return pace; // others think no faster
        float nose = way.At + truck.Bounds.Max.Z - truck.Wheels[0].Axle.Z;
        IsIn = nose > way.Mouth + over;
        waited = IsIn ? 0 : truck.Speed < 1 ? waited + since : waited;
        (since, pace) = (0, float.MaxValue);
        var here = (shift - traffic.Origin).Plan();
        float height = truck.Thing.WorldPosition.Y - traffic.Origin.Y;
        RigWay.Find(truck, way, here, traffic.Origin, ahead);
        Claims.Clear();
        if (IsIn || waited > 0 && way.Rank == RoadNetwork.OutOfYard && truck.Input.Throttle > 0) foreach (var (_, body) in ahead) Claims.Add(body);
        foreach (var car in flow.Cars)
        {
            if (!car.Active || Vector2.DistanceSquared(car.Front, way.Line[way.Mouth] + here) > sight * sight) continue;
            if (Meets(flow, car, way, here, height) is var (its, mine, goesFirst) && goesFirst && (IsIn ? nose < mine - keeps : nose < way.Mouth + over))
            {
                float clear = RightOfWay.Duration(mine + apart + Length(truck) - nose, truck.Speed, top, strength) + reserve;
                bool halts = car.Obstacle.Kind == ObstacleKind.Player || car.Refused == Refusal.Courtesy; // for him
                float slows = IsIn || halts || waited > insists ? hard : softly;
                bool letsIn = halts && car.Speed < stands || (IsIn || halts || waited > asks) && its > car.Speed * car.Speed / (2 * slows) + least;
                if (its < clear * MathF.Max(car.Speed, least) && !letsIn) pace = MathF.Min(pace, Before(IsIn ? mine - keeps : way.Mouth));
            }
            if (Blocks(car, way, here, height, nose) is { } at) pace = MathF.Min(pace, Before(!IsIn && Crosses(car, way, (int)at) ? MathF.Min(at - keeps, way.Mouth) : at - keeps));
            if ((car.Speed < stands || car.MakesWay > 0) && MeetsRig(car) is { } axle) pace = MathF.Min(pace, Before(nose + axle - way.At - keeps));
        }
        return pace;

        float Before(float metres) => MathF.Max(0, Braking.Pace(0, brakes, metres - nose) - early);
    }

    /// Where his front axle is when his trailer would touch somebody who stands there, or makes way for him: that one backs off first.
    int? MeetsRig(TrafficVehicle car)
    {
        foreach (var (axle, body) in ahead) if (car.Touches(body)) return axle;
        return null;
    }

    /// Metres from its bumper and on his own way to where they meet, and whether it goes first.
    static (float Its, float Mine, bool GoesFirst)? Meets(TrafficFlow flow, TrafficVehicle car, in WayRound way, Vector2 here, float height)
    {
        const float around = 40;
        var path = new PathAhead(flow.Graph.Links, car, sight);
        int first = Math.Max(way.At, way.Mouth);
        while (path.MoveOn())
        {
            if (Vector2.DistanceSquared(path.Point, way.Line[way.Mouth] + here) > around * around || MathF.Abs(path.Height - height) > LaneGraph.Storey) continue;
            for (int i = first; i <= way.End; i++)
            {
                if (Vector2.DistanceSquared(path.Point, way.Line[i] + here) > apart * apart) continue;
                bool isBehind = i < first + apart && Vector2.Dot(Bearing.Forward(path.Heading), Vector2.Normalize(way.Line[i + 1] - way.Line[i])) > alike;
                return isBehind ? null : (path.Ahead, i, GoesFirst(flow, car, path.On, way.Rank));
            }
        }
        return null;
    }

    static bool GoesFirst(TrafficFlow flow, TrafficVehicle car, Link on, int rank)
    {
        if (on.Area < 0) return rank > 0;
        var area = flow.Graph.Areas[on.Area];
        return flow.Rights.Holds(car.Index, on.Area) || area.Rank[on.Slot] < rank && flow.Signals[area, area.Group[on.Slot]] == Light.Green;
    }

    /// Its tail is still on its way through.
    static bool Crosses(TrafficVehicle car, in WayRound way, int at) => car.Speed > stands && Vector2.Dot(Bearing.Forward(car.Heading), Vector2.Normalize(way.Line[at] - way.Line[at - 1])) < alike;

    /// Where on his way somebody's side begins.
    static float? Blocks(TrafficVehicle car, in WayRound way, Vector2 here, float height, float nose)
    {
        const float looks = 12;
        for (int i = (int)nose + 1; i < Math.Min(way.Line.Length, nose + looks); i++)
            if (car.Cab.Distance(way.Line[i] + here, height) < body || car.HasTrailer && car.Trailer.Distance(way.Line[i] + here, height) < body) return i;
        return null;
    }

    /// With its trailers.
    static float Length(VehicleController truck) => truck.Bounds.Max.Z - truck.Bounds.Min.Z + (truck.Hitch?.Trailer is { } pin ? Length(pin.Vehicle) : 0);
}
