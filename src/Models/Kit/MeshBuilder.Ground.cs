namespace Roadmirth.Models;

/// This part builds what lies flat or in strips: ground and roads.
public sealed partial class MeshBuilder
{
    /// A triangle of the ground, facing up.
    public void Ground(Vector3 a, Vector3 b, Vector3 c, Vector3 colour)
    {
        var normal = Vector3.Cross(b - a, c - a);
        float size = normal.Length();
        if (size < 1e-9f) return;
        if (normal.Y < 0) (b, c, normal) = (c, b, -normal);
        normal /= size;
        Triangle(Add(a, normal, colour), Add(b, normal, colour), Add(c, normal, colour));
    }

    /// The same, with light of its own in each corner. The ground is painted by the last corner of each face, so its others
    /// may belong to neighbours.
    public void Ground((Vector3 At, Vector3 Normal) a, (Vector3 At, Vector3 Normal) b, (Vector3 At, Vector3 Normal) c, Vector3 colour)
    {
        if (Vector3.Cross(b.At - a.At, c.At - a.At).Y < 0) (b, c) = (c, b);
        if (parts.Shared.ContainsKey(c)) (a, b, c) = parts.Shared.ContainsKey(a) ? (c, a, b) : (b, c, a); // a new corner comes last
        Triangle(Shared(a, colour), Shared(b, colour), parts.Shared[c] = Add(c.At, c.Normal, colour));
    }

    uint Shared((Vector3 At, Vector3 Normal) corner, Vector3 colour) =>
        parts.Shared.TryGetValue(corner, out uint known) ? known : parts.Shared[corner] = Add(corner.At, corner.Normal, colour);

    /// A smooth strip. All rows have the same number of points, each with its own colour.
    public void Rows(IReadOnlyList<(Vector3 At, Vector3 Colour)[]> rows, Vector3? towards = null, Func<Vector3, Vector3>? litAs = null)
    {
        if (rows.Count < 2) return;
        var up = towards ?? Vector3.UnitY;
        uint first = (uint)parts.Vertices.Count;
        int wide = rows[0].Length;
        for (int j = 0; j < rows.Count; j++)
            for (int i = 0; i < wide; i++)
            {
                var along = rows[Math.Min(j + 1, rows.Count - 1)][i].At - rows[Math.Max(j - 1, 0)][i].At;
                var across = rows[j][Math.Min(i + 1, wide - 1)].At - rows[j][Math.Max(i - 1, 0)].At;
                var normal = Vector3.Cross(along, across);
                if (Vector3.Dot(normal, up) < 0) normal = -normal;
                normal = normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : up;
                Add(rows[j][i].At, litAs?.Invoke(rows[j][i].At) ?? normal, rows[j][i].Colour);
            }
        Weave(first, rows.Count, wide, up);
    }

    /// A strip of asphalt or of paint on it, which lies flat: instead of a normal, its corners know where on the road they are, and if rain falls there.
    /// Worn: 1 for asphalt, a half for paint, 0 for what shows no wear.
    public void Road(IReadOnlyList<(Vector3 At, Vector3 Colour, Vector2 On)[]> rows, float worn)
    {
        uint first = (uint)parts.Vertices.Count;
        foreach (var row in rows)
            foreach (var (at, colour, on) in row) parts.Vertices.Add(new(at, worn > 0 ? new(on.X, IsCovered?.Invoke(at) == true ? 0 : 1, on.Y) : Vector3.UnitY, worn, colour, LampLight?.Invoke(at) ?? Share));
        Weave(first, rows.Count, rows[0].Length, Vector3.UnitY);
    }

    /// The same as a single piece with any number of corners in one colour.
    public void Road(Vector3 colour, float worn, ReadOnlySpan<(Vector3 At, Vector2 On)> ring)
    {
        uint first = (uint)parts.Vertices.Count;
        foreach (var (at, on) in ring) parts.Vertices.Add(new(at, new(on.X, IsCovered?.Invoke(at) == true ? 0 : 1, on.Y), worn, colour, LampLight?.Invoke(at) ?? Share));
        bool turn = ring.Length > 2 && Vector3.Cross(ring[1].At - ring[0].At, ring[2].At - ring[0].At).Y < 0;
        for (uint i = 1; i + 1 < ring.Length; i++) Triangle(first, first + (turn ? i + 1 : i), first + (turn ? i : i + 1));
    }

    /// A triangle that lies flat, each corner in a colour of its own.
    public void Shade((Vector3 At, Vector3 Colour) a, (Vector3 At, Vector3 Colour) b, (Vector3 At, Vector3 Colour) c)
    {
        if (Vector3.Cross(b.At - a.At, c.At - a.At).Y < 0) (b, c) = (c, b);
        Triangle(Add(a.At, Vector3.UnitY, a.Colour), Add(b.At, Vector3.UnitY, b.Colour), Add(c.At, Vector3.UnitY, c.Colour));
    }

    /// Joins rows of corners to a strip.
    void Weave(uint first, int rows, int wide, Vector3 up)
    {
        for (int j = 0; j + 1 < rows; j++)
            for (int i = 0; i + 1 < wide; i++)
            {
                uint a = first + (uint)(j * wide + i), b = a + (uint)wide;
                var p = parts.Vertices[(int)a].Position;
                bool turn = Vector3.Dot(Vector3.Cross(parts.Vertices[(int)b].Position - p, parts.Vertices[(int)a + 1].Position - p), up) < 0;
                Triangle(a, turn ? a + 1 : b, turn ? b : a + 1);
                Triangle(a + 1, turn ? b + 1 : b, turn ? b : b + 1);
            }
    }
}
