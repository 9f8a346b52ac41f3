namespace Roadmirth.Engine;

/// How high a wide mesh reaches in each square of it. Its box alone would stick out of the hills that hide it.
public sealed class Tops
{
    /// Fewer triangles cost less than a closer look.
    const int Few = 40;
    /// Metres: of a mesh that has squares, and of a square. There are at most so many in a row.
    const float Wide = 30, Square = 40;
    const int Most = 8;
    readonly float[] tops;
    public int Count { get; }

    Tops(int count)
    {
        (Count, tops) = (count, new float[count * count]);
        Array.Fill(tops, float.MinValue);
    }

    public int Squares => tops.Length;
    public float this[int square] => tops[square];
    /// One that was seen in the last picture, and will be in the next.
    public int Seen { get; set; }

    /// Null for what is small, or cheap to draw.
    public static Tops? Of(ReadOnlySpan<Vertex> corners, ReadOnlySpan<uint> indices, Vector3 min, Vector3 max)
    {
        float wide = Math.Max(max.X - min.X, max.Z - min.Z);
        if (indices.Length < Few * 3 || wide < Wide) return null;
        var tops = new Tops(Math.Clamp((int)(wide / Square), 2, Most));
        Vector2 from = new(min.X, min.Z), each = new Vector2(tops.Count) / Vector2.Max(new Vector2(max.X, max.Z) - from, new(1e-3f));
        for (int i = 0; i < indices.Length; i += 3)
        {
            Vector3 a = corners[(int)indices[i]].Position, b = corners[(int)indices[i + 1]].Position, c = corners[(int)indices[i + 2]].Position;
            Vector3 low = Vector3.Min(a, Vector3.Min(b, c)), high = Vector3.Max(a, Vector3.Max(b, c));
            tops.Raise((new Vector2(low.X, low.Z) - from) * each, (new Vector2(high.X, high.Z) - from) * each, high.Y);
        }
        return tops;
    }

    void Raise(Vector2 from, Vector2 to, float top)
    {
        int right = Math.Min((int)to.X, Count - 1), last = Math.Min((int)to.Y, Count - 1);
        for (int row = Math.Min((int)from.Y, last); row <= last; row++)
            for (int column = Math.Min((int)from.X, right); column <= right; column++) tops[row * Count + column] = Math.Max(tops[row * Count + column], top);
    }
}
