using System.Globalization;

namespace Roadmirth.TestDrive;

/// Comes along a yard's lane to his bay, steers a little or not at all, and brakes somewhere. From then on he only presses the pedal that he
/// reads, until his load stands in it.
public sealed class Bays
{
    const float step = EmptyRegion.Step, most = 120, comes = 32; // seconds, metres
    const int first = -15, last = 40; // metres from where the bay's way out meets the lane

    readonly EmptyRegion region;
    readonly TrailerSpot spot;
    readonly Rig rig;
    readonly LeadingHand hand;
    readonly Pedals pedals = new();
    readonly Inspector watch;
    readonly Vector2 goal;
    /// Metres and degrees that are near enough.
    readonly (float Off, float Askew) near;
    float seconds;

    Bays(EmptyRegion region, TrailerSpot spot, string trailer, DrivingHelp help, (Vector3 At, float Turned) from)
    {
        (this.region, this.spot, goal) = (region, spot, (spot.Middle + region.Shift).Plan());
        near = spot.Difficulty switch { "Easy" => (2.5f, 20), "Medium" => (1.5f, 10), "Hard" => (.7f, 5), _ => (.45f, 3) };
        rig = new(region.Track, "juniper", trailer, 25, from.At, Turns.Of(0, from.Turned));
        hand = new(region.Roads) { Help = help };
        watch = new(rig) { From = comes + 12, MindsGrass = false };
    }

    /// How often he was sent forward again (−1: he never got in), the seconds from where he stood first, and what went wrong.
    public static IEnumerable<(int Agains, float Seconds, string Start, string? Fault)> Drive(RegionRecord record, string trailer, DrivingHelp help, string where, int every)
    {
        using var region = new EmptyRegion(record);
        foreach (var spot in record.Sites.SelectMany(static yard => yard.TrailerSpots!).Where(spot => spot.Id.Contains(where) && spot.WayOut is { Length: > 1 }))
        {
            var yard = region.Roads.YardAt((spot.Middle + region.Shift).Plan())!;
            Vector2[] lane = [.. region.Roads.Line(yard.Lane, 1000)];
            var end = new Vector2((float)spot.WayOut![^1].X, (float)spot.WayOut[^1].Z) + region.Shift.Plan();
            int meets = Enumerable.Range(0, lane.Length).MinBy(i => Vector2.Distance(lane[i], end));
            for (int past = first; past <= last; past += every)
                foreach (int key in new[] { 0, -1, 1 })
                {
                    int begins = Math.Clamp(meets + past - (int)comes, 0, lane.Length - 2);
                    if (meets + past > lane.Length - 2) continue;
                    var at = lane[begins] - region.Shift.Plan();
                    var bays = new Bays(region, spot, trailer, help, (new(at.X, (float)spot.Y + .2f, at.Y), Bearing.Of(lane[begins + 1] - lane[begins]) * 180 / MathF.PI));
                    var (agains, time, fault) = bays.Park(lane[meets + past], key);
                    foreach (var vehicle in bays.rig.All.ToArray()) vehicle.Thing.Destroy();
                    yield return (agains, time, string.Create(CultureInfo.InvariantCulture, $"{spot.Id} from {past} m past{(key == 0 ? "" : key < 0 ? ", to the left" : ", to the right")}"), fault);
                }
        }
    }

    (int Agains, float Seconds, string? Fault) Park(Vector2 brakes, int key)
    {
        const float steers = 9, stands = .1f, reacts = .5f; // metres, m/s, seconds
        var seat = new Thing("Inspector", watch);
        region.Track.Game.Add(seat);
        float Left() => Vector2.Dot(brakes - Place, rig.Truck.Thing.Forward.Plan());
        for (float waits = 0; Left() > 0 && waits < 2; waits = rig.Truck.Speed < stands ? waits + step : 0) Hold(1, Left() < steers ? key : 0);
        while (rig.Truck.SignedSpeed > stands) Hold(-1, 0);
        hand.Goal = goal;
        seconds = 0;
        string read = "";
        int way = 0, agains = 0;
        float since = 0, still = 0;
        while (seconds < most && still < 2 && watch.Fault == null)
        {
            int asks = Asks();
            since = asks == way ? 0 : since + step;
            if (since > reacts)
            {
                if (asks > 0 && read.Contains('S')) agains++;
                (way, since) = (asks, 0);
                read += asks switch { > 0 => 'W', < 0 => 'S', _ => '.' };
            }
            Hold(way, 0);
            still = IsThere && rig.Truck.Speed < .3f ? still + step : 0;
        }
        seat.Destroy();
        string? fault = watch.Fault ?? (still < 2 ? "doesn't get in" : EmptyRegion.Misses(rig, spot, isNeat: true) ?? (agains > 0 ? "gets in" : null));
        return (watch.Fault != null || still < 2 ? -1 : agains, seconds, fault == null ? null : string.Create(CultureInfo.InvariantCulture, $"{fault}, after {seconds:0} s, at {rig.Position.X:0}, {rig.Position.Z:0}, where he reads {read}"));
    }

    Vector2 Place => (rig.Position + region.Shift).Plan();

    Vector2 Pivot => (rig.Trailer!.Thing.ToWorld(new(0, 0, rig.Trailer.Bounds.Min.Z + 6.2f)) + region.Shift).Plan();
    float Askew => MathF.Abs(Bearing.Turn(Bearing.Of(rig.Trailer!.Thing.Forward.Plan()), (float)spot.Heading * MathF.PI / 180)) * 180 / MathF.PI;
    bool IsThere => Vector2.Distance(Pivot, goal) <= near.Off && Askew <= near.Askew;

    /// As the bay and the signs have it.
    int Asks()
    {
        var (away, looks) = (Pivot - goal, Bearing.Forward((float)spot.Heading * MathF.PI / 180));
        float left = Vector2.Dot(away, looks);
        if (!hand.LeadsPast && !hand.LeadsIn(left))
        {
            if (IsThere) return 0;
            if (!hand.CanBackIn && MathF.Abs(left) < 3 && away.Length() < 4) return left > near.Off && Askew < near.Askew ? -1 : 1; // stands askew or beside it
        }
        return hand.NextInBay(rig.Truck, goal - Place, looks, left) is BayStep.Back or BayStep.Halt ? -1 : 1;
    }

    void Hold(int way, float key)
    {
        var truck = rig.Truck;
        var (throttle, brakes) = pedals.Advance(Math.Max(way, 0), Math.Max(-way, 0), truck.SignedSpeed, isAutomatic: true, step);
        truck.Powertrain!.Transmission.Direction = pedals.Direction;
        float steers = hand.Lead(truck, truck.Thing.WorldPosition + region.Shift, key, step, null);
        if (steers == 0 && pedals.Direction < 0 && !hand.IsBacking && !hand.HoldsTail) steers = Roadmirth.Game.Drive.Driver.Straighten(truck);
        truck.Input.State = truck.Input.State with { Throttle = throttle, Brakes = brakes, Steering = steers };
        region.Track.Step(step);
        seconds += step;
    }
}
