namespace Roadmirth.World;

/// Fan palms, ten metres tall: people in dry land plant them along their yards, where their crowns are above every truck.
static class Palms
{
    const float near = 60, away = 220;
    static readonly Vector3 stem = Hex(0x86705E), straw = Hex(0xB08A56), inside = Hex(0x44602F), light = Hex(0x8FAE52);
    static readonly Vector3 heart = new(.18f, 9, 0);

    public static readonly Prop Tall = new("fan palm", [Grow(30, 7, true), Grow(16, 5, true), Grow(8, 3, false)], [near, away, 1e9f], Shadow: true) { LushLevels = 1 };

    static Mesh Grow(int fronds, int sides, bool hasSkirt)
    {
        var b = new MeshBuilder { Share = 1, Unevenness = .05f, Bends = .04f };
        Vector3 middle = new(.05f, 4.5f, 0);
        TreeShapes.Stem(b, new(0, -.4f, 0), middle, .30f, .20f, sides, stem, isFar: !hasSkirt);
        TreeShapes.Stem(b, middle, heart, .20f, .18f, sides, stem, isFar: !hasSkirt);
        if (hasSkirt) b.Tube(heart - Vector3.UnitY * 1.5f, heart - Vector3.UnitY * .2f, .34f, .20f, sides, straw, false); // last year's leaves
        b.Round = heart - Vector3.UnitY;
        for (int i = 0; i < fronds; i++)
        {
            // from upright ones in its middle to those that hang
            float old = (i + .5f) / fronds, up = .95f - 1.45f * old, reach = (1.7f + .9f * old) * (.9f + .2f * Noise.Dice(i, fronds, 77));
            var way = new Vector3(MathF.Cos(i * 2.4f), 0, MathF.Sin(i * 2.4f)) * MathF.Sqrt(1 - up * up * .9f);
            Foliage.Bough(b, heart, heart + (way + Vector3.UnitY * up) * reach, (hasSkirt ? .55f : .95f) + .25f * old, inside, Vector3.Lerp(light, straw, .45f * old * old), null);
        }
        b.Round = null;
        return b.ToMesh();
    }
}
