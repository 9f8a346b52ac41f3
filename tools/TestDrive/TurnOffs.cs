using System.Globalization;

namespace Roadmirth.TestDrive;

/// Lets somebody with keys turn off wherever a road leaves another: he holds one key from the mouth on, and lets go when he is round.
public static class TurnOffs
{
    const float late = .28f, round = .15f, step = .02f; // seconds; radians

    public static void Print(string region)
    {
        using var track = new Track(cells: 0);
        var built = new Region(RegionRecord.All.First(record => record.Id.EndsWith(region, StringComparison.Ordinal)), RegionUse.Driven);
        track.Game.Add(built.NewThing());
        var roads = new RoadNetwork([built.Layout]);
        var turns = Way.TurnsOff(LaneGraphBuilder.Build(built.Layout, withYards: true)).Where(static turn => turn.Side != TurnWay.Straight).ToArray();
        foreach (bool isLed in new[] { false, true })
            foreach (int after in new[] { 0, 6 })
                foreach (string? trailer in new[] { null, "box" })
                {
                    var faults = new List<string>();
                    foreach (var (way, mouth, end, side, _) in turns)
                        if (Turn(track, built, way.Line, mouth + after, end, side, trailer, isLed ? new(roads) : null) is { } fault) faults.Add($"    {way.Name} ({side}): {fault}");
                    Console.WriteLine($"{(isLed ? "led" : "alone")}, {trailer ?? "no trailer"}, key pressed {after} m into the mouth: {turns.Length - faults.Count} of {turns.Length} turn off well");
                    if (isLed) foreach (string fault in faults) Console.WriteLine(fault);
                }
    }

    static string? Turn(Track track, Region region, Vector3[] line, int mouth, int end, TurnWay side, string? trailer, LeadingHand? hand)
    {
        const float aside = 1.2f; // metres
        var rig = new Rig(track, "juniper", trailer, trailer == null ? 0 : 25);
        var pedals = new RoadDriver(rig, line, 0);
        pedals.Begin(Math.Max(10, mouth - 50));
        var watch = new Inspector(rig) { From = 42 };
        var seat = new Thing("Inspector", watch);
        track.Game.Add(seat);
        float goal = Bearing.Of(WideTurn.Ahead(line, end + 2).Plan()), seconds = 0;
        int key = side == TurnWay.Right ? 1 : -1;
        bool holds = false, isRound = false;
        while (!pedals.IsThere && watch.Fault == null && (seconds += step) < 60)
        {
            pedals.Step();
            holds |= pedals.At >= mouth;
            if (holds)
            {
                float soon = Bearing.Of(rig.Truck.Thing.Forward.Plan()) + rig.Truck.Body.AngularVelocity.Y * late;
                isRound |= Bearing.Turn(soon, goal) * key < round;
                float wish = isRound ? 0 : key;
                rig.Truck.Input.Steering = hand?.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + region.Layout.Record.Placement.WorldPosition.At, wish, step, static _ => true) ?? wish;
            }
            track.Step(step);
        }
        seat.Destroy();
        var front = rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
        float off = Vector3.Dot(front - line[pedals.At], Vector3.Cross(Vector3.UnitY, WideTurn.Ahead(line, pedals.At)));
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return watch.Fault ?? (!pedals.IsThere ? "doesn't get there" : MathF.Abs(off) > aside ? string.Create(CultureInfo.InvariantCulture, $"{off:0.0} m beside his lane") : null);
    }
}
