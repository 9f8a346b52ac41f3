using System.Globalization;

namespace Roadmirth.TestDrive;

/// Lets somebody turn off wherever a road leaves another: with W held all the way he presses one key somewhere before the mouth, or in
/// it, and lets go when he is round; or he only taps it, or sets his indicator.
public static class TurnOffs
{
    const float late = .28f, round = .15f, tap = .1f, step = .02f; // seconds; radians
    const float fast = 14; // m/s
    const int yard = 15; // metres before its gate

    enum Asks { Hold, Tap, Lamp }

    /// Metres from the mouth to where he asks.
    static readonly (int At, Asks How, bool HasRoute, DrivingHelp Help)[] cases =
        [
            (-70, Asks.Hold, true, DrivingHelp.Full), (-30, Asks.Hold, true, DrivingHelp.Full), (0, Asks.Hold, true, DrivingHelp.Full), (6, Asks.Hold, true, DrivingHelp.Full), (-40, Asks.Tap, true, DrivingHelp.Full),
            (-60, Asks.Hold, false, DrivingHelp.Full), (-70, Asks.Lamp, false, DrivingHelp.Full), (-12, Asks.Hold, true, DrivingHelp.Light), (0, Asks.Hold, true, DrivingHelp.Light), (-5, Asks.Hold, false, DrivingHelp.Light),
            (-40, Asks.Hold, true, DrivingHelp.Steady),
        ];

    public static void Print(string region)
    {
        using var track = new Track(cells: 0);
        var built = new Region(RegionRecord.All.First(record => record.Id.EndsWith(region, StringComparison.Ordinal)), RegionUse.Driven);
        track.Game.Add(built.NewThing());
        var roads = new RoadNetwork([built.Layout]);
        var turns = Way.TurnsOff(LaneGraphBuilder.Build(built.Layout, withYards: true)).Where(static turn => turn.Turn.Turn != TurnWay.Straight).ToArray();
        foreach (string? trailer in new[] { null, "box" })
            foreach (var (at, how, hasRoute, help) in cases)
            {
                var faults = new List<string>();
                foreach (var (way, mouth, end, turn, _) in turns)
                    if (Turn(track, built, way.Line, mouth, at, end, turn, trailer, how, hasRoute, help, roads) is { } fault) faults.Add($"    {way.Name} ({turn.Turn}): {fault}");
                Console.WriteLine($"{trailer ?? "no trailer"}, {how} {at} m from the mouth, help {help}, {(hasRoute ? "his route" : "no route")}: {turns.Length - faults.Count} of {turns.Length} turn off well");
                foreach (string fault in faults) Console.WriteLine(fault);
            }
    }

    static string? Turn(Track track, Region region, Vector3[] line, int mouth, int at, int end, Link turn, string? trailer, Asks how, bool hasRoute, DrivingHelp help, RoadNetwork roads)
    {
        const float aside = 1.2f; // metres
        var rig = new Rig(track, "juniper", trailer, trailer == null ? 0 : 25);
        var eyes = new RoadDriver(rig, line, 0) { Limit = fast };
        eyes.Begin(Math.Max(5, mouth - 80));
        var watch = new Inspector(rig) { From = 42 };
        var seat = new Thing("Inspector", watch);
        track.Game.Add(seat);
        float goal = Bearing.Of(WideTurn.Ahead(line, end + 2).Plan()), seconds = 0, held = 0;
        int key = turn.Turn == TurnWay.Right ? 1 : -1;
        bool isRound = false, isInYard = roads[turn.Previous[0]].Kind == LinkKind.Yard;
        var hand = new LeadingHand(roads) { Help = help };
        Func<int, bool>? route = hasRoute ? link => link == turn.Id || roads[link].Turn == TurnWay.Straight && !roads[link].Previous.Intersect(turn.Previous).Any() : null;
        while (!eyes.IsThere && watch.Fault == null && (seconds += step) < 60)
        {
            eyes.Step();
            if (eyes.At >= mouth + at && (held += step) <= step && how == Asks.Lamp) rig.Truck.Lights.Shows = key;
            float soon = Bearing.Of(rig.Truck.Thing.Forward.Plan()) + rig.Truck.Body.AngularVelocity.Y * late;
            isRound |= eyes.At > mouth && Bearing.Turn(soon, goal) * key < round;
            float wish = how == Asks.Lamp || held == 0 || isRound || how == Asks.Tap && held > tap ? 0 : key;
            if (isInYard && eyes.At < mouth - yard) { track.Step(step); continue; } // there he steers himself
            if (help != DrivingHelp.Light) rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1, Brakes = 0 }; // else he slows down himself
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + region.Layout.Record.Placement.WorldPosition.At, wish, step, route);
            track.Step(step);
        }
        seat.Destroy();
        var front = rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
        float off = Vector3.Dot(front - line[eyes.At], Vector3.Cross(Vector3.UnitY, WideTurn.Ahead(line, eyes.At)));
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return watch.Fault ?? (!eyes.IsThere ? "doesn't get there" : MathF.Abs(off) > aside ? string.Create(CultureInfo.InvariantCulture, $"{off:0.0} m beside his lane") : null);
    }
}
