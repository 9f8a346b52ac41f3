namespace Roadmirth.TestDrive;

/// Turns into every yard and holds W until he stands, then S until he has his trailer or has parked it, and W again until he is out on
/// the road; he never steers.
public sealed class YardVisits
{
    const float step = .02f, rolls = .08f; // seconds, m/s
    const int before = 60, mostSeconds = 90; // metres
    const float mostOff = 1.5f, mostAskew = 10, atMark = 4; // metres, degrees: as a bay of medium difficulty has it

    readonly Track track = new(cells: 0);
    readonly Region region;
    readonly RoadNetwork roads;
    readonly LaneGraph lanes;
    readonly string trailer;

    YardVisits(RegionRecord record, string trailer)
    {
        (region, this.trailer) = (new(record, RegionUse.Driven), trailer);
        track.Game.Add(region.NewThing());
        (roads, lanes) = (new([region.Layout]), LaneGraphBuilder.Build(region.Layout, withYards: true));
    }

    /// To the places whose ids contain a word: what was tried, how often, and what went wrong.
    public static IEnumerable<(string What, int All, List<string> Faults)> Drive(RegionRecord record, string trailer, string where = "")
    {
        var visits = new YardVisits(record, trailer);
        using var track = visits.track;
        Place[] sites = [.. record.Sites.Where(site => site.Id.Contains(where))], stops = [.. record.Stops.Where(stop => stop.Id.Contains(where))];
        yield return visits.Try("couple and leave", sites, Spots, visits.Fetch);
        yield return visits.Try("park their load", sites, Spots, visits.Bring);
        yield return visits.Try("halt and leave", stops, static stop => stop.Services!.Where(static one => one.Kind is not ("PropertyBuy" or "FuelSecondLane")).Select(one => ($"{stop.Name}, {one.Kind}", one.At)), visits.Halt);
    }

    static IEnumerable<(string Name, Vector3 At)> Spots(Place site) => site.TrailerSpots!.Select(static spot => (spot.Id, spot.Middle));

    (string What, int All, List<string> Faults) Try(string what, Place[] places, Func<Place, IEnumerable<(string Name, Vector3 At)>> goals, Func<Visit, Place, string?> drive)
    {
        var faults = new List<string>();
        int all = 0;
        foreach (var place in places)
            foreach (var (way, mouth, _, turn, _) in Way.TurnsOff(lanes).Where(turn => lanes.Links[turn.Turn.Next[0]] is { Kind: LinkKind.Yard } yard && yard.Road == region.Layout.LaneOf(place).Id))
                foreach (var (name, at) in goals(place))
                {
                    all++;
                    using var visit = new Visit(this, way, mouth, turn, at, drive == Fetch ? null : trailer);
                    if (drive(visit, place) is { } fault) faults.Add($"{name} from the {(turn.Turn == TurnWay.Right ? "left" : "right")}: {fault}");
                }
        return (what, all, faults);
    }

    string? Fetch(Visit visit, Place site)
    {
        var spot = site.TrailerSpots!.First(spot => spot.Middle == visit.Goal);
        var turn = Turns.Of(0, (float)spot.Heading);
        var waiting = VehicleFactory.BuildTrailer(Content.Get<TrailerData>(trailer)!, Layers.Trailer);
        (waiting.Position, waiting.Rotation) = (visit.Goal + Vector3.Transform(new(0, .1f, 6.2f), turn), turn);
        track.Game.Add(waiting);
        visit.Goal = waiting.Position;
        string? fault = visit.Ahead() ?? visit.Back(() => visit.Rig.Hitch.IsAttached);
        if (fault == null && !visit.Rig.Hitch.IsAttached) fault = $"doesn't couple, {visit.Rig.Hitch.Nearest}";
        fault ??= visit.Leave();
        waiting.Destroy();
        return fault;
    }

