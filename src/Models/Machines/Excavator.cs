namespace Roadmirth.Models;

/// Crawler excavator of about 21 t.
public static class Excavator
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

    public static void Booms(Forge f, bool forest = false)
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

    /// Bucket with its links: the ram pushes the pin where both links meet.
    static void Digging(Forge f)
    {
        int r = f.Steps(3);
        var b = new Func<float, float, Vector2>(Arm.OnBucket);
        const float half = .62f;
        f.Part("Bucket", "Stick", Arm.Bucket.On(), () =>
        {
            var outside = new[] { b(.10f, .10f), b(.06f, .44f), b(.22f, .76f), b(.55f, .93f), b(.92f, .86f),
                b(1.22f, .52f), b(1.44f, .06f) };
            if (f.Level < 2) outside = Smooth(outside, f.Fine ? 4 : 2);
            var inside = outside.Select((p, i) => p + Inward(outside, i) * .035f).ToArray();
            f.With(Slot.Paint2);
            if (f.Level == 2) f.Extrude(outside, -half, half);
            else
            {
                // shell: outer and inner skin, side plates, thick lip
                void Skin(Vector2[] line, float way, float w) =>
                    f.Net(1, line.Length - 1, (i, j) => line[j].On(i == 0 ? -w : w), m => (m - b(.75f, .25f).On(m.X)) * way);
                Skin(outside, 1, half);
                f.With(Slot.Steel, 0x8F8A84);
                Skin(inside, -1, half - .03f);
                f.With(Slot.Paint2);
                foreach (int s in new[] { -1, 1 }) f.Extrude(outside, s * (half - .035f), s * (half + .005f), .008f);
                f.With(Slot.Steel);
                f.Extrude([b(1.24f, .42f), b(1.47f, .02f), b(1.42f, -.01f), b(1.17f, .40f)], -half - .03f, half + .03f, .008f);
                foreach (int s in new[] { -1, 1 })
                    f.Extrude([b(.92f, .06f), b(1.44f, -.02f), b(1.47f, .05f), b(1.30f, .34f)], s * (half + .005f),
                        s * (half + .035f), .006f);
                // teeth
                for (int i = -2; i <= 2; i++)
                {
                    float x = i * .285f;
                    f.Loft([Ring(b(1.38f, .10f), b(1.44f, -.04f), x, .070f), Ring(b(1.50f, .045f), b(1.54f, -.05f), x, .055f),
                        Ring(b(1.685f, -.095f), b(1.69f, -.115f), x, .030f)]);
                }
                // wear bars round the back
                if (f.Fine)
                    foreach (float x in new[] { -.40f, 0, .40f })
                        f.Net(1, outside.Length - 1, (i, j) => (outside[j] - Inward(outside, j) * .014f).On(x + (i == 0 ? -.05f : .05f)),
                            m => m - b(.75f, .25f).On(m.X));
            }
            // ears for both pins
            f.With(Slot.Paint2);
            if (f.Level < 2)
                foreach (int s in new[] { -1, 1 })
                    f.Extrude(Flat.Arc(Arm.Bucket, .10f, Arm.Mouth - 150, Arm.Mouth - 20, f.Fine ? 6 : 2)
                        .Concat([b(.34f, .10f), b(.16f, .66f)])
                        .Concat(Flat.Arc(Arm.Link, .085f, Arm.Mouth + 60, Arm.Mouth + 200, f.Fine ? 6 : 2)).ToArray(),
                        s * .20f, s * .26f, .01f);
            f.Pin(Arm.Link, .28f, .042f);
        });
        f.Loose("Load", "Bucket", Arm.Bucket.On(), () =>
        {
            f.Fixed(Slot.Load, 0xA8957C);
            Heap(f, b(.80f, .18f).On(), half - .05f, .60f, .46f, 3);
        }, hidden: true);
        Links(f);
    }

    public static void Links(Forge f)
    {
        f.Part("GuideLink", "Stick", Arm.Guide.On(), () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 }) f.Link(Arm.Guide, Arm.Joint, .075f, .070f, s * .175f, s * .215f);
            f.Pin(Arm.Joint, .23f, .042f);
        });
        f.Part("HLink", "Bucket", Arm.Link.On(), () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Steel);
            foreach (int s in new[] { -1, 1 }) f.Link(Arm.Link, Arm.Joint, .072f, .068f, s * .115f, s * .165f);
            var (m, d) = ((Arm.Link + Arm.Joint) / 2, Vector2.Normalize(Arm.Joint - Arm.Link) * .12f);
            f.Link(m - d, m + d, .035f, .035f, -.12f, .12f);
        });
        var (least, most) = Arm.BucketSpan();
        f.Ram("BucketRamBarrel", "BucketRamRod", "Stick", "GuideLink", Arm.BucketRamHigh.On(), Arm.Joint.On(), least, most, .072f);
    }

    static Vector3[] Ring(Vector2 low, Vector2 high, float x, float half) =>
        new[] { low.On(x - half), low.On(x + half), high.On(x + half), high.On(x - half) };

    static Vector2 Inward(Vector2[] line, int i)
    {
        var d = Vector2.Normalize(line[Math.Min(i + 1, line.Length - 1)] - line[Math.Max(i - 1, 0)]);
        var n = new Vector2(-d.Y, d.X);
        return Vector2.Dot(n, (line[0] + line[^1]) / 2 - line[line.Length / 2]) > 0 ? n : -n;
    }

    /// A round line through points.
    public static Vector2[] Smooth(Vector2[] p, int steps)
    {
        var o = new List<Vector2>();
        for (int i = 0; i + 1 < p.Length; i++)
        for (int k = 0; k < steps; k++)
        {
            var (a, b, c, d) = (p[Math.Max(i - 1, 0)], p[i], p[i + 1], p[Math.Min(i + 2, p.Length - 1)]);
            float t = k / (float)steps;
            o.Add(.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
        }
        o.Add(p[^1]);
        return o.ToArray();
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
