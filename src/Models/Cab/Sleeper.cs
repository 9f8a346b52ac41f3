namespace Roadmirth.Models;

/// The room behind the seats, in the truck's own space: bunk, lockers, curtains, a lamp by the pillow, and a cupboard over the
/// foot of the bed. Sockets tell how one gets into bed.
static class Sleeper
{
    const float half = 1.10f, top = 3.5f;

    public static void Build(Forge f, CabinStyle style, float front, float back, float floor)
    {
        float deep = MathF.Min(.98f, front - back - .55f), middle = back + deep / 2 + .02f, soft = floor + .75f, wide = MathF.Min(.74f, deep);
        var cupboard = new Vector3(.93f, soft + .57f, middle + deep / 2 - .08f); // so far forward that he sees it from the pillow
        f.Part("Sleeper", null, new(0, floor, back), () =>
        {
            Walls(f, style, front, back, floor);
            f.Fixed(Slot.Load, style.Face);
            f.Box(new(0, floor + .28f, middle), new(2.12f, .56f, deep), .02f);
            float locker = MathF.Min(.40f, deep * .42f);
            foreach (int s in new[] { -1, 0, 1 }) f.Box(new(s * .70f, 3.05f, back + .04f + locker / 2), new(.68f, .46f, locker), .02f);
            f.Fixed(Slot.Chrome, 0xE4E6EA);
            foreach (int s in new[] { -1, 0, 1 }) f.Box(new(s * .70f, 2.90f, back + .05f + locker), new(.12f, .012f, .02f), .003f);
            f.Fixed(Slot.Trim, style.Accent);
            foreach (int s in new[] { -1, 1 }) // drawn curtains
                for (int i = 0; i < 5; i++) f.Box(new(s * (1.0f - i * .035f), 2.35f, front - .10f - (i & 1) * .022f), new(.04f, 1.25f, .05f), .014f);
            f.Fixed(Slot.Trim, 0xEADBBE);
            f.Box(new(0, floor + .64f, middle), new(2.06f, .20f, deep - .02f), .07f);
            style.Bed!.Make(f, new(0, soft, middle), deep);
            Cupboard(f, style, cupboard, wide);
        });
        Doors(f, style, cupboard, wide);
        Lamp(f, new(-.92f, soft + .62f, back + .05f));
        Way(f, middle, deep, soft);
    }

    static void Walls(Forge f, CabinStyle style, float front, float back, float floor)
    {
        // open towards the seats; above them a strip closes the step in the ceiling
        Vector3[] Ring(float z) => [new(-half, floor, z), new(half, floor, z), new(half, top, z), new(-half, top, z)];
        f.Inside = true;
        f.Fixed(Slot.Trim, style.Lining);
        f.Loft([Ring(back), Ring(front + .02f)], false);
        f.Patch(new(0, (floor + top) / 2, back), new(half, 0, 0), new(0, (top - floor) / 2, 0), -Vector3.UnitZ);
        f.Patch(new(0, top - .26f, front + .02f), new(half, 0, 0), new(0, .26f, 0), Vector3.UnitZ);
        f.Inside = false;
    }

    // ---- The cupboard: a shelf with what its owner needs ----

    const float high = .46f, cupboardDeep = .27f, wall = .018f;

    static void Cupboard(Forge f, CabinStyle style, Vector3 at, float wide)
    {
        f.Fixed(Slot.Load, Palette.Darker(style.Face, .92f));
        float back = at.X + cupboardDeep / 2;
        f.Box(at with { X = back }, new(wall, high, wide));
        foreach (int s in new[] { -1, 1 })
        {
            f.Box(at + new Vector3(0, s * (high - wall) / 2, 0), new(cupboardDeep, wall, wide), .004f);
            f.Box(at + new Vector3(0, 0, s * (wide - wall) / 2), new(cupboardDeep, high, wall), .004f);
        }
        f.Box(at - new Vector3(0, .01f, 0), new(cupboardDeep - .03f, .012f, wide - .03f));
        style.Bed!.Things(f, at + new Vector3(0, wall - high / 2, 0), at, wide);
    }

    /// Their hinges are at the outer edges; they turn towards the pillow.
    static void Doors(Forge f, CabinStyle style, Vector3 at, float wide)
    {
        float x = at.X - cupboardDeep / 2;
        foreach (var (name, s) in new[] { ("cupboard left", 1f), ("cupboard right", -1f) })
            f.Needle(name, new(x, at.Y, at.Z + s * wide / 2), Vector3.UnitY, 0, 115 * Deg, () =>
            {
                float middle = at.Z + s * wide / 4;
                f.Fixed(Slot.Load, style.Face);
                f.Box(new(x - .009f, at.Y, middle), new(.018f, high - .01f, wide / 2 - .006f), .005f);
                f.Fixed(Slot.Load, Palette.Darker(style.Face, 1.12f));
                f.Box(new(x - .020f, at.Y, middle), new(.008f, high - .10f, wide / 2 - .10f), .003f);
                f.Fixed(Slot.Chrome, 0xE4E6EA);
                f.Rod(new(x - .02f, at.Y, at.Z + s * .035f), new(x - .045f, at.Y, at.Z + s * .035f), .011f, 8);
            });
        f.Socket("cupboard", at with { X = x }, -Vector3.UnitX, wide, high);
    }

    // ---- The lamp by the pillow ----

    static void Lamp(Forge f, Vector3 at)
    {
        var shade = at + new Vector3(.03f, -.05f, .17f);
        var way = Vector3.Normalize(new(.25f, -1, .35f));
        f.Part("Reading lamp", null, at, () =>
        {
            f.Fixed(Slot.Chrome, 0xD8B878);
            f.Rod(at, at + new Vector3(0, 0, .025f), .035f, 12);
            f.Tube(SoftShapes.Bow(at, at + new Vector3(0, .05f, .12f), shade - way * .04f), .006f, 6);
            f.Lathe(shade - way * .055f, way, 14, (.012f, 0), (.022f, .010f), (.050f, .085f), (.047f, .085f), (.020f, .014f), (0, .012f));
        });
        f.Loose("reading lamp", "body", shade, () =>
        {
            f.Fixed(Slot.Beacon, 0xFFD9A0);
            f.Lathe(shade - way * .03f, way, 10, (.014f, 0), (.024f, .018f), (.018f, .036f), (0, .042f));
        }, hidden: true);
        f.Socket("reading lamp", shade + way * .06f, way);
    }

    /// He rises and turns, steps between the seats, sits down on the bed, and lies back. Each is where his eyes are, and look.
    static void Way(Forge f, float middle, float deep, float soft)
    {
        float edge = middle + deep / 2;
        f.Socket("to bed 1", new(-.16f, 2.70f, .08f), Looks(78, 24));
        f.Socket("to bed 2", new(.03f, 2.76f, MathF.Max(-.72f, edge + .12f)), Looks(172, 22));
        f.Socket("to bed 3", new(-.14f, soft + .76f, edge - .30f), Looks(-42, 12));
        f.Socket("to bed 4", new(-.66f, soft + .32f, middle - .04f), Looks(34, 3));
    }

    static Vector3 Looks(float right, float down) => Vector3.Transform(Vector3.UnitZ, Turns.Of(down, right));
}
