/*
 * Gives the horse its colours, skeleton and skin, in metres, with the head towards +Z. MakeRig
 * sets the joints and Build covers them, handing head, hair and legs to helpers that add to the
 * same builder. Skin is painted with a shade and a slot number, and Dress supplies the colours for
 * those slots, so one shape serves horses of different coats. The helpers rely on the builder's
 * current origin and Small flag: Head needs the origin at headAt, Locks and Legs need it at zero.
 */
namespace Roadmirth.Models.Creatures;

/// The horse, 1.5 m at the withers. Each has a coat of its own; mane, tail and lower legs share their colour.
static class Horse
{
    /// <summary>
    /// Slots into the array that Dress returns; slot 0 there is white, for paint with a colour of
    /// its own, such as the hooves.
    /// </summary>
    const int Coat = 1, Points = 2, Blaze = 3;
    const uint Plain = 0xFFFFFF, Dusky = 0xD8CAC2, Muzzle = 0xA08E88, Pale = 0xFFF6EA, Hoof = 0x4A4040;
    static readonly Vector3 up = Vector3.UnitY, headAt = new(0, 1.80f, 1.00f);

    /// <summary>
    /// The second and third looks repeat the coat as their blaze, so those horses show none.
    /// </summary>
    static readonly (uint Coat, uint Points, uint Blaze)[] looks =
        [(0x875C40, 0x362C2A, 0xEFE6D8), (0x744E3A, 0x2E2828, 0x744E3A), (0x98724F, 0x3E302C, 0x98724F), (0xC6A67E, 0xEADFC8, 0xF2EADC), (0x5E483C, 0x332C2C, 0xEFE6D8)];

    /// <summary>
    /// Numbers beyond the list start again: 7 % 5 = 2 gives the third look. The number must not be
    /// negative, since the remainder would be too and the index would throw.
    /// </summary>
    public static Vector3[] Dress(int number)
    {
        var (coat, points, blaze) = looks[number % looks.Length];
        // The order must match Coat, Points and Blaze, with white in front of them.
        return [Vector3.One, Palette.Rgb(coat), Palette.Rgb(points), Palette.Rgb(blaze)];
    }

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        // First bone, and so the trunk for Hillside and the measure of size for Life, which also
        // looks up spine, hips, ears and the three tail bones by name.
        rig.Add("chest", null, new(0, 1.12f, .45f));
        rig.Add("spine", "chest", new(0, 1.15f, -.05f));
        rig.Add("hips", "spine", new(0, 1.16f, -.50f));
        rig.Add("neck", "chest", new(0, 1.24f, .58f), .6f);
        rig.Add("head", "neck", headAt, 0);
        rig.Add("jaw", "head", headAt + new Vector3(0, -.14f, .04f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", headAt + new Vector3(s * .05f, .10f, .00f));
            rig.Add("eye" + side, "head", headAt + new Vector3(s * .09f, -.06f, .13f));
            // Fore and hind legs bend opposite ways, so their poles differ. Here the knee lies
            // behind the line from hip to ankle, .44 against about .55, and the pole points back;
            // the hind knee lies in front of its line.
            rig.AddLimb("F" + side, "chest", hip: new(s * .14f, .98f, .58f), knee: new(s * .15f, .80f, .44f), ankle: new(s * .14f, .46f, .49f), toe: new(s * .14f, .05f, .54f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips", hip: new(s * .14f, 1.08f, -.54f), knee: new(s * .16f, .84f, -.40f), ankle: new(s * .14f, .55f, -.72f), toe: new(s * .14f, .05f, -.63f), pole: new(0, 0, 1));
        }
        rig.Add("tail1", "hips", new(0, 1.36f, -.80f), 0);
        rig.Add("tail2", "tail1", new(0, 1.08f, -.94f), 0);
        rig.Add("tail3", "tail2", new(0, .76f, -.96f), 0);
        return Quadruped.Group(rig);
    }

    /// <summary>
    /// White leaves the slot's colour as it is; a darker shade such as Dusky would dim it.
    /// </summary>
    static Paint Hide(Vector3 at, Vector3 normal) => new(Plain, Coat);
    static Paint Hair(Vector3 at, Vector3 normal) => new(Plain, Points);

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(1.5f), Least = .14f };
        b.Loft("hips spine chest", up, 12, .2f, Hide,
            new Ring(1.22f, -.84f, .09f, .12f, .15f, Square: .2f), new Ring(1.20f, -.75f, .20f, .22f, .25f, Square: .2f), new Ring(1.18f, -.54f, .265f, .295f, .27f, Square: .2f),
            new Ring(1.16f, -.28f, .255f, .265f, .285f, Square: .1f), new Ring(1.13f, .00f, .275f, .265f, .325f, Square: .1f), new Ring(1.13f, .26f, .255f, .32f, .335f, Square: .1f, Fine: true),
            new Ring(1.15f, .46f, .215f, .345f, .33f), new Ring(1.16f, .64f, .185f, .25f, .25f), new Ring(1.15f, .76f, .10f, .13f, .14f));
        // The neck's first ring lies deep in the chest, at z .44 where the trunk reaches .76, so
        // the two shapes meet without a gap.
        b.Limb("chest neck head", up, 10, .10f, Hide,
            new Ring(1.19f, .44f, .165f, .27f, .27f), new Ring(1.37f, .64f, .125f, .205f, .22f), new Ring(1.58f, .83f, .092f, .16f, .16f), new Ring(1.80f, 1.00f, .070f, .10f, .11f));
        // Head gives its rings relative to headAt, the other helpers from the ground, so the
        // origin is moved just for that call and then put back.
        b.From(headAt);
        Head(b);
        b.From(default);
        Locks(b);
        b.Both((side, s) => Legs(b, side, s));
        return b;
    }

