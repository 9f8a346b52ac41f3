namespace Roadmirth.World;

/// A line on a pavement, relative to the region: between side streets, and never across a road. Street: 1 when that lies to
/// the right of who follows the points, -1 to his left, 0 where there is no pavement.
public sealed record Footpath(Vector3[] Points, int Street = 0)
{
    const double step = 3, apart = 15; // metres
    const int least = 7; // points
    const float bends = .06f; // how far a straight line may leave the pavement's

    public float Length => Points.Zip(Points.Skip(1), Vector3.Distance).Sum();

    internal static IEnumerable<Footpath> All(Layout region, Mouth[] mouths, GroundShape ground, IReadOnlyList<Obstacle> walls) =>
        Paved(region, mouths, walls).Concat(region.Record.Towns.Where(town => town.Pavements.Length == 0).SelectMany(town => Along(region, mouths, ground, walls, town)));

    static IEnumerable<Footpath> Paved(Layout region, Mouth[] mouths, IReadOnlyList<Obstacle> walls) =>
        from pavement in region.Record.Towns.SelectMany(town => town.Pavements)
        from side in (int[])[-1, 1]
        from whole in Lines(region, mouths, pavement, side)
        from line in Between(walls, whole)
        select new Footpath(Thin(line), -side);

    static IEnumerable<List<Vector3>> Lines(Layout region, Mouth[] mouths, Pavement pavement, int side)
    {
        var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
        var line = new List<Vector3>();
        for (double s = pavement.From + 4; s <= pavement.To - 4; s += step)
        {
            if (Streets.IsOpen(region, mouths, road, s, side, 1.5)) line.Add(curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + Streets.Walks), .16));
            else
            {
                yield return line;
                line = [];
            }
        }
        yield return line;
    }

    /// What is left of a line where a house, a garden's wall or a landmark stands on it. Too short a way isn't worth a walk.
    static IEnumerable<List<Vector3>> Between(IReadOnlyList<Obstacle> walls, List<Vector3> line)
    {
        if (line.Count <= least) yield break;
        var part = new List<Vector3>();
        var middle = line[line.Count / 2];
        float reach = line.Count * (float)step;
        Obstacle[] near = [.. walls.Where(wall => Vector2.Distance(wall.Foot.Plan(), middle.Plan()) < reach + wall.Size.X + wall.Size.Z)];
        foreach (var point in line)
        {
            if (part.Count > 0 && Array.Exists(near, wall => IsMet(wall, part[^1], point)))
            {
                if (part.Count > least) yield return part;
                part = [];
            }
            part.Add(point);
        }
        if (part.Count > least) yield return part;
    }

    static bool IsMet(in Obstacle wall, Vector3 from, Vector3 to)
    {
        const float girth = .7f, knee = .4f, tall = 1.8f; // metres: people keep to their right
        float reach = (wall.Size.X + wall.Size.Z) / 2 + girth + (float)step;
        if (Vector2.DistanceSquared(wall.Foot.Plan(), from.Plan()) > reach * reach || wall.Foot.Y > from.Y + tall || wall.Foot.Y + wall.Size.Y < from.Y + knee) return false;
        var turn = Quaternion.Conjugate(Turns.Of(0, wall.Heading));
        Vector3 start = Vector3.Transform(from - wall.Foot, turn), way = Vector3.Transform(to - wall.Foot, turn) - start;
        var (enters, leaves) = (0f, 1f);
        return Passes(start.X, way.X, wall.Size.X) && Passes(start.Z, way.Z, wall.Size.Z);

        bool Passes(float at, float goes, float wide)
        {
            float half = wide / 2 + girth;
            if (MathF.Abs(goes) < 1e-4f) return MathF.Abs(at) < half;
            var (one, other) = ((-half - at) / goes, (half - at) / goes);
            (enters, leaves) = (MathF.Max(enters, MathF.Min(one, other)), MathF.Min(leaves, MathF.Max(one, other)));
            return enters < leaves;
        }
    }

    /// A village has no pavement: one walks on the grass beside its road, on its other side where rock stands on this one.
    static IEnumerable<Footpath> Along(Layout region, Mouth[] mouths, GroundShape ground, IReadOnlyList<Obstacle> walls, Town town)
    {
        const double half = 90, verge = 3.4; // metres
        var (road, at) = region.Record.Roads.Where(road => !road.IsYard).Select(road => (road, region.Roads[road.Id].Nearest(town.X, town.Z))).MinBy(near => near.Item2.Distance);
        var curve = region.Roads[road.Id];
        int side = Vector3.Dot(new Vector3((float)town.X, 0, (float)town.Z) - curve.At(at.S).Position, curve.At(at.S).Right) > 0 ? 1 : -1;
        // a neighbouring town's pavement may reach here, with people at its tables
        bool IsPaved(double s) => region.Record.Towns.Any(other => other.Pavements.Any(pavement => pavement.Road == road.Id && s > pavement.From && s < pavement.To));
        return ((int[])[side, -side]).Select(way => On(way).SelectMany(line => Between(walls, line)).ToArray()).MaxBy(lines => lines.Sum(line => line.Count))!.Select(line => new Footpath(Thin(line)));

        IEnumerable<List<Vector3>> On(int side)
        {
            var line = new List<Vector3>();
            for (double s = Math.Max(20, at.S - half); s <= Math.Min(curve.Length - 20, at.S + half); s += step)
            {
                var place = curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + verge), 0);
                if (!IsPaved(s) && Streets.IsOpen(region, mouths, road, s, side, 2) && IsMeadow(ground, place)) { line.Add(ground.Surface(place.X, place.Z)); continue; }
                yield return line;
                line = [];
            }
            yield return line;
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
