namespace Roadmirth.TestDrive;

/// Stands badly before a trailer or a bay: far beside it, past it at an angle, or the wrong way round. He only holds W until he stands and
/// then S, again and again, and never steers.
public sealed class PoorStarts
{
    const float step = EmptyRegion.Step, most = 60, stands = .6f, unled = 2; // seconds
    /// Metres to the right of a trailer's middle and ahead of it, and degrees to the right.
    static readonly (float Right, float Ahead, float Turned)[] alone = [(7, 12, 0), (9, 17, 40), (5, 22, 90), (5, 22, -90), (0, 24, 180), (10, 20, 150)],
        loaded = [(4, 26, 0), (6, 28, 25), (8, 27, -30), (4, 34, 60), (5, 34, -60), (10, 30, 45)];

    readonly EmptyRegion region;
    readonly string trailer, truck;
    /// He has driven past already, and holds S first.
    bool isPast;

    PoorStarts(EmptyRegion region, string trailer, string truck) => (this.region, this.trailer, this.truck) = (region, trailer, truck);

    /// The first truck of one's own gets under a trailer at its garage, from wherever it fits there.
    public static IEnumerable<(string What, List<float> Seconds, List<string> Faults)> AtGarages(RegionRecord record)
    {
        using var region = new EmptyRegion(record);
        var starts = new PoorStarts(region, "dump", "dumpling");
        var (seconds, faults) = (new List<float>(), new List<string>());
        foreach (var garage in record.Stops)
            foreach (var spot in garage.TrailerSpots ?? [])
                foreach (var (at, turned) in Stands(garage))
                    if (starts.Try(spot, brings: false, (at + new Vector3(0, .2f, 0), Turns.Of(0, turned))) is var (time, fault))
                    {
                        if (fault == null) seconds.Add(time);
                        else faults.Add(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{spot.Id} from {at.X:0}, {at.Z:0}, {turned:0}: {fault}"));
                    }
        yield return ("coupled at garages", seconds, faults);
    }

    /// Where the garage puts trucks, and on the rest of its ground, in six directions.
    static IEnumerable<(Vector3 At, float Heading)> Stands(Place garage)
    {
        const float far = 36, every = 9; // metres
        foreach (var slot in garage.Slots ?? []) yield return (slot.At, (float)slot.Heading);
        Area[] roofs = [.. garage.Buildings.Select(static one => new Area(one.Area))];
        for (float right = -far; right <= far; right += every)
            for (float ahead = -far; ahead <= far; ahead += every)
                if (garage.Middle + Vector3.Transform(new(right, 0, ahead), Turns.Of(0, (float)garage.Heading)) is var at && !Array.Exists(roofs, roof => roof.Contains(at.X, at.Z)))
                    for (int turned = 0; turned < 360; turned += 60) yield return (at, (float)garage.Heading + turned);
    }

    /// On the yard's lane he has driven past his bay, beside the lane's middle or askew, and backs up at once: his load has to stand there neatly all the same.
    public static (string What, List<float> Seconds, List<string> Faults) Past(RegionRecord record, string trailer, string where = "", string truck = "juniper")
    {
        using var region = new EmptyRegion(record);
        var starts = new PoorStarts(region, trailer, truck) { isPast = true };
        var (seconds, faults) = (new List<float>(), new List<string>());
        foreach (var spot in record.Sites.SelectMany(static yard => yard.TrailerSpots!).Where(spot => spot.Id.Contains(where) && spot.WayOut is { Length: > 1 }))
            foreach (int past in new[] { 4, 10, 16, 23 })
                foreach (float right in new[] { -2.5f, 0, 2.5f })
                    foreach (float turned in new[] { -10, 0, 10 })
                        if (starts.Try(spot, brings: true, starts.OnLane(spot, past, right, turned)) is var (time, fault))
                        {
                            if (fault == null) seconds.Add(time);
                            else faults.Add(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{spot.Id} from {past} m past, {right}, {turned}: {fault}"));
                        }
        return ("parked from the lane", seconds, faults);
    }

    /// So far past where a spot's way out meets the yard's lane.
    (Vector3, Quaternion) OnLane(TrailerSpot spot, int past, float right, float turned)
    {
        var yard = region.Roads.YardAt((spot.Middle + region.Shift).Plan())!;
        Vector2[] lane = [.. region.Roads.Line(yard.Lane, 1000)];
        var end = new Vector2((float)spot.WayOut![^1].X, (float)spot.WayOut[^1].Z) + region.Shift.Plan();
        int at = Math.Min(Enumerable.Range(0, lane.Length).MinBy(i => Vector2.Distance(lane[i], end)) + past, lane.Length - 2);
        float heading = Bearing.Of(lane[at + 1] - lane[at]);
        var place = lane[at] + Bearing.Right(heading) * right - region.Shift.Plan();
        return (new(place.X, (float)spot.Y + .2f, place.Y), Turns.Of(0, heading * 180 / MathF.PI + turned));
    }

    /// What was tried, how often, the seconds that it took, and what went wrong.
    public static IEnumerable<(string What, List<float> Seconds, List<string> Faults)> Drive(RegionRecord record, string trailer, string where = "", string truck = "juniper")
    {
        using var region = new EmptyRegion(record);
        var starts = new PoorStarts(region, trailer, truck);
        foreach (bool brings in new[] { false, true })
        {
            var (seconds, faults) = (new List<float>(), new List<string>());
            foreach (var spot in (brings ? record.Sites : record.Yards).SelectMany(static yard => yard.TrailerSpots!).Where(spot => spot.Id.Contains(where)))
                foreach (var (right, ahead, turned) in brings ? loaded : alone)
                    if (starts.Try(spot, right, ahead, turned, brings) is var (time, fault))
                    {
                        if (fault == null) seconds.Add(time);
                        else faults.Add(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{spot.Id} from {right}, {ahead}, {turned}: {fault}"));
                    }
            yield return (brings ? "parked" : "coupled", seconds, faults);
        }
    }

    (float Seconds, string? Fault)? Try(TrailerSpot spot, float right, float ahead, float turned, bool brings)
    {
        var turn = Turns.Of(0, (float)spot.Heading);
        (Vector3, Quaternion) Beside(int side) => (spot.Middle + Vector3.Transform(new(side * right, .2f, ahead), turn), Turns.Of(0, (float)spot.Heading + side * turned));
        return Try(spot, brings, Beside(1), Beside(-1));
    }

    /// From the first of these places where there is room.
    (float Seconds, string? Fault)? Try(TrailerSpot spot, bool brings, params (Vector3 At, Quaternion Looks)[] stands)
    {
        var waiting = brings ? null : region.Park(trailer, spot);
        Rig? rig = null;
        foreach (var (at, looks) in stands)
        {
            if (!IsFree(region, at, looks, brings)) continue;
            rig = new Rig(region.Track, truck, brings ? trailer : null, brings ? 25 : 0, at, looks);
            break;
        }
        (float, string?)? result = rig == null ? null : Drive(rig, spot, ((brings ? spot.Middle : waiting!.Position) + region.Shift).Plan());
        foreach (var vehicle in rig?.All.ToArray() ?? []) vehicle.Thing.Destroy();
        waiting?.Destroy();
        return result;
    }

    internal static bool IsFree(EmptyRegion region, Vector3 at, Quaternion turn, bool hasTrailer)
    {
        var found = new List<Hit>();
        float behind = hasTrailer ? 15 : 4, before = 4;
        var nose = at + Vector3.Transform(new(0, 0, before), turn);
        region.Track.Game.Physics.Overlaps(at + Vector3.Transform(new(0, 2, (before - behind) / 2), turn), new(3, 2.6f, before + behind), turn, found, Layers.Ground | Layers.Trailer.Mask);
        return region.Roads.IsInYard((nose + region.Shift).Plan()) && region.Roads.IsInYard((at + region.Shift).Plan()) && !found.Exists(static hit => hit.Tag == Tags.Wall || hit.Body != null);
    }

    (float, string?) Drive(Rig rig, TrailerSpot spot, Vector2 goal)
    {
        region.Track.Run(1);
        var (hand, watch) = (new LeadingHand(region.Roads) { Goal = goal }, new Inspector(rig) { From = 1, MindsGrass = false });
        var seat = new Thing("Inspector", watch);
        region.Track.Game.Add(seat);
        bool brings = rig.Trailer != null;
        float seconds = 0, rests = 0, alone = 0;
        int way = isPast ? -1 : 1, turns = 0;
        bool isTold = false; // that he only has to back up
        string? misled = null;
        while (seconds < most && watch.Fault == null && misled == null && !IsDone())
        {
            region.Hold(rig, hand, way, null);
            seconds += step;
            rests = rig.Truck.Speed < .08f ? rests + step : 0;
            alone = way < 0 && (!hand.IsBacking || hand.HasToDriveOn) ? alone + step : 0;
            isTold = way > 0 ? hand.IsPastSpot : isTold && !hand.IsBacking && !hand.HasToDriveOn;
            if (rests < stands && alone < unled) continue;
            if (way < 0 && isTold) misled = $"is told to back up, and isn't led, at {rig.Position.X - spot.X:0}, {rig.Position.Z - spot.Z:0}";
            (way, rests, alone) = (-way, -1, 0);
            turns++;
        }
        bool isDone = IsDone();
        seat.Destroy();
        return (seconds, watch.Fault ?? misled ?? (isDone ? isPast ? EmptyRegion.Misses(rig, spot, isNeat: true) : null : $"not after {turns} turns, at {rig.Position.X - spot.X:0}, {rig.Position.Z - spot.Z:0}"));

        bool IsDone() => brings ? rig.Truck.Speed < .1f && way < 0 && EmptyRegion.Misses(rig, spot) == null : rig.Hitch.IsAttached;
    }
}
