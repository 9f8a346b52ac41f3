namespace Roadmirth.Engine;

/// What the land hides for certain: heights around a scenery's middle that it reaches everywhere nearby, in each of its levels of detail.
/// Rows go north, columns east, Step metres apart.
public sealed record Hills(float[] Heights, int Count, float Step)
{
    readonly float half = (Count - 1) * Step / 2;

    /// Nothing beyond the rim.
    public float At(float x, float z)
    {
        float u = (x + half) / Step, v = (z + half) / Step;
        if (!(u >= 0 && v >= 0 && u < Count - 1 && v < Count - 1)) return float.MinValue;
        int i = (int)u, j = (int)v, at = j * Count + i;
        (u, v) = (u - i, v - j);
        return (Heights[at] * (1 - u) + Heights[at + 1] * u) * (1 - v) + (Heights[at + Count] * (1 - u) + Heights[at + Count + 1] * u) * v;
    }
}
