using System.Globalization;

namespace Roadmirth.TestDrive;

/// Backs a load into bays, or a truck under trailers, for the first time, with two keys and late fingers: he sees the way there on the ground, and where his tail
/// would go. Who ends beside it pulls forward and tries again.
public sealed class BayNovice
{
    const float step = EmptyRegion.Step, most = 150, tail = 6.2f, kingpin = 5; // seconds, metres
    const float looks = 8, minds = .55f, fits = .15f; // metres behind its wheels, and how far beside the way it would be there: he presses, and lets go
    const float off = 1.5f, askew = 12, beside = 4.5f, past = .6f; // metres, degrees: as a bay has it; metres beside the way where he gives up, and beyond the bay
    static readonly int[] starts = [18, 24, 30], free = [4, 8, 12]; // metres past the bay, and without a trailer
    const float pulls = 16, halts = .7f; // metres forward for the next try; seconds in which he comes to rest
    const int comes = 32; // metres

    readonly EmptyRegion region;
    readonly TrailerSpot spot;
    readonly Rig rig;
    readonly LeadingHand hand, ahead; // forwards he gets along
    readonly Pedals pedals = new();
    readonly BackWay way = new();
    readonly LateHand fingers;
    readonly Inspector watch;
    /// He fetches a trailer.
    readonly bool isFree;

    public readonly record struct Result(string Start, float Seconds, int Tries, int Presses, string? Fault);

    BayNovice(EmptyRegion region, TrailerSpot spot, string? trailer, (Vector3 At, float Turned) from, ulong seed)
    {
        (this.region, this.spot, fingers) = (region, spot, new(new(seed)));
        rig = new(region.Track, "juniper", trailer, 25, from.At, Turns.Of(0, from.Turned));
        (hand, ahead) = (New(DrivingHelp.Steady), New(DrivingHelp.Full));
        watch = new(rig) { MindsGrass = false, From = comes };
        isFree = trailer == null;
    }

    LeadingHand New(DrivingHelp help) => new(region.Roads) { Help = help, Goal = (spot.Middle + region.Shift).Plan() };

    /// From where he has driven past each bay, a little too far or not quite far enough. Into it, or under the trailer that waits there.
    public static IEnumerable<Result> Drive(RegionRecord record, string trailer, string where, bool fetches = false)
    {
        using var region = new EmptyRegion(record);
        foreach (var spot in record.Sites.SelectMany(static yard => yard.TrailerSpots!).Where(spot => spot.Id.Contains(where) && spot.WayOut is { Length: > 1 }))
        {
            var yard = region.Roads.YardAt((spot.Middle + region.Shift).Plan())!;
            Vector2[] lane = [.. region.Roads.Line(yard.Lane, 1000)];
            Vector3[] way = [.. lane.Select(one => new Vector3(one.X, 0, one.Y) - region.Shift with { Y = 0 })];
            var end = new Vector2((float)spot.WayOut![^1].X, (float)spot.WayOut[^1].Z) + region.Shift.Plan();
            int meets = Enumerable.Range(0, lane.Length).MinBy(i => Vector2.Distance(lane[i], end));
            foreach (int past in fetches ? free : starts)
            {
                int at = meets + past;
                if (at > lane.Length - 2) continue;
                int begins = Math.Max(0, at - comes);
                var here = lane[begins] - region.Shift.Plan();
                var waiting = fetches ? region.Park(trailer, spot) : null;
                var novice = new BayNovice(region, spot, fetches ? null : trailer, (new(here.X, (float)spot.Y + .2f, here.Y), Bearing.Of(lane[begins + 1] - lane[begins]) * 180 / MathF.PI), (ulong)past);
                yield return novice.Park(lane[at] - region.Shift.Plan(), [.. (fetches ? WayIn.Under(spot, way) : WayIn.Of(spot, way)).Select(static one => one.Plan())]) with { Start = $"{spot.Id} from {past} m past" };
                waiting?.Destroy();
                foreach (var vehicle in novice.rig.All.ToArray()) vehicle.Thing.Destroy();
            }
        }
    }

