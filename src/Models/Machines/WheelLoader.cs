/*
 * Builds the wheel loader as a tree of named parts, each with its own pivot. Build sets the
 * colours, then makes Body, the steering FrontFrame and the wheels; Arms adds the lift arm, its
 * rams, the bell crank and the bucket. The linkage points are worked out once, as static fields in
 * the side plane, where a Vector2 holds z and then y. Shapes are given in the coordinates of the
 * whole machine in its drawn pose, not from the pivot of their part.
 */
namespace Roadmirth.Models;

/// Wheel loader of about 25 t. It steers by a hinge in its middle. The bell crank between the arms turns the bucket. Drawn a little smaller, then enlarged.
public static class WheelLoader
{
    public static readonly Vector2 ArmPin = new(.50f, 2.35f);
    /// <summary>
    /// Build applies this to all it makes, while the pins and Axle are numbers from before it. On
    /// the finished model hinge and axle are 1.65 * 1.12 = 1.848 apart.
    /// </summary>
    public const float Size = 1.12f;
    /// From the hinge to either axle, before it was enlarged.
    public const float Axle = 1.65f;
    /// <summary>
    /// Down is the slope of the arm in the drawn pose, in degrees. Length moves BucketPin and what
    /// is set out from it; the outline of the arm ends at 3.62 by its own number, .13 past the pin.
    /// </summary>
    const float Down = -36, Length = 3.49f;
    /// <summary>
    /// Static fields are filled in the order they are written. ArmPin and these two must stand
    /// before the pins, or A would reckon with zero vectors.
    /// </summary>
    static readonly Vector2 along = Hinge.Dir(Down), above = Hinge.Dir(Down + 90);

    static Vector2 A(float a, float n) => ArmPin + a * along + n * above;