    static void Head(BodyBuilder b)
    {
        // The muzzle is tested before the blaze, so the stripe ends at z .32. It is .04 wide,
        // starts at z .04 and runs only where the skin faces up. These limits count from headAt,
        // like the rings.
        b.Loft("head", up, 10, .05f, static (p, n) => p.Z > .32f ? new(Muzzle, Coat) : n.Y > .5f && MathF.Abs(p.X) < .02f && p.Z > .04f ? new(Plain, Blaze) : new(Plain, Coat),
            new Ring(.03f, -.03f, .060f, .05f, .07f), new Ring(-.01f, .05f, .098f, .075f, .125f, Square: .2f), new Ring(-.08f, .14f, .094f, .072f, .140f, Square: .2f),
            new Ring(-.17f, .25f, .068f, .060f, .088f, Square: .2f), new Ring(-.25f, .35f, .054f, .050f, .060f, Square: .2f), new Ring(-.31f, .42f, .060f, .048f, .062f, Square: .3f),
            new Ring(-.345f, .455f, .040f, .028f, .040f));
        b.Both((side, s) =>
        {
            b.Loft("ear" + side, Vector3.UnitZ, 5, .05f, Hide,
                new Ring(.08f, .00f, .026f, .020f, .018f, s * .048f), new Ring(.15f, .01f, .030f, .014f, .014f, s * .062f), new Ring(.225f, .025f, .004f, .004f, .004f, s * .058f));
            b.Eye("eye" + side, new(s * .09f, -.055f, .13f), new(s * .92f, .10f, .36f), .024f, .024f, 0x2E2624, 0x3B2A20, 0x17120F, .84f, .86f);
        });
    }

