namespace Roadmirth.Models;

/// Coins and bundles of notes in heaps, much larger than life: for pictures only.
public static class Cash
{
    const float coin = .5f, thick = .11f, wide = 1.9f, deep = .86f, high = .4f;

    /// Each has more than the one before.
    public static readonly IReadOnlyList<Model> Heaps =
    [
        Casting.Once("money heap 1", f => { Gold(f); Coins(f, -.55f, .3f, 4); Coins(f, .62f, .15f, 7); Coins(f, .05f, -.75f, 2); }),
        Casting.Once("money heap 2", f => { Notes(f, -.8f, .55f, 2, -4); Notes(f, 1.25f, .75f, 3, 5); Notes(f, .2f, -.5f, 1, 14); Gold(f); Coins(f, -1.5f, -.45f, 5); Coins(f, 1.55f, -.5f, 2); }),
        Casting.Once("money heap 3", f => { Notes(f, -1.9f, .9f, 2, 6); Notes(f, .1f, 1.1f, 4, -3); Notes(f, 2.1f, .9f, 3, 4); Notes(f, -1f, -.2f, 2, -5); Notes(f, 1.05f, -.25f, 2, 7); Gold(f); Coins(f, -2.35f, -.35f, 5); Coins(f, -1.7f, -1.05f, 3); Coins(f, 2.35f, -.45f, 4); Coins(f, .1f, -1.1f, 1); }),
    ];

    static void Gold(Forge f)
    {
        f.Look(Slot.Paint, 0xF2B01E, .8f);
        f.With(Slot.Paint);
        f.Smooth = 30;
    }

    /// No two lie quite on top of each other.
    static void Coins(Forge f, float x, float z, int count)
    {
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + x * 5);
            f.Lathe(new(x + .028f * sin, i * thick, z + .028f * cos), Vector3.UnitY, 22,
                (0, 0), (coin - .03f, 0), (coin, .025f), (coin, thick - .025f), (coin - .03f, thick), (coin - .10f, thick), (coin - .12f, thick - .025f), (0, thick - .025f));
        }
    }

    static void Notes(Forge f, float x, float z, int count, float turned)
    {
        for (int i = 0; i < count; i++)
        {
            float turn = (turned + (i % 2 == 0 ? 0 : -5)) * MathF.PI / 180;
            f.At(Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x + i % 2 * .05f, i * (high + .01f) + high / 2, z), () =>
            {
                f.Look(Slot.Paint2, 0x4E8A58, .12f);
                f.With(Slot.Paint2);
                f.Box(Vector3.Zero, new(wide, high, deep), .045f);
                f.With(Slot.Paint2, 0xC8E0C0);
                foreach (float y in (ReadOnlySpan<float>)[-.09f, 0, .09f]) f.Box(new(0, y, 0), new(wide + .008f, .018f, deep + .008f)); // the edges of the notes
                f.Fixed(Slot.Trim, 0xE8E2D2);
                f.Box(Vector3.Zero, new(.34f, high + .03f, deep + .03f), .03f);
            });
        }
    }
}
