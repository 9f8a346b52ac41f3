namespace Roadmirth.Models;

/// Tubes along lines that move, in one mesh: cables, cords, aerials. Their corners are counted once and only ever change their
/// places, so that a picture costs no memory. Lay each of them, then call Done.
public sealed class LiveTubes
{
    /// Rings around the line; radii at its beginning and its end. A closed one has a lid at its end.
    public readonly record struct Tube(int Rings, int Sides, float From, float To, uint Colour, bool IsClosed = false)
    {
        public int Corners => Rings * Sides + (IsClosed ? Sides + 1 : 0);
    }

    readonly Tube[] tubes;
    readonly int[] first;
    readonly Vertex[] vertices;
    readonly uint[] indices;
    Vector3 min = new(float.MaxValue), max = new(float.MinValue);

    public Mesh Mesh { get; }
    public int Corners => vertices.Length;

    /// Open: how much of the sky they see; in a cab, see ModelView.IsInside.
    public LiveTubes(float open, params Tube[] tubes)
    {
        (this.tubes, first, vertices) = (tubes, new int[tubes.Length], new Vertex[tubes.Sum(tube => tube.Corners)]);
        var triangles = new List<uint>();
        int at = 0;
        for (int i = 0; i < tubes.Length; i++)
        {
            var tube = tubes[i];
            first[i] = at;
            vertices.AsSpan(at, tube.Corners).Fill(new(default, Vector3.UnitY, open, Palette.Rgb(tube.Colour), 0));
            for (int ring = 0; ring + 1 < tube.Rings; ring++) Join(triangles, at + ring * tube.Sides, tube.Sides);
            at += tube.Corners;
            if (tube.IsClosed) Close(triangles, at - 1, tube.Sides);
        }
        indices = [.. triangles];
        Mesh = new([], []);
    }

    /// A ring to the next one.
    static void Join(List<uint> triangles, int ring, int sides)
    {
        for (int q = 0; q < sides; q++)
        {
            uint a = (uint)(ring + q), b = (uint)(ring + (q + 1) % sides), up = (uint)sides;
            triangles.AddRange([a, b, a + up, b, b + up, a + up]);
        }
    }

    /// The middle comes after its ring.
    static void Close(List<uint> triangles, int middle, int sides)
    {
        for (int q = 0; q < sides; q++) triangles.AddRange([(uint)middle, (uint)(middle - sides + q), (uint)(middle - sides + (q + 1) % sides)]);
    }

    /// Side: where the first corner of the first ring lies. It is carried along, so that nothing twists.
    public void Lay(int which, ReadOnlySpan<Vector3> line, Vector3 side)
    {
        var tube = tubes[which];
        int at = first[which], last = tube.Rings - 1;
        Vector3 ahead = Vector3.UnitZ;
        for (int ring = 0; ring <= last; ring++)
        {
            (ahead, side) = Carry(line[Math.Min(ring + 1, last)] - line[Math.Max(ring - 1, 0)], ahead, side);
            var up = Vector3.Cross(ahead, side);
            float radius = float.Lerp(tube.From, tube.To, ring / (float)last);
            for (int q = 0; q < tube.Sides; q++, at++)
            {
                var (sine, cosine) = MathF.SinCos(q * MathF.Tau / tube.Sides);
                var normal = side * cosine + up * sine;
                vertices[at] = vertices[at].At(line[ring] + normal * radius, normal);
            }
            var reach = new Vector3(radius);
            (min, max) = (Vector3.Min(min, line[ring] - reach), Vector3.Max(max, line[ring] + reach));
        }
        if (!tube.IsClosed) return;
        for (int q = 0; q < tube.Sides; q++, at++) vertices[at] = vertices[at].At(vertices[at - tube.Sides].Position, ahead);
        vertices[at] = vertices[at].At(line[last], ahead);
    }

    /// Goes on along a line whose parts may be too short to have a direction.
    public static (Vector3 Ahead, Vector3 Side) Carry(Vector3 way, Vector3 ahead, Vector3 side)
    {
        way = Turns.Unit(way);
        if (way != Vector3.Zero) ahead = way;
        side = Turns.Unit(side - ahead * Vector3.Dot(side, ahead));
        if (side == Vector3.Zero) side = Turns.Unit(Vector3.Cross(ahead, Math.Abs(ahead.Y) < .9f ? Vector3.UnitY : Vector3.UnitX));
        return (ahead, side);
    }

    /// All of them lie: the mesh is new.
    public void Done()
    {
        Mesh.Change(vertices, indices, (min, max));
        (min, max) = (new(float.MaxValue), new(float.MinValue));
    }
}