    Result Park(Vector2 brakes, Vector2[] line)
    {
        const float stands = .1f; // m/s
        var seat = new Thing("Inspector", watch);
        region.Track.Game.Add(seat);
        way.Take(line, line[^1], Its);
        for (float t = 0; t < 20 && Vector2.Dot(brakes - rig.Position.Plan(), rig.Truck.Thing.Forward.Plan()) > 0; t += step) Hold(1, 0);
        while (rig.Truck.SignedSpeed > stands) Hold(0, 0);
        int tries = 1, presses = 0, before = 0;
        float seconds = 0, still = 0;
        var turned = default(Vector2);
        for (; seconds < most && still < 2 && watch.Fault == null; seconds += step)
        {
            bool isBack = turned == default;
            if (isBack && IsLost) (turned, tries) = (Wheels, tries + 1);
            else if (!isBack && Vector2.Distance(turned, Wheels) > pulls) turned = default;
            bool rests = isBack && (isFree ? IsThere : Left < halts * rig.Truck.Speed);
            fingers.Want(rests ? 0 : isBack ? Key() : 0, step);
            if (fingers.Key != 0 && fingers.Key != before) presses++;
            before = fingers.Key;
            Hold(rests ? 0 : isBack ? -1 : 1, fingers.Key);
            still = IsThere && rig.Truck.Speed < .3f ? still + step : 0;
        }
        seat.Destroy();
        return new("", seconds, tries, presses, watch.Fault ?? (still < 2 ? string.Create(CultureInfo.InvariantCulture, $"doesn't get in: {Vector2.Distance(Pivot, Goal):0.0} m, {Askew:0}°") : null));
    }

    VehicleController Last => isFree ? rig.Truck : rig.Trailer!;
    float Its => (float)spot.Heading * MathF.PI / 180;
    float Heading => Bearing.Of(Last.Thing.Forward.Plan());
    /// What belongs into the middle of the bay, or what he couples with.
    Vector2 Pivot => isFree ? rig.Truck.Thing.ToWorld(rig.Hitch.At).Plan() : Last.Thing.ToWorld(new(0, 0, Last.Bounds.Min.Z + tail)).Plan();
    Vector2 Goal => isFree ? (spot.Middle + Vector3.Transform(Vector3.UnitZ * kingpin, Turns.Of(0, (float)spot.Heading))).Plan() : spot.Middle.Plan();
    Vector2 Wheels => isFree ? Pivot : Last.Thing.ToWorld(new(0, 0, rig.Hitch.Trailer!.At.Z - WideTurn.Length(rig.Hitch.Trailer))).Plan();
    float Left => Vector2.Dot(Pivot - Goal, Bearing.Forward(Its));
    float Askew => MathF.Abs(Bearing.Turn(Heading, Its)) * 180 / MathF.PI;
    bool IsThere => isFree ? rig.Hitch.IsAttached : Vector2.Distance(Pivot, Goal) <= off && Askew <= askew;
    bool IsLost => !IsThere && (Left < -past || Left < past && rig.Truck.Speed < .05f || Vector2.Distance(way.Nearest(Wheels).At, Wheels) > beside || MathF.Abs(rig.Hitch.Joint?.Yaw ?? 0) > 60);

    /// Which way his tail should go, as he sees it.
    int Key()
    {
        var there = new TailWay(rig.Truck).Behind(looks, 0).At.Plan();
        var (on, along) = way.Nearest(there);
        float aside = Vector2.Dot(on - there, Bearing.Right(way.Heading(along)));
        return MathF.Abs(aside) > minds ? MathF.Sign(aside) : aside * fingers.Key > fits ? fingers.Key : 0;
    }

    void Hold(int gear, float key)
    {
        var truck = rig.Truck;
        var (throttle, brakes) = pedals.Advance(Math.Max(gear, 0), Math.Max(-gear, 0), truck.SignedSpeed, isAutomatic: true, step);
        truck.Powertrain!.Transmission.Direction = pedals.Direction;
        float steers = (gear > 0 ? ahead : hand).Lead(truck, truck.Thing.WorldPosition + region.Shift, key, step, null);
        truck.Input.State = truck.Input.State with { Throttle = throttle, Brakes = brakes, Steering = steers };
        region.Track.Step(step);
    }
}
