namespace Roadmirth.World;

/// What lies around in dry land: pieces of its walls, in the same layers.
static class RedStones
{
    /// Their colours before they are tinted.
    static readonly Vector3 pale = Plants.Stonework * 1.06f, red = Plants.Stonework * new Vector3(.93f, .85f, .83f);

    public static readonly Prop Boulder = Make("boulder in layers", 3, .76f), Slab = Make("slab in layers", 8, .46f), Balanced = Make("balanced rock", 5, 1.15f);

    /// Small pieces, a few together.
    public static readonly Prop Chips = new("red chips", [Scatter(4, isFine: true), Scatter(3, isFine: false)], [15, 58], Shadow: false);

    public static bool Has(Prop prop) => prop == Boulder || prop == Slab || prop == Balanced;

    /// How far those that fell lean over.
    const float slant = .12f;

    static Prop Make(string name, int seed, float flat)
    {
        return new Prop(name, [Level(true), Level(false)], [60, 420], Shadow: true);

        Mesh Level(bool isFine)
        {
            var mesh = new MeshBuilder { Share = 1, Pose = Matrix4x4.CreateRotationX(slant) };
            Build(mesh, seed, flat, pale, red, isFine, buried: .8f);
            return mesh.ToMesh();
        }
    }

    static Mesh Scatter(int many, bool isFine)
    {
        var mesh = new MeshBuilder { Share = 1 };
        for (int i = 0; i < many; i++)
        {
            float size = .10f + .20f * Noise.Dice(i, 1, 111), away = 1.15f * MathF.Sqrt((i + .5f) / many);
            mesh.Pose = Matrix4x4.CreateRotationX(.3f * Noise.Dice(i, 2, 111)) * Matrix4x4.CreateTranslation(MathF.Cos(i * 2.4f) * away, 0, MathF.Sin(i * 2.4f) * away);
            new WornStone(i, (_, chance) => Vector3.Lerp(red, pale, chance)) { Buried = .4f }.Build(mesh, Vector3.Zero, .55f * size, up => size * (1 - .2f * up), 1, 5, false, isFine);
        }
        return mesh.ToMesh();
    }

    /// About 1.5 m to all sides. Flat: how high, as a share of that; what is higher than broad stands on a neck. Buried: how deep, as a share of it.
    public static void Build(MeshBuilder mesh, int seed, float flat, Vector3 pale, Vector3 red, bool isFine, float buried)
    {
        const float wide = 1.5f;
        bool isBalanced = flat > 1;
        float narrow = isBalanced ? .74f : 1;
        int layers = !isFine ? 1 : flat > .7f ? 3 : 2;
        new WornStone(seed, (_, chance) => Vector3.Lerp(red, pale, layers == 1 ? .5f : Smooth(.25, .75, chance))) { Buried = buried }
            .Build(mesh, Vector3.Zero, wide * flat, up => wide * narrow * (1.10f - .38f * up), layers, 6, isBalanced && isFine, isFine);
    }
}
