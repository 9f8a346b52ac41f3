using System.Threading.Tasks;

namespace Roadmirth.World;

/// The ground as it is seen and driven on: the planned heights on a finer grid, sunk under pavement, rough where nobody drives.
public sealed class GroundShape
{
    public const double Step = 3;

    readonly Layout region;
    readonly GroundField field;
    readonly Lattice grid;
    readonly RockFaces rocks;
    readonly Shores shores;
    readonly Paving paving;
    readonly Area[] worked;
    readonly float[] height, hill;

    internal GroundShape(Layout region, GroundField field, Mouth[] mouths, IGroundwork[] works)
    {
        (this.region, this.field, grid) = (region, field, new(region.Reach, Step));
        (rocks, shores, paving) = (new(region, field, grid), new(region, grid), new(region, grid, mouths, works));
        worked = [.. region.Record.SetPieces.Where(piece => piece.IsWorked).Select(piece => piece.Ground)];
        height = new float[grid.Size];
        Parallel.For(0, grid.Count, Crew.OfRegion, j => { for (int i = 0; i < grid.Count; i++) height[j * grid.Count + i] = Shape(i, j); });
        hill = works.Length == 0 ? height : [.. height];
        foreach (var work in works) Change(work);
        foreach (var road in region.Record.Roads)
        {
            Cover(region.Roads[road.Id], road.Sections, road.Width / 2 + 4);
            Clear(region.Roads[road.Id], road.Sections, road.Width / 2 + .8);
        }
        foreach (var rail in region.Record.Rails.Splines)
        {
            Cover(region.Rails[rail.Id], rail.Sections, 6);
            Clear(region.Rails[rail.Id], rail.Sections, 2.6);
        }
    }

    internal int Count => grid.Count;
    public double Half => grid.Half;

    public float Height(double x, double z) => grid.Sample(height, x, z);
    /// As if no designer had changed it.
    public float Hill(double x, double z) => grid.Sample(hill, x, z);
    public Vector3 On(double x, double z, double lift = 0) => new((float)x, Height(x, z) + (float)lift, (float)z);

    /// Distance from the nearest pavement, exact up to 15 m.
    public float FromPavement(double x, double z) => paving.Away(x, z);
    /// Distance from the nearest road or yard, roughly, however far.
    public float FromRoad(double x, double z) => paving.FromRoad(x, z);

    /// Whether it was heaped up for a road or a yard.
    public bool IsBank(double x, double z) => paving.IsBank(x, z, Height(x, z));

    /// Whether what grows there would come out of a wall of rock, without a stem.
    public bool IsBehindWall(double x, double z) => rocks.IsBehindWall(grid.Index(x, z));

    /// Distance from the water's edge; negative in the water.
    public float FromWater(double x, double z) => shores.Away(x, z);
    /// The same for beds that are dry.
    public float FromDryRiver(double x, double z) => shores.FromDryRiver(x, z);
    /// The level of the water there or close by.
    public float WaterLevel(double x, double z) => shores.Level(x, z);

    public Vector3 Normal(double x, double z, double reach = 3) => Normal(height, x, z, reach);
    /// As if no designer had changed it.
    public Vector3 HillNormal(double x, double z, double reach) => Normal(hill, x, z, reach);

    Vector3 Normal(float[] heights, double x, double z, double reach) =>
        Vector3.Normalize(new(grid.Sample(heights, x - reach, z) - grid.Sample(heights, x + reach, z), (float)(2 * reach), grid.Sample(heights, x, z - reach) - grid.Sample(heights, x, z + reach)));

    /// The surface one sees: roads and yards, and beside them their verge, lie over the sunken ground.
    public Vector3 Surface(double x, double z) => new((float)x, paving.Surface(x, z, Height(x, z)), (float)z);

    /// For what lies on it: as high as the surface, and as the coarser one that weak computers see a little farther away.
    public Vector3 Above(double x, double z)
    {
        const int step = 2;
        double u = (x + grid.Half) / (step * Step), v = (z + grid.Half) / (step * Step);
        var (i, j) = ((int)u, (int)v);
        float a = (float)(u - i), b = (float)(v - j);
        float Y(int right, int up) => PointAt((i + right) * step, (j + up) * step).Y;
        float first = Y(0, 0), right = Y(1, 0), up = Y(0, 1), last = Y(1, 1);
        float coarse = (i + j) % 2 == 0 ? a > b ? first + a * (right - first) + b * (last - right) : first + b * (up - first) + a * (last - up)
            : a + b < 1 ? first + a * (right - first) + b * (up - first) : last + (1 - a) * (up - last) + (1 - b) * (right - last);
        var p = Surface(x, z);
        return p with { Y = MathF.Max(p.Y, coarse) };
    }

    internal Vector3 PointAt(int i, int j)
    {
        (i, j) = (Math.Clamp(i, 0, grid.Count - 1), Math.Clamp(j, 0, grid.Count - 1));
        return new((float)grid.At(i), height[j * grid.Count + i], (float)grid.At(j));
    }

