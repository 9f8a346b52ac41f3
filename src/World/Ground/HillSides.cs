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
        Parallel.For(0, count, Crew.Same, j => { for (int i = 0; i < count; i++) heights[j * count + i] = Lowest(ground, i * step, j * step); });
        foreach (var road in region.Record.Roads) Open(region.Roads[road.Id], road.Sections, road.Width / 2);
        foreach (var rail in region.Record.Rails.Splines) Open(region.Rails[rail.Id], rail.Sections, 3);
        return new(heights, count, (float)(step * GroundShape.Step));

        // one looks through tunnels
        void Open(Curve curve, Section[] sections, double half)
        {
            var grid = new Lattice(ground.Half, step * GroundShape.Step);
            foreach (var tunnel in sections.Where(static section => section.Kind == "tunnel"))
                for (double s = tunnel.From; s <= tunnel.To; s += 4)
                {
                    var at = curve.At(s).Position;
                    grid.Around(at, half + grid.Step, (k, _) => heights[k] = Math.Min(heights[k], at.Y));
                }
        }
    }

    static float Lowest(GroundShape ground, int i, int j)
    {
        float lowest = Math.Min(ground.PointAt(i, j, step).Y, Math.Min(Across(ground, i, j, coarse), Across(ground, i, j, coarsest)));
        for (int b = -step; b <= step; b++)
            for (int a = -step; a <= step; a++) lowest = Math.Min(lowest, ground.PointAt(i + a, j + b).Y);
        return lowest;
    }

    /// On a coarser level, whichever way its square is cut in two.
    static float Across(GroundShape ground, int i, int j, int size)
    {
        int left = i / size * size, low = j / size * size;
        float u = (i - left) / (float)size, v = (j - low) / (float)size;
        float a = Y(0, 0), b = Y(1, 0), c = Y(0, 1), d = Y(1, 1);
        float rising = u > v ? a + u * (b - a) + v * (d - b) : a + v * (c - a) + u * (d - c);
        float falling = u + v < 1 ? a + u * (b - a) + v * (c - a) : d + (1 - u) * (c - d) + (1 - v) * (b - d);
        return Math.Min(rising, falling);

        float Y(int right, int up) => ground.PointAt(left + right * size, low + up * size, size).Y;
    }
}
