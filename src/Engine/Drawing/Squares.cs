using System.Buffers;

namespace Roadmirth.Engine;

/// A wide mesh is seldom seen whole: its triangles lie in order of the squares they stand in, so that those of some can be drawn alone.
public sealed class Squares
{
    /// What lies in one: Min and Max are around it, End is the index after its last corner.
    public readonly record struct Square(Vector3 Min, Vector3 Max, int End);

    /// Triangles: those of a mesh that has squares, and of a square. Fewer cost less than a closer look.
    const int Few = 40, Each = 5;
    /// Metres: of a mesh that has squares, and of a square. There are at most so many in a row.
    const float Wide = 30, Narrow = 40;
    const int Most = 8;
    readonly Square[] all;
    public ReadOnlySpan<Square> All => all;

    Squares(Square[] all) => this.all = all;

    /// Puts the triangles in order. Null for what is small, or cheap to draw.
    public static Squares? Sort(ReadOnlySpan<Vertex> corners, Span<uint> indices, Vector3 min, Vector3 max)
    {
        float wide = Math.Max(max.X - min.X, max.Z - min.Z);
        int triangles = indices.Length / 3, row = Math.Clamp((int)Math.Min(wide / Narrow, MathF.Sqrt(triangles / Each)), 2, Most);
        if (triangles < Few || wide < Wide) return null;
        var each = new Vector2(row) / Vector2.Max(new Vector2(max.X - min.X, max.Z - min.Z), new(1e-3f));
        var (before, numbers) = (ArrayPool<uint>.Shared.Rent(indices.Length), ArrayPool<int>.Shared.Rent(triangles));
        indices.CopyTo(before);
        Span<int> next = stackalloc int[row * row + 1];
        next.Clear();
        for (int i = 0; i < triangles; i++)
        {
            var middle = (corners[(int)indices[3 * i]].Position + corners[(int)indices[3 * i + 1]].Position + corners[(int)indices[3 * i + 2]].Position) / 3 - min;
            numbers[i] = Math.Clamp((int)(middle.Z * each.Y), 0, row - 1) * row + Math.Clamp((int)(middle.X * each.X), 0, row - 1);
            next[numbers[i] + 1] += 3;
        }
        for (int i = 1; i < next.Length; i++) next[i] += next[i - 1];
        for (int i = 0; i < triangles; i++)
        {
            before.AsSpan(3 * i, 3).CopyTo(indices[next[numbers[i]]..]);
            next[numbers[i]] += 3;
        }
        ArrayPool<uint>.Shared.Return(before);
        ArrayPool<int>.Shared.Return(numbers);

        var all = new List<Square>(row * row);
        int from = 0;
        foreach (int end in next[..^1]) // each has moved on to where its square ends
        {
            if (end == from) continue;
            var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (uint index in indices[from..end]) (low, high) = (Vector3.Min(low, corners[(int)index].Position), Vector3.Max(high, corners[(int)index].Position));
            all.Add(new(low, high, from = end));
        }
        return new([.. all]);
    }
}
