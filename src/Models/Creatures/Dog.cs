/*
 * Builds dogs of several breeds from one skeleton and one set of rings. A Breed brings what
 * differs: colour functions that are asked with a point and its normal, plain colours, the
 * thickness of the fur, the size of the ears and a function that builds the tail. MakeRig
 * therefore takes only the three tail joints, and these must suit the rings of the breed's Tail.
 * Build goes from trunk and neck to BuildHead, the legs and last the tail; BuildHead switches the
 * builder to head measures and must switch it back before the legs follow.
 */
namespace Roadmirth.Models.Creatures;

/// Dogs. Real measures of a shepherd to start from: withers 0.62 m, trunk 1.12 times that, chest half the height, head 0.4
/// of it. Then a puppy's licence: legs and neck shorter, head, ears, eyes and paws larger.
static class Dog
{
    /// What makes one breed look unlike the other. Ears: how wide and how high against a shepherd's.
    public sealed record Breed(Func<Vector3, Vector3, uint> Coat, Func<Vector3, Vector3, uint> Ruff, Func<Vector3, Vector3, uint> Face, Func<Vector3, uint> Leg,
        uint Paw, uint Claw, uint Chin, uint Cheek, uint EarInside, uint EarOutside, uint EarTip, uint Iris, float Pupil, float Fur, (float Wide, float High) Ears, Action<BodyBuilder> Tail);

    const uint Black = 0x2A2428, Pink = 0xEE939C, Groove = 0xD97C88, Mouth = 0x5A2A33, Lip = 0x3A2E31;
    const float headSize = 1.04f;
    static readonly Vector3 up = Vector3.UnitY, headAt = new(0, .565f, .265f);

