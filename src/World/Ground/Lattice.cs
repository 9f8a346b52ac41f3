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
}
