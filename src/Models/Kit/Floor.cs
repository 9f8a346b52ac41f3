namespace Roadmirth.Models;

/// Something to stand on where there is no region: a round yard in open land, for showcases and the garage's turntable.
public static class Floor
{
    static readonly (float Radius, uint Colour)[] rings = [(0, 0x9A9490), (1, 0x9A9490), (1.01f, 0xA89E90), (1.05f, 0x9A9C74), (1.5f, 0x8E9C68), (60, 0x93A074)];

    public static Scenery Round(float radius)
    {
        const int sides = 72;
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        foreach (var (share, colour) in rings)
            for (int i = 0; i < sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                vertices.Add(new(new Vector3(sin, 0, cos) * share * radius, Vector3.UnitY, 0, Palette.Rgb(colour), 0));
            }
        for (int ring = 0; ring + 1 < rings.Length; ring++)
            for (int i = 0; i < sides; i++)
            {
                uint a = (uint)(ring * sides + i), b = (uint)(ring * sides + (i + 1) % sides), c = a + sides, d = b + sides;
                indices.AddRange([a, d, b, a, c, d]);
            }
        var floor = new Scenery();
        floor.Chunks.Add(new(Ground.Yard, [new Mesh([.. vertices], [.. indices])], [9000]));
        return floor;
    }

    /// A country road through fields, along z. The right-hand lane's middle is at x 0.
    public static Scenery Road(float length)
    {
        const float lane = 3.7f, line = .07f, dash = 3, gap = 9;
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        void Strip(float left, float right, float from, float to, float height, uint colour)
        {
            uint first = (uint)vertices.Count;
            foreach (var (x, z) in new[] { (left, from), (left, to), (right, to), (right, from) }) vertices.Add(new(new(x, height, z), Vector3.UnitY, 0, Palette.Rgb(colour), 0));
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        float left = -1.5f * lane, right = .5f * lane, middle = -.5f * lane;
        Strip(-length, length, -length, length, -.06f, 0x7F9A58);
        Strip(left - 1, right + 1, -length, length, -.03f, 0xA89E80);
        Strip(left - .3f, right + .3f, -length, length, -.01f, 0x6E6A6E);
        foreach (float x in new[] { left, right }) Strip(x - line, x + line, -length, length, 0, 0xF2EEE4);
        for (float z = -length; z < length; z += dash + gap) Strip(middle - line, middle + line, z, z + dash, 0, 0xF0C030);
        var road = new Scenery();
        road.Chunks.Add(new(Ground.Yard, [new Mesh([.. vertices], [.. indices])], [9000]));
        return road;
    }
}
