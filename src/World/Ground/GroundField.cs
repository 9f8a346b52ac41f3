using System.Threading.Tasks;

namespace Roadmirth.World;

/// The planned height of the ground. Ridges, water, rails, yards and roads fix it, in this order; everything between them
/// settles; rocks rise on it; away from all that it is rough.
sealed class GroundField
{
    const double step = 6;
    readonly Layout region;
    readonly Lattice grid;
    readonly double[] level;
    readonly bool[] known;
    readonly float[] heights, bare;

    public GroundField(Layout region)
    {
        this.region = region;
        grid = new(region.Reach, step);
        (level, known) = (new double[grid.Size], new bool[grid.Size]);
        var terrain = region.Record.Terrain;

        foreach (var feature in terrain.Features.Where(f => f.Edge == null))
            if (feature.Area != null) Stamp(new Area(region.Beyond(feature.Area)), 0, feature.Y);
            else StampLine(Densify(region.BeyondLine(feature.Line!)), Math.Max(feature.Width / 2, step * .75));
        var soft = (bool[])known.Clone();
        foreach (var water in terrain.Water)
            if (water.Area != null)
            {
                var area = new Area(region.Beyond(water.Area));
                Stamp(area, step * .8, water.Y + .8);
                Stamp(area, 0, water.Y - water.Depth);
            }
            else
            {
                StampLine(Densify(region.BeyondLine(water.Line!)), water.Width / 2 + step, 1.2);
                StampLine(Densify(region.BeyondLine(water.Line!)), water.Width / 2, -water.Depth);
            }
        foreach (var rail in region.Record.Rails.Splines) StampLine(region.OpenAir(region.Rails[rail.Id], rail.Sections), Math.Max(4, step * .75));
        foreach (var place in region.Places) Stamp(new Area(place.Yard), 3, place.Y);
        foreach (var site in region.Record.SetPieces.Where(piece => piece.IsWorked))
        {
            Stamp(site.Ground, 0, site.Y);
            foreach (var pit in (site.Things ?? []).Where(thing => thing.What == SiteThing.Pit)) Stamp(site.Around(pit.Right, pit.Ahead, pit.Size), 0, site.Y - SiteThing.Deep);
        }
        var roads = region.Record.Roads.Where(r => !r.IsYard).ToArray();
        foreach (var road in roads) StampLine(region.OpenAir(region.Roads[road.Id], road.Sections), road.Width / 2 + 3);

        Settling.Run(level, known, grid.Count);

        var hard = known.Zip(soft, (k, s) => k && !s).ToArray();
        var (away, _) = GridMaths.DistanceTo(hard, grid.Count);
        var rounded = GridMaths.Blur(level, grid.Count, 26 / step);
        for (int i = 0; i < level.Length; i++) level[i] += (rounded[i] - level[i]) * Math.Clamp((away[i] * step - 12) / 70, 0, 1);

        bare = [.. level.Select(value => (float)value)];
        foreach (var rock in terrain.Features.Where(f => f.Edge != null)) Raise(rock);
        Cut(roads);
        Roughen(away);
        heights = [.. level.Select(value => (float)value)];
    }

    public float Height(double x, double z) => grid.Sample(heights, x, z);
    /// Where the ground would be without its rocks.
    public float Foot(double x, double z) => grid.Sample(bare, x, z);

    public Vector3 Normal(double x, double z, double reach = 3) =>
        Vector3.Normalize(new(Height(x - reach, z) - Height(x + reach, z), (float)(2 * reach), Height(x, z - reach) - Height(x, z + reach)));

    void Fix(int at, double value) => (known[at], level[at]) = (true, value);

    void Stamp(Area area, double margin, double value)
    {
        var (rows, columns) = (grid.Span(area.MinZ - margin, area.MaxZ + margin), grid.Span(area.MinX - margin, area.MaxX + margin));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
                if (margin > 0 ? area.Within(grid.At(i), grid.At(j), margin) : area.Contains(grid.At(i), grid.At(j))) Fix(j * grid.Count + i, value);
    }

