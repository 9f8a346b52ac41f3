/*
 * Models a cow in two steps: MakeRig places the joints of the skeleton, and Build lays the skin
 * around them for one level of detail. Build refers to bones by the names that MakeRig gave them,
 * so a bone renamed in one must be renamed in the other. Both measure the head from HeadAt in
 * units of HeadSize, which keeps jaw, ears and eyes on their joints when the head is moved or
 * resized. The builder carries settings from call to call (Ragged, Small, From), so the order of
 * calls in Build matters.
 */
namespace Roadmirth.Models.Creatures;

/// The dairy cow. Real measures: withers 1.4 m, 2.4 m long; here with shorter legs and a larger head.
static class Cow
{
    static readonly Vector3 Up = Vector3.UnitY;
    const uint White = 0xF4EDE2, Patch = 0x4A4246, Pink = 0xE9AFA0, Horn = 0xE6D6B4, Hoof = 0x5A4C48;
    static readonly Vector3 HeadAt = new(0, 1.30f, 1.02f);
    const float HeadSize = 1.12f;

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        // Turns head measures into body measures: the jaw's (0, -.02, .12) times 1.12 is (0,
        // -.0224, .1344), which puts its joint at (0, 1.2776, 1.1544).
        Vector3 Head(float x, float y, float z) => HeadAt + new Vector3(x, y, z) * HeadSize;
        rig.Add("chest", null, new(0, 1.00f, .45f));
        rig.Add("spine", "chest", new(0, 1.03f, -.05f));
        rig.Add("hips", "spine", new(0, 1.03f, -.50f));
        rig.Add("neck", "chest", new(0, 1.08f, .62f), .6f);
        rig.Add("head", "neck", HeadAt, 0);
        rig.Add("jaw", "head", Head(0, -.02f, .12f));
        rig.Add("tongue", "jaw", Head(0, -.04f, .30f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", Head(s * .125f, .100f, .02f));
            rig.Add("eye" + side, "head", Head(s * .115f, .075f, .15f));
            // The pole points to the side on which the knee lies. In front the knee, at z .45, is
            // behind hip (.56) and ankle (.50), hence -Z; behind it is ahead of both, -.44 against
            // -.58 and -.70, hence +Z.
            rig.AddLimb("F" + side, "chest",
                hip: new(s * .19f, .78f, .56f), knee: new(s * .20f, .60f, .45f),
                ankle: new(s * .19f, .26f, .50f), toe: new(s * .19f, .05f, .53f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips",
                hip: new(s * .18f, .90f, -.58f), knee: new(s * .21f, .66f, -.44f),
                ankle: new(s * .20f, .34f, -.70f), toe: new(s * .20f, .05f, -.64f), pole: new(0, 0, 1));
        }
        rig.Add("tail1", "hips", new(0, 1.22f, -.86f), 0);
        rig.Add("tail2", "tail1", new(0, .95f, -.93f), 0);
        rig.Add("tail3", "tail2", new(0, .70f, -.95f), 0);
        return Quadruped.Group(rig);
    }

    /// Wider: how much larger its spots are, for a body of so few triangles that none lies within one.
    static Paint Coat(Vector3 p, float wider)
    {
        // Height counts for nine tenths only, so a spot is taller than it is long: one of radius
        // .30 reaches .30 along the body but .333 up and down.
        bool Spot(float x, float y, float z, float r) => new Vector3(p.X - x, (p.Y - y) * .9f, p.Z - z).Length() < r * wider;
        bool dark = Spot(.2f, 1.15f, .28f, .30f) || Spot(-.3f, 1.05f, -.05f, .28f) || Spot(.25f, 1.1f, -.52f, .27f) ||
            Spot(-.15f, 1.3f, -.72f, .26f) || Spot(-.3f, 1.0f, .55f, .16f);
        return new(dark ? Patch : White);
    }

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(1.35f), Least = .2f };
        b.Ragged = true;
        // The last level alone widens the spots: a radius of .30 becomes .342 there, so a point
        // .32 from the middle of that spot is inside it, and outside it in the other levels.
        b.Loft("hips spine chest", Up, 12, .2f, (p, _) => Coat(p, level == BodyBuilder.Levels - 1 ? 1.14f : 1),
            new Ring(1.04f, -.90f, .12f, .14f, .16f, Square: .4f), new Ring(1.03f, -.82f, .25f, .22f, .28f, Square: .4f),
            new Ring(1.01f, -.56f, .31f, .27f, .36f, Square: .35f), new Ring(.98f, -.20f, .33f, .27f, .40f, Square: .25f),
            new Ring(.97f, .12f, .33f, .28f, .40f, Square: .2f), new Ring(.98f, .42f, .29f, .32f, .37f, Square: .2f),
            new Ring(1.00f, .64f, .22f, .27f, .30f, Square: .2f), new Ring(1.01f, .74f, .11f, .15f, .18f));
        // The setting holds until it is changed, and of all the parts only the trunk shall have
        // it.
        b.Ragged = false;
        // Both conditions must hold for the dark colour, so the throat, whose normals point down,
        // stays white along its whole length, and so does the root of the neck below 1.1.
        b.Limb("chest neck head", Up, 10, .10f, (p, n) => new(p.Y > 1.1f && n.Y > -.3f ? Patch : White),
            new Ring(1.02f, .52f, .19f, .25f, .25f), new Ring(1.12f, .72f, .165f, .20f, .24f), new Ring(1.25f, .90f, .14f, .16f, .18f),
            new Ring(1.34f, 1.03f, .11f, .12f, .13f));
        // From here on places are head measures, in the colour functions too: .285 below is just
        // behind the muzzle's ring at .29, not a place in the trunk.
        b.From(HeadAt, HeadSize);
        // The first match wins. The pink muzzle comes before the white blaze, so the blaze, .05 to
        // either side of the middle, ends at z .285; white below and dark elsewhere follow.
        b.Loft("head", Up, 10, .05f, (p, n) => new(p.Z > .285f ? Pink : MathF.Abs(p.X) < .05f && n.Y > 0 ? White : p.Y < -.0f && p.Z > .1f ? White : Patch),
            new Ring(.06f, -.06f, .08f, .07f, .08f), new Ring(.06f, -.01f, .145f, .115f, .115f, Square: .2f),
            new Ring(.055f, .09f, .150f, .110f, .120f, Square: .2f), new Ring(.035f, .17f, .118f, .090f, .085f, Square: .2f),
            new Ring(.010f, .29f, .100f, .070f, .055f, Square: .3f), new Ring(-.005f, .35f, .115f, .068f, .050f, Square: .3f),
            new Ring(-.010f, .395f, .085f, .048f, .036f, Square: .3f));
        b.Small = true;
        b.Loft("jaw", Up, 8, .05f, (p, _) => new(p.Z > .25f ? Pink : White), new Ring(-.045f, .10f, .085f, .03f, .045f),
            new Ring(-.055f, .24f, .072f, .03f, .035f), new Ring(-.055f, .345f, .070f, .025f, .026f), new Ring(-.05f, .37f, .04f, .012f, .012f));
        // Nostrils: each begins at z .385, inside the muzzle that ends at .395, and comes out at
        // .405, so no gap shows around it.
        b.Both((side, s) => b.Loft("head", Up, 5, .05f, (_, _) => new(0x8C5F58), new Ring(.012f, .385f, .012f, .010f, .010f, s * .045f),
            new Ring(.014f, .405f, .010f, .008f, .008f, s * .043f)));
        b.Small = false;
        b.Both((side, s) =>
        {
            b.Loft("ear" + side, Vector3.UnitZ, 6, .05f, (_, n) => new(n.Z > .4f ? Pink : Patch),
                new Ring(.10f, .015f, .040f, .022f, .022f, s * .11f), new Ring(.105f, .015f, .058f, .015f, .024f, s * .19f),
                new Ring(.085f, .015f, .045f, .010f, .016f, s * .27f), new Ring(.065f, .015f, .008f, .004f, .004f, s * .315f));
            // The horns go outwards from .085 to .118 while they rise, then back to .112, which
            // turns the tips slightly inwards.
            b.Loft("head", Vector3.UnitZ, 6, .05f, (_, _) => new(Horn), new Ring(.135f, .0f, .026f, .026f, .026f, s * .085f),
                new Ring(.205f, .01f, .020f, .020f, .020f, s * .118f), new Ring(.255f, .02f, .005f, .005f, .005f, s * .112f));
            // The eye looks outwards a little more than forwards (.75 against .7). Its middle lies
            // within .003 of the joint in MakeRig; move both together, or it swings when it turns.
            b.Eye("eye" + side, new(s * .112f, .078f, .15f), new(s * .75f, .08f, .7f), .034f, .036f, 0x3A3033, 0x4B3322, 0x17120F, .84f, .86f);
        });
        // Back to body measures: legs, udder and tail below are given from the ground, and would
        // land at the head without this.
        b.From(default);
        b.Both((side, s) =>
        {
            Paint Leg(Vector3 p, Vector3 n) => new(White);
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 8, .07f, Leg,
                new Ring(.92f, .48f, .07f, .14f, .14f, s * .17f), new Ring(.74f, .50f, .105f, .14f, .14f, s * .20f),
                new Ring(.58f, .46f, .090f, .105f, .105f, s * .20f), new Ring(.40f, .475f, .066f, .070f, .070f, s * .195f),
                new Ring(.26f, .495f, .066f, .068f, .068f, s * .19f), new Ring(.12f, .505f, .058f, .058f, .058f, s * .19f));
            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 8, .07f, Leg,
                new Ring(1.08f, -.58f, .08f, .20f, .18f, s * .15f), new Ring(.86f, -.56f, .130f, .22f, .20f, s * .19f),
                new Ring(.66f, -.49f, .115f, .145f, .16f, s * .21f), new Ring(.48f, -.60f, .072f, .09f, .09f, s * .205f),
                new Ring(.34f, -.69f, .060f, .066f, .070f, s * .20f), new Ring(.13f, -.66f, .056f, .058f, .058f, s * .20f));
            // Front and hind hooves share one recipe and differ in bone and z. Their common x of
            // .195 is .005 off either toe joint, which lie at .19 and .20.
            foreach (var (leg, z) in new[] { ($"F{side}4", .52f), ($"H{side}4", -.65f) })
                b.Loft(leg, Up, 7, .05f, (_, _) => new(Hoof), new Ring(.06f, z - .08f, .050f, .06f, .06f, s * .195f, .4f),
                    new Ring(.065f, z - .01f, .075f, .065f, .065f, s * .195f, .4f),
                    new Ring(.045f, z + .085f, .070f, .035f, .045f, s * .195f, .4f));
        });
        // The udder hangs from the hips alone, so it goes with the hindquarters and does not bend
        // with the spine.
        b.Loft("hips", Up, 8, .1f, (_, _) => new(Pink), new Ring(.66f, -.46f, .08f, .08f, .05f), new Ring(.62f, -.36f, .14f, .10f, .10f),
            new Ring(.66f, -.22f, .08f, .08f, .04f));
        // The colour changes at .72, the height of the ring where the thin tail (.024) begins to
        // widen into its tuft (.055), so only the tuft is dark.
        b.Loft("tail1 tail2 tail3", Vector3.UnitZ, 6, .1f, (p, _) => new(p.Y < .72f ? Patch : White),
            new Ring(1.22f, -.84f, .035f, .035f, .035f), new Ring(1.10f, -.90f, .030f, .030f, .030f), new Ring(.95f, -.93f, .024f, .024f, .024f),
            new Ring(.72f, -.95f, .024f, .024f, .024f), new Ring(.60f, -.95f, .055f, .055f, .055f),
            new Ring(.45f, -.95f, .010f, .010f, .010f));
        return b;
    }
}
