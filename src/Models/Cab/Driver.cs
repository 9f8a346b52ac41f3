namespace Roadmirth.Models;

/// The person at the wheel, of stiff parts that overlap like a doll's. Origin between the shoulders; both arms point ahead
/// until a DriverRig takes them to the wheel. Shirt and cap take the paints of the view.
public static class Driver
{
    public const float Upper = .315f, Lower = .28f, Palm = .086f, Finger = .040f, ShoulderHalf = .195f;
    /// From the cab's eye to the driver's origin.
    public static readonly Vector3 FromEye = new(0, -.345f, .065f);
    const uint skin = 0xD9A47C, skinDark = 0xC58F68, jeans = 0x46566B, strap = 0x5A3A28, steel = 0xD8DCE0;

    /// Seen from outside. In the cab, take Inside.
    public static Model Outside => Casting.Once("driver", Build);
    public static Model Inside => Casting.Once("driver in the cab", Build, Room.Even);

    static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x3F6C7A, .05f);
        f.Look(Slot.Paint2, 0xC8402F, .08f);
        f.Part("spine", null, Vector3.Zero, () => Trunk(f));
        f.Part("head", "spine", new(0, .14f, -.03f), () => Head(f));
        foreach (var (side, s) in new[] { ("left ", -1), ("right ", 1) }) Arm(f, side, s);
    }

    static Vector3[] Oval(Vector3 c, float w, float h, int n, float square = 0) => [.. Enumerable.Range(0, n).Select(i =>
    {
        var (y, x) = MathF.SinCos((i + .5f) * MathF.Tau / n);
        float k = 1 + square * MathF.Abs(x * y) * 1.2f;
        return c + new Vector3(x * w * k, y * h * k, 0);
    })];

    static void Arm(Forge f, string side, int s)
    {
        int n = f.Fine ? 12 : 6;
        var shoulder = new Vector3(s * ShoulderHalf, 0, 0);
        var elbow = shoulder + new Vector3(0, 0, Upper);
        var wrist = elbow + new Vector3(0, 0, Lower);
        // rings along the arm: distance from its joint, half width, half height
        void Sleeve(Vector3 from, params (float Z, float W, float H)[] rings) => f.Loft([.. rings.Select(r => Oval(from + new Vector3(0, 0, r.Z), r.W, r.H, n))]);

        f.Part(side + "upper arm", "spine", shoulder, () =>
        {
            f.With(Slot.Paint);
            Sleeve(shoulder, (-.070f, .030f, .031f), (-.050f, .056f, .058f), (-.01f, .071f, .074f), (.06f, .067f, .070f), (.15f, .059f, .061f), (.24f, .055f, .057f),
                (Upper, .0555f, .0575f), (Upper + .032f, .046f, .048f), (Upper + .052f, .024f, .025f));
        });
        f.Part(side + "forearm", side + "upper arm", elbow, () =>
        {
            f.With(Slot.Paint);
            Sleeve(elbow, (-.052f, .024f, .025f), (-.032f, .046f, .048f), (0, .0555f, .0575f), (.035f, .053f, .055f), (.060f, .050f, .052f));
            f.With(Slot.Paint, 0xE8F0F0); // rolled up
            Sleeve(elbow, (.052f, .046f, .048f), (.055f, .0565f, .0575f), (.102f, .0545f, .0555f), (.105f, .044f, .045f));
            f.Fixed(Slot.Trim, skin);
            Sleeve(elbow, (.085f, .0455f, .0455f), (.145f, .043f, .041f), (.205f, .035f, .032f), (.250f, .030f, .0245f), (Lower, .0285f, .0215f),
                (Lower + .016f, .024f, .018f), (Lower + .024f, .012f, .009f));
            if (s > 0 || !f.Fine) return;
            f.Fixed(Slot.Trim, strap); // a watch on the left
            Sleeve(wrist, (-.045f, .028f, .024f), (-.044f, .0335f, .0285f), (-.022f, .0335f, .0285f), (-.021f, .028f, .024f));
            f.Fixed(Slot.Chrome, steel);
            f.Lathe(wrist + new Vector3(0, .025f, -.033f), Vector3.UnitY, 14, (.017f, 0), (.017f, .007f), (.0145f, .009f));
            f.Fixed(Slot.Trim, 0x1E2A33);
            f.Lathe(wrist + new Vector3(0, .025f, -.033f), Vector3.UnitY, 14, (.0145f, .008f), (0, .008f));
        });
        Hand(f, side, s, wrist);
    }

    static void Hand(Forge f, string side, int s, Vector3 w)
    {
        f.Part(side + "hand", side + "forearm", w, () =>
        {
            f.Fixed(Slot.Trim, skin);
            f.Loft([.. new[] { (-.022f, .016f, .012f), (-.010f, .027f, .020f), (.008f, .030f, .0198f), (.030f, .037f, .0175f), (.058f, .0425f, .0155f), (.080f, .0425f, .0135f), (.091f, .039f, .0095f) }
                .Select(r => Oval(w + new Vector3(0, 0, r.Item1), r.Item2, r.Item3, f.Fine ? 12 : 6, .35f))]);
        });
        if (!f.Fine) return;
        var knuckles = w + new Vector3(0, 0, Palm);
        void Fingers(Vector3 from, float first, float last, bool tips)
        {
            for (int i = 0; i < 4; i++)
            {
                float x = (i - 1.5f) * .0208f, r = .0106f, end = tips ? new[] { .070f, .077f, .072f, .058f }[s < 0 ? 3 - i : i] - Finger : last;
                var at = from + new Vector3(x, .001f - MathF.Abs(i - 1.5f) * .0016f, 0);
                f.Fixed(Slot.Trim, i % 2 == 0 ? skin : skinDark);
                f.Loft([.. new[] { (first - .009f, .45f), (first - .003f, .92f), (first + .008f, 1.03f), (end - .006f, .96f), (end + .004f, .78f), (end + .009f, .35f) }
                    .Select(q => Oval(at + new Vector3(0, 0, q.Item1), r * q.Item2, r * q.Item2 * .95f, 7))]);
            }
        }
        f.Part(side + "fingers", side + "hand", knuckles, () => Fingers(knuckles, 0, Finger, false));
        f.Part(side + "tips", side + "fingers", knuckles + new Vector3(0, 0, Finger), () => Fingers(knuckles + new Vector3(0, 0, Finger), 0, 0, true));
        var thumb = w + new Vector3(-s * .030f, -.010f, .026f);
        f.Part(side + "thumb", side + "hand", thumb, () =>
        {
            f.Fixed(Slot.Trim, skin);
            f.Loft([.. new[] { (-.020f, .006f), (-.010f, .0135f), (.010f, .0155f), (.032f, .0125f), (.052f, .0115f), (.063f, .0065f) }
                .Select(q => Oval(thumb + new Vector3(0, 0, q.Item1), q.Item2, q.Item2 * .92f, 8))]);
        });
    }

    static Vector3[] Slice(int n, float y, float w, float d, float z) => [.. Enumerable.Range(0, n).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / n);
        return new Vector3(cos * w, y, z + sin * d);
    })];

    static void Trunk(Forge f)
    {
        int n = f.Fine ? 14 : 7;
        f.With(Slot.Paint);
        f.Loft([Slice(n, -.50f, .165f, .125f, -.16f), Slice(n, -.34f, .165f, .125f, -.15f), Slice(n, -.15f, .185f, .135f, -.11f),
            Slice(n, -.01f, .195f, .120f, -.07f), Slice(n, .055f, .150f, .090f, -.055f), Slice(n, .085f, .07f, .065f, -.045f)]);
        f.Fixed(Slot.Trim, skin);
        f.Loft([Slice(n, .07f, .055f, .055f, -.045f), Slice(n, .17f, .052f, .055f, -.03f)]);
        foreach (int s in new[] { -1, 1 })
        {
            Vector3 hip = new(s * .095f, -.48f, -.165f), knee = new(s * .155f, -.385f, .295f), foot = new(s * .13f, -.855f, .615f);
            f.Fixed(Slot.Trim, jeans);
            f.Tube([hip, Vector3.Lerp(hip, knee, .5f), knee - new Vector3(0, .01f, .03f), knee + new Vector3(0, -.035f, .035f),
                Vector3.Lerp(knee, foot, .5f), foot], t => .092f - .040f * t, 10);
            f.Fixed(Slot.Trim, strap);
            f.Box(foot + new Vector3(0, -.03f, .07f), new(.095f, .085f, .27f), .03f);
        }
    }

    static void Head(Forge f)
    {
        var c = new Vector3(0, .27f, -.015f);
        int n = f.Fine ? 14 : 7;
        Vector3[] Cut(float y, float w, float d, float z = 0) => [.. Slice(n, c.Y + y, w, d, c.Z + z)];
        f.Fixed(Slot.Trim, skin);
        f.Loft([Cut(-.125f, .045f, .055f, .02f), Cut(-.09f, .064f, .078f, .012f), Cut(-.02f, .076f, .094f), Cut(.04f, .079f, .098f), Cut(.08f, .072f, .09f)]);
        f.Fixed(Slot.Trim, 0x4A3326);
        f.Loft([Cut(-.075f, .060f, .06f, -.045f), Cut(-.02f, .080f, .078f, -.028f), Cut(.035f, .083f, .085f, -.022f)]);
        f.With(Slot.Paint2);
        f.Loft([Cut(.030f, .087f, .107f), Cut(.075f, .084f, .103f), Cut(.112f, .060f, .075f), Cut(.128f, .016f, .02f)]);
        f.Extrude([new(c.Z + .075f, c.Y + .030f), new(c.Z + .175f, c.Y + .018f), new(c.Z + .175f, c.Y + .026f), new(c.Z + .085f, c.Y + .048f)],
            -.066f, .066f, .004f);
        if (!f.Fine) return;
        f.Fixed(Slot.Trim, skinDark);
        f.Box(c + new Vector3(0, -.030f, .098f), new(.022f, .038f, .030f), .009f);
        foreach (int s in new[] { -1, 1 }) f.Box(c + new Vector3(s * .08f, -.01f, -.005f), new(.016f, .045f, .03f), .006f);
        f.Fixed(Slot.Trim, 0x241C18);
        foreach (int s in new[] { -1, 1 }) f.Lathe(c + new Vector3(s * .032f, -.002f, .084f), new(s * .3f, 0, 1), 9, (.011f, 0), (.009f, .008f), (0, .011f));
        f.Fixed(Slot.Trim, 0xA8503C);
        f.Tube([.. new[] { -.026f, 0, .026f }.Select(x => c + new Vector3(x, -.075f + 8 * x * x, .086f - 6 * x * x))], .005f, 5);
    }
}
