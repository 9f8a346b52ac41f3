using System.Globalization;

namespace Roadmirth.TestDrive;

/// Turns round on the road by hand, roughly, then only holds W and touches a key once: wherever that leaves him, his truck
/// runs into nothing, and doesn't take him far out into a meadow.
public static class Turnabouts
{
    const float step = EmptyRegion.Step, begins = 4, longest = 25, after = 22; // seconds, m/s
    const float own = 1.5f;                                                     // seconds: what he hits so soon he had steered into himself, and scrapes along
    const float harm = .004f, far = 25, moves = .5f;                            // share of a wreck, metres from a lane, m/s

    /// At places so many metres apart on each road whose name has `where` in it.
    public static (int All, List<string> Faults) Drive(RegionRecord record, string trailer, int apart, string where = "", DrivingHelp help = DrivingHelp.ButTurns)
    {
        using var region = new EmptyRegion(record);
        var (chance, faults, all) = (new Chance(7), new List<string>(), 0);
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Region.Layout, withYards: false)).Where(way => way.Name.Contains(where)))
            for (int i = 40; i < way.Line.Length - 40; i += apart)
            {
                all++;
                int side = chance.Between(0, 1) < .75f ? -1 : 1, key = chance.Between(0, 1) < .5f ? -1 : 1;
                float round = chance.Between(100, 190), rests = chance.Between(0, 4), touches = chance.Between(.06f, .5f);
                if (Turn(region, trailer, help, way.Line[i], WideTurn.Ahead(way.Line, i), side, round, rests, key, touches) is { } fault)
                    faults.Add(string.Create(CultureInfo.InvariantCulture, $"{way.Name}, {i} m, {round:0} degrees to the {(side < 0 ? "left" : "right")}, {touches:0.0} s of {(key < 0 ? 'A' : 'D')} after {rests:0.0} s: {fault}"));
            }
        return (all, faults);
    }

    static string? Turn(EmptyRegion region, string trailer, DrivingHelp help, Vector3 at, Vector3 ahead, int side, float round, float rests, int key, float touches)
    {
        var rig = new Rig(region.Track, "juniper", trailer, trailer == "" ? 0 : 30, at + new Vector3(0, .2f, 0), Turns.Looking(ahead));
        foreach (var vehicle in rig.All) vehicle.Launch(begins);
        var hand = new LeadingHand(region.Roads) { Help = help };
        float turned = 0, heading = Heading();
        string? fault = null;
        for (float seconds = 0; seconds < longest && turned < round; seconds += step) Hold(side);
        float before = rig.Truck.Damage.Amount, begun = rig.Truck.Speed;
        for (float seconds = 0; seconds < after && fault == null; seconds += step)
        {
            Hold(seconds > rests && seconds < rests + touches ? key : 0);
            if (seconds < own) before = rig.Truck.Damage.Amount;
            if (rig.Truck.Damage.Amount - before > harm) fault = string.Create(CultureInfo.InvariantCulture, $"hits something at {rig.Position.X:0}, {rig.Position.Z:0} after {seconds:0.0} s");
        }
        if (rig.Truck.Speed < moves && begun < moves) fault = null; // something had stopped him before
        var end = rig.Position + region.Shift;
        if (fault == null && rig.Truck.Speed > moves && !region.Roads.Nearest(end.Plan(), default, out _, end.Y, far)) fault = string.Create(CultureInfo.InvariantCulture, $"drives on far beside the road at {rig.Position.X:0}, {rig.Position.Z:0}");
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return fault;

        float Heading() => Bearing.Of(rig.Truck.Thing.Forward.Plan());

        void Hold(float wish)
        {
            region.Hold(rig, hand, 1, null, wish);
            float now = Heading();
            turned += side * Bearing.Turn(heading, now) * 180 / MathF.PI;
            heading = now;
        }
    }
}
