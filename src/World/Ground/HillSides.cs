using System.Threading.Tasks;

namespace Roadmirth.World;

/// Where the land stands in the way of one's eyes.
static class HillSides
{
    /// In steps of the ground, whose coarser levels have 4, 8 and 16 of them to a triangle.
    const int step = 4, coarse = 8, coarsest = 16;

    public static Hills Of(Layout region, GroundShape ground)
    {
        int count = (ground.Count - 1) / step + 1;
        var heights = new float[count * count];
        var levels = new[] { new Level(ground, coarse), new Level(ground, coarsest) };
        Parallel.For(0, count, Crew.OfRegion, j => { for (int i = 0; i < count; i++) heights[j * count + i] = Lowest(ground, levels, i * step, j * step); });
        foreach (var road in region.Record.Roads) Open(region.Roads[road.Id], road.Sections, road.Width / 2);
        foreach (var rail in region.Record.Rails.Splines) Open(region.Rails[rail.Id], rail.Sections, 3);
        return new(heights, count, (float)(step * GroundShape.Step));

        // one looks through tunnels
        void Open(Curve curve, Section[] sections, double half)
        {
            var grid = new Lattice(ground.Half, step * GroundShape.Step);
            foreach (var tunnel in sections.Where(static section => section.Kind == SectionKind.Tunnel))
                for (double s = tunnel.From; s <= tunnel.To; s += 4)
                {
                    var at = curve.At(s).Position;
                    grid.Around(at, half + grid.Step, (k, _) => heights[k] = Math.Min(heights[k], at.Y));
                }
        }
    }

    static float Lowest(GroundShape ground, Level[] levels, int i, int j)
    {
        float lowest = ground.PointAt(i, j, step).Y;
        foreach (var level in levels) lowest = Math.Min(lowest, level.Lowest(i, j));
        for (int b = -step; b <= step; b += 2)
            for (int a = -step; a <= step; a += 2) lowest = Math.Min(lowest, ground.PointAt(i + a, j + b).Y);
        return lowest;
    }

    /// The ground in large triangles.
    sealed class Level
    {
        readonly int size, count;
        readonly float[] heights;

        public Level(GroundShape ground, int size)
        {
            (this.size, count) = (size, (ground.Count - 1) / size + 2);
            heights = new float[count * count];
            Parallel.For(0, count, Crew.OfRegion, j => { for (int i = 0; i < count; i++) heights[j * count + i] = ground.PointAt(i * size, j * size, size).Y; });
        }

        /// Whichever way its square is cut in two.
        public float Lowest(int i, int j)
        {
            int at = j / size * count + i / size;
            float u = i % size / (float)size, v = j % size / (float)size;
            float a = heights[at], b = heights[at + 1], c = heights[at + count], d = heights[at + count + 1];
            float rising = u > v ? a + u * (b - a) + v * (d - b) : a + v * (c - a) + u * (d - c);
            float falling = u + v < 1 ? a + u * (b - a) + v * (c - a) : d + (1 - u) * (c - d) + (1 - v) * (b - d);
            return Math.Min(rising, falling);
        }
    }
}
