using Roadmirth.Models;

namespace Roadmirth.Game.Shell;

/// Land around a place that has no region: meadows that rise to hills, and pale mountains behind them.
static class Hills
{
    readonly record struct Ring(float Radius, float Height, float Rough, uint Colour);

    static readonly Ring[] near = [new(58, -.05f, 0, 0x93A074), new(110, 1.5f, 2, 0x9CA86E), new(190, 9, 9, 0x8A9C62), new(300, 20, 22, 0x7C9060), new(420, 8, 10, 0x75895E)];
    static readonly Ring[] far = [new(1300, 0, 0, 0x9DAAA0), new(1650, 110, 80, 0xAEB8B8), new(2000, 250, 170, 0xD2D8DA), new(2400, 0, 0, 0xC4CBCD)];

    public static Scenery Around(ulong seed)
    {
        var hills = new Scenery();
        var chance = new Chance(seed);
        foreach (var (rings, sides) in new[] { (near, 64), (far, 44) }) hills.Chunks.Add(new(Ground.Solid, [Build(rings, sides, chance)], [9000]));
        return hills;
    }

    /// Every triangle has corners of its own: flat faces.
    static Mesh Build(Ring[] rings, int sides, Chance chance)
    {
        var points = new Vector3[rings.Length, sides + 1];
        for (int ring = 0; ring < rings.Length; ring++)
            for (int side = 0; side <= sides; side++)
            {
                var (radius, height, rough, _) = rings[ring];
                var (sin, cos) = MathF.SinCos((side + (ring % 2) * .5f) * MathF.Tau / sides);
                float wave = MathF.Sin(side * MathF.Tau * 3 / sides + ring) * rough * .4f;
                points[ring, side] = side == sides ? points[ring, 0] : new(sin * radius, height + wave + chance.Between(-rough, rough) * .5f, cos * radius);
            }

        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        void Face(Vector3 a, Vector3 b, Vector3 c, uint colour)
        {
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            var shade = Palette.Rgb(colour) * chance.Between(.95f, 1.05f);
            foreach (var corner in (ReadOnlySpan<Vector3>)[a, b, c])
            {
                indices.Add((uint)vertices.Count);
                vertices.Add(new(corner, normal, 0, shade, 0));
            }
        }
        for (int ring = 0; ring + 1 < rings.Length; ring++)
            for (int side = 0; side < sides; side++)
            {
                var (a, b, c, d) = (points[ring, side], points[ring, side + 1], points[ring + 1, side], points[ring + 1, side + 1]);
                Face(a, d, b, rings[ring + 1].Colour);
                Face(a, c, d, rings[ring + 1].Colour);
            }
        return new([.. vertices], [.. indices]);
    }
}
