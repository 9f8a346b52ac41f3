/*
 * Shapes a goat as lofted rings on the bones of a BodyRig and picks its colours. Build fills a
 * BodyBuilder part by part: trunk and neck in whole-body coordinates, the head's parts in a
 * smaller frame of their own, then legs, hooves and tail in whole-body coordinates again. Its
 * paints name a slot, and Dress returns the colours in slot order, so the two have to stay in
 * step.
 */
namespace Roadmirth.Models.Creatures;

/// The goat, a sheep's size without the wool: horns that sweep back, a beard, a short tail that stands up. It moves like a sheep.
static class Goat
{
    /// <summary>
    /// Places in the array that Dress returns. The painters pair them with Plain, which is white,
    /// so that the hue comes from Dress.
    /// </summary>
    const int Coat = 1, Belly = 2;
    const uint Plain = 0xFFFFFF, Horn = 0x6E6054, Hoof = 0x3C3436, Inner = 0xC99A8C;
    const float HeadSize = .60f;
    static readonly Vector3 up = Vector3.UnitY, headAt = new(0, .70f, .46f);
    static readonly uint[] coats = [0xEFE6D6, 0xA9744A, 0x6B5344, 0xD9C09A, 0x4C4546], bellies = [0xF6F0E4, 0xE8D2B0, 0x3A3230, 0xF4EBDC, 0xD8CCBC];

    public static Vector3[] Dress(int number)
    {
        // Large numbers wrap round: 7 % 5 is 2, the coat 0x6B5344 with the belly 0x3A3230. A
        // negative number can give a negative index, which throws. A new coat needs a belly at the
        // same place.
        int which = number % coats.Length;
        return [Vector3.One, Palette.Rgb(coats[which]), Palette.Rgb(bellies[which])];
    }

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        // For a normal of length 1, -.45 is about 27 degrees below level: flanks keep the coat,
        // and what looks further down takes the belly's colour.
        static Paint Hide(Vector3 p, Vector3 n) => new(Plain, n.Y < -.45f ? Belly : Coat);
        static Paint Leg(Vector3 p, Vector3 n) => new(Plain, p.Y < .24f ? Belly : Coat);
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(.75f), Least = .10f };
        b.Loft("hips spine chest", up, 10, .08f, Hide,
            new Ring(.56f, -.42f, .06f, .07f, .08f), new Ring(.555f, -.36f, .125f, .12f, .14f, Square: .2f), new Ring(.54f, -.20f, .155f, .14f, .19f, Square: .15f),
            new Ring(.53f, -.02f, .165f, .14f, .20f), new Ring(.535f, .16f, .150f, .15f, .19f), new Ring(.56f, .29f, .115f, .14f, .16f), new Ring(.57f, .36f, .06f, .08f, .08f));
        b.Limb("chest neck head", up, 8, .05f, Hide, new Ring(.58f, .25f, .095f, .12f, .12f), new Ring(.64f, .36f, .070f, .085f, .085f), new Ring(.72f, .43f, .058f, .06f, .07f), new Ring(.76f, .47f, .04f, .04f, .04f));
        // Until the next From, rings count from headAt and shrink by HeadSize: the head's first
        // ring, .06 up, lies at .70 + .06 * .60 = .736, so that the neck's last ring at .76 ends
        // within the head.
        b.From(headAt, HeadSize);
        b.Loft("head", up, 9, .05f, (p, _) => new(Plain, p.Z > .2f ? Belly : Coat),
            new Ring(.06f, -.06f, .07f, .06f, .07f), new Ring(.06f, .00f, .110f, .095f, .10f), new Ring(.050f, .09f, .112f, .090f, .10f),
            new Ring(.030f, .18f, .080f, .070f, .07f), new Ring(.000f, .28f, .060f, .052f, .045f), new Ring(-.012f, .345f, .045f, .038f, .032f), new Ring(-.014f, .37f, .020f, .018f, .016f));
        b.Loft("jaw", Vector3.UnitZ, 5, .03f, (_, _) => new(Plain, Belly), new Ring(-.045f, .22f, .035f, .03f, .03f), new Ring(-.12f, .21f, .026f, .022f, .022f), new Ring(-.21f, .19f, .005f, .006f, .006f));
        b.Both((side, s) =>
        {
            b.Loft("head", Vector3.UnitZ, 6, .02f, (_, _) => new(Horn), new Ring(.12f, .04f, .026f, .030f, .030f, s * .045f), new Ring(.26f, .01f, .022f, .026f, .026f, s * .075f),
                new Ring(.36f, -.09f, .016f, .020f, .020f, s * .105f), new Ring(.38f, -.21f, .005f, .006f, .006f, s * .130f));
            b.Loft("ear" + side, Vector3.UnitZ, 6, .05f, (_, n) => n.Z > .4f ? new(Inner) : new(Plain, Coat),
                new Ring(.09f, .00f, .030f, .020f, .020f, s * .09f), new Ring(.095f, .00f, .048f, .014f, .020f, s * .17f),
                new Ring(.075f, .00f, .036f, .010f, .014f, s * .24f), new Ring(.055f, .00f, .006f, .004f, .004f, s * .29f));
            b.Eye("eye" + side, new(s * .090f, .070f, .14f), new(s * .75f, .08f, .7f), .028f, .030f, 0xF0D9A0, 0xB98A3C, 0x17120F, .74f, .80f);
        });
        // Back to whole-body coordinates; without it legs and tail would be small and hang from
        // the head.
        b.From(default);
        b.Both((side, s) =>
        {
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 7, .03f, Leg,
                new Ring(.50f, .22f, .045f, .07f, .07f, s * .09f), new Ring(.32f, .20f, .036f, .042f, .042f, s * .10f), new Ring(.20f, .205f, .024f, .026f, .026f, s * .10f),
                new Ring(.12f, .212f, .023f, .024f, .024f, s * .10f), new Ring(.06f, .22f, .022f, .022f, .022f, s * .10f));
            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 7, .03f, Leg,
                new Ring(.52f, -.27f, .05f, .09f, .08f, s * .09f), new Ring(.34f, -.21f, .042f, .055f, .055f, s * .11f), new Ring(.23f, -.255f, .026f, .030f, .030f, s * .105f),
                new Ring(.16f, -.305f, .023f, .024f, .024f, s * .105f), new Ring(.06f, -.29f, .022f, .022f, .022f, s * .105f));
            // A hoof belongs to the last bone of its leg alone. Its z follows the leg's last ring,
            // .22 in front and -.29 behind, so move both together.
            foreach (var (leg, z) in new[] { ($"F{side}4", .23f), ($"H{side}4", -.29f) })
                b.Loft(leg, up, 6, .02f, (_, _) => new(Hoof), new Ring(.03f, z - .030f, .022f, .026f, .028f, s * .102f, .4f), new Ring(.032f, z, .030f, .028f, .030f, s * .102f, .4f), new Ring(.022f, z + .04f, .026f, .014f, .020f, s * .102f, .4f));
        });
        b.Loft("hips", Vector3.UnitZ, 5, .03f, (_, _) => new(Plain, Coat), new Ring(.60f, -.40f, .030f, .03f, .03f), new Ring(.68f, -.45f, .034f, .02f, .02f), new Ring(.74f, -.46f, .008f, .01f, .01f));
        return b;
    }
}