    string? Bring(Visit visit, Place site)
    {
        var spot = site.TrailerSpots!.First(spot => spot.Middle == visit.Goal);
        if ((visit.Ahead() ?? visit.Back(static () => false)) is { } fault) return fault;
        var at = visit.Rig.Trailer!.Thing.ToWorld(new(0, 0, visit.Rig.Trailer.Bounds.Min.Z + 6.2f));
        float off = Vector2.Distance(at.Plan(), visit.Goal.Plan()), askew = MathF.Abs(Bearing.Turn(Bearing.Of(visit.Rig.Trailer.Thing.Forward.Plan()), (float)spot.Heading * MathF.PI / 180)) * 180 / MathF.PI;
        return off > mostOff || askew > mostAskew ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"parks {off:0.0} m off and {askew:0} degrees askew") : null;
    }

    string? Halt(Visit visit, Place stop)
    {
        if (visit.Ahead() is { } fault) return fault;
        float away = Vector2.Distance(visit.Rig.Position.Plan(), visit.Goal.Plan());
        return away > atMark ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"halts {away:0.0} m away") : visit.Leave();
    }

    sealed class Visit : IDisposable
    {
        readonly YardVisits of;
        readonly LeadingHand hand;
        readonly Inspector watch;
        readonly Thing seat;
        readonly Link turn;

        public Visit(YardVisits of, Way way, int mouth, Link turn, Vector3 goal, string? trailer)
        {
            (this.of, this.turn, Goal, hand) = (of, turn, goal, new(of.roads));
            Rig = new(of.track, "juniper", trailer, trailer == null ? 0 : 25);
            new RoadDriver(Rig, way.Line, 0) { Limit = 8 }.Begin(Math.Max(5, mouth - before));
            seat = new("Inspector", watch = new(Rig) { From = before, MindsGrass = false });
            of.track.Game.Add(seat);
            Rig.Truck.Lights.Shows = turn.Turn == TurnWay.Right ? 1 : -1;
        }

        public Rig Rig { get; }
        /// In the region's own frame.
        public Vector3 Goal { get; set; }
        Vector3 Shift => of.region.Layout.Record.Placement.WorldPosition.At;

        /// W until he stands.
        public string? Ahead() => Hold(1, () => false, link => link == turn.Id);
        public string? Back(Func<bool> isDone) => Hold(-1, isDone, null);

        /// W until he is on the road.
        public string? Leave()
        {
            Goal = default;
            string? fault = Hold(1, () => !of.roads.IsInYard((Rig.Position + Shift).Plan()) && of.roads.Nearest((Rig.Position + Shift).Plan(), Rig.Truck.Thing.Forward.Plan(), out var lane, reach: 2) && of.roads[lane.Link].Kind == LinkKind.Lane, null);
            return fault ?? (of.roads.IsInYard((Rig.Position + Shift).Plan()) ? $"stands at {Rig.Position.X:0}, {Rig.Position.Z:0} and doesn't get out" : null);
        }

        string? Hold(int way, Func<bool> isDone, Func<int, bool>? route)
        {
            const float patience = 3; // seconds
            float stands = -4;
            Rig.Truck.Input.State = default;
            Rig.Truck.Powertrain!.Transmission.Direction = way;
            hand.Goal = Goal == default ? null : (Goal + Shift).Plan();
            for (float seconds = 0; seconds < mostSeconds && stands < patience && watch.Fault == null && !isDone(); seconds += step)
            {
                float pushes = way > 0 ? 1 : Math.Clamp((3.6f + Rig.Truck.SignedSpeed) * 2.5f, 0, 1);
                Rig.Truck.Input.State = Rig.Truck.Input.State with { Throttle = pushes, Brakes = 0 };
                Rig.Truck.Input.Steering = hand.Lead(Rig.Truck, Rig.Truck.Thing.WorldPosition + Shift, 0, step, route);
                of.track.Step(step);
                stands = Rig.Truck.Speed < rolls ? stands + step : Math.Min(stands, 0);
            }
            return watch.Fault;
        }

        public void Dispose()
        {
            seat.Destroy();
            foreach (var vehicle in Rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }
}
