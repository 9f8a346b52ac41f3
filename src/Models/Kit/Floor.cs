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
}
