namespace Roadmirth.World;

/// A corner of a surface, and where it lies on what covers that.
readonly record struct UvCorner(Vector3 At, Vector2 Uv)
{
    public static UvCorner Lerp(UvCorner a, UvCorner b, float t) => new(Vector3.Lerp(a.At, b.At, t), Vector2.Lerp(a.Uv, b.Uv, t));
}

/// Cuts triangles along the joints of what covers them. Neighbours are cut at the same places, so that no slit opens.
static class UvCut
{
    public delegate void Piece(ReadOnlySpan<UvCorner> corners, int column, int row);
    const int most = 12;

    /// Size: of a slab or stone, in texture coordinates.
    public static void Each(ReadOnlySpan<UvCorner> triangle, Vector2 size, bool isBonded, Piece found)
    {
        Span<UvCorner> strip = stackalloc UvCorner[most], piece = stackalloc UvCorner[most];
        var (first, last) = Range(triangle, 1, size.Y, 0);
        for (int row = first; row <= last; row++)
        {
            int corners = Slice(triangle, 1, row * size.Y, (row + 1) * size.Y, strip);
            if (corners < 3) continue;
            float shift = isBonded && (row & 1) == 1 ? size.X / 2 : 0;
            var (from, to) = Range(strip[..corners], 0, size.X, shift);
            for (int column = from; column <= to; column++)
                if (Slice(strip[..corners], 0, column * size.X + shift, (column + 1) * size.X + shift, piece) is >= 3 and var count) found(piece[..count], column, row);
        }
    }

    static (int, int) Range(ReadOnlySpan<UvCorner> corners, int axis, float size, float shift)
    {
        float least = float.MaxValue, most = float.MinValue;
        foreach (var corner in corners) (least, most) = (Math.Min(least, corner.Uv[axis]), Math.Max(most, corner.Uv[axis]));
        const float hair = 1e-4f;
        return ((int)MathF.Floor((least - shift) / size + hair), (int)MathF.Floor((most - shift) / size - hair));
    }

    /// What lies between two lines. Answers how many corners it has.
    static int Slice(ReadOnlySpan<UvCorner> corners, int axis, float from, float to, Span<UvCorner> result)
    {
        Span<UvCorner> above = stackalloc UvCorner[most];
        int count = Clip(corners, axis, from, 1, above);
        return Clip(above[..count], axis, to, -1, result);
    }

    static int Clip(ReadOnlySpan<UvCorner> corners, int axis, float line, int side, Span<UvCorner> result)
    {
        int count = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Length]);
            float before = (a.Uv[axis] - line) * side, after = (b.Uv[axis] - line) * side;
            if (before >= 0) result[count++] = a;
            if (before > 0 && after < 0 || before < 0 && after > 0) result[count++] = UvCorner.Lerp(a, b, before / (before - after));
        }
        return count;
    }
}
