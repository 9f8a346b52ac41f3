using System.Globalization;

namespace Roadmirth.TestDrive;

/// Leaves the road, turns there, and then only holds W, or S where he reads to back up: his truck takes him back onto it, and on towards where his GPS leads.
public static class Strays
{
    const float step = EmptyRegion.Step, longest = 25, most = 60, stays = 3, reads = 1.5f; // seconds
    const float beside = 5, onLane = 1.5f, along = .25f, harm = .004f, stands = .3f; // metres, radians, share of a wreck, m/s
    const int first = 60, goal = 900, near = 200, practised = 20;                // metres, bends

    /// Metres a second, and degrees to the right by which he turns before he lets go of the wheel.
    static readonly (float Pace, float Turned)[] strays = [.. from pace in (float[])[7, 12] from turned in (float[])[50, 90, 130, 170, 210, -70, -110, -150, -190, -230] select (pace, turned)];

    public static (int All, List<string> Faults) Drive(RegionRecord record, string trailer, int apart, string where, DrivingHelp help)
    {
        using var region = new EmptyRegion(record);
        var (faults, all, next) = (new List<string>(), 0, 0);
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Region.Layout, withYards: false)).Where(way => way.Name.Contains(where)))
            for (int i = first; i < way.Line.Length - goal / 2; i += apart)
            {
                var (pace, turned) = strays[next++ % strays.Length];
                if (Stray(region, trailer, way.Line, i, pace, turned, help) is not { } end) continue;
                all++;
                if (end != "") faults.Add(string.Create(CultureInfo.InvariantCulture, $"{way.Name}, {i} m, {pace} m/s, {turned} degrees: {end}"));
            }
        return (all, faults);
    }

    /// Null: one can't get there.
    static string? Stray(EmptyRegion region, string trailer, Vector3[] line, int at, float pace, float turned, DrivingHelp help)
    {
        var rig = new Rig(region.Track, "juniper", trailer, trailer == "" ? 0 : 25, line[at] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(line, at)));
        foreach (var vehicle in rig.All) vehicle.Launch(pace);
        var hand = new LeadingHand(region.Roads) { Help = help == DrivingHelp.Light ? DrivingHelp.None : help, Practice = { Bends = practised } }; // it would keep him on the road
        var guidance = new Guidance(region.Roads) { Turning = trailer == "" ? Guidance.Alone : Guidance.Never };
        var to = line[Math.Min(line.Length - 1, at + goal)] + region.Shift;
        guidance.Start(to.Plan(), to.Y);
        double time = 0;
        int pedal = 1;
        float round = 0, heading = Bearing.Of(rig.Truck.Thing.Forward.Plan());
        try
        {
            return TurnsOff() && (rig.Position + region.Shift).Plan() is var here && !region.Roads.IsInYard(here) && !region.Roads.Nearest(here, default, out _, reach: beside) ? Return() : null;
        }
        finally { foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy(); }

        void Hold(float key)
        {
            var here = rig.Truck.Thing.WorldPosition + region.Shift;
            if (time % .2f < step) guidance.Update(here.Plan(), rig.Truck.Thing.Forward.Plan(), here.Y, .2f);
            time += step;
            region.Hold(rig, hand, pedal, guidance.HasRoute ? guidance.Leads : null, key, rig.Truck.Speed < pace ? 1 : .5f);
            float now = Bearing.Of(rig.Truck.Thing.Forward.Plan());
            (round, heading) = (round + Bearing.Turn(heading, now) * 180 / MathF.PI, now);
        }

        bool TurnsOff()
        {
            for (float seconds = 0; seconds < longest && rig.Truck.Damage.Amount < harm; seconds += step)
            {
                if (MathF.Abs(round) > MathF.Abs(turned)) return true;
                Hold(MathF.Sign(turned));
            }
            return false;
        }

        string Return()
        {
            hand.Help = help;
            float back = 0, seconds = 0, read = 0, stood = 0, before = rig.Truck.Damage.Amount;
            for (; seconds < most && back < stays; seconds += step)
            {
                stood = rig.Truck.Speed < stands ? stood + step : 0;
                read = (pedal > 0 ? hand.IsCornered : hand.HasToDriveOn || stood > reads) ? read + step : 0;
                if (read > reads) (pedal, read, stood) = (-pedal, 0, 0);
                Hold(hand is { Asks: { } asked, AsksIn: < 8 } ? asked == TurnWay.Left ? -1 : 1 : 0);
                var (here, ahead) = ((rig.Truck.Thing.WorldPosition + region.Shift).Plan(), rig.Truck.Thing.Forward.Plan());
                back = region.Roads.Nearest(here, ahead, out var lane, rig.Position.Y + region.Shift.Y, onLane) && MathF.Abs(Bearing.Turn(Bearing.Of(ahead), region.Roads[lane.Link].HeadingAt(lane.Along))) < along ? back + step : 0;
                if (rig.Truck.Damage.Amount - before > harm) return string.Create(CultureInfo.InvariantCulture, $"hits something after {seconds:0} s at {rig.Position.X:0}, {rig.Position.Z:0}");
            }
            return back < stays ? string.Create(CultureInfo.InvariantCulture, $"isn't back at {rig.Position.X:0}, {rig.Position.Z:0}{(rig.Truck.Speed < stands ? ", stands" : "")}")
                : IsAgainst() ? string.Create(CultureInfo.InvariantCulture, $"drives away from his goal after {seconds:0} s") : "";
        }

        bool IsAgainst()
        {
            int here = Enumerable.Range(Math.Max(0, at - near), 2 * near).Where(i => i < line.Length - 1).MinBy(i => Vector2.DistanceSquared(line[i].Plan(), rig.Position.Plan()));
            return Vector2.Dot((line[here + 1] - line[here]).Plan(), rig.Truck.Thing.Forward.Plan()) < 0;
        }
    }
}
