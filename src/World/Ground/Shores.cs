namespace Roadmirth.World;

/// Lakes, rivers and dry beds as the ground beside them knows them, and the banks they give it.
sealed class Shores
{
    const float washedOut = 2.7f;

    readonly Layout region;
    readonly Lattice grid;
    readonly float[] away, level;
    readonly float[]? fromDryRiver;

    public Shores(Layout region, Lattice grid)
    {
        (this.region, this.grid, away, level) = (region, grid, grid.NothingNear(), new float[grid.Size]);
        foreach (var water in region.Record.Terrain.Water) Flood(water);
        if (region.Record.Terrain.DryRivers is not { } rivers) return;
        fromDryRiver = grid.NothingNear();
        foreach (var river in rivers) WashOut(river, fromDryRiver);
    }

    /// Distance from the water's edge; negative in the water.
    public float Away(double x, double z) => grid.Sample(away, x, z);
    /// The same for beds that are dry.
    public float FromDryRiver(double x, double z) => fromDryRiver == null ? Lattice.Far : grid.Sample(fromDryRiver, x, z);
    /// Of the water there or close by.
    public float Level(double x, double z) => level[grid.Index(x, z)];

    /// Banks follow the outline, not the grid.
    public float Shape(float land, double x, double z, int at)
    {
        double wet = away[at];
        if (wet < 18)
        {
            float surface = level[at];
            wet += (Noise.At(x / 11, z / 11, 21) - .5f) * 3;
            double bank = surface + (wet < 0 ? Math.Max(-2.2, wet * .3 - .05) : Math.Min(wet * .16, 1.3));
            land = float.Lerp((float)bank, Math.Max(land, surface + .5f), Smooth(4, 15, wet));
        }
        return fromDryRiver == null ? land : land - washedOut * Smooth(3.5, -2.5, fromDryRiver[at]);
    }

    void Flood(Water water)
    {
        if (water.Area != null)
        {
            grid.Across(new(region.Beyond(water.Area)), 20, (at, distance) => Flood(at, distance, water.Y));
            return;
        }
        var line = WaterMesh.River(region, water);
        for (double s = 0; s <= line.Length; s += 2)
        {
            var p = line.At(s).Position;
            grid.Around(p, water.Width / 2 + 18, (at, distance) => Flood(at, distance - water.Width / 2, p.Y));
        }
    }

    void Flood(int at, double distance, double y)
    {
        if (distance < away[at]) (away[at], level[at]) = ((float)distance, (float)y);
    }

    /// Its banks swing to and fro, and it runs out in the sand.
    void WashOut(DryRiver river, float[] beds)
    {
        const double banks = 12, runOut = 30;
        var line = new Curve(river.Line, 0);
        for (double s = 0; s <= line.Length; s += 2)
        {
            var p = line.At(s).Position;
            double half = river.Width / 2 * Smooth(-6, runOut, Math.Min(s, line.Length - s)) + 3 * (Noise.At(s / 19, river.Width, 22) - .5f);
            grid.Around(p, half + banks, (at, distance) => beds[at] = Math.Min(beds[at], (float)(distance - half)));
        }
    }
}