    /// Mane and tail: one shape each that is seen from afar, and locks that fall from it to both sides.
    static void Locks(BodyBuilder b)
    {
        const string neck = "chest neck head";
        b.Limb(neck, up, 5, .10f, Hair,
            new Ring(1.47f, .36f, .016f, .03f, .05f), new Ring(1.57f, .54f, .050f, .04f, .10f), new Ring(1.74f, .72f, .050f, .045f, .10f), new Ring(1.90f, .91f, .044f, .045f, .09f),
            new Ring(1.91f, 1.04f, .024f, .03f, .04f));
        b.Small = true;
        // Aside shrinks from .155 to .085 towards the head because the neck gets thinner there; a
        // lock must hang outside the neck to be seen.
        ReadOnlySpan<(float Y, float Z, float Length, float Aside)> locks = [
            (1.54f, .49f, .24f, .155f), (1.64f, .60f, .31f, .130f), (1.75f, .71f, .33f, .112f), (1.85f, .82f, .30f, .098f), (1.92f, .92f, .24f, .085f)
        ];
        for (int i = 0; i < locks.Length; i++)
        {
            var (y, z, length, aside) = locks[i];
            foreach (float s in (ReadOnlySpan<float>)[-1, 1])
            {
                // Neighbouring locks differ in length, and the longer one changes sides. The
                // first, .24 long, drops .24 * 1.16 = .278 on the side of -1 and .24 * .84 = .202
                // on the other; with the next lock it is the reverse.
                float drop = length * (1 + .16f * s * (i % 2 * 2 - 1));
                b.Limb(neck, Vector3.UnitX, 3, .10f, Hair,
                    new Ring(y, z, .080f, .02f, .02f, s * .02f), new Ring(y - drop * .45f, z + .05f, .085f, .025f, .025f, s * aside),
                    new Ring(y - drop, z + .02f, .012f, .01f, .01f, s * (aside + .025f)));
            }
        }
        // The forelock hangs on the head bone, yet its rings count from the ground, as the origin
        // is at zero again: 1.92 is .12 above headAt.
        b.Limb("head", Vector3.UnitZ, 3, .05f, Hair,
            new Ring(1.92f, 1.00f, .045f, .02f, .02f), new Ring(1.83f, 1.12f, .040f, .02f, .02f), new Ring(1.72f, 1.18f, .006f, .01f, .01f, .02f));
        b.Small = false;
        b.Loft("tail1 tail2 tail3", Vector3.UnitZ, 6, .1f, Hair,
            new Ring(1.38f, -.78f, .036f, .036f, .036f), new Ring(1.26f, -.91f, .050f, .045f, .045f), new Ring(1.00f, -.97f, .080f, .065f, .070f),
            new Ring(.72f, -.97f, .075f, .060f, .065f), new Ring(.42f, -.94f, .012f, .012f, .012f));
        b.Small = true;
        // The two side locks end unevenly: at height .49 for s = -1 and .59 for s = 1.
        foreach (float s in (ReadOnlySpan<float>)[-1, 1])
            b.Limb("tail1 tail2 tail3", Vector3.UnitZ, 3, .1f, Hair,
                new Ring(1.16f, -.95f, .03f, .03f, .03f, s * .03f), new Ring(.82f, -.99f - s * .03f, .05f, .04f, .04f, s * .065f),
                new Ring(.54f + s * .05f, -1.00f - s * .03f, .006f, .006f, .006f, s * .075f));
        // Legs uses the same builder next, so the flag must not stay on.
        b.Small = false;
    }

    static void Legs(BodyBuilder b, string side, float s)
    {
        // Dark points reach up to .47, then a dusky band of the coat leads over to the plain coat
        // at .62.
        static Paint Leg(Vector3 p, Vector3 n) => p.Y < .47f ? new(Plain, Points) : new(p.Y < .62f ? Dusky : Plain, Coat);
        b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 8, .06f, Leg,
            new Ring(1.10f, .50f, .06f, .15f, .14f, s * .14f), new Ring(.88f, .50f, .080f, .115f, .120f, s * .15f), new Ring(.68f, .475f, .058f, .070f, .072f, s * .145f),
            new Ring(.47f, .488f, .046f, .050f, .046f, s * .14f), new Ring(.38f, .495f, .034f, .036f, .038f, s * .14f, Fine: true),
            new Ring(.19f, .515f, .034f, .036f, .040f, s * .14f, Fine: true),
            new Ring(.10f, .53f, .040f, .042f, .044f, s * .14f));
        b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 8, .06f, Leg,
            new Ring(1.24f, -.56f, .07f, .20f, .19f, s * .12f), new Ring(1.02f, -.57f, .120f, .220f, .220f, s * .145f), new Ring(.82f, -.52f, .092f, .140f, .155f, s * .15f),
            new Ring(.55f, -.705f, .044f, .055f, .058f, s * .14f), new Ring(.43f, -.70f, .035f, .038f, .040f, s * .14f, Fine: true),
            new Ring(.19f, -.665f, .035f, .037f, .041f, s * .14f, Fine: true),
            new Ring(.10f, -.645f, .040f, .042f, .044f, s * .14f));
        // A hoof hangs on the last leg bone alone, so it stays stiff. It reaches up to about .12
        // and so encloses the end of the leg at .10.
        foreach (var (leg, z) in new[] { ($"F{side}4", .53f), ($"H{side}4", -.64f) })
            b.Loft(leg, up, 7, .05f, static (_, _) => new(Hoof),
                new Ring(.050f, z - .055f, .036f, .05f, .050f, s * .14f, .4f), new Ring(.060f, z, .052f, .060f, .060f, s * .14f, .4f),
                new Ring(.035f, z + .07f, .046f, .024f, .035f, s * .14f, .4f));
    }
}
