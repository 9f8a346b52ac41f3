namespace Roadmirth.Engine;

/// A mesh is seldom seen whole: the triangles of a wide one lie in order of the squares they stand in, those of walls in order of where they
/// look, so that some can be drawn alone.
public sealed class Squares
{
    /// What lies in one, or looks one way: Min and Max are around it, End is the index after its last corner.
    public readonly record struct Square(Vector3 Min, Vector3 Max, int End, Facing Facing);

    /// Triangles: those of a mesh that has squares, and of a square. Fewer cost less than a closer look.
    const int Few = 40, Each = 5;
    /// Metres: of a mesh that has squares, and of a square. There are at most so many in a row.
    const float Wide = 30, Narrow = 40;
    const int Most = 8;
    /// Up to so many metres walls are told by where they look: walls and slopes each way, what lies flat, and what looks down.
    const float Built = 90, Flat = .95f, Upright = .35f;
    const int Ways = 8, Sorts = 2 * Ways + 2;
    readonly Square[] all;
    public ReadOnlySpan<Square> All => all;

    Squares(Square[] all) => this.all = all;

    /// Puts the triangles in order. Null for what is small, or cheap to draw.
    public static Squares? Sort(ReadOnlySpan<Vertex> corners, Span<uint> indices, Vector3 min, Vector3 max)
    {
        float wide = Math.Max(max.X - min.X, max.Z - min.Z);
        int triangles = indices.Length / 3, row = Math.Clamp((int)Math.Min(wide / Narrow, MathF.Sqrt(triangles / Each)), 2, Most);
        if (triangles < Few) return null;
        using var looks = new Scratch<Vector3>(2 * triangles);
        Span<Vector3> fronts = looks.All[..triangles], sorted = looks.All[triangles..];
        for (int i = 0; i < triangles; i++) fronts[i] = Facing.Front(corners, indices[(3 * i)..]);
        bool hasWalls = wide < Built && HasWalls(fronts);
        if (wide < Wide && !hasWalls) return null;
        var each = new Vector2(row) / Vector2.Max(new Vector2(max.X - min.X, max.Z - min.Z), new(1e-3f));
        using var old = new Scratch<uint>(indices.Length);
        using var sorts = new Scratch<int>(triangles);
        Span<uint> before = old.All;
        Span<int> numbers = sorts.All;
        indices.CopyTo(before);
        Span<int> next = stackalloc int[(hasWalls ? Sorts : row * row) + 1];
        next.Clear();
        for (int i = 0; i < triangles; i++)
        {
            var triangle = indices.Slice(3 * i, 3);
            numbers[i] = hasWalls ? Way(fronts[i]) : Place((corners[(int)triangle[0]].Position + corners[(int)triangle[1]].Position + corners[(int)triangle[2]].Position) / 3 - min);
            next[numbers[i] + 1] += 3;
        }
        for (int i = 1; i < next.Length; i++) next[i] += next[i - 1];
        for (int i = 0; i < triangles; i++)
        {
            before.Slice(3 * i, 3).CopyTo(indices[next[numbers[i]]..]);
            sorted[next[numbers[i]] / 3] = fronts[i];
            next[numbers[i]] += 3;
        }

        var all = new List<Square>(next.Length - 1);
        int from = 0;
        foreach (int end in next[..^1]) // each has moved on to where its square ends
        {
            if (end == from) continue;
            var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (uint index in indices[from..end]) (low, high) = (Vector3.Min(low, corners[(int)index].Position), Vector3.Max(high, corners[(int)index].Position));
            all.Add(new(low, high, end, Facing.Of(corners, indices[from..end], sorted[(from / 3)..(end / 3)], (low + high) / 2)));
            from = end;
        }
        return new([.. all]);

        int Place(Vector3 middle) => Math.Clamp((int)(middle.Z * each.Y), 0, row - 1) * row + Math.Clamp((int)(middle.X * each.X), 0, row - 1);
    }

    /// More than half of them.
    static bool HasWalls(ReadOnlySpan<Vector3> fronts)
    {
        int walls = 0;
        foreach (var front in fronts) if (MathF.Abs(front.Y) < Flat) walls++;
        return walls * 2 > fronts.Length;
    }

    /// Neighbours look nearly the same way.
    static int Way(Vector3 front)
    {
        if (front.Y < -Upright) return Sorts - 1;
        if (front.Y > Flat) return Sorts - 2;
        int way = (int)((MathF.Atan2(front.X, front.Z) / MathF.Tau + 1) * Ways + .5f) % Ways;
        return 2 * way + (front.Y > Upright ? 1 : 0);
    }
}