    public static BodyRig MakeRig(Vector3 tail1, Vector3 tail2, Vector3 tail3)
    {
        // The tail joints are places in the body's own measures, like the joints here, not steps
        // from one joint to the next.
        var rig = new BodyRig();
        rig.Add("chest", null, new(0, .420f, .130f));
        rig.Add("spine", "chest", new(0, .425f, -.04f));
        rig.Add("hips", "spine", new(0, .420f, -.18f));
        rig.Add("neck", "chest", new(0, .480f, .19f), .45f);
        rig.Add("head", "neck", headAt, 0);
        rig.Add("jaw", "head", Head(0, .018f, .10f));
        rig.Add("tongue", "jaw", Head(0, .006f, .14f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", Head(s * .076f, .125f, 0));
            rig.Add("eye" + side, "head", Head(s * .061f, .079f, .150f));
            // Lid and eye have the same joint, the middle of the eyeball that BuildHead makes, so
            // a lid turns around the ball instead of cutting through it.
            rig.AddLid("lid" + side, "head", Head(s * .061f, .079f, .150f));
            // At the eye's height, but .045 further back and .009 nearer the middle, in head
            // measures: the line from here through the eye points forwards and about 11 degrees
            // outwards.
            rig.Add("eyesight" + side, "head", Head(s * .052f, .079f, .105f));
        }
        rig.Add("tail1", "hips", tail1, 0);
        rig.Add("tail2", "tail1", tail2, 0);
        rig.Add("tail3", "tail2", tail3, 0);
        foreach (var (side, s) in Quadruped.Sides)
        {
            // The front knee lies behind hip and ankle (.130 against .205 and .165), so its pole
            // is -Z; the hind knee lies ahead of both, so its pole is +Z.
            rig.AddLimb("F" + side, "chest",
                hip: new(s * .085f, .350f, .205f), knee: new(s * .090f, .250f, .130f),
                ankle: new(s * .082f, .080f, .165f), toe: new(s * .082f, .024f, .195f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips",
                hip: new(s * .080f, .385f, -.225f), knee: new(s * .092f, .250f, -.160f),
                ankle: new(s * .086f, .120f, -.290f), toe: new(s * .086f, .024f, -.255f), pole: new(0, 0, 1));
        }
        return Quadruped.Group(rig);

        // Must stay the same reckoning as From(headAt, headSize) in BuildHead, or eyes, ears and
        // jaw would leave their joints.
        static Vector3 Head(float x, float y, float z) => headAt + new Vector3(x, y, z) * headSize;
    }

    public static BodyBuilder Build(Breed breed, BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(.55f), Least = .083f };
        // A factor on the radii of trunk and neck, 1 for the shepherd. With 1.1 a radius of .116
        // becomes .1276. The first and last rings of the trunk, the legs and the head keep their
        // size, so thicker fur does not change the face or the paws.
        float fur = breed.Fur;
        b.Loft("hips spine chest", up, 10, .08f, (p, n) => new(breed.Coat(p, n)),
            new Ring(.415f, -.340f, .050f, .050f, .06f), new Ring(.415f, -.295f, .098f * fur, .085f * fur, .105f), new Ring(.422f, -.205f, .116f * fur, .100f * fur, .125f * fur),
            new Ring(.425f, -.070f, .110f * fur, .100f * fur, .125f * fur), new Ring(.420f, .040f, .126f * fur, .114f * fur, .160f, Fine: true), new Ring(.415f, .130f, .134f * fur, .132f, .182f),
            new Ring(.418f, .225f, .116f * fur, .117f, .158f), new Ring(.420f, .292f, .066f, .075f, .092f));
        // Below .50 the neck is sunk into the chest and takes the trunk's colours, so no edge
        // shows where the two meet; the ruff begins above.
        b.Limb("chest neck head", Vector3.UnitZ, 10, .11f, (p, n) => new(p.Y < .50f ? breed.Coat(p, n) : breed.Ruff(p, n)),
            new Ring(.335f, .140f, .080f, .085f, .07f, Fine: true), new Ring(.400f, .155f, .104f * fur, .135f * fur, .09f),
            new Ring(.480f, .190f, .108f * fur, .126f * fur, .092f * fur), new Ring(.560f, .225f, .108f * fur, .100f * fur, .095f * fur), new Ring(.640f, .250f, .090f, .070f, .080f));
        BuildHead(b, breed);
        b.Both((side, s) =>
        {
            Paint Leg(Vector3 p, Vector3 n) => new(breed.Leg(p));
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 8, .03f, Leg,
                new Ring(.430f, .165f, .034f, .055f, .060f, s * .080f), new Ring(.340f, .180f, .050f, .066f, .066f, s * .090f),
                new Ring(.250f, .148f, .045f, .052f, .052f, s * .092f),
                new Ring(.160f, .148f, .036f, .038f, .038f, s * .085f), new Ring(.080f, .164f, .035f, .035f, .035f, s * .082f),
                new Ring(.040f, .175f, .038f, .036f, .034f, s * .082f));
            // The paw's x and z are those of the toe joint in MakeRig, here .082 and .195, for the
            // hind paw .086 and -.255. Change them in both places.
            Quadruped.Paw(b, $"F{side}4", s * .082f, .195f, .049f, .060f, .062f, breed.Paw, breed.Claw);

            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 8, .03f, Leg,
                new Ring(.460f, -.215f, .036f, .070f, .070f, s * .074f), new Ring(.375f, -.212f, .056f, .098f, .090f, s * .088f),
                new Ring(.270f, -.180f, .052f, .070f, .076f, s * .096f),
                new Ring(.190f, -.220f, .038f, .046f, .048f, s * .090f), new Ring(.120f, -.285f, .031f, .034f, .036f, s * .086f),
                new Ring(.060f, -.270f, .032f, .032f, .032f, s * .086f), new Ring(.035f, -.265f, .036f, .034f, .032f, s * .086f));
            Quadruped.Paw(b, $"H{side}4", s * .086f, -.255f, .047f, .058f, .058f, breed.Paw, breed.Claw);
        });
        // Runs when the builder is back in body measures and Small is off, so a breed's Tail can
        // rely on both.
        breed.Tail(b);
        return b;
    }

    /// Measured from its joint: from the back of the skull to the nose.
    static void BuildHead(BodyBuilder b, Breed breed)
    {
        b.From(headAt, headSize);
        // Part of the muzzle's underside is the roof of the mouth: it is dark when the jaw drops.
        // The patch is narrower than the jaw below it (.036 against .039 to .052 there), so it
        // stays hidden while the mouth is closed.
        b.Loft("head", up, 12, .05f, (p, n) => new(n.Y < -.72f && p.Z is > .15f and < .23f && MathF.Abs(p.X) < .036f ? Mouth : breed.Face(p, n)),
            new Ring(.055f, -.088f, .060f, .052f, .055f), new Ring(.062f, -.054f, .106f, .086f, .084f), new Ring(.066f, .010f, .130f, .106f, .102f, Taper: -.05f),
            new Ring(.064f, .075f, .127f, .101f, .099f, Taper: -.05f), new Ring(.062f, .102f, .118f, .092f, .092f, Taper: -.05f, Fine: true), new Ring(.056f, .128f, .096f, .070f, .078f),
            new Ring(.037f, .152f, .069f, .053f, .052f, Taper: -.10f),
            new Ring(.031f, .200f, .060f, .045f, .043f, Taper: -.14f), new Ring(.029f, .236f, .054f, .040f, .039f, Taper: -.14f),
            new Ring(.029f, .256f, .036f, .027f, .027f));
        b.Small = true;
        // a closed mouth is a dark line: the jaw lies between the lips
        b.Loft("jaw", up, 8, .05f, (p, n) => new(n.Y > .6f ? MathF.Abs(p.X) < .014f ? Mouth : Lip : breed.Chin),
            new Ring(-.004f, .092f, .052f, .018f, .024f), new Ring(-.008f, .145f, .046f, .014f, .023f),
            new Ring(-.008f, .200f, .039f, .011f, .019f), new Ring(-.005f, .232f, .022f, .007f, .010f));
        // over its tip and down
        b.Loft("tongue", Vector3.Normalize(new(0, 1, 1)), 8, .05f, (p, _) => new(MathF.Abs(p.X) < .006f ? Groove : Pink),
            new Ring(.004f, .130f, .022f, .005f, .004f), new Ring(.009f, .190f, .028f, .006f, .004f), new Ring(.006f, .232f, .031f, .006f, .004f),
            new Ring(-.010f, .254f, .032f, .006f, .004f), new Ring(-.034f, .262f, .030f, .006f, .004f), new Ring(-.050f, .262f, .016f, .004f, .003f));
        // The nose starts at z .234, inside the muzzle that ends at .256, and is widest at .260,
        // so it covers the muzzle's blunt end.
        b.Loft("head", up, 8, .05f, (_, _) => new(Black), new Ring(.052f, .234f, .022f, .015f, .013f),
            new Ring(.051f, .260f, .033f, .021f, .020f, Taper: .15f), new Ring(.049f, .278f, .018f, .012f, .012f));
        b.Small = false;
        b.Both((side, s) => Quadruped.Tuft(b, "head", new(s * .078f, .026f, .030f), new(s * .137f, -.014f, .004f), .088f, breed.Cheek));
        var (wide, high) = breed.Ears;
        b.Both((side, s) =>
        {
            // Stretches the ear from its root at .115, which stays where it is on the skull. With
            // a height of 1.2 the tip goes from .262 to .115 + .147 * 1.2 = .2914. The border of
            // the tip's colour goes through the same function and keeps its share of the ear.
            float Up(float y) => .115f + (y - .115f) * high;
            b.Loft("ear" + side, Vector3.UnitZ, 6, .05f, (p, n) => new(n.Z > .45f ? breed.EarInside : p.Y > Up(.21f) ? breed.EarTip : breed.EarOutside),
                new Ring(.115f, -.005f, .050f * wide, .022f, .026f, s * .074f), new Ring(Up(.170f), .000f, .046f * wide, .014f, .024f, s * .092f),
                new Ring(Up(.222f), .008f, .028f * wide, .008f, .016f, s * .107f), new Ring(Up(.262f), .014f, .005f, .003f, .004f, s * .115f));
            b.Eye("eye" + side, new(s * .061f, .079f, .150f), new(s * .30f, .10f, 1), .0275f, .0295f, 0x3A3033, breed.Iris, 0x17120F, breed.Pupil, breed.Pupil + .02f, lashes: 0x3A3033);
        });
        // Legs and tail are given in body measures, so this must come before BuildHead returns.
        b.From(default);
    }

    // ---- The shepherd ----

    const uint Tan = 0xC08E5C, Deep = 0x9A6C45, Light = 0xD0A878, Cream = 0xE2C79F, Saddle = 0x403E47, Mask = 0x48444A;

    /// <summary>
    /// The tail hangs: each joint is lower and further back than the one before. The rings in
    /// Shepherd's Tail follow this line and go on past the last joint to a point at height .205.
    /// </summary>
    public static BodyRig ShepherdRig() => MakeRig(new(0, .440f, -.305f), new(0, .385f, -.385f), new(0, .310f, -.450f));

    /// <summary>
    /// In the colour functions the first match wins. The saddle's lower edge is a wave: .41 at z 0,
    /// where it hangs lowest, and about .455 at z -.3. In Face, "is var x" always matches and only
    /// gives the distance from the middle a name; it has to stay the first test, since the later
    /// ones read x. A point at (.05, .10, .14) is too high for the muzzle and too far out for the
    /// forehead line, so it is a cream brow.
    /// </summary>
    public static readonly Breed Shepherd = new(
        Coat: static (p, n) => p.Z > .20f && n.Z > .3f ? Cream : n.Y < -.5f ? Light : p.Y > .44f - .03f * MathF.Cos(p.Z * 7) && p.Z < .23f ? Saddle : Tan,
        Ruff: static (_, n) => n.Z > .25f ? Cream : Saddle,
        Face: static (p, n) => MathF.Abs(p.X) is var x && p.Z > .130f && p.Y < .085f && x < .066f ? Mask // muzzle
            : p.Z > .04f && x < .025f && n.Y > .2f ? Deep // a line up the forehead
            : p.Z > .125f && x > .03f ? Cream // brows
            : p.Y < .035f && p.Z > -.02f ? Light // cheeks
            : p.Y > .10f && p.Z < .06f ? Deep : Tan,
        Leg: static p => p.Y < .22f ? Light : Tan,
        Paw: Cream, Claw: Mask, Chin: 0x5A5052, Cheek: Light, EarInside: 0xDDA88C, EarOutside: Deep, EarTip: Mask, Iris: 0x503522, Pupil: .80f, Fur: 1, Ears: (1, 1),
        Tail: static b => b.Loft("tail1 tail2 tail3", up, 8, .04f, (p, _) => new(p.Z < -.2f || p.Y > .41f ? Saddle : Light),
            new Ring(.445f, -.285f, .036f, .034f, .034f), new Ring(.420f, -.350f, .048f, .044f, .046f),
            new Ring(.360f, -.420f, .060f, .054f, .058f), new Ring(.285f, -.470f, .054f, .050f, .052f),
            new Ring(.205f, -.500f, .014f, .014f, .014f)));
}
