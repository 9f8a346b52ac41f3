namespace Roadmirth.Models;

/// What drivers leave on their dashboards, drawn around Cabin.Eye.
static class Clutter
{
    public const float Top = 2.152f; // of the dashboard

    /// Beside the driver, before the pillar.
    static readonly Vector3 corner = new(-.945f, Top - .006f, .955f);

    public static void Papers(Forge f)
    {
        Photo(f, 0x8EC3DA, 0x5E8C4A, 0xF2E6D0);
        Glasses(f, new(.572f, Top + .026f, 1.06f));
        f.Fixed(Slot.Trim, 0xEFE4CC);
        f.Box(new(.86f, Top + .008f, 1.06f), new(.20f, .010f, .14f), .002f);
        f.Fixed(Slot.Trim, 0x9DB08A);
        f.Box(new(.84f, Top + .018f, 1.07f), new(.17f, .010f, .12f), .002f);
    }

    /// Postcards from a coast that he likes.
    public static void Postcard(Forge f) => Photo(f, 0xF0A878, 0x2F6C8C, 0xF8F2E2);

    public static void Orchard(Forge f)
    {
        Glasses(f, new(.75f, Top + .026f, 1.05f));
        Photo(f, 0xBFE0E6, 0x86B05A, 0xD8503C);
    }

    public static void Compass(Forge f)
    {
        Glasses(f);
        f.Fixed(Slot.Chrome, 0xD8B45C);
        f.Lathe(corner, Vector3.UnitY, 14, (.027f, 0), (.028f, .005f), (.019f, .011f), (0, .011f));
        f.Fixed(Slot.Load, 0x1C2A34);
        f.Lathe(corner + new Vector3(0, .009f, 0), Vector3.UnitY, 14, (.012f, 0), (.0225f, .009f), (.0265f, .022f), (.0225f, .036f), (.012f, .045f), (0, .0475f));
        f.Fixed(Slot.Trim, 0xF2E8D0);
        f.Lathe(corner + new Vector3(0, .009f, 0), Vector3.UnitY, 14, (.0262f, .018f), (.0270f, .022f), (.0262f, .026f));
    }

    /// Stands on the dashboard, leaning back: sun over two hills, and a house or a sail before them.
    static void Photo(Forge f, uint sky, uint land, uint there) =>
        f.At(Matrix4x4.CreateRotationX(.30f) * Matrix4x4.CreateRotationY(-.36f) * Matrix4x4.CreateTranslation(corner), () =>
        {
            const float wide = .039f, high = .0285f, left = -wide + .004f, right = wide - .004f, low = .004f, top = high * 2 - .004f;
            float before = 0;
            f.Fixed(Slot.Trim, 0xF4EFE4);
            f.Box(new(0, high, .0012f), new(wide * 2, high * 2, .0016f));
            Paint(sky, [new(left, low), new(right, low), new(right, top), new(left, top)]);
            Paint(0xFFE9A8, [.. Enumerable.Range(0, 10).Select(i => new Vector2(.015f, .040f) + Hinge.Dir(i * 36) * .0068f)]);
            Paint(Palette.Darker(land, .72f), [new(left, low), new(right, low), new(right, .030f), new(.020f, .024f), new(-.006f, .042f), new(left, .022f)]);
            Paint(land, [new(left, low), new(right, low), new(right, .016f), new(.006f, .026f), new(left, .014f)]);
            Paint(there, [new(-.022f, .010f), new(-.010f, .010f), new(-.010f, .019f), new(-.016f, .026f), new(-.022f, .019f)]);

            void Paint(uint colour, Vector2[] shape)
            {
                before += .0004f;
                f.Fixed(Slot.Trim, colour);
                for (int i = 1; i + 1 < shape.Length; i++) f.Tri(On(shape[0]), On(shape[i]), On(shape[i + 1]), -Vector3.UnitZ);
                f.Done();
            }
            Vector3 On(Vector2 at) => new(at, -before);
        });

    /// And a tape measure.
    public static void FoldedVest(Forge f)
    {
        f.Fixed(Slot.Load, 0xF2B02C);
        f.At(Matrix4x4.CreateRotationY(.5f) * Matrix4x4.CreateTranslation(corner), () =>
        {
            f.Box(new(0, .026f, 0), new(.062f, .052f, .034f), .010f);
            f.Fixed(Slot.Dark, 0x262427);
            f.Lathe(new(0, .026f, -.0165f), -Vector3.UnitZ, 14, (.019f, 0), (.018f, .002f), (0, .002f));
            f.Fixed(Slot.Chrome, 0xE4E6EA);
            f.Box(new(.034f, .004f, 0), new(.014f, .003f, .018f));
        });
        f.Fixed(Slot.Trim, 0xE8642A);
        f.Box(new(.86f, Top + .016f, 1.04f), new(.16f, .03f, .12f), .01f);
    }

    static void Glasses(Forge f) => Glasses(f, new(.575f, Top + .026f, 1.05f));

    static void Glasses(Forge f, Vector3 at)
    {
        f.Fixed(Slot.Load, 0x262427);
        foreach (int s in new[] { -1, 1 })
        {
            f.Lathe(at + new Vector3(s * .03f, 0, 0), new(s * .06f, .25f, -1), 10, (0, .004f), (.022f, .003f), (.026f, 0), (.022f, -.003f), (0, -.004f));
            f.Box(at + new Vector3(s * .056f, -.008f, .04f), new(.004f, .006f, .09f));
        }
        f.Box(at + new Vector3(0, .006f, 0), new(.02f, .005f, .005f));
    }
}
