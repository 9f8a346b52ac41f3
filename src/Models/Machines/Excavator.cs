namespace Roadmirth.Models;

/// Crawler excavator of about 21 t.
public static partial class Excavator
{
    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xF2AC2C, .58f);
        f.Look(Slot.Paint2, 0x3E3E45, .42f);
        f.Look(Slot.Paint3, 0xF1E4C6, .55f);
        Under(f);
        f.Part("House", "Undercarriage", new(0, 1.06f, 0), () => House(f));
        Booms(f);
        Digging(f);
    }

    public static void Under(Forge f) => f.Part("Undercarriage", null, Vector3.Zero, () =>
    {
        f.Pair(() => f.Crawler(1.12f, 1.62f, .43f, .56f));
        f.With(Slot.Paint2);
        f.Hull([new(-.95f, .52f), new(.95f, .52f), new(.70f, .88f), new(-.70f, .88f)], (_, _) => .88f, .05f);
        f.Rod(new(0, .80f, 0), new(0, 1.00f, 0), .66f, 24, .02f);
        if (f.Fine)
        {
            f.With(Slot.Steel);
            f.Lathe(new(0, .97f, 0), Vector3.UnitY, 24, (.60f, 0), (.72f, .01f), (.72f, .05f), (.60f, .06f));
            for (int i = 0; i < 20; i++)
                f.Rod(new(.69f * MathF.Sin(i * .314f), 1.0f, .69f * MathF.Cos(i * .314f)),
                    new(.69f * MathF.Sin(i * .314f), 1.045f, .69f * MathF.Cos(i * .314f)), .02f, 6);
        }
    });

    /// Round tail: half the width at a place.
    public static float Tail(float z) => z > -1.55f ? 1.36f
        : 1.36f * MathF.Pow(MathF.Max(.02f, 1 - MathF.Pow((-z - 1.55f) / 1.05f, 3)), 1 / 2.6f);

    static readonly float[] Bends = { -1.55f, -1.8f, -2.0f, -2.15f, -2.28f, -2.38f, -2.45f };

    public static void House(Forge f, bool forest = false)
    {
        int r = f.Steps(3);
        // frame, then the counterweight around the back
        f.With(Slot.Paint2);
        f.Hull([new(-2.2f, 1.10f), new(1.28f, 1.10f), new(1.28f, 1.30f), new(-2.2f, 1.30f)],
            (z, _) => MathF.Min(1.33f, Tail(z) - .03f), .03f, Bends);
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(-2.50f, 1.20f), new(-2.40f, 1.06f), new(-1.50f, 1.06f), new(-1.50f, 2.02f), new(-2.36f, 2.02f),
            new(-2.50f, 1.86f)], .10f, r), (z, _) => Tail(z), .07f, Bends, steps: 3);
        if (f.Level < 2)
        {
            // a broad dark band with the warning stripes
            f.With(Slot.Paint2);
            Band(f, 1.22f, 1.42f, .006f);
            f.Pair(() =>
            {
                f.With(Slot.Tail);
                f.Box(new(.98f, 1.72f, -2.30f), new(.22f, .09f, .10f), .02f);
            });
        }
        // engine bay with its lids
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(-1.50f, 1.28f), new(-.42f, 1.28f), new(-.42f, 2.0f), new(-.55f, 2.10f), new(-1.50f, 2.10f)], .06f, r),
            (_, _) => 1.34f, .06f, steps: 3);
        f.With(Slot.Paint2);
        f.Hull(Flat.Round([new(-1.46f, 2.08f), new(-.72f, 2.08f), new(-.80f, 2.20f), new(-1.40f, 2.20f)], .04f, r), (_, _) => .62f, .04f);
        f.Pair(() =>
        {
            f.Locker(1.342f, -1.44f, 1.36f, -.98f, 2.0f);
            f.Locker(1.342f, -.93f, 1.36f, -.48f, 2.0f);
            if (!f.Fine) return;
            f.With(Slot.Dark);
            for (int i = 0; i < 6; i++) f.Box(new(1.352f, 1.56f + i * .055f, -1.20f), new(.014f, .026f, .30f));
        });
        // tank and tool box on the right, with steps up to the deck
        f.At(new Vector3(.86f, 0, 0), () =>
        {
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-.42f, 1.28f), new(.52f, 1.28f), new(.52f, 1.86f), new(.42f, 1.98f), new(-.42f, 1.98f)], .05f, r),
                (_, _) => .48f, .05f, steps: 3);
            f.Hull(Flat.Round([new(.55f, 1.28f), new(1.26f, 1.28f), new(1.26f, 1.50f), new(1.18f, 1.60f), new(.55f, 1.60f)], .04f, r),
                (_, _) => .48f, .05f);
            f.Tread(new(0, 1.615f, .90f), new(.80f, .02f, .58f));
            f.Tread(new(0, 1.99f, .02f), new(.80f, .02f, .78f));
            f.With(Slot.Chrome);
            if (f.Fine) f.Rod(new(.28f, 1.98f, -.25f), new(.28f, 2.04f, -.25f), .07f, 12, .01f);
        });
        f.With(Slot.Dark);
        f.Rail(.019f, new(1.28f, 1.62f, 1.20f), new(1.28f, 2.45f, 1.10f), new(1.28f, 2.55f, .50f), new(1.28f, 2.55f, -.36f),
            new(1.28f, 2.0f, -.40f));
        f.Rail(.019f, new(.44f, 1.62f, 1.22f), new(.44f, 2.25f, 1.16f), new(.44f, 2.30f, .60f), new(.44f, 1.99f, .52f));
        f.Rail(.019f, new(1.26f, 2.10f, -.6f), new(1.26f, 2.42f, -.6f), new(1.26f, 2.42f, -2.0f), new(.75f, 2.42f, -2.30f),
            new(-.75f, 2.42f, -2.30f), new(-1.26f, 2.42f, -2.0f), new(-1.26f, 2.42f, -.6f), new(-1.26f, 2.10f, -.6f));
        // cheeks that hold boom and rams
        f.With(Slot.Paint2);
        foreach (int s in new[] { -1, 1 })
            f.Extrude(Flat.Round([new(-.35f, 1.28f), new(1.32f, 1.14f), new(1.28f, 1.36f), new(1.02f, 1.46f), new(.62f, 1.60f),
                new(.52f, 1.95f), new(.20f, 1.98f), new(-.10f, 1.62f)], .08f, r), s * .26f, s * .33f, .012f);
        f.Pin(Arm.Foot, .36f, .075f);
        f.Pin(Arm.BoomRamLow, .42f, .055f);
        // cabin on the left
        float lift = forest ? .22f : 0; // foresters look up into the trees
        if (forest)
        {
            f.With(Slot.Paint2);
            f.Box(new(-.84f, 1.40f, .40f), new(.94f, .24f, 1.50f), .04f);
        }
        f.At(new Vector3(-.84f, 1.30f + lift, 0), () => f.Cabin(.48f, -.36f, 1.16f, 1.30f, .98f, 1.66f, guard: forest));
        f.Beacon(new(-.84f, (forest ? 3.16f : 3.10f) + lift, forest ? -.28f : -.15f), .95f);
        f.With(Slot.Dark);
        f.Lathe(new(.88f, 2.08f, -1.10f), Vector3.UnitY, 14, (.075f, 0), (.075f, .40f), (.055f, .42f), (.055f, .62f),
            (.045f, .62f), (.045f, .5f));
    }

    /// A band around the round tail.
    static void Band(Forge f, float low, float high, float lift)
    {
        var z = Bends.Append(-2.495f).ToArray();
        foreach (int s in new[] { -1, 1 })
            f.Net(1, z.Length - 1, (i, j) => new(s * (Tail(z[j]) + lift + (j == 0 ? .004f : 0)), i == 0 ? low : high, z[j] - lift),
                m => new(m.X, 0, m.Z + 1));
        f.Net(1, 1, (i, j) => new((j == 0 ? -1 : 1) * Tail(-2.495f), i == 0 ? low : high, -2.502f - lift), _ => -Vector3.UnitZ);
        if (!f.Fine) return;
        f.With(Slot.Paint);
        for (int k = -4; k <= 4; k++)
            f.Net(1, 1, (i, j) => new(k * .17f + (j == 0 ? -.035f : .035f) + (i == 0 ? -.05f : .05f), i == 0 ? low + .01f : high - .01f,
                -2.506f - lift), _ => -Vector3.UnitZ);
    }

    public static void Booms(Forge f)
    {
        int r = f.Steps(3);
        var p = new Func<float, float, Vector2>(Arm.OnBoom);
        f.Part("Boom", "House", Arm.Foot.On(), () =>
        {
            f.With(Slot.Paint);
            f.Hull(Flat.Round([p(-.16f, -.10f), p(.10f, -.20f), p(.75f, .06f), p(1.75f, .36f), p(2.35f, .38f), p(3.2f, .12f),
                p(4.6f, -.16f), p(5.30f, -.17f), p(5.47f, -.02f), p(5.40f, .15f), p(4.95f, .26f), p(3.6f, .66f), p(2.80f, .96f),
                p(2.30f, 1.03f), p(1.75f, .92f), p(.60f, .36f), p(-.05f, .16f)], .10f, r),
                (z, y) => .185f + .065f * Math.Clamp((1.1f - z) / .5f, 0, 1), .025f, [.6f, 1.1f], steps: 2);
            // lug for the stick ram
            foreach (int s in new[] { -1, 1 })
                f.Extrude(Flat.Round([p(1.72f, .86f), p(2.42f, .98f), p(2.14f, 1.34f), p(1.94f, 1.36f)], .06f, r),
                    s * .075f, s * .125f, .01f);
            f.Pin(Arm.StickRamLow, .15f, .05f);
            f.Pin(Arm.BoomRamHigh, .40f, .055f);
            f.Pin(Arm.Stick, .25f, .07f);
            if (!f.Fine) return;
            f.With(Slot.Dark); // pipes along the back
            foreach (int s in new[] { -1, 1 })
            {
                f.Tube(f.Bend(.15f, p(.35f, .30f).On(s * .13f), p(1.72f, .97f).On(s * .13f), p(2.30f, 1.07f).On(s * .145f),
                    p(2.85f, .995f).On(s * .13f), p(4.95f, .30f).On(s * .13f)), .019f, 6);
                f.Tube(f.Bend(.15f, p(.35f, .30f).On(s * .085f), p(1.72f, .97f).On(s * .085f), p(2.30f, 1.07f).On(s * .15f + s * .03f),
                    p(2.85f, .995f).On(s * .085f), p(4.95f, .30f).On(s * .085f)), .015f, 6);
            }
            // maker's band on both flanks
            f.With(Slot.Paint3);
            f.Pair(() => f.OnWall(.188f, [new[] { p(2.75f, .42f), p(4.10f, .10f), p(4.16f, .26f), p(2.81f, .68f) }]));
            f.With(Slot.Paint2);
            f.Pair(() => f.OnWall(.189f, [new[] { p(4.20f, .07f), p(4.32f, .045f), p(4.38f, .205f), p(4.26f, .24f) }]));
            f.RoundLamp(p(2.9f, .72f).On(.23f), Vector3.Normalize(new(0, -.25f, 1)), .06f, Slot.Work, Slot.Dark);
            f.RoundLamp(p(2.9f, .72f).On(-.23f), Vector3.Normalize(new(0, -.25f, 1)), .06f, Slot.Work, Slot.Dark);
        });
        var (least, most) = Arm.Span(Arm.BoomRamLow, Arm.BoomRamHigh, Arm.Foot, -35, 40);
        foreach (var side in new[] { "_L", "_R" })
        {
            float x = side == "_L" ? -.37f : .37f;
            f.Ram("BoomRamBarrel" + side, "BoomRamRod" + side, "House", "Boom", Arm.BoomRamLow.On(x),
                Arm.BoomRamHigh.On(x), least, most, .082f);
        }
        var s = new Func<float, float, Vector2>(Arm.OnStick);
        f.Part("Stick", "Boom", Arm.Stick.On(), () =>
        {
            f.With(Slot.Paint);
            f.Hull(Flat.Round([s(-1.10f, -.24f), s(-.90f, -.27f), s(-.30f, -.20f), s(.35f, -.20f), s(2.62f, -.12f), s(2.86f, -.09f),
                s(2.88f, .08f), s(2.60f, .12f), s(.90f, .32f), s(.10f, .36f), s(-.55f, .16f), s(-1.08f, -.02f)], .07f, r),
                (_, _) => .155f, .02f);
            if (f.Level < 2) // cheeks of the boom's fork hide the joint
            {
                f.With(Slot.Paint2);
                foreach (int q in new[] { -1, 1 })
                    f.Rod(Arm.Stick.On(q * .155f), Arm.Stick.On(q * .175f), .17f, 18, .008f);
            }
            f.With(Slot.Paint);
            foreach (int q in new[] { -1, 1 })
                f.Extrude(Flat.Round([s(.40f, .26f), s(1.05f, .24f), s(.82f, .53f), s(.62f, .54f)], .05f, r), q * .07f, q * .115f, .01f);
            f.Pin(Arm.BucketRamHigh, .14f, .042f);
            f.Pin(Arm.StickRamHigh, .19f, .05f);
            f.Pin(Arm.Guide, .24f, .042f);
            f.Pin(Arm.Bucket, .30f, .052f);
        });
        (least, most) = Arm.Span(Arm.StickRamLow, Arm.StickRamHigh, Arm.Stick, -45, 60);
        f.Ram("StickRamBarrel", "StickRamRod", "Boom", "Stick", Arm.StickRamLow.On(), Arm.StickRamHigh.On(), least, most, .088f);
    }

    /// Loose earth: a rough mound.
    public static void Heap(Forge f, Vector3 at, float across, float along, float high, int seed)
    {
        var rn = new Random(seed);
        bool isLarge = across > 2;
        int n = f.Fine ? (isLarge ? 26 : 14) : f.Level == 1 ? (isLarge ? 17 : 9) : isLarge ? 10 : 6, rows = f.Fine ? (isLarge ? 12 : 6) : isLarge && f.Level == 1 ? 6 : 3;
        var j = Enumerable.Range(0, (rows + 1) * (n + 1)).Select(_ => rn.NextSingle() - .5f).ToArray();
        float was = f.Smooth;
        f.Smooth = isLarge ? 34 : 20;
        f.Net(rows, n, (i, k) =>
        {
            float t = i / (float)rows, a = k % n * MathF.Tau / n, q = j[i * (n + 1) + k % n];
            float rr = (1 - t) * (1 + q * (isLarge ? .15f : .16f));
            return at + new Vector3(across * rr * MathF.Sin(a),
                high * (1 - MathF.Pow(1 - t, isLarge ? 1.2f : 1.7f)) + (i > 0 ? q * (isLarge ? .09f : .16f) * high : -high * .1f),
                along * rr * MathF.Cos(a));
        }, m => new Vector3(m.X - at.X, .6f, m.Z - at.Z));
        f.Smooth = was;
    }
}
