namespace Roadmirth.World;

/// What lies around in dry land: pieces of its walls, in the same layers.
static class RedStones
{
    /// Their colours before they are tinted.
    static readonly Vector3 pale = Plants.Stonework * 1.06f, red = Plants.Stonework * new Vector3(.93f, .85f, .83f);

    public static readonly Prop Boulder = Make("boulder in layers", 3, .92f), Slab = Make("slab in layers", 8, .46f), Balanced = Make("balanced rock", 5, 1.15f);

    /// Small pieces, a few together.
    public static readonly Prop Chips = new("red chips", [Scatter(4, isFine: true), Scatter(3, isFine: false)], [15, 58], Shadow: false);

    public static bool Has(Prop prop) => prop == Boulder || prop == Slab || prop == Balanced;

    static Prop Make(string name, int seed, float flat)
    {
        return new Prop(name, [Level(true), Level(false)], [100, 420], Shadow: true) { LushLevels = 1 };

        Mesh Level(bool isFine)
        {
            var mesh = new MeshBuilder { Share = 1 };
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
            new LayeredBlock(i, chance => Vector3.Lerp(red, pale, chance)) { Buried = .4f, Broken = 1 }.Build(mesh, Vector3.Zero, size, .7f * size, isFine: false);
        }
        return mesh.ToMesh();
    }

    /// About 1.5 m to all sides. Flat: how high, as a share of that; what is higher than broad stands on a neck. Buried: how deep, as a share of it.
    public static void Build(MeshBuilder mesh, int seed, float flat, Vector3 pale, Vector3 red, bool isFine, float buried)
    {
        float wide = flat > .7f ? 1.35f : 1.5f;
        var block = new LayeredBlock(seed, chance => Vector3.Lerp(red, pale, Smooth(.25, .75, chance))) { Buried = buried, Broken = flat > .7f ? 2 : 1 };
        if (flat <= 1)
        {
            block.Build(mesh, Vector3.Zero, wide, 1.5f * flat, isFine);
            return;
        }
        const float neck = .56f;
        float tall = wide * flat;
        (block with { Slant = .05f, Leans = .20f, Broken = 0 }).Build(mesh, Vector3.Zero, wide * .62f, tall * neck, isFine);
        (block with { Seed = seed + 1, Slant = .14f, Buried = 0 }).Build(mesh, new(.1f, tall * neck - .08f, 0), wide * .80f, tall * (1 - neck), isFine);
    }
}
