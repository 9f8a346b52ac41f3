namespace Roadmirth.Models;

/// Round bales in two rows and one on top; loose gravel for the dump body.
public static class Hay
{
    public static void Build(Forge f)
    {
        var r = new Random(9);
        for (int i = 0; i < 9; i++)
        foreach (int s in new[] { -1, 1 }) Bale(f, r, new(s * .63f, .61f, -5.2f + i * 1.28f), r.NextSingle() * 6);
        for (int i = 0; i < 8; i++)
        foreach (int s in new[] { -1, 1 }) Bale(f, r, new(s * .62f, 1.66f, -4.56f + i * 1.28f), r.NextSingle() * 6);
        Timber.Straps(f, 1.2f, 2.29f, -3.9f, -1.3f, 1.3f, 3.85f);
    }

    /// As it lies in a field.
    public static void One(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () => Bale(f, new Random(4), Vector3.UnitY * .6f, 1));
    }

    static void Bale(Forge f, Random r, Vector3 at, float turn)
    {
        int n = f.Level == 0 ? 16 : f.Level == 1 ? 20 : 6;
        uint[] straw = { 0xCDB27C, 0xC2A56C, 0xD6BE8C, 0xBA9C62 };
        f.At(Matrix4x4.CreateRotationX(turn) * Matrix4x4.CreateTranslation(at), () =>
        {
            // lying on its side across the deck
            if (f.Level == 2)
            {
                f.Fixed(Slot.Load, straw[r.Next(4)]);
                f.Lathe(new(-.60f, 0, 0), Vector3.UnitX, n * 4, (0, 0), (.62f, 0), (.62f, 1.2f), (0, 1.2f));
                return;
            }
            f.Fixed(Slot.Load, straw[r.Next(4)]);
            f.Lathe(new(-.60f, 0, 0), Vector3.UnitX, n, (.56f, .0f), (.62f, .05f), (.62f, .32f));
            f.Fixed(Slot.Load, straw[r.Next(4)]);
            f.Lathe(new(-.60f, 0, 0), Vector3.UnitX, n, (.62f, .32f), (.625f, .60f), (.62f, .88f));
            f.Fixed(Slot.Load, straw[r.Next(4)]);
            f.Lathe(new(-.60f, 0, 0), Vector3.UnitX, n, (.62f, .88f), (.62f, 1.15f), (.56f, 1.2f));
            foreach (int s in new[] { -1, 1 })
            {
                f.Fixed(Slot.Load, 0xA98C56);
                f.Lathe(new(s * .60f, 0, 0), new(s, 0, 0), n, (.56f, 0), (.40f, .012f));
                f.Fixed(Slot.Load, 0xC4A76E);
                f.Lathe(new(s * .612f, 0, 0), new(s, 0, 0), n, (.40f, 0), (.22f, .010f));
                f.Fixed(Slot.Load, 0xA98C56);
                f.Lathe(new(s * .622f, 0, 0), new(s, 0, 0), n, (.22f, 0), (0, .008f));
            }
        });
    }

    /// Whatever lies in heaps: its colour says what it is.
    public static void Gravel(Forge f, uint colour = 0xA99A86)
    {
        var r = new Random(2);
        int nz = f.Level == 0 ? 22 : 8, nx = f.Level == 0 ? 8 : 4;
        var bump = new float[nz + 1, nx + 1];
        for (int i = 0; i <= nz; i++)
        for (int j = 0; j <= nx; j++) bump[i, j] = r.NextSingle() * .07f;
        f.Fixed(Slot.Load, colour);
        f.Smooth = 1;
        f.Net(nz, nx, (i, j) =>
        {
            float z = i / (float)nz * 2 - 1, x = j / (float)nx * 2 - 1, heap = .55f + .45f * MathF.Cos(z * 9.4f);
            return new(x * 1.17f, 1.02f + (.52f * heap + .10f) * (1 - x * x) * (1 - MathF.Pow(z, 8)) + bump[i, j], z * 5.1f);
        }, _ => Vector3.UnitY);
    }
}
