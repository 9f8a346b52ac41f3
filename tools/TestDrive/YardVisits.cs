namespace Roadmirth.TestDrive;

/// Turns into every yard and holds W until he stands, then S until he has his trailer or has parked it, and W again until he is out on
/// the road. He never steers, and holds a key only where he is asked which way he turns off.
public sealed class YardVisits
{
    const float rolls = .08f, atMark = 4, atTag = 8; // m/s; metres: the nose of who wants to buy is enough
    const int before = 60, mostSeconds = 90; // metres

    readonly EmptyRegion region;
    readonly LaneGraph lanes;
    readonly string trailer, truck;
    readonly DrivingHelp help;

    YardVisits(EmptyRegion region, string trailer, string truck, DrivingHelp help) =>
        (this.region, this.trailer, this.truck, this.help, lanes) = (region, trailer, truck, help, LaneGraphBuilder.Build(region.Region.Layout, withYards: true));

    /// To the places whose ids contain a word: what was tried, how often, and what went wrong.
    public static IEnumerable<(string What, int All, List<string> Faults)> Drive(RegionRecord record, string trailer, string where = "", string truck = "juniper", DrivingHelp help = DrivingHelp.Full)
    {
        using var region = new EmptyRegion(record);
        var visits = new YardVisits(region, trailer, truck, help);
        Place[] yards = [.. record.Yards.Where(yard => yard.Id.Contains(where))], sites = [.. yards.Intersect(record.Sites)], stops = [.. record.Stops.Where(stop => stop.Id.Contains(where))];
        yield return visits.Try("couple and leave", yards, Spots, visits.Fetch, null);
        yield return visits.Try("park their load", sites, Spots, visits.Bring, trailer);
        yield return visits.Try("halt and leave", stops, static stop => stop.Services!.Where(static one => one.Kind is not ("PropertyBuy" or "FuelSecondLane")).Select(one => ($"{stop.Name}, {one.Kind}", one.At)), visits.Halt, trailer);
        yield return visits.Try("halt below a price tag, without a load", [.. yards.Union(stops)], static place => (place.Services ?? []).Where(static one => one.Kind == "PropertyBuy").Select(one => (place.Name, one.At)), visits.Halt, null);
    }

    static IEnumerable<(string Name, Vector3 At)> Spots(Place site) => site.TrailerSpots!.Select(static spot => (spot.Id, spot.Middle));

    (string What, int All, List<string> Faults) Try(string what, Place[] places, Func<Place, IEnumerable<(string Name, Vector3 At)>> goals, Func<Visit, Place, string?> drive, string? trailer)
    {
        var faults = new List<string>();
        int all = 0;
        foreach (var place in places)
            foreach (var (way, mouth, _, turn, _) in Way.TurnsOff(lanes).Where(turn => lanes.Links[turn.Turn.Next[0]] is { Kind: LinkKind.Yard } yard && yard.Road == region.Region.Layout.LaneOf(place).Id))
                foreach (var (name, at) in goals(place))
                {
                    all++;
                    using var visit = new Visit(this, way, mouth, turn, at, trailer);
                    if (drive(visit, place) is { } fault) faults.Add($"{name} from the {(turn.Turn == TurnWay.Right ? "left" : "right")}: {fault}");
                }
        return (what, all, faults);
    }

    string? Fetch(Visit visit, Place site)
    {
        var waiting = region.Park(trailer, SpotOf(visit, site));
        visit.Goal = waiting.Position;
        string? fault = visit.Ahead() ?? visit.Back(() => visit.Rig.Hitch.IsAttached);
        if (fault == null && !visit.Rig.Hitch.IsAttached) fault = $"doesn't couple, {visit.Rig.Hitch.Nearest}";
        fault ??= visit.Leave();
        waiting.Destroy();
        return fault;
    }

    string? Bring(Visit visit, Place site) => visit.Ahead() ?? visit.Back(static () => false) ?? EmptyRegion.Misses(visit.Rig, SpotOf(visit, site));

    static TrailerSpot SpotOf(Visit visit, Place site) => site.TrailerSpots!.First(spot => spot.Middle == visit.Goal);

