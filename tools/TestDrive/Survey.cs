namespace Roadmirth.TestDrive;

/// Drives a long trailer along every road of a region, through every turn and every yard, and says where that fails.
public static class Survey
{
    const int settles = 20; // metres in which the trailer falls into line
    /// How far somebody swings out before he gives up.
    static readonly float[] swings = [.5f, .75f, 1, .25f, 0];

    public static IEnumerable<string> Drive(Track track, Region region, string trailer, Func<Way, bool> takes)
    {
        var lanes = LaneGraphBuilder.Build(region.Layout, withYards: true);
        Way[] ways = [.. Way.Roads(lanes), .. Way.Turns(lanes), .. Way.Yards(lanes)];
        foreach (var way in ways)
        {
            if (!takes(way)) continue;
            var faults = new List<string>();
            foreach (float swing in swings)
            {
                if (Along(track, trailer, way, swing) is not { } fault) { faults.Clear(); break; }
                faults.Add(fault);
            }
            if (faults.Count > 0) yield return $"{way.Name}: {string.Join("; ", faults)}";
        }
    }

    /// Light things stop no truck, so only the eye finds them on a road.
    public static IEnumerable<string> Strays(Region region)
    {
        var scenery = region.NewScenery();
        foreach (var (prop, placed) in scenery.Props.Concat(scenery.Groves.Values.SelectMany(grove => grove)))
            foreach (var at in prop.Small || LaneBed.MayHold(prop) ? [] : placed.Select(one => one.Position))
                if (region.Ground.FromPavement(at.X, at.Z) < 0 && region.Record.Roads.Any(road => !road.IsYard && IsOn(region.Layout, road, at))) yield return $"a {prop.Name} stands on a road at {at}";
    }

    static bool IsOn(Layout region, Road road, Vector3 at)
    {
        var (s, away) = region.Roads[road.Id].Nearest(at.X, at.Z);
        return Math.Abs(away) < region.WidthAt(road, s) / 2 - .2 && Math.Abs(region.Roads[road.Id].Height(s) - at.Y) < 4.5;
    }

    static string? Along(Track track, string trailer, Way way, float swing)
    {
        if (way.Line.Length < settles * 2) return null;
        int start = Straightest(way.Line);
        var rig = new Rig(track, "juniper", trailer, 36, way.Line[start] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(way.Line, start)));
        var driver = new RoadDriver(rig, way.Line, swing);
        driver.Begin(start);
        var riding = new Inspector(rig) { From = settles };
        var seat = new Thing("Inspector", riding);
        track.Game.Add(seat);
        while (!driver.IsThere && riding.Fault == null)
        {
            driver.Step();
            track.Step();
        }
        seat.Destroy();
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return riding.Fault;
    }

    /// Where a rig can stand in line without a wheel or a corner beside the road.
    static int Straightest(Vector3[] line) =>
        Enumerable.Range(settles, settles * 2).MaxBy(i => Vector3.Dot(WideTurn.Ahead(line, i - settles + 2), WideTurn.Ahead(line, i)));
}
