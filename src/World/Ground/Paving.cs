namespace Roadmirth.World;

/// Roads, yards and rails as the ground beside them knows them: how far away they are, and how high.
sealed class Paving
{
    const float sunk = .36f;
    /// How far around pavement distances are exact.
    const double margin = 15;

    readonly Layout region;
    readonly Lattice grid, wide;
    readonly float[] away, height, fromRoad;
    /// Distance from a pavement that lies higher or lower than the nearest one, as at a bridge.
    readonly float[] fromOther;

    public Paving(Layout region, Lattice grid, Mouth[] mouths, IGroundwork[] works)
    {
        (this.region, this.grid, height) = (region, grid, new float[grid.Size]);
        (away, fromOther) = (grid.NothingNear(), grid.NothingNear());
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
        for (int j = 0; j < wide.Count; j++) for (int i = 0; i < wide.Count; i++) paved[j * wide.Count + i] = Away(wide.At(i), wide.At(j)) < 8;
        fromRoad = [.. GridMaths.DistanceTo(paved, wide.Count).Distance.Select(cells => (float)(cells * wide.Step))];
    }

    public float Away(int at) => away[at];
    public float Away(double x, double z) => grid.Sample(away, x, z);
    /// Roughly, however far.
    public float FromRoad(double x, double z) => wide.Sample(fromRoad, x, z);

    /// Whether ground of this height was heaped up or cut for it.
    public bool IsBank(double x, double z, float ground) => grid.Sample(fromOther, x, z) < 15 || Away(x, z) < 15 && ground < grid.Sample(height, x, z) - .8f;

    /// The height one sees: pavement and its verge lie over the sunken ground.
    public float Surface(double x, double z, float ground)
    {
        float far = Away(x, z);
        return far < 5 ? Math.Max(ground, grid.Sample(height, x, z) - Roadside.Drop(Math.Max(0, far))) : ground;
    }

    /// Land falls or rises to it, and sinks below it.
    public float Shape(float land, int at)
    {
        double far = away[at];
        if (far >= 12) return land;
        // half-way to a pavement at another height, as below a bridge, neither counts
        return float.Lerp(height[at] - sunk, land, Math.Max(Smooth(4.4, 12, far), Smooth(.3, 1, far / fromOther[at])));
    }

    void Pave(Road road)
    {
        var curve = region.Roads[road.Id];
        var (from, to) = region.Ends(curve, road.Sections);
        for (double s = from; s <= to; s += 1.5)
            if (!region.Has(road, SectionKind.Bridge, s) && !region.Has(road, SectionKind.Tunnel, s))
                Pave(curve.At(s).Position, region.WidthAt(road, s) / 2 + (region.PavementAt(road, s)?.Width ?? 0));
    }

    void Pave(Vector3 centre, double half) => grid.Around(centre, half + margin, (at, distance) => Pave(at, distance - half, centre.Y));

    void Pave(Area yard, Func<double, double, float> level) =>
        grid.Across(yard, margin, (at, distance) => Pave(at, distance, level(grid.At(at % grid.Count), grid.At(at / grid.Count))));

    void Pave(int at, double distance, double y)
    {
        const double step = 2.5;
        if (distance < away[at])
        {
            if (Math.Abs(y - height[at]) > step) fromOther[at] = away[at];
            (away[at], height[at]) = ((float)distance, (float)y);
        }
        else if (Math.Abs(y - height[at]) > step) fromOther[at] = Math.Min(fromOther[at], (float)distance);
    }
}
