namespace Roadmirth.TestDrive;

/// Turns off everywhere with a trailer and the help of his truck: how far does either of them reach over the middle of the road that he takes?
/// There others wait.
public static class CutCorners
{
    const float step = EmptyRegion.Step, rolls = 6, asks = 2, most = 40; // seconds, m/s
    const int before = 45, end = 5, mouth = 6, beside = 6;               // metres

    public static List<(string Where, float Over)> Drive(RegionRecord record, string trailer, TurnWay to)
    {
        using var region = new EmptyRegion(record);
        var lanes = LaneGraphBuilder.Build(region.Region.Layout, withYards: false);
        return [.. Way.TurnsOff(lanes).Where(turn => !turn.IsGate && turn.Turn.Turn == to && lanes.Links[turn.Turn.Next[0]].Twin >= 0)
            .Select(turn => (turn.Way.Name, Turn(region, lanes, turn.Way.Line, Math.Max(0, turn.From - before), turn.Turn, trailer)))];
    }

    static float Turn(EmptyRegion region, LaneGraph lanes, Vector3[] line, int start, Link turn, string trailer)
    {
        var rig = new Rig(region.Track, "juniper", trailer, 25, line[start] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(line, start)));
        foreach (var vehicle in rig.All) vehicle.Launch(rolls);
        var (hand, side, over) = (new LeadingHand(region.Roads), turn.Turn == TurnWay.Right ? 1 : -1, 0f);
        for (float seconds = 0; seconds < most && Vector3.Distance(rig.Position, line[^end]) > end; seconds += step)
        {
            region.Hold(rig, hand, 1, null, seconds < asks ? side : 0);
            foreach (var vehicle in rig.All) over = MathF.Max(over, Over(lanes.Links[turn.Next[0]], lanes, vehicle));
        }
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return over;
    }

    /// Metres by which its left side is beyond the middle between a lane and the one that comes.
    static float Over(Link lane, LaneGraph lanes, VehicleController vehicle)
    {
        float over = 0;
        var (min, max) = vehicle.Bounds;
        for (float along = min.Z; along <= max.Z; along++)
        {
            var side = vehicle.Thing.ToWorld(new(min.X, 0, along)).Plan();
            var twin = lanes.Links[lane.Twin];
            int mine = Nearest(lane, side), its = Nearest(twin, side);
            if (Vector2.Distance(lane.Points[mine], side) > beside || mine < mouth || mine == lane.Points.Length - 1 || its == 0 || its == twin.Points.Length - 1) continue;
            over = MathF.Max(over, Vector2.Dot(lane.Points[mine] - side, Bearing.Right(lane.Headings[mine])) - Vector2.Distance(lane.Points[mine], twin.Points[its]) / 2);
        }
        return over;
    }

    static int Nearest(Link link, Vector2 at)
    {
        int best = 0;
        for (int i = 1; i < link.Points.Length; i++) if (Vector2.DistanceSquared(link.Points[i], at) < Vector2.DistanceSquared(link.Points[best], at)) best = i;
        return best;
    }
}
