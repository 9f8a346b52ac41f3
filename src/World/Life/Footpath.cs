namespace Roadmirth.World;

/// A line on a pavement, relative to the region: between side streets, and never across a road. Street: 1 when that lies to
/// the right of who follows the points, -1 to his left, 0 where there is no pavement.
public sealed record Footpath(Vector3[] Points, int Street = 0)
{
    const double step = 3, apart = 15; // metres
    const float bends = .06f; // how far a straight line may leave the pavement's

    public float Length => Points.Zip(Points.Skip(1), Vector3.Distance).Sum();

    internal static IEnumerable<Footpath> All(Layout region, Mouth[] mouths, GroundShape ground) =>
        Paved(region, mouths).Concat(region.Record.Towns.Where(town => town.Pavements.Length == 0).SelectMany(town => Along(region, mouths, ground, town)));

    static IEnumerable<Footpath> Paved(Layout region, Mouth[] mouths) =>
        from pavement in region.Record.Towns.SelectMany(town => town.Pavements)
        from side in (int[])[-1, 1]
        from line in Lines(region, mouths, pavement, side)
        select new Footpath(Thin(line), -side);

    static IEnumerable<List<Vector3>> Lines(Layout region, Mouth[] mouths, Pavement pavement, int side)
    {
        const int least = 7; // points
        var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
        var line = new List<Vector3>();
        for (double s = pavement.From + 4; s <= pavement.To - 4; s += step)
        {
            if (Streets.IsOpen(region, mouths, road, s, side, 1.5)) line.Add(curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + Streets.Walks), .16));
            else
            {
                if (line.Count > least) yield return line;
                line = [];
            }
        }
        if (line.Count > least) yield return line;
    }

    /// A village has no pavement: one walks on the grass beside its road, on its other side where rock stands on this one.
    static IEnumerable<Footpath> Along(Layout region, Mouth[] mouths, GroundShape ground, Town town)
    {
        const double half = 90, verge = 3.4; // metres
        var (road, at) = region.Record.Roads.Where(road => !road.IsYard).Select(road => (road, region.Roads[road.Id].Nearest(town.X, town.Z))).MinBy(near => near.Item2.Distance);
        var curve = region.Roads[road.Id];
        int side = Vector3.Dot(new Vector3((float)town.X, 0, (float)town.Z) - curve.At(at.S).Position, curve.At(at.S).Right) > 0 ? 1 : -1;
        // a neighbouring town's pavement may reach here, with people at its tables
        bool IsPaved(double s) => region.Record.Towns.Any(other => other.Pavements.Any(pavement => pavement.Road == road.Id && s > pavement.From && s < pavement.To));
        return ((int[])[side, -side]).Select(way => On(way).ToArray()).MaxBy(lines => lines.Sum(line => line.Count))!.Select(line => new Footpath(Thin(line)));

        IEnumerable<List<Vector3>> On(int side)
        {
            var line = new List<Vector3>();
            for (double s = Math.Max(20, at.S - half); s <= Math.Min(curve.Length - 20, at.S + half); s += step)
            {
                var place = curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + verge), 0);
                if (!IsPaved(s) && Streets.IsOpen(region, mouths, road, s, side, 2) && IsMeadow(ground, place)) { line.Add(ground.Surface(place.X, place.Z)); continue; }
                if (line.Count > 7) yield return line;
                line = [];
            }
            if (line.Count > 7) yield return line;
        }
    }

    /// Nobody has put a cliff there.
    static bool IsMeadow(GroundShape ground, Vector3 place) =>
        ground.Normal(place.X, place.Z).Y > .9f && ground.FromWater(place.X, place.Z) > 2 && Math.Abs(ground.Height(place.X, place.Z) - ground.Hill(place.X, place.Z)) < .2f;

    /// Only as many points as the line needs, but one every so many metres.
    static Vector3[] Thin(List<Vector3> line)
    {
        var kept = new List<Vector3> { line[0] };
        for (int from = 0, to = 1; to < line.Count; to++)
        {
            if (to < line.Count - 1 && Vector3.Distance(line[from], line[to + 1]) < apart && IsStraight(line, from, to + 1)) continue;
            kept.Add(line[to]);
            from = to;
        }
        return [.. kept];
    }

    static bool IsStraight(List<Vector3> line, int from, int to)
    {
        for (int i = from + 1; i < to; i++)
            if (Vector3.Distance(line[i], Vector3.Lerp(line[from], line[to], (i - from) / (float)(to - from))) > bends) return false;
        return true;
    }
}
