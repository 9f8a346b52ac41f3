using System.Threading.Tasks;

namespace Roadmirth.World;

/// The ground as it is seen and driven on: the planned heights on a finer grid, sunk under pavement, rough where nobody drives.
public sealed class GroundShape
{
    public const double Step = 3;
    const float sunk = .36f, unpaved = 99, washedOut = 2.7f;
    /// How far before the outline of a rock what has fallen from it may lie.
    const double apron = 26;
    /// Over which a designer's cliff rises, as far as large triangles care.
    const double cut = 4;

    readonly Layout region;
    readonly GroundField field;
    readonly Lattice grid;
    readonly (double Top, double Edge)[] rocks;
    readonly float[] height, hill, fromPavement, pavedHeight, fromWater, waterLevel, fromRoad, intoRock;
    /// Distance from a pavement that lies higher or lower than the nearest one, as at a bridge.
    readonly float[] fromOther;
    readonly float[]? fromDryRiver;
    readonly byte[] rockAt;
    readonly bool isDesert;
    readonly List<TunnelMouth> tunnels;
    readonly Area[] worked;
    readonly Lattice wide;

    internal GroundShape(Layout region, GroundField field, Mouth[] mouths, IGroundwork[] works)
    {
        (this.region, this.field, grid) = (region, field, new(region.Reach, Step));
        (height, fromPavement, pavedHeight) = (new float[grid.Size], new float[grid.Size], new float[grid.Size]);
        (fromWater, waterLevel) = (new float[grid.Size], new float[grid.Size]);
        Array.Fill(fromPavement, unpaved);
        Array.Fill(fromOther = new float[grid.Size], unpaved);
        Array.Fill(fromWater, unpaved);
        (intoRock, rockAt) = (new float[grid.Size], new byte[grid.Size]);
        Array.Fill(intoRock, -unpaved);
        isDesert = region.Record.Ground.IsDesert;
        var features = region.Record.Terrain.Features.Where(f => f.Edge != null).ToArray();
        rocks = [.. features.Select(f => (f.Y, f.Edge!.Value)), (0, cut)];
        tunnels = TunnelMouth.All(region);
        worked = [.. region.Record.SetPieces.Where(piece => piece.IsWorked).Select(piece => piece.Ground)];
        for (int k = 0; k < features.Length; k++) Stand(new Area(region.Beyond(features[k].Area!)), (byte)k);
        foreach (var water in region.Record.Terrain.Water) Flood(water);
        if (region.Record.Terrain.DryRivers is { } rivers)
        {
            Array.Fill(fromDryRiver = new float[grid.Size], unpaved);
            foreach (var river in rivers) WashOut(river);
        }
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard)) Pave(road);
        foreach (var mouth in mouths)
            for (double t = mouth.MainHalf; t < mouth.End; t += 1.5)
            {
                double half = mouth.HalfWidth(t) - 1;
                int steps = (int)Math.Ceiling(half / .75);
                for (int k = 0; k <= steps; k++) Pave(mouth.Point(t, half * (2.0 * k / steps - 1)), 1);
            }
        foreach (var place in region.Places) Pave(new Area(place.Yard), new YardLevel(place, mouths).At);
        foreach (var work in works) if (work.Paved is var (area, level)) Pave(area, (_, _) => level);
        foreach (var rail in region.Record.Rails.Splines)
            foreach (var at in region.OpenAir(region.Rails[rail.Id], rail.Sections)) Pave(at - Vector3.UnitY * .45f, 2.2);
        wide = new(region.Reach, 12);
        var paved = new bool[wide.Size];
        for (int j = 0; j < wide.Count; j++) for (int i = 0; i < wide.Count; i++) paved[j * wide.Count + i] = FromPavement(wide.At(i), wide.At(j)) < 8;
        fromRoad = [.. GridMaths.DistanceTo(paved, wide.Count).Distance.Select(cells => (float)(cells * wide.Step))];
        Parallel.For(0, grid.Count, Crew.Same, j => { for (int i = 0; i < grid.Count; i++) height[j * grid.Count + i] = Shape(i, j); });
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
    public float FromPavement(double x, double z) => grid.Sample(fromPavement, x, z);
    /// Distance from the nearest road or yard, roughly, however far.
    public float FromRoad(double x, double z) => wide.Sample(fromRoad, x, z);

    /// Whether it was heaped up for a road or a yard.
    public bool IsBank(double x, double z) => grid.Sample(fromOther, x, z) < 15 || FromPavement(x, z) < 15 && Height(x, z) < grid.Sample(pavedHeight, x, z) - .8f;

    /// Distance from the water's edge; negative in the water.
    public float FromWater(double x, double z) => grid.Sample(fromWater, x, z);
    /// The same for beds that are dry.
    public float FromDryRiver(double x, double z) => fromDryRiver == null ? unpaved : grid.Sample(fromDryRiver, x, z);
    /// The level of the water there or close by.
    public float WaterLevel(double x, double z) => waterLevel[grid.Index(x, z)];

    public Vector3 Normal(double x, double z, double reach = 3) => Normal(height, x, z, reach);
    /// As if no designer had changed it.
    public Vector3 HillNormal(double x, double z, double reach) => Normal(hill, x, z, reach);

    Vector3 Normal(float[] heights, double x, double z, double reach) =>
        Vector3.Normalize(new(grid.Sample(heights, x - reach, z) - grid.Sample(heights, x + reach, z), (float)(2 * reach), grid.Sample(heights, x, z - reach) - grid.Sample(heights, x, z + reach)));

    /// The surface one sees: roads and yards, and beside them their verge, lie over the sunken ground.
    public Vector3 Surface(double x, double z)
    {
        float away = FromPavement(x, z), y = Height(x, z);
        if (away < 5) y = Math.Max(y, grid.Sample(pavedHeight, x, z) - Roadside.Drop(Math.Max(0, away)));
        return new((float)x, y, (float)z);
    }

    internal Vector3 PointAt(int i, int j)
    {
        (i, j) = (Math.Clamp(i, 0, grid.Count - 1), Math.Clamp(j, 0, grid.Count - 1));
        return new((float)grid.At(i), height[j * grid.Count + i], (float)grid.At(j));
    }

    /// For coarse levels: their large triangles stay behind the faces of rocks.
    internal Vector3 PointAt(int i, int j, int step)
    {
        var p = PointAt(i, j);
        int at = Math.Clamp(j, 0, grid.Count - 1) * grid.Count + Math.Clamp(i, 0, grid.Count - 1);
        if (step == 1 || intoRock[at] <= 0 || intoRock[at] > rocks[rockAt[at]].Edge + step * Step * 1.5) return p;
        int reach = step - 1, each = Math.Max(1, step / 4);
        for (int b = -reach; b <= reach; b += each) for (int a = -reach; a <= reach; a += each) p.Y = Math.Min(p.Y, PointAt(i + a, j + b).Y);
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
        Parallel.For(rows.From, rows.To + 1, Crew.Same, j =>
        {
            for (int i = columns.From; i <= columns.To; i++)
            {
                int at = j * grid.Count + i;
                height[at] = work.Height(grid.At(i), grid.At(j), height[at]);
                if (work.IntoCut(grid.At(i), grid.At(j)) is > 0 and var into && into > intoRock[at]) (intoRock[at], rockAt[at]) = (into, (byte)(rocks.Length - 1));
            }
        });
    }

    void Stand(Area area, byte rock)
    {
        var (rows, columns) = (grid.Span(area.MinZ - apron, area.MaxZ + apron), grid.Span(area.MinX - apron, area.MaxX + apron));
        Parallel.For(rows.From, rows.To + 1, Crew.Same, j =>
        {
            for (int i = columns.From; i <= columns.To; i++)
            {
                float into = (float)area.FromOutline(grid.At(i), grid.At(j));
                if (!area.Contains(grid.At(i), grid.At(j))) into = -into;
                int at = j * grid.Count + i;
                if (into > intoRock[at]) (intoRock[at], rockAt[at]) = (into, rock);
            }
        });
    }

    void Flood(Water water)
    {
        if (water.Area != null)
        {
            const double shore = 20;
            var area = new Area(region.Beyond(water.Area));
            var (rows, columns) = (grid.Span(area.MinZ - shore, area.MaxZ + shore), grid.Span(area.MinX - shore, area.MaxX + shore));
            Parallel.For(rows.From, rows.To + 1, Crew.Same, j =>
            {
                for (int i = columns.From; i <= columns.To; i++)
                {
                    double away = area.FromOutline(grid.At(i), grid.At(j));
                    Flood(j * grid.Count + i, area.Contains(grid.At(i), grid.At(j)) ? -away : away, water.Y);
                }
            });
            return;
        }
        var line = WaterMesh.River(region, water);
        for (double s = 0; s <= line.Length; s += 2)
        {
            var p = line.At(s).Position;
            Around(p, water.Width / 2 + 18, (at, distance) => Flood(at, distance - water.Width / 2, p.Y));
        }
    }

    /// Its banks swing to and fro, and it runs out in the sand.
    void WashOut(DryRiver river)
    {
        const double banks = 12, runOut = 30;
        var line = new Curve(river.Line, 0);
        for (double s = 0; s <= line.Length; s += 2)
        {
            var p = line.At(s).Position;
            double half = river.Width / 2 * Smooth(-6, runOut, Math.Min(s, line.Length - s)) + 3 * (Noise.At(s / 19, river.Width, 22) - .5f);
            Around(p, half + banks, (at, distance) => fromDryRiver![at] = Math.Min(fromDryRiver[at], (float)(distance - half)));
        }
    }

    void Flood(int at, double away, double y)
    {
        if (away < fromWater[at]) (fromWater[at], waterLevel[at]) = ((float)away, (float)y);
    }

    void Pave(Road road)
    {
        var curve = region.Roads[road.Id];
        var (from, to) = region.Ends(curve, road.Sections);
        for (double s = from; s <= to; s += 1.5)
            if (!region.Has(road, "bridge", s) && !region.Has(road, "tunnel", s))
                Pave(curve.At(s).Position, region.WidthAt(road, s) / 2 + (region.PavementAt(road, s)?.Width ?? 0));
    }

    void Pave(Vector3 centre, double half) => Around(centre, half + 15, (at, distance) => Pave(at, distance - half, centre.Y));

    void Pave(Area yard, Func<double, double, float> level)
    {
        var (rows, columns) = (grid.Span(yard.MinZ - 15, yard.MaxZ + 15), grid.Span(yard.MinX - 15, yard.MaxX + 15));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
            {
                double away = yard.FromOutline(grid.At(i), grid.At(j));
                Pave(j * grid.Count + i, yard.Contains(grid.At(i), grid.At(j)) ? -away : away, level(grid.At(i), grid.At(j)));
            }
    }

    void Pave(int at, double away, double y)
    {
        const double step = 2.5;
        if (away < fromPavement[at])
        {
            if (Math.Abs(y - pavedHeight[at]) > step) fromOther[at] = fromPavement[at];
            (fromPavement[at], pavedHeight[at]) = ((float)away, (float)y);
        }
        else if (Math.Abs(y - pavedHeight[at]) > step) fromOther[at] = Math.Min(fromOther[at], (float)away);
    }

    /// No ground comes through a tunnel's roof.
    void Cover(Curve curve, Section[] sections, double half)
    {
        const float roof = 7.6f, portal = 11;
        var (first, last) = region.Ends(curve, sections);
        foreach (var q in sections.Where(q => q.Kind == "tunnel"))
            for (double s = q.From < 1 ? first : q.From + portal; s <= (q.To > curve.Length - 1 ? last : q.To - portal); s += 2)
            {
                var p = curve.At(s).Position;
                Around(p, half, (at, _) => height[at] = Math.Max(height[at], p.Y + roof));
            }
    }

    /// No ground comes through a bridge's deck, where the road falls or rises from its end.
    void Clear(Curve curve, Section[] sections, double half)
    {
        const float deck = .9f;
        foreach (var q in sections.Where(q => q.Kind == "bridge"))
            for (double s = q.From; s <= q.To; s += 1.5)
            {
                var at = curve.At(s);
                Around(at.Position, half, (k, _) =>
                {
                    var p = new Vector3((float)grid.At(k % grid.Count), at.Position.Y, (float)grid.At(k / grid.Count));
                    if (Math.Abs(Vector3.Dot(p - at.Position, at.Ahead)) < 1.6f) height[k] = Math.Min(height[k], at.Position.Y - deck);
                });
            }
    }

    void Around(Vector3 centre, double reach, Action<int, double> each)
    {
        var (rows, columns) = (grid.Span(centre.Z - reach, centre.Z + reach), grid.Span(centre.X - reach, centre.X + reach));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
            {
                double dx = grid.At(i) - centre.X, dz = grid.At(j) - centre.Z;
                each(j * grid.Count + i, Math.Sqrt(dx * dx + dz * dz));
            }
    }

    float Shape(int i, int j)
    {
        int at = j * grid.Count + i;
        double x = grid.At(i), z = grid.At(j), away = fromPavement[at];
        bool isFace = intoRock[at] > -9 && intoRock[at] < rocks[rockAt[at]].Edge;
        float natural = Wild(Cliff(field.Height(x, z), x, z, at), x, z, Smooth(5, 16, away) * (isFace || IsLevelled(x, z) ? .1f : 1));
        double wet = fromWater[at];
        if (wet < 18) // banks follow the outline, not the grid
        {
            float surface = waterLevel[at];
            wet += (Noise.At(x / 11, z / 11, 21) - .5f) * 3;
            double bank = surface + (wet < 0 ? Math.Max(-2.2, wet * .3 - .05) : Math.Min(wet * .16, 1.3));
            natural = float.Lerp((float)bank, Math.Max(natural, surface + .5f), Smooth(4, 15, wet));
        }
        if (fromDryRiver != null) natural -= washedOut * Smooth(3.5, -2.5, fromDryRiver[at]);
        if (away >= 12) return natural;
        // half-way to a pavement at another height, as below a bridge, neither counts
        return float.Lerp(pavedHeight[at] - sunk, natural, Math.Max(Smooth(4.4, 12, away), Smooth(.3, 1, away / fromOther[at])));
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

    /// Planned rocks rise evenly over their edge. Built, they have bays and buttresses: rubble at the foot, a wall, a shoulder, and
    /// here and there a shelf before the last step to the top.
    float Cliff(float y, double x, double z, int at)
    {
        var (top, edge) = rocks.Length > 0 ? rocks[rockAt[at]] : default;
        double into = intoRock[at], foot = field.Foot(x, z), planned = top, cleft = 0;
        if (into < -apron || into > 3 * edge && !isDesert) return y;
        if (isDesert && top > foot)
        {
            double worn = Worn(x, z);
            cleft = worn * Smooth(.20, .07, Math.Abs(Noise.At(x / 70, z / 70, 78) - .5f));
            float place = Noise.Layers(x / 150, z / 150, 2, 77);
            top -= (top - foot) * (.16 * cleft + worn * (.20 * Smooth(.46, .43, place) + .20 * Smooth(.38, .35, place)));
        }
        double shelf = edge * (1 + .8 * Noise.At(x / 29, z / 29, 19)), step = Math.Min((top - foot) * .3, 17) * Smooth(.42, .56, Noise.At(x / 83, z / 83, 18));
        double rim = top - step * (1 - Smooth(shelf, shelf + 6, into));
        if (into > edge) return (float)Math.Min(y, rim + Math.Max(y - planned, 0));
        double bay = edge * Math.Min(.46 * Smooth(.26, .74, Noise.At(x / 43, z / 43, 16)) + .16 * Noise.At(x / 17, z / 17, 15) + .26 * cleft, .8);
        double loose = isDesert ? .14 + .20 * Smooth(8, 15, fromPavement[at]) : .14;
        double wall = into - bay, heap = Math.Clamp((top - foot) * loose, .4, Math.Min(50 * loose, (apron + bay) / 2.1)) * (.2 + .8 * Smooth(.3, .8, Noise.At(x / 21, z / 21, 17)));
        foreach (var mouth in tunnels) // it begins with the portal, not before it
        {
            var d = new Vector3((float)x, 0, (float)z) - mouth.At with { Y = 0 };
            double away = d.Length() - mouth.Half, behind = Vector3.Dot(d, mouth.Ahead);
            if (away < 24) (wall, heap) = (double.Lerp(Math.Min(into, behind), wall, Smooth(8, 24, away)), heap * Smooth(4, 20, away) + .01);
        }
        foot += heap * Math.Pow(Math.Clamp(1 + wall / (heap * 2.1), 0, 1), 1.5);
        if (wall <= 0 || foot >= rim) return (float)foot;
        return (float)(foot + (rim - foot) * (1 - Math.Pow(1 - Math.Min(wall / (edge * .92 - bay), 1), 2.6)));
    }

    /// Whether weather has worn a table mountain there, from 0 to 1: landmarks and portals keep their ground.
    double Worn(double x, double z)
    {
        double worn = 1;
        var at = new Vector2((float)x, (float)z);
        foreach (var mark in region.Record.Landmarks) worn *= Smooth(35, 65, Vector2.Distance(at, new((float)mark.X, (float)mark.Z)));
        foreach (var mouth in tunnels) worn *= Smooth(35, 65, Vector2.Distance(at, mouth.At.Plan()));
        return worn;
    }
}
