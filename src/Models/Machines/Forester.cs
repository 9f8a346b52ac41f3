/*
 * Builds a forestry machine from the excavator's undercarriage, house and booms, with either a
 * grapple or a processor at the end of the arm. Build draws the carrier first, then the shared
 * hanger as the part Head, then the chosen head, whose parts name Head as what they hang on. Both
 * heads are drawn relative to the arm's last pin, so their depths count down from it. Log makes
 * the grapple's load and the processor's stem pieces, and the forwarder fills its bunk with it
 * too. Pieces, Radii, StemDeep and CutAt tie the stem to the rollers, knives and saw around it.
 */
namespace Roadmirth.Models;

/// Forestry carrier: the excavator's arm with a work head that hangs from its last pin.
public static class Forester
{
    public static void WithGrapple(Forge f) => Build(f, true);

    public static void WithProcessor(Forge f) => Build(f, false);

    static void Build(Forge f, bool grapple)
    {
        f.Look(Slot.Paint, 0x86C440, .55f);
        f.Look(Slot.Paint2, 0x3B3E3C, .42f);
        f.Look(Slot.Paint3, 0xF2DC9C, .55f);
        Excavator.Under(f);
        f.Part("House", "Undercarriage", new(0, 1.06f, 0), () => Excavator.House(f, true));
        Excavator.Booms(f);
        // in place of the bucket: the bracket that carries the head
        f.Part("Bucket", "Stick", Arm.Bucket.On(), () =>
        {
            // This return only leaves the drawing lambda, so the part Bucket is still declared at
            // level 2, just without a shape.
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 }) f.Link(Arm.Bucket, Arm.Link, .11f, .085f, s * .20f, s * .25f);
            f.Pin(Arm.Link, .27f, .042f);
        });
        Excavator.Links(f);
        f.Part("Head", null, Arm.Bucket.On(), () => Hanger(f));
        // Grapple and Processor expect their origin at the pin. Hanger shifts itself there, so it
        // is called outside this frame; inside it the shift would count twice.
        f.At(Matrix4x4.CreateTranslation(Arm.Bucket.On()), () =>
        {
            if (grapple) Grapple(f);
            else Processor(f);
        });
    }

    /// Ball joint and rotator between the pin and the head. Round all over, so the head may turn under the arm.
    static void Hanger(Forge f) => f.At(Matrix4x4.CreateTranslation(Arm.Bucket.On()), () =>
    {
        f.Keep = true; // without it the head hangs in the air
        f.With(Slot.Paint2);
        f.Lathe(new(0, -.34f, 0), Vector3.UnitY, 18, (.17f, 0), (.17f, .05f), (.10f, .08f), (.085f, .16f), (.13f, .22f),
            (.135f, .28f), (.10f, .33f));
        f.With(Slot.Steel);
        f.Rod(new(0, -.32f, 0), new(0, -.56f, 0), .13f, 18, .02f);
        f.With(Slot.Dark);
        f.Lathe(new(0, -.46f, 0), Vector3.UnitY, 18, (.13f, 0), (.16f, .02f), (.16f, .08f), (.13f, .10f));
        f.Keep = false;
        if (f.Fine)
            foreach (int s in new[] { -1, 1 })
                f.Tube(f.Bend(.14f, new(s * .10f, -.16f, .05f), new(s * .34f, -.20f, .16f), new(s * .34f, -.50f, .20f),
                    new(s * .20f, -.62f, .14f)), .018f, 6);
    });

    /// Two tongs around a log that lies along z. Closed at rest.
    static void Grapple(Forge f)
    {
        // The log's radius, and the depth of its axis below the pin. The tongs, their crossbars
        // and the load are all placed by these two.
        const float log = .24f, deep = 1.22f;
        f.Part("Grapple", "Head", new(0, -.56f, 0), () =>
        {
            f.With(Slot.Paint);
            // Extrude takes outlines in (z, y) and runs along x. The quarter turn sends (x, y, z)
            // to (z, y, -x), so an outline's first number becomes x and its thickness runs along
            // the log.
            f.At(Matrix4x4.CreateRotationY(MathF.PI / 2),
                () => f.Extrude(Flat.Round([new(-.22f, -.88f), new(.22f, -.88f), new(.34f, -.62f), new(.20f, -.52f), new(-.20f, -.52f),
                new(-.34f, -.62f)], .05f, f.Steps(2)), -.17f, .17f, .025f));
        });
        f.At(Matrix4x4.CreateRotationY(MathF.PI / 2), () =>
        {
            foreach (var (side, m) in new[] { ("L", -1f), ("R", 1f) })
            {
                var hinge = new Vector2(.20f * m, -.80f);
                f.Part("U9_Grapple_Tong" + side, "Head", hinge.On(), () =>
                {
                    int n = f.Fine ? 12 : f.Level == 1 ? 5 : 3;
                    // A point on a circle about the log's axis, angle in degrees, mirrored by m: 0
                    // points out to the tong's own side, -90 straight down.
                    Vector2 Round(float r, float a) => new(m * r * MathF.Cos(a * Deg), -deep + r * MathF.Sin(a * Deg));
                    var o = new List<Vector2>();
                    // The inner edge clears the log by .02 and runs from 66 to 66 - 176 = -110
                    // degrees. That is 20 past the bottom, so the closed tongs cross under the
                    // log.
                    for (int i = 0; i <= n; i++) o.Add(Round(log + .02f, 66 - 176f * i / n));
                    // Back along the outer edge from -104 to 46 degrees. The sine keeps the blade
                    // slim at the tip, with a radius of about .32, and widest near the root, about
                    // .42 at i / n = .78.
                    for (int i = 0; i <= n; i++)
                        o.Add(Round(log + .05f + .13f * MathF.Sin(MathF.PI * (.12f + .88f * i / n) * .62f), -104 + 150f * i / n));
                    o.Add(new(.50f * m, -.92f));
                    o.Add(new(.46f * m, -.80f));
                    o.Add(new(.20f * m, -.70f));
                    o.Add(new(.10f * m, -.80f));
                    // one pair of blades passes inside the other; the rams work between them
                    f.With(Slot.Paint);
                    // The left blades fill .065 to .155 on both sides of the middle, the right
                    // ones .185 to .275. That leaves .03 between them where the tongs cross.
                    foreach (float x in m < 0 ? new[] { -.11f, .11f } : new[] { -.23f, .23f })
                        f.Extrude(o.ToArray(), x - .045f, x + .045f, .015f);
                    f.With(Slot.Paint2);
                    f.Rod(new Vector3(m < 0 ? -.11f : -.23f, -deep + .02f, m * (log + .10f)),
                        new Vector3(m < 0 ? .11f : .23f, -deep + .02f, m * (log + .10f)), .045f, 8);
                    f.Pin(hinge, m < 0 ? .19f : .29f, .045f);
                    f.Pin(new(.44f * m, -.86f), m < 0 ? .17f : .29f, .032f);
                });
                // The rod's end repeats the tong's pin at (.44, -.86), so both must change
                // together. At rest the span is about .50, between the .355 and .52 given here:
                // closed means almost fully stretched.
                f.Ram("U9_Grapple_Cyl" + side, "U9_Grapple_Rod" + side, "Head", "Head", new(.0f, -.42f, .20f * m),
                    new(.0f, -.86f, .44f * m), .355f, .52f, .048f);
            }
        });
        // Drawn outside the quarter turn, so it does lie along z. Starting at -2.6 with a length
        // of 5.2 puts its middle under the pin, where the pivot is.
        f.Loose("U9_Grapple_Log", "Head", new(0, -deep, 0), () => Log(f, new(0, -deep, -2.6f), 5.2f, log, log * .84f));
    }

    /// A stem piece along z: bark, pale ends with rings.
    public static void Log(Forge f, Vector3 from, float length, float r0, float r1, int seed = 1)
    {
        // The seed picks a bark by its remainder, so it must not be negative.
        uint[] bark = { 0x6C5C4E, 0x756657, 0x625448 };
        // Keep is put back as it was found, since a caller may already have switched it on for its
        // own shapes.
        bool was = f.Keep;
        f.Keep = true;
        f.Fixed(Slot.Load, bark[seed % 3]);
        f.Lathe(from, Vector3.UnitZ, 14, (r0, 0), (r1, length));
        // The disc at z = 0 faces back and the one at full length faces ahead. Pale wood covers
        // the outer ring; a darker core starts at 62 % of the radius.
        foreach (var (z, r, d) in new[] { (0f, r0, -1), (length, r1, 1) })
        {
            f.Fixed(Slot.Load, 0xE8CFA6);
            f.Lathe(from + new Vector3(0, 0, z), Vector3.UnitZ * d, 14, (r, 0), (r * .62f, .003f));
            f.Fixed(Slot.Load, 0xC9A478);
            f.Lathe(from + new Vector3(0, 0, z), Vector3.UnitZ * d, 14, (r * .62f, .003f), (0, .006f));
        }
        f.Keep = was;
    }

    /// <summary>
    /// Lengths from the butt to the top, 12.3 in all. Processor reads Radii with the same index, so
    /// both arrays need an entry for each piece.
    /// </summary>
    public static readonly float[] Pieces = { 3.1f, 3.1f, 3.1f, 3.0f };
    /// <summary>
    /// Butt radius, then top radius. One piece's top equals the next one's butt (.190, .160, .120),
    /// so the uncut stem shows no step.
    /// </summary>
    public static readonly (float, float)[] Radii = { (.215f, .190f), (.190f, .160f), (.160f, .120f), (.120f, .030f) };
    public const float StemDeep = 1.18f, CutAt = .92f; // where the saw cuts, ahead of the pin

    /// Feed rollers, knives and saw. The stem runs along z; its butt end points ahead.
    static void Processor(Forge f)
    {
        int r = f.Steps(3);
        f.Part("Processor", "Head", new(0, -.56f, 0), () =>
        {
            // bridge over the stem
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-.78f, -.92f), new(.72f, -.92f), new(.80f, -.74f), new(.62f, -.60f), new(.24f, -.53f), new(-.28f, -.53f),
                new(-.70f, -.66f)], .07f, r), (_, _) => .27f, .05f, steps: 3);
            f.With(Slot.Paint3);
            if (f.Fine)
                f.Pair(() => f.OnWall(.272f, [[new(-.55f, -.82f), new(.45f, -.82f), new(.50f, -.72f), new(-.50f, -.72f)]]));
            // arms that hold the rollers
            f.With(Slot.Paint2);
            f.Pair(() =>
            {
                f.Box(new(.42f, -.90f, -.02f), new(.42f, .10f, .36f), .03f);
                f.Box(new(.42f, -1.42f, -.02f), new(.30f, .07f, .30f), .02f);
            });
            // knives: curved blades ahead of and behind the rollers
            foreach (float z in new[] { -.66f, .56f })
            foreach (int s in new[] { -1, 1 })
                f.At(Matrix4x4.CreateRotationY(MathF.PI / 2), () =>
                {
                    int n = f.Fine ? 10 : 4;
                    // The knife's inner edge at .235 leaves .02 around the butt's .215. The outer
                    // edge grows from .27 at the tip to .34 at the root, and the tips stop at -70
                    // degrees, so the stem stays open below.
                    Vector2 P(float q, float a) => new(s * q * MathF.Cos(a * Deg), -StemDeep + q * MathF.Sin(a * Deg));
                    var o = Enumerable.Range(0, n + 1).Select(i => P(.235f, 80 - 150f * i / n))
                        .Concat(Enumerable.Range(0, n + 1).Select(i => P(.27f + .07f * i / n, -70 + 150f * i / n))).ToArray();
                    f.With(Slot.Steel);
                    // The s terms put the two blades of a pair one behind the other. For z = .56
                    // the right one fills .46 to .56 and the left one .56 to .66.
                    f.Extrude(o, -z - .05f + s * .05f, -z + .05f + s * .05f, .012f);
                });
            // the saw's box stands beside the stem
            f.With(Slot.Paint);
            f.At(new Vector3(-.36f, 0, 0), () =>
                f.Hull(Flat.Round([new(.62f, -1.24f), new(.90f, -1.24f), new(.90f, -.80f), new(.66f, -.64f), new(.50f, -.70f)], .04f, r),
                (_, _) => .11f, .03f));
            f.With(Slot.Steel);
            f.Rod(new(-.36f, -1.12f, .88f), new(-.36f, -1.12f, .97f), .075f, 14, .01f);
        });
        // The drum's face is .47 - .235 = .235 from the stem's axis, clear of the bark. Its spikes
        // reach out to .275, which is .195 from the axis, so they bite into the thick end.
        foreach (var (side, s) in new[] { ("L", -1f), ("R", 1f) })
            f.Part("U9_ProcHead_Roller" + side, "Head", new(s * .47f, -StemDeep, -.02f), () =>
            {
                f.With(Slot.Steel, 0xB0A89E);
                f.Rod(new(s * .47f, -StemDeep - .20f, -.02f), new(s * .47f, -StemDeep + .22f, -.02f), .235f, 20, .02f);
                if (!f.Fine) return;
                f.With(Slot.Dark);
                for (int i = 0; i < 12; i++)
                for (int k = 0; k < 4; k++)
                {
                    // Odd rows are turned by half a pitch: row 0 has spikes at 0, 30, 60 degrees,
                    // row 1 at 15, 45, 75.
                    float a = (i + (k & 1) * .5f) * MathF.Tau / 12;
                    var d = new Vector3(MathF.Cos(a), 0, MathF.Sin(a));
                    f.Lathe(new Vector3(s * .47f, -StemDeep - .14f + k * .10f, -.02f) + d * .23f, d, 5, (.026f, 0), (0, .045f));
                }
            });
        f.Part("U9_ProcHead_SawBar", "Head", new(-.36f, -1.12f, CutAt + .02f), () =>
        {
            f.With(Slot.Chrome, 0xB8B4B0);
            // After the quarter turn the bar lies at z .93 to .95, just ahead of the cut. At rest
            // it hangs straight down beside the stem, its edge at x = -.295 and the bark at -.215.
            f.At(Matrix4x4.CreateRotationY(MathF.PI / 2),
                () => f.Link(new(-.36f, -1.12f), new(-.36f, -1.84f), .065f, .05f, -CutAt - .03f, -CutAt - .01f, 0));
        });
        // The pieces are laid from the cut backwards: the first spans .92 to -2.18, the second
        // ends at -5.28 and the last at -11.38.
        float z0 = CutAt;
        for (int i = 0; i < Pieces.Length; i++)
        {
            float l = Pieces[i], z = z0 - l;
            // A for loop has one variable for all its rounds, so the lambda takes a copy that
            // stays right whenever it is run.
            int k = i;
            f.Loose("U9_ProcStem_" + i, "Head", new(0, -StemDeep, z + l / 2), () =>
            {
                // Log starts at the low z, which is the piece's thin end, so the top radius goes
                // in first.
                Log(f, new(0, -StemDeep, z), l, Radii[k].Item2, Radii[k].Item1, 1);
                if (k == Pieces.Length - 1) Crown(f, z, l);
            });
            z0 = z;
        }
    }

    /// The top keeps its green. It grows against z.
    static void Crown(Forge f, float z, float l) =>
        f.At(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(0, -StemDeep, z + l * .62f), () => Boughs.Top(f, l * .76f, .74f, 5));
}