    /// For coarse levels: their large triangles stay behind the faces of rocks. Rubble lies before those, and keeps its height.
    internal Vector3 PointAt(int i, int j, int step)
    {
        var p = PointAt(i, j);
        int at = Math.Clamp(j, 0, grid.Count - 1) * grid.Count + Math.Clamp(i, 0, grid.Count - 1);
        if (step == 1 || !rocks.CouldStickOut(at, step * Step)) return p;
        const float rubble = .9f; // nothing loose lies steeper
        int reach = step - 1, each = Math.Max(1, step / 4);
        float top = p.Y;
        for (int b = -reach; b <= reach; b += each)
            for (int a = -reach; a <= reach; a += each)
                if (PointAt(i + a, j + b).Y is var low && top - low > rubble * Step * MathF.Sqrt(a * a + b * b)) p.Y = Math.Min(p.Y, low);
        return p;
    }

    internal Vector3 NormalAt(int i, int j, int step)
    {
        float Y(int a, int b) => height[Math.Clamp(b, 0, grid.Count - 1) * grid.Count + Math.Clamp(a, 0, grid.Count - 1)];
        return Vector3.Normalize(new(Y(i - step, j) - Y(i + step, j), (float)(2 * step * Step), Y(i, j - step) - Y(i, j + step)));
    }

    void Change(IGroundwork work)
    {
        var (rows, columns) = (grid.Span(work.Bounds.MinZ, work.Bounds.MaxZ), grid.Span(work.Bounds.MinX, work.Bounds.MaxX));
        Parallel.For(rows.From, rows.To + 1, Crew.OfRegion, j =>
        {
            for (int i = columns.From; i <= columns.To; i++)
            {
                int at = j * grid.Count + i;
                height[at] = work.Height(grid.At(i), grid.At(j), height[at]);
                if (work.IntoCut(grid.At(i), grid.At(j)) is > 0 and var into) rocks.Cut(at, into);
            }
        });
    }

    /// No ground comes through a tunnel's roof.
    void Cover(Curve curve, Section[] sections, double half)
    {
        const float roof = 7.6f, portal = 11;
        var (first, last) = region.Ends(curve, sections);
        foreach (var q in sections.Where(q => q.Kind == SectionKind.Tunnel))
            for (double s = q.From < 1 ? first : q.From + portal; s <= (q.To > curve.Length - 1 ? last : q.To - portal); s += 2)
            {
                var p = curve.At(s).Position;
                grid.Around(p, half, (at, _) => height[at] = Math.Max(height[at], p.Y + roof));
            }
    }

    /// No ground comes through a bridge's deck, where the road falls or rises from its end.
    void Clear(Curve curve, Section[] sections, double half)
    {
        const float deck = .9f;
        foreach (var q in sections.Where(q => q.Kind == SectionKind.Bridge))
            for (double s = q.From; s <= q.To; s += 1.5)
            {
                var at = curve.At(s);
                grid.Around(at.Position, half, (k, _) =>
                {
                    var p = new Vector3((float)grid.At(k % grid.Count), at.Position.Y, (float)grid.At(k / grid.Count));
                    if (Math.Abs(Vector3.Dot(p - at.Position, at.Ahead)) < 1.6f) height[k] = Math.Min(height[k], at.Position.Y - deck);
                });
            }
    }

    float Shape(int i, int j)
    {
        int at = j * grid.Count + i;
        double x = grid.At(i), z = grid.At(j);
        float away = paving.Away(at), y = rocks.Shape(field.Height(x, z), x, z, at, paving.FromRoad(x, z));
        y = Wild(y, x, z, Smooth(5, 16, away) * (rocks.IsSide(at) || IsLevelled(x, z) ? .1f : 1));
        return paving.Shape(shores.Shape(y, x, z, at), at);
    }

    /// Where machines work.
    bool IsLevelled(double x, double z)
    {
        foreach (var site in worked) if (site.Contains(x, z)) return true;
        return false;
    }

    /// Away from roads the ground is bumpy; where it is steep it breaks into ledges, and cracks run down it.
    float Wild(float natural, double x, double z, float wild)
    {
        if (wild <= 0) return natural;
        float steep = 1 - field.Normal(x, z).Y;
        natural += wild * ((Noise.At(x / 7, z / 7, 11) - .5f) * (.5f + 9 * Math.Min(steep, .35f))
            + (Noise.At(x / 2.9, z / 2.9, 12) - .5f) * 5 * Math.Max(0, Math.Min(steep, .4f) - .08f));
        if (steep > .10f)
        {
            double ledge = 4.6 + 1.6 * Noise.At(x / 40, z / 40, 13), level = natural / ledge + Noise.At(x / 17, z / 17, 14) * .8, part = level - Math.Floor(level);
            natural += (float)((Smooth(.30, .85, part) - part) * ledge * .85 * wild * Smooth(.10, .24, steep));
        }
        if (steep > .14f) natural -= wild * Smooth(.14, .30, steep) * 3.2f * Smooth(.62, .86, Noise.At(x / 8.5, z / 8.5, 15));
        return natural;
    }
}