    string? Halt(Visit visit, Place stop)
    {
        bool isBuying = visit.Rig.Trailer == null;
        visit.GpsEnds = isBuying ? 7 : 18;
        if (visit.Ahead() is { } fault) return fault;
        float away = Vector2.Distance((isBuying ? visit.Rig.Truck.Thing.ToWorld(new(0, 0, visit.Rig.Truck.Bounds.Max.Z)) : visit.Rig.Position).Plan(), visit.Goal.Plan());
        return away > (isBuying ? atTag : atMark) ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"halts {away:0.0} m away") : visit.Leave() is { } stuck ? !visit.IsCornered ? stuck : visit.Back(() => !visit.IsCornered) ?? visit.Leave() : null;
    }

    sealed class Visit : IDisposable
    {
        readonly EmptyRegion region;
        readonly LeadingHand hand;
        readonly Inspector watch;
        readonly Thing seat;
        readonly Link turn;
        readonly DrivingHelp help;

        public Visit(YardVisits of, Way way, int mouth, Link turn, Vector3 goal, string? trailer)
        {
            (region, this.turn, Goal, help, hand) = (of.region, turn, goal, of.help, new(of.region.Roads));
            Rig = new(region.Track, of.truck, trailer, trailer == null ? 0 : 25);
            new RoadDriver(Rig, way.Line, 0) { Limit = 8 }.Begin(Math.Max(5, mouth - before));
            seat = new("Inspector", watch = new(Rig) { From = before, MindsGrass = false });
            region.Track.Game.Add(seat);
            Rig.Truck.Lights.Shows = turn.Turn == TurnWay.Right ? 1 : -1;
        }

        public Rig Rig { get; }
        /// In the region's own frame.
        public Vector3 Goal { get; set; }
        /// Metres before it.
        public float GpsEnds { get; set; }
        Vector2 Place => (Rig.Position + region.Shift).Plan();

        /// W until he stands.
        public string? Ahead() => Hold(1, () => false, link => link == turn.Id) ?? (IsSentOn() ? "is told to turn off where he only has to back up" : null);
        /// He is told to back up a little first.
        public bool IsCornered => hand.IsCornered;
        public string? Back(Func<bool> isDone) => Hold(-1, isDone, null);

        /// W until he is on the road.
        public string? Leave()
        {
            Goal = default;
            Rig.Truck.Input.State = default;
            hand.Lead(Rig.Truck, Rig.Position + region.Shift, 0, EmptyRegion.Step, null); // he has let go
            string? fault = Hold(1, () => !region.Roads.IsInYard(Place) && region.Roads.Nearest(Place, Rig.Truck.Thing.Forward.Plan(), out var lane, reach: 2) && region.Roads[lane.Link].Kind == LinkKind.Lane, null);
            return fault ?? (region.Roads.IsInYard(Place) ? $"stands at {Rig.Position.X:0}, {Rig.Position.Z:0} and doesn't get out" : null);
        }

        /// By a GPS that leads out of the yard and round to what is behind him.
        bool IsSentOn()
        {
            hand.Help = DrivingHelp.ButTurns;
            region.Hold(Rig, hand, 1, static _ => true);
            hand.Help = help;
            return hand is { IsPastSpot: true, Asks: not null };
        }

        string? Hold(int way, Func<bool> isDone, Func<int, bool>? route)
        {
            const float patience = 3; // seconds
            float stands = -4;
            Rig.Truck.Input.State = default;
            hand.Help = help;
            hand.Goal = Goal == default ? null : (Goal + region.Shift).Plan();
            for (float seconds = 0; seconds < mostSeconds && stands < patience && watch.Fault == null && !isDone(); seconds += EmptyRegion.Step)
            {
                if (Vector2.Distance(Rig.Position.Plan(), Goal.Plan()) < GpsEnds) hand.Goal = null;
                region.Hold(Rig, hand, way, route, hand.Asks switch { TurnWay.Left => -1, TurnWay.Right => 1, _ => 0 });
                stands = Rig.Truck.Speed < rolls ? stands + EmptyRegion.Step : Math.Min(stands, 0);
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
