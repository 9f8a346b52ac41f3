namespace Roadmirth.Models;

/// Farm tractor with a four-furrow plough that can be lifted.
public static class PloughTractor
{
    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xC23A2C, .6f);
        f.Look(Slot.Paint2, 0x3A3A3E, .42f);
        f.Look(Slot.Paint3, 0x3F7FA3, .5f);
        f.Look(Slot.Rim, 0xF0E2BC, .5f);
        int r = f.Steps(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-1.55f, .72f), new(1.9f, .62f), new(2.05f, .95f), new(-1.55f, 1.28f)], .06f, r),
                (z, _) => z < -.3f ? .34f : .24f, .03f, [-.3f, -.29f]);
            f.Rod(new(-.86f, .95f, -1.05f), new(.86f, .95f, -1.05f), .17f, 14);
            f.Rod(new(-.84f, .68f, 1.60f), new(.84f, .68f, 1.60f), .10f, 12);
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(.30f, 1.06f), new(2.40f, .98f), new(2.44f, 1.10f), new(2.42f, 1.60f), new(2.22f, 1.74f),
                new(.30f, 1.98f)], .09f, f.Steps(4)), (z, y) => .42f - .05f * Math.Clamp(z - 1, 0, 1.4f), .09f, [1f],
                crown: .06f, steps: 3);
            f.Grille(Flat.Round([new(-.25f, 1.08f), new(.25f, 1.08f), new(.27f, 1.36f), new(-.27f, 1.36f)], .05f, r), 2.46f, Bars.Level, 5,
                .028f, -.03f, Slot.Chrome, Slot.Chrome, .02f);
            if (f.Fine)
            {
                f.With(Slot.Dark);
                f.Pair(() =>
                {
                    for (int i = 0; i < 5; i++)
                        f.Box(new(.415f, 1.30f, .72f + i * .12f), new(.02f, .30f, .05f), .006f);
                });
                f.With(Slot.Paint3);
                f.Pair(() => f.OnWall(.424f, [[new(.34f, 1.62f), new(1.0f, 1.57f), new(1.0f, 1.66f), new(.34f, 1.72f)]]));
            }
            f.With(Slot.Paint2); // front weights
            for (int i = -3; i <= 3; i++)
                f.Extrude(Flat.Round([new(2.38f, .58f), new(2.70f, .58f), new(2.76f, .72f), new(2.70f, .92f), new(2.38f, .92f)], .05f,
                    f.Steps(2)), i * .115f - .05f, i * .115f + .05f, .012f);
            f.Pair(() =>
            {
                f.RoundLamp(new(.20f, 1.50f, 2.46f), Vector3.UnitZ, .072f, Slot.Head);
                f.Wing(new(-1.05f, .95f), 1.04f, .46f, 1.22f, 10, 142, 2.5f, .05f, .05f);
                f.Wing(new(1.60f, .68f), .76f, .62f, 1.06f, 35, 150, 2.2f, .03f, .04f, Slot.Paint2);
                f.Tread(new(.66f, .80f, .22f), new(.30f, .03f, .44f));
                f.Tread(new(.66f, 1.10f, .12f), new(.26f, .03f, .44f));
                f.With(Slot.Tail);
                f.Box(new(1.05f, 1.66f, -1.86f), new(.16f, .08f, .04f), .01f);
                f.With(Slot.Right);
                f.Box(new(1.10f, 1.98f, -.62f), new(.14f, .07f, .05f), .01f);
            });
            f.With(Slot.Paint);
            f.Box(new(0, 1.36f, -.64f), new(1.30f, .16f, 1.44f), .04f);
            f.At(new Vector3(0, 1.30f, -.62f), () => f.Cabin(.70f, -.72f, .62f, .86f, .66f, 1.56f, .60f, vest: 0x5E7FA0));
            f.Stack(.34f, .62f, 1.80f, 2.92f, .036f, .055f, true, Slot.Dark);
            f.Beacon(new(-.46f, 2.97f, -1.1f), .9f);
            // seat of the hitch
            f.With(Slot.Paint2);
            f.Box(new(0, 1.22f, -1.62f), new(.62f, .30f, .24f), .04f);
        });
        foreach (var (name, x, z, kind, radius) in new[] { ("Wheel_FL", -.86f, 1.60f, "plough front", .68f),
            ("Wheel_FR", .86f, 1.60f, "plough front", .68f), ("Wheel_RL", -.90f, -1.05f, "plough rear", .95f),
            ("Wheel_RR", .90f, -1.05f, "plough rear", .95f) })
            f.Rolling(name, new(x, radius, z), kind, "Body");
        // the plough hangs on the lower arms; turned up by 18 degrees it clears the ground
        f.Part("Plough", "Body", new(0, .72f, -1.55f), () =>
        {
            f.With(Slot.Paint2);
            f.Pair(() => f.Tube(f.Bend(.08f, new(.32f, .72f, -1.50f), new(.40f, .60f, -2.05f), new(.40f, .58f, -2.38f)), .042f, 8));
            f.With(Slot.Chrome);
            f.Rod(new(0, 1.24f, -1.70f), new(0, 1.18f, -2.34f), .030f, 8);
            f.With(Slot.Paint3);
            f.Box(new(0, .58f, -2.40f), new(1.0f, .11f, .11f), .02f);
            foreach (int s in new[] { -1, 1 })
                f.Loft([Square(new(s * .34f, .60f, -2.40f), .04f), Square(new(s * .05f, 1.22f, -2.38f), .04f)]);
            f.Rod(new(0, .66f, -2.42f), new(0, .72f, -2.62f), .09f, 12);
            // slanting beam with four bodies
            Vector3 On(float t) => Vector3.Lerp(new(.62f, .78f, -2.62f), new(-.92f, .78f, -5.35f), t);
            f.Loft([Square(On(-.02f), .075f), Square(On(1.02f), .075f)]);
            f.Loft([Square(new(0, 1.20f, -2.40f), .035f), Square(On(.45f) + new Vector3(0, .05f, 0), .035f)]);
            for (int i = 0; i < 4; i++)
            {
                var p = On(.10f + i * .27f);
                f.With(Slot.Paint3);
                f.Tube(f.Bend(.18f, p, p + new Vector3(.0f, -.06f, -.30f), p + new Vector3(.05f, -.68f, -.22f)), .048f, 8);
                // share and mouldboard: a blade that turns the soil over to the right
                Board(f, p + new Vector3(.05f, -.88f, -.02f));
                f.With(Slot.Steel);
                f.Lathe(p + new Vector3(-.05f, -.52f, .38f), Vector3.UnitX, 16, (0, -.004f), (.21f, 0), (0, .004f));
                f.With(Slot.Paint3);
                f.Tube(f.Bend(.08f, p + new Vector3(-.02f, .02f, .10f), p + new Vector3(-.06f, -.08f, .38f),
                    p + new Vector3(-.09f, -.50f, .38f)), .022f, 6);
            }
            f.With(Slot.Rubber);
            f.Lathe(new(-1.28f, .30f, -4.7f), Vector3.UnitX, 20, (.15f, 0), (.27f, .02f), (.30f, .06f), (.30f, .14f),
                (.27f, .18f), (.15f, .20f));
            f.With(Slot.Rim);
            f.Lathe(new(-1.22f, .30f, -4.7f), Vector3.UnitX, 16, (0, 0), (.16f, .01f), (.16f, .09f), (0, .10f));
            f.With(Slot.Paint3);
            f.Tube(f.Bend(.10f, new(-1.08f, .30f, -4.7f), new(-.98f, .34f, -4.7f), new(-.90f, .78f, -4.65f), new(-.66f, .80f, -4.70f)),
                .035f, 6);
        });
    }

    static Vector3[] Square(Vector3 c, float h) =>
        new[] { c + new Vector3(-h, -h, 0), c + new Vector3(h, -h, 0), c + new Vector3(h, h, 0), c + new Vector3(-h, h, 0) };

    static void Board(Forge f, Vector3 at)
    {
        int n = f.Fine ? 6 : 2;
        Vector3 P(int i, int j, float back)
        {
            float t = i / (float)n, h = j / (float)n;
            // low edge runs back and to the right; the upper part leans over more and more
            return at + new Vector3(.42f * t + .16f * h * h * t - back, .46f * h + .02f * t,
                .10f - .62f * t - .10f * h + .05f * MathF.Sin(h * 3));
        }
        f.With(Slot.Chrome, 0xC4C0BC);
        f.Net(n, n, (i, j) => P(i, j, 0), _ => new Vector3(1, .2f, .8f));
        f.With(Slot.Paint3);
        f.Net(n, n, (i, j) => P(i, j, .02f), _ => new Vector3(-1, -.2f, -.8f));
        f.With(Slot.Steel);
        f.Loft([Square(at + new Vector3(-.03f, .0f, .26f), .012f), Square(at + new Vector3(.20f, .06f, -.18f), .055f)]);
    }
}
