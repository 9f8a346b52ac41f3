/*
 * Builds the hen's skeleton and the skin over it, in metres, with the ground at height 0 and the
 * beak towards +Z. MakeRig places the joints, and Build then lofts rings onto that rig, so the
 * bone names in both must agree. A ring gives height, place along Z, half width, two depths and,
 * off the middle, a sideways offset. The builder keeps its origin and its Small flag from call to
 * call, so the order of the steps in Build matters.
 */
namespace Roadmirth.Models.Creatures;

/// The hen, 0.4 m tall: two legs, and a head that moves in jerks.
static class Hen
{
    static readonly Vector3 Up = Vector3.UnitY;
    const uint Feather = 0xC9824E, Dark = 0x8C5634, Breast = 0xE0A468, Red = 0xD9483B, Yellow = 0xEDB54A, TailCol = 0x4E4246;
    static readonly Vector3 HeadAt = new(0, .345f, .112f);

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        // The chest must stay the first bone: Hillside takes bone 0 for the trunk that it tilts
        // and lifts.
        rig.Add("chest", null, new(0, .20f, .0f));
        rig.Add("neck", "chest", new(0, .255f, .075f), .6f);
        rig.Add("head", "neck", HeadAt, 0);
        rig.Add("jaw", "head", HeadAt + new Vector3(0, .002f, .035f));
        rig.Add("tail1", "chest", new(0, .25f, -.09f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("wing" + side, "chest", new(s * .075f, .245f, .045f));
            rig.Add("eye" + side, "head", HeadAt + new Vector3(s * .026f, .014f, .018f));
            // The pole says which way the knee bends. At the knee's height a straight line from
            // hip to ankle would pass at z -.002; the knee stands at .030, so it points to +Z.
            rig.AddLimb("F" + side, "chest",
                hip: new(s * .038f, .160f, .000f), knee: new(s * .040f, .120f, .030f),
                ankle: new(s * .038f, .055f, -.005f), toe: new(s * .038f, .006f, .012f), pole: new(0, 0, 1));
        }
        rig.Group("legs", "FL", "FR");
        rig.Group("wings", "wingL", "wingR");
        return rig;
    }

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(.36f), Least = .054f };
        // The breast is tested first, so a point at z .07 that faces up is still Breast and not
        // Dark.
        b.Loft("chest", Up, 10, .03f, (p, n) => new(p.Z > .05f ? Breast : n.Y > .2f ? Dark : Feather),
            new Ring(.245f, -.135f, .018f, .018f, .025f), new Ring(.232f, -.10f, .055f, .040f, .060f),
            new Ring(.210f, -.045f, .085f, .062f, .090f), new Ring(.200f, .015f, .094f, .070f, .092f),
            new Ring(.208f, .070f, .078f, .062f, .078f), new Ring(.222f, .108f, .040f, .035f, .045f));
        b.Limb("chest neck head", Vector3.UnitZ, 9, .025f, (_, n) => new(n.Z > .2f ? Breast : Feather),
            new Ring(.215f, .055f, .062f, .055f, .06f), new Ring(.265f, .080f, .048f, .042f, .046f), new Ring(.315f, .100f, .034f, .030f, .032f),
            new Ring(.350f, .110f, .030f, .028f, .030f));
        // From here on rings count from HeadAt: a height of .012 means .357 above the ground.
        b.From(HeadAt);
        b.Loft("head", Up, 9, .02f, (_, _) => new(Breast), new Ring(.008f, -.032f, .016f, .015f, .015f),
            new Ring(.012f, -.012f, .031f, .029f, .028f), new Ring(.012f, .012f, .030f, .028f, .027f),
            new Ring(.010f, .030f, .015f, .014f, .014f));
        b.Loft("head", Up, 6, .02f, (_, _) => new(Yellow), new Ring(.008f, .024f, .011f, .009f, .006f),
            new Ring(.005f, .042f, .007f, .006f, .004f), new Ring(.000f, .056f, .002f, .002f, .002f));
        b.Small = true;
        // The lower beak hangs on the jaw and the upper one on the head, so they part when the jaw
        // turns.
        b.Loft("jaw", Up, 5, .02f, (_, _) => new(0xD29A36), new Ring(-.001f, .024f, .008f, .002f, .005f), new Ring(-.002f, .047f, .002f, .001f, .002f));
        // comb: three points; wattles below the beak
        b.Small = false;
        // The middle point is the highest, .345 + .066 = .411 m. Their lowest rings start inside
        // the skull, so no gap shows.
        foreach (var (z, top) in new[] { (.022f, .056f), (.002f, .066f), (-.018f, .058f) })
            b.Loft("head", Vector3.UnitZ, 4, .02f, (_, _) => new(Red), new Ring(.030f, z, .007f, .013f, .013f),
                new Ring(.046f, z - .002f, .006f, .011f, .011f), new Ring(top, z - .006f, .002f, .003f, .003f));
        b.Both((side, s) =>
        {
            b.Loft("jaw", Vector3.UnitZ, 5, .02f, (_, _) => new(Red), new Ring(-.004f, .024f, .005f, .008f, .006f, s * .007f),
                new Ring(-.022f, .026f, .007f, .010f, .008f, s * .008f), new Ring(-.032f, .026f, .002f, .003f, .003f, s * .008f));
            b.Eye("eye" + side, new(s * .024f, .015f, .016f), new(s * .9f, .05f, .45f), .0085f, .0090f, 0x5A3A28, 0xD08A34, 0x17120F, .74f, .78f);
        });
        // Back to the body's origin; without this, wings and legs would sit .345 too high and .112
        // too far forward.
        b.From(default);
        b.Both((side, s) =>
        {
            b.Loft("wing" + side, Vector3.UnitY, 7, .02f, (p, _) => new(p.Z < -.055f ? TailCol : Dark),
                new Ring(.225f, .070f, .012f, .028f, .030f, s * .078f), new Ring(.215f, .030f, .016f, .044f, .046f, s * .094f),
                new Ring(.215f, -.030f, .014f, .040f, .040f, s * .090f), new Ring(.225f, -.085f, .008f, .022f, .022f, s * .066f),
                new Ring(.232f, -.120f, .003f, .006f, .006f, s * .045f));
            b.Limb($"F{side}1 F{side}2", Vector3.UnitZ, 7, .015f, (_, _) => new(Feather), new Ring(.175f, .002f, .028f, .040f, .040f, s * .038f),
                new Ring(.130f, .018f, .024f, .028f, .028f, s * .040f), new Ring(.085f, .010f, .011f, .012f, .012f, s * .039f));
            // The bare shank starts at .095, inside the feathered thigh that ends at .085, which
            // hides the seam.
            b.Loft($"F{side}2 F{side}3", Vector3.UnitZ, 5, .01f, (_, _) => new(Yellow), new Ring(.095f, .014f, .008f, .008f, .008f, s * .039f),
                new Ring(.055f, -.005f, .007f, .007f, .007f, s * .038f), new Ring(.010f, .004f, .007f, .007f, .007f, s * .038f));
            // The outer toes end .030 to either side of the middle one and a little shorter, at z
            // .052 - .55 * .014 = .044.
            foreach (float spread in new[] { -.55f, 0f, .55f })
                b.Loft($"F{side}4", Up, 4, .01f, (_, _) => new(Yellow), new Ring(.008f, .002f, .006f, .006f, .007f, s * .038f),
                    new Ring(.006f, .052f - MathF.Abs(spread) * .014f, .004f, .003f, .005f, s * .038f + spread * .055f));
            b.Loft($"F{side}4", Up, 4, .01f, (_, _) => new(Yellow), new Ring(.008f, .004f, .006f, .006f, .007f, s * .038f),
                new Ring(.006f, -.028f, .003f, .003f, .004f, s * .038f));
        });
        // One feather stands upright and two fan out: a side feather starts at x .022 and ends at
        // .022 + .05 = .072.
        foreach (var (x, lean) in new[] { (0f, 0f), (.022f, .05f), (-.022f, -.05f) })
            b.Loft("tail1", Up, 5, .02f, (_, _) => new(TailCol), new Ring(.240f, -.095f, .010f, .028f, .028f, x),
                new Ring(.300f, -.145f, .009f, .040f, .034f, x + lean * .6f), new Ring(.350f, -.165f, .004f, .016f, .012f, x + lean));
        return b;
    }
}
