namespace Roadmirth.World;

/// Stones that lie about.
static class Boulders
{
    static readonly Vector3 moss = Hex(0x96A062);

    /// Fresh: it has come down from a cliff not long ago, its edges are sharp, and no moss grows on it.
    public static void Rock(MeshBuilder b, int seed, bool fine, float flat, bool isFresh = false) => Rock(b, seed, fine, flat, Plants.Stonework, Hex(isFresh ? 0x9A8F81u : 0x8F8578u), isFresh);

    public static void Rock(MeshBuilder b, int seed, bool fine, float flat, Vector3 above, Vector3 below, bool isFresh = false)
    {
        var (rough, worn) = isFresh ? (.24f, .2f) : (.17f, .9f);
        b.Fabric = Fabric.Rock;
        b.Blob(Vector3.Zero, new(1.5f, 1.5f * flat, 1.6f), above, below, rough, seed, fine, worn, isFresh ? null : moss);
        b.Fabric = Fabric.None;
    }

    /// It lies deep in the earth and takes its light from the ground: its shaded side would be a dark hole in the grass.
    public static void Sunken(MeshBuilder b)
    {
        b.LitAs = Vector3.UnitY;
        b.Blob(new(0, -.05f, 0), new(.55f, .27f, .45f), Hex(0xAC9F88), Hex(0x5C564A), .14f, 5, true);
        b.Blob(new(.52f, -.04f, .34f), new(.24f, .16f, .28f), Hex(0xA0947E), Hex(0x5C564A), .14f, 6);
        b.LitAs = null;
    }

    /// A patch of what has broken off; from afar each stone is a plain block.
    public static void Heap(MeshBuilder b, bool fine)
    {
        var dice = new Random(4);
        b.Fabric = Fabric.Rock;
        for (int i = 0; i < (fine ? 6 : 4); i++)
        {
            float size = .12f + .22f * dice.NextSingle() * dice.NextSingle(), away = 1.15f * MathF.Sqrt((i + .5f) / 6);
            Vector3 at = new(MathF.Cos(i * 2.4f) * away, 0, MathF.Sin(i * 2.4f) * away);
            if (fine) b.Blob(at, new(size * 1.3f, size * .85f, size), Hex(0xC2B7A6), Hex(0x9A8F81), .22f, i, worn: .5f);
            else b.Tube(at - Vector3.UnitY * .05f, at + Vector3.UnitY * size * .55f, size * 1.3f, size * .8f, 4, Hex(0xA0968A), true, i * .3f, Hex(0xC2B7A6));
        }
        b.Fabric = Fabric.None;
    }
}
