using System.Threading.Tasks;

namespace Roadmirth.World;

/// A square grid of points around a region's middle; rows go north, columns east.
readonly record struct Lattice(double Half, double Step)
{
    public int Count { get; } = (int)Math.Round(2 * Half / Step) + 1;
    public int Size => Count * Count;

    public double At(int index) => index * Step - Half;
    public int Near(double value) => Math.Clamp((int)Math.Round((value + Half) / Step), 0, Count - 1);
    public int Index(double x, double z) => Near(z) * Count + Near(x);

    /// All points whose row and column lie within these bounds.
    public (int From, int To) Span(double from, double to) =>
        (Math.Clamp((int)Math.Ceiling((from + Half) / Step), 0, Count), Math.Clamp((int)Math.Floor((to + Half) / Step), -1, Count - 1));

    /// Between the points a value changes evenly.
    public float Sample(float[] values, double x, double z)
    {
        double u = Math.Clamp((x + Half) / Step, 0, Count - 1.001), v = Math.Clamp((z + Half) / Step, 0, Count - 1.001);
        int i = (int)u, j = (int)v, at = j * Count + i;
        float a = (float)(u - i), b = (float)(v - j);
        return (values[at] * (1 - a) + values[at + 1] * a) * (1 - b) + (values[at + Count] * (1 - a) + values[at + Count + 1] * a) * b;
    }

    /// Farther than anybody asks.
    public const float Far = 99;

    /// Distances, before anything is known to be near.
    public float[] NothingNear()
    {
        var distances = new float[Size];
        Array.Fill(distances, Far);
        return distances;
    }

    /// All points in the square around a place, with their distance from it.
    public void Around(Vector3 centre, double reach, Action<int, double> each)
    {
        var (rows, columns) = (Span(centre.Z - reach, centre.Z + reach), Span(centre.X - reach, centre.X + reach));
        for (int j = rows.From; j <= rows.To; j++)
            for (int i = columns.From; i <= columns.To; i++)
            {
                double dx = At(i) - centre.X, dz = At(j) - centre.Z;
                each(j * Count + i, Math.Sqrt(dx * dx + dz * dz));
            }
    }

    /// All points in and around an area, many at once, with their distance from its outline: negative inside.
    public void Across(Area area, double margin, Action<int, double> each)
    {
        var grid = this;
        var (rows, columns) = (Span(area.MinZ - margin, area.MaxZ + margin), Span(area.MinX - margin, area.MaxX + margin));
        Parallel.For(rows.From, rows.To + 1, Crew.Same, j =>
        {
            for (int i = columns.From; i <= columns.To; i++)
            {
                double x = grid.At(i), z = grid.At(j), away = area.FromOutline(x, z);
                each(j * grid.Count + i, area.Contains(x, z) ? -away : away);
            }
        });
    }
}