    void StampLine(IEnumerable<Vector3> line, double half, double lift = 0)
    {
        foreach (var (at, y) in Near(line, half)) Fix(at, y + lift);
    }

    /// Grid points within half a width of a line, with the height of the line's nearest sample.
    Dictionary<int, double> Near(IEnumerable<Vector3> line, double half)
    {
        var best = new Dictionary<int, (double Distance, double Y)>();
        foreach (var p in line)
            grid.Around(p, half, (at, distance) =>
            {
                if (distance <= half && (!best.TryGetValue(at, out var old) || distance < old.Distance)) best[at] = (distance, p.Y);
            });
        return best.ToDictionary(q => q.Key, q => q.Value.Y);
    }

    static IEnumerable<Vector3> Densify(Point[] line)
    {
        for (int k = 0; k + 1 < line.Length; k++)
        {
            var (a, b) = (line[k].At, line[k + 1].At);
            int count = Math.Max(1, (int)(Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z)) / 4));
            for (int i = 0; i < count; i++) yield return Vector3.Lerp(a, b, i / (float)count);
        }
        yield return line[^1].At;
    }

    /// Rocks stand on the settled ground; their sides rise over the width of their edge. Where they leave the map they have none.
    void Raise(Feature rock)
    {
        var area = new Area(region.Beyond(rock.Area!));
        double rim = region.Reach;
        bool Leaves(Point a, Point b) => Math.Abs(a.X) >= rim && Math.Abs(b.X) >= rim && a.X * b.X > 0 || Math.Abs(a.Z) >= rim && Math.Abs(b.Z) >= rim && a.Z * b.Z > 0;
        var (rows, columns) = (grid.Span(area.MinZ, area.MaxZ), grid.Span(area.MinX, area.MaxX));
        Parallel.For(rows.From, rows.To + 1, Crew.Same, j =>
        {
            for (int i = columns.From; i <= columns.To; i++)
            {
                if (!area.Contains(grid.At(i), grid.At(j))) continue;
                double share = Math.Clamp(area.FromOutline(grid.At(i), grid.At(j), Leaves) / rock.Edge!.Value, 0, 1);
                level[j * grid.Count + i] += Math.Max(rock.Y - level[j * grid.Count + i], 0) * share;
            }
        });
    }

    /// Beside an open road the ground rises three metres a metre at most.
    void Cut(Road[] roads)
    {
        var near = new bool[grid.Size];
        var height = new double[grid.Size];
        foreach (var road in roads)
            foreach (var (at, y) in Near(region.OpenAir(region.Roads[road.Id], road.Sections), road.Width / 2 + 3)) (near[at], height[at]) = (true, y);
        var (away, nearest) = GridMaths.DistanceTo(near, grid.Count);
        for (int i = 0; i < level.Length; i++) level[i] = Math.Min(level[i], height[nearest[i]] + Math.Max(away[i] * step - 2, 0) * 3);
    }

    /// The bumps were made for the region itself; beyond its rim they are mirrored.
    void Roughen(double[] away)
    {
        int inner = (int)Math.Round(region.Record.SizeMetres / step) + 1, margin = (int)Math.Round(Layout.Margin / step);
        uint seed = (uint)region.Record.Id.Sum(c => c);
        var (broad, narrow) = (SeededNoise.Grid(inner, 14, seed), SeededNoise.Grid(inner, 34, seed + 1));
        int Mirror(int i) => i < margin ? margin - i : i >= margin + inner ? 2 * (inner - 1) + margin - i : i - margin;
        for (int j = 0; j < grid.Count; j++)
            for (int i = 0; i < grid.Count; i++)
            {
                int at = j * grid.Count + i;
                double calm = Math.Pow(Math.Clamp((away[at] * step - 12) / 110, 0, 1), 1.3);
                level[at] += (broad[Mirror(j), Mirror(i)] * .65 + narrow[Mirror(j), Mirror(i)] * .35) * region.Record.Terrain.Roughness * calm;
            }
    }
}