    /// <summary>
    /// In the drawn pose BucketPin falls near z 3.32, y .30, so the bucket's floor, .28 lower, lies
    /// about .02 above the ground.
    /// </summary>
    public static readonly Vector2 BucketPin = A(Length, 0), Crank = A(2.31f, .44f), CrankLow = Crank + .95f * Hinge.Dir(278),
        CrankHigh = Crank + .72f * Hinge.Dir(84), LinkPin = BucketPin + .31f * Hinge.Dir(100), TiltFoot = A(.32f, .36f),
        LiftFoot = new(.25f, .66f), LiftHead = A(1.65f, -.12f);

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xEE9A2E, .58f);
        f.Look(Slot.Paint2, 0x3E3E45, .42f);
        f.Look(Slot.Paint3, 0xF1E4C6, .55f);
        f.Look(Slot.Rim, 0xF1E4C6, .5f);
        f.At(Matrix4x4.CreateScale(Size), () =>
        {
            f.Part("Body", null, Vector3.Zero, () => Body(f));
            f.Part("FrontFrame", "Body", new(0, .95f, 0), () => Front(f));
            // The sign of z picks the parent, so the front wheels steer with FrontFrame. Axle rods
            // and wings repeat 1.65 and .80 as plain numbers; a change of Axle has to reach them
            // too.
            foreach (var (name, x, z) in new[] { ("Wheel_FL", -1.10f, Axle), ("Wheel_FR", 1.10f, Axle), ("Wheel_RL", -1.10f, -Axle), ("Wheel_RR", 1.10f, -Axle) })
                f.Rolling(name, new(x, .80f, z), "loader", z > 0 ? "FrontFrame" : "Body");
            Arms(f);
        });
    }

    static void Body(Forge f)
    {
        int r = f.Steps(3);
        // hinge between the two halves
        f.With(Slot.Steel);
        f.Rod(new(0, .60f, 0), new(0, 1.32f, 0), .11f, 14, .02f);
        f.With(Slot.Paint2);
        foreach (float y in new[] { .68f, 1.22f }) f.Box(new(0, y, -.12f), new(.5f, .07f, .5f), .02f);
        // rear frame
        f.Rod(new(-1.0f, .80f, -1.65f), new(1.0f, .80f, -1.65f), .17f, 12);
        f.Hull([new(-3.0f, .70f), new(-.25f, .60f), new(-.18f, 1.30f), new(-3.0f, 1.30f)], (_, _) => .50f, .03f);
        // bonnet falls towards the tail
        f.With(Slot.Paint);
        // The half width is .74 as far back as z -2.2, then shrinks by .10 per metre, to about
        // .644 at z -3.16.
        f.Hull(Flat.Round([new(-3.12f, 1.12f), new(-1.16f, 1.12f), new(-1.16f, 2.16f), new(-2.1f, 2.12f), new(-2.95f, 1.90f),
            new(-3.16f, 1.62f)], .12f, r), (z, _) => .74f - .10f * Math.Clamp((-z - 2.2f), 0, 1), .09f, [-2.2f, -2.7f],
            crown: .05f, steps: 3);
        // counterweight with a grille
        f.With(Slot.Paint2);
        f.Hull(Flat.Round([new(-3.34f, .78f), new(-2.72f, .72f), new(-2.72f, 1.30f), new(-3.34f, 1.30f)], .10f, r),
            (z, _) => 1.18f - .22f * Math.Clamp((-z - 3.0f) / .3f, 0, 1), .08f, [-3.0f], steps: 3);
        if (f.Fine)
        {
            f.With(Slot.Dark);
            f.Box(new(0, 1.60f, -3.13f), new(.95f, .42f, .06f), .02f);
            f.With(Slot.Steel);
            for (int i = 0; i < 7; i++) f.Box(new(0, 1.43f + i * .056f, -3.165f), new(.90f, .018f, .02f), .005f);
        }
        f.Stripes(new(0, 1.05f, -3.345f), Vector3.UnitX, Vector3.UnitY, 1.7f, .22f, 8, 0xE8B23A);
        f.Pair(() =>
        {
            f.With(Slot.Tail);
            f.Box(new(.98f, 1.22f, -3.24f), new(.15f, .08f, .05f), .01f);
            // Lies .002 outside the bonnet's wall at .74, and ends ahead of z -2.2, where that
            // wall starts to slope inwards.
            f.Locker(.742f, -2.05f, 1.28f, -1.30f, 2.0f);
            f.Wing(new(-1.65f, .80f), .90f, .80f, 1.42f, 18, 150, 2.4f, .05f, .05f);
            // way up to the cabin
            f.Tread(new(1.0f, 1.56f, -.40f), new(.44f, .04f, .85f));
            f.Tread(new(1.10f, 1.14f, -.24f), new(.32f, .035f, .46f));
            f.Tread(new(1.12f, .74f, -.24f), new(.32f, .035f, .46f));
            f.With(Slot.Dark);
            // The uprights stand at both ends of the lower treads, z -.24 -+ .23, and reach from y
            // .69 to 1.55, just into the platform.
            foreach (float z in new[] { -.47f, -.01f }) f.Box(new(1.08f, 1.12f, z), new(.06f, .86f, .03f), .01f);
            f.Rail(.018f, new(1.20f, 1.58f, .0f), new(1.20f, 2.35f, .0f), new(.80f, 2.45f, .0f));
        });
        f.At(new Vector3(0, 1.56f, -.62f), () => f.Cabin(.74f, -.56f, .56f, .74f, .58f, 1.70f, .55f, vest: 0xE3D22E));
        f.Beacon(new(.40f, 3.39f, -.75f), 1);
        f.With(Slot.Chrome);
        // The last point goes back down at a smaller radius, which gives the pipe an open mouth
        // instead of a lid.
        f.Lathe(new(.42f, 2.08f, -1.75f), Vector3.UnitY, 14, (.065f, 0), (.065f, .75f), (.055f, .78f), (.05f, .5f));
    }

    /// The half ahead of the hinge, with the tower that carries the arms. It steers.
    static void Front(Forge f)
    {
        int r = f.Steps(3);
        f.With(Slot.Paint2);
        f.Hull(Flat.Round([new(.12f, .55f), new(2.25f, .55f), new(2.30f, .95f), new(1.9f, 1.18f), new(.12f, 1.18f)], .08f, r),
            (_, _) => .38f, .03f);
        foreach (int s in new[] { -1, 1 })
            f.Extrude(Flat.Round([new(.16f, .56f), new(1.15f, .95f), new(1.05f, 1.35f), new(.72f, 2.38f), new(.60f, 2.52f),
                new(.38f, 2.50f), new(.26f, 2.30f), new(.06f, 1.2f)], .08f, r), s * .30f, s * .375f, .015f);
        f.Rod(new(-.30f, 1.75f, .55f), new(.30f, 1.75f, .55f), .11f, 14);
        f.Rod(new(-1.0f, .80f, 1.65f), new(1.0f, .80f, 1.65f), .17f, 12);
        f.Pin(ArmPin, .73f, .075f);
        f.Pin(LiftFoot, .56f, .06f);
        f.Pair(() =>
        {
            f.Wing(new(1.65f, .80f), .90f, .80f, 1.42f, 40, 165, 2.4f, .05f, .05f, Slot.Paint2);
            // lamps on stalks beside the tower
            f.With(Slot.Dark);
            f.Rail(.03f, new(.42f, 1.30f, 1.05f), new(.92f, 1.62f, 1.35f), new(.92f, 2.02f, 1.40f));
            f.RoundLamp(new(.92f, 2.05f, 1.46f), Vector3.UnitZ, .085f, Slot.Head, Slot.Dark);
            f.With(Slot.Right);
            f.Box(new(.92f, 1.90f, 1.46f), new(.12f, .06f, .04f), .01f);
        });
    }

    static void Arms(Forge f)
    {
        int r = f.Steps(3);
        f.Part("LiftArm", "FrontFrame", ArmPin.On(), () =>
        {
            f.With(Slot.Paint);
            foreach (int s in new[] { -1, 1 })
                f.Extrude(Flat.Round([A(-.17f, -.08f), A(.2f, -.20f), A(1.55f, -.27f), A(1.85f, -.22f), A(2.6f, .02f), A(3.40f, -.15f),
                    A(3.62f, -.08f), A(3.62f, .09f), A(3.44f, .16f), A(2.75f, .42f), A(1.9f, .40f), A(.7f, .24f), A(.05f, .18f),
                    A(-.15f, .10f)], .08f, r), s * .56f, s * .68f, .02f);
            // Each cross tube runs to .57 and so ends .01 inside the arm plates, whose inner faces
            // are at .56.
            f.Rod(A(2.26f, .17f).On(-.57f), A(2.26f, .17f).On(.57f), .17f, 18);
            f.Rod(A(.34f, .10f).On(-.57f), A(.34f, .10f).On(.57f), .11f, 14);
            foreach (int s in new[] { -1, 1 })
            {
                // These cheeks, .12 to .17 from the middle, hold the bell crank, which fills -.10
                // to .10.
                f.Link(A(2.26f, .17f), Crank, .20f, .12f, s * .12f, s * .17f);
                // Each tilt ram, .068 thick about x .19, fills .122 to .258. It fits between this
                // cheek, from .27, and the next one, up to .11.
                f.Link(A(.34f, .10f), TiltFoot, .13f, .09f, s * .27f, s * .32f);
                f.Link(A(.34f, .10f), TiltFoot, .13f, .09f, s * .06f, s * .11f);
            }
            f.Pin(Crank, .20f, .06f);
            f.Pin(TiltFoot, .33f, .045f);
            f.Pin(LiftHead, .70f, .055f);
            f.Pin(BucketPin, .78f, .06f);
            if (f.Fine)
            {
                f.With(Slot.Paint3);
                f.Pair(() => f.OnWall(.683f, [new[] { A(.75f, -.10f), A(1.75f, -.10f), A(1.85f, .10f), A(.85f, .10f) }]));
            }
        });
        var (least, most) = Arm.Span(LiftFoot, LiftHead, ArmPin, -5, 50);
        // The rams fill .392 to .548, between the tower's outer face at .375 and the arm at .56.
        // They must be made before least and most are overwritten with the tilt's span.
        foreach (var (s, x) in new[] { ("_L", -1f), ("_R", 1f) })
            f.Ram("LiftRamBarrel" + s, "LiftRamRod" + s, "FrontFrame", "LiftArm", LiftFoot.On(x * .47f),
                LiftHead.On(x * .47f), least, most, .078f);
        f.Part("BellCrank", "LiftArm", Crank.On(), () =>
        {
            f.With(Slot.Paint2);
            f.Link(Crank, CrankLow, .16f, .09f, -.10f, .10f, .02f);
            f.Link(Crank, CrankHigh, .16f, .09f, -.10f, .10f, .02f);
            f.Pin(CrankLow, .21f, .045f);
            f.Pin(CrankHigh, .27f, .045f);
        });
        Bucket(f);
        (least, most) = TiltSpan();
        foreach (var (s, x) in new[] { ("_L", -1f), ("_R", 1f) })
        {
            // As a child of BellCrank the link does not follow the bucket by itself;
            // Pin_BucketLink marks where its far end belongs.
            f.Part("TiltLink" + s, "BellCrank", CrankLow.On(x * .15f), () =>
            {
                f.With(Slot.Steel);
                f.Link(CrankLow, LinkPin, .075f, .075f, x * .125f, x * .175f);
            });
            f.Ram("TiltRamBarrel" + s, "TiltRamRod" + s, "LiftArm", "BellCrank", TiltFoot.On(x * .19f),
                CrankHigh.On(x * .19f), least, most, .068f);
        }
    }

    /// Shortest and longest tilt ram: the bucket alone decides.
    static (float, float) TiltSpan()
    {
        // Crank, TiltFoot and BucketPin all ride on the lift arm, so its angle drops out and one
        // sweep of the bucket is enough. least starts above and most below any length that can
        // come up, so the first step sets both.
        float link = (LinkPin - CrankLow).Length(), radius = (CrankLow - Crank).Length(), least = 9, most = 0;
        for (int b = -100; b <= 50; b++)
        {
            var pin = Hinge.Turned(LinkPin.On(), BucketPin.On(), -Vector3.UnitX, b);
            // The crank's lower end lies where two circles cross: radius about Crank, link about
            // the turned pin. Of the two crossings the one nearer to the drawn CrankLow counts. At
            // b = 0 that is CrankLow itself, so turn is 0 and l is the drawn ram, about 1.78.
            var (p, q, _) = Hinge.Meet(Crank.On(), radius, pin, link, Vector3.UnitX);
            var j = (p - CrankLow.On()).Length() < (q - CrankLow.On()).Length() ? p : q;
            float turn = Hinge.Between(CrankLow.On() - Crank.On(), j - Crank.On(), Vector3.UnitX),
                l = (Hinge.Turned(CrankHigh.On(), Crank.On(), Vector3.UnitX, turn) - TiltFoot.On()).Length();
            (least, most) = (MathF.Min(least, l), MathF.Max(most, l));
        }
        return (least, most);
    }

    static void Bucket(Forge f)
    {
        const float half = 1.46f;
        Vector2 B(float z, float y) => BucketPin + new Vector2(z, y);
        f.Part("Bucket", "LiftArm", BucketPin.On(), () =>
        {
            // Runs from the top edge down the back and along the floor to the lip. The side plates
            // below close this outline with two more points, so the order matters.
            var outside = new[] { B(.66f, 1.16f), B(.40f, 1.06f), B(.20f, .78f), B(.13f, .40f), B(.18f, .02f), B(.34f, -.20f),
                B(.60f, -.27f), B(1.46f, -.278f) };
            if (f.Level < 2) outside = Excavator.Smooth(outside, f.Fine ? 3 : 1);
            var middle = B(.95f, .45f);
            f.With(Slot.Paint2);
            // The coarsest level gets a solid wedge, without teeth, ears or pin. The return leaves
            // only this callback: the link marker and the load are still made.
            if (f.Level == 2)
            {
                f.Extrude(outside, -half, half);
                return;
            }
            // Outer skin, facing away from middle. The next net is the inner one, .035 nearer to
            // middle and facing it, which gives the plate its thickness.
            f.Net(1, outside.Length - 1, (i, j) => outside[j].On(i == 0 ? -half : half), m => m - middle.On(m.X));
            f.With(Slot.Steel, 0x9A948C);
            f.Net(1, outside.Length - 1, (i, j) => (outside[j] + Vector2.Normalize(middle - outside[j]) * .035f).On(i == 0 ? -half : half),
                m => middle.On(m.X) - m);
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 })
                f.Extrude(outside.Append(B(1.40f, -.20f)).Append(B(.80f, 1.10f)).ToArray(), s * (half - .03f), s * (half + .01f), .008f);
            f.With(Slot.Steel);
            f.Extrude([B(1.28f, -.285f), B(1.62f, -.285f), B(1.30f, -.23f)], -half - .03f, half + .03f);
            f.Box(B(.68f, 1.17f).On(), new(half * 2 + .04f, .05f, .10f), .015f);
            // Nine teeth, .34 apart: the outermost end at 4 * .34 + .06 = 1.42, inside the half
            // width of 1.46.
            for (int i = -4; i <= 4; i++)
                f.Loft([Tooth(B(1.44f, -.29f), B(1.42f, -.19f), i * .34f, .06f), Tooth(B(1.60f, -.29f), B(1.58f, -.21f), i * .34f, .055f),
                    Tooth(B(1.80f, -.29f), B(1.79f, -.272f), i * .34f, .035f)]);
            // ears behind
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 })
            {
                // The two ears fill .493 to .537 and .703 to .747, one on either side of the arm
                // plate at .56 to .68.
                foreach (float x in new[] { .515f, .725f })
                    f.Extrude(Flat.Arc(BucketPin, .11f, 100, 260, f.Fine ? 6 : 2).Concat([B(.20f, -.08f), B(.16f, .36f)]).ToArray(),
                        s * (x - .022f), s * (x + .022f), .008f);
                f.Extrude(Flat.Arc(LinkPin, .085f, 90, 270, f.Fine ? 6 : 2).Concat([B(.17f, .12f), B(.16f, .52f)]).ToArray(),
                    s * .195f, s * .235f, .008f);
            }
            f.Pin(LinkPin, .25f, .045f);
        });
        // Has no shape; it is a point that moves with the bucket.
        f.Part("Pin_BucketLink", "Bucket", LinkPin.On());
        f.Loose("Load", "Bucket", BucketPin.On(), () =>
        {
            f.Fixed(Slot.Load, 0x9C8C78);
            Excavator.Heap(f, B(.78f, .22f).On(), half - .06f, .60f, .62f, 5);
        }, hidden: true);
    }

    /// <summary>
    /// All sections list their corners in the same order, low edge first and then back along the
    /// high one, so that Loft joins like with like.
    /// </summary>
    static Vector3[] Tooth(Vector2 low, Vector2 high, float x, float half) =>
        new[] { low.On(x - half), low.On(x + half), high.On(x + half), high.On(x - half) };
}
