/*
 * Builds hair, hats and beards out of lofted rings, nearly all on the head bone. Build goes
 * through two switches: the first holds kinds that are complete in themselves and return, and the
 * bun; the second adds what goes with ordinary hair. Whatever has not returned then gets the
 * common cap of hair, and after it long strands or the larger hats. BuildBeard works apart from
 * that, with a kind of its own. Neither sets the builder's origin or scale, so the caller has to
 * do so first.
 */
namespace Roadmirth.Models.Creatures;

/// What people wear on their heads: hair, hats and beards. In shares of body height, the head a fifth larger than life.
static class Headwear
{
    const int Hair = Person.Hair, Extra = Person.Extra;

    /// <summary>
    /// A kind that no branch knows is no error: it falls through both switches and gets the plain
    /// cap of hair.
    /// </summary>
    public static void Build(BodyBuilder b, string kind)
    {
        // Loft is given a direction across the way its rings run: front for what is stacked
        // upwards, up for peaks, which run forwards.
        Vector3 up = Vector3.UnitY, front = Vector3.UnitZ;
        // A new hat that sits over the common hair belongs in this list, or the hair keeps its
        // full size under it. Turban and headscarf aren't here, since they return before that hair
        // is built.
        float k = kind is "cap" or "cap and long hair" or "helmet" or "straw hat" or "beanie" or "flat cap" ? .94f : 1; // hair makes room for a cap
        // White on top and a light grey elsewhere, both in the Hair slot, so that one hair colour
        // still shows light and shade.
        Paint Strand(Vector3 p, Vector3 n) => new(n.Y > .4f ? 0xFFFFFFu : 0xE4E4E4u, Hair);
        var nape = new Ring(.872f, -.028f, .034f, .010f, .024f); // hair that ended above it would be a band around the head
        switch (kind)
        {
            // A low fringe only: its last ring is at .950, where the common cap goes on to 1.015.
            // Hence the return.
            case "bald":
                b.Loft("head", front, 10, .01f, Strand, nape, new Ring(.925f, -.020f, .0560f, .022f, .040f), new Ring(.950f, -.020f, .0545f, .018f, .040f));
                return;
            case "turban": Turban(b); return;
            case "headscarf": Scarf(b); return;
            case "curls":
                // Rough stays set on the builder, so it has to go back to 0 before the return, or
                // whatever is built next would be rough as well.
                b.Rough = .09f;
                b.Loft("head", front, 11, .01f, Strand, new Ring(.885f, -.036f, .062f, .020f, .040f), new Ring(.930f, -.022f, .083f, .034f, .062f),
                    new Ring(.975f, -.008f, .086f, .062f, .074f), new Ring(1.020f, .000f, .068f, .058f, .064f), new Ring(1.046f, -.002f, .030f, .026f, .030f));
                b.Rough = 0;
                return;
            // Leaves the switch instead of returning, because the knot needs the common hair
            // beneath it. Its lowest ring, at 1.000, is sunk into that hair, which reaches 1.015.
            case "bun":
                b.Loft("head", front, 8, .01f, Strand, new Ring(1.000f, -.018f, .022f, .020f, .022f), new Ring(1.022f, -.020f, .034f, .032f, .034f),
                    new Ring(1.046f, -.022f, .031f, .029f, .031f), new Ring(1.062f, -.022f, .014f, .013f, .014f));
                break;
        }
        // Kinds in here add to the common hair and must not return.
        switch (kind)
        {
            case "quiff": // to one side
                b.Rough = .03f;
                b.Loft("head", front, 9, .01f, Strand, new Ring(.980f, .010f, .050f, .042f, .040f, .002f), new Ring(1.000f, .014f, .053f, .050f, .050f, .006f), new Ring(1.016f, .012f, .043f, .042f, .046f, .012f), new Ring(1.024f, .008f, .020f, .018f, .024f, .016f));
                b.Rough = 0;
                break;
            case "ponytail":
                // The rings go back first, from -.040 to -.094, while they sink only from .990 to
                // .960; then they fall almost straight to .845.
                b.Loft("head", front, 7, .01f, Strand, new Ring(.990f, -.040f, .018f, .016f, .016f), new Ring(.992f, -.068f, .026f, .022f, .022f), new Ring(.960f, -.094f, .031f, .024f, .024f), new Ring(.900f, -.098f, .028f, .022f, .022f), new Ring(.845f, -.084f, .010f, .010f, .010f));
                break;
            case "bob": // ends at his chin, turned in
                b.Loft("head", front, 9, .01f, Strand, new Ring(.990f, -.024f, .052f, .030f, .036f), new Ring(.940f, -.030f, .066f, .030f, .040f), new Ring(.892f, -.030f, .068f, .028f, .040f), new Ring(.868f, -.026f, .050f, .020f, .030f));
                b.Both((_, s) => b.Loft("head", front, 7, .01f, Strand, new Ring(1.000f, .012f, .018f, .030f, .034f, s * .030f), new Ring(.965f, .010f, .014f, .032f, .040f, s * .052f),
                    new Ring(.915f, .006f, .016f, .034f, .040f, s * .058f), new Ring(.876f, .004f, .010f, .022f, .030f, s * .052f)));
                break;
            case "beanie":
                b.Loft("head", front, 10, .01f, (_, _) => new(0xFFFFFF, Extra), new Ring(.972f, -.004f, .0610f, .058f, .062f), new Ring(1.010f, -.008f, .0580f, .054f, .060f), new Ring(1.042f, -.016f, .038f, .034f, .040f), new Ring(1.054f, -.020f, .014f, .012f, .014f));
                // The turned-up edge, a little darker. At its widest it is .0670 against the .0610
                // where the crown begins, and it covers that beginning: .956 to .984 high, around
                // .972.
                b.Loft("head", front, 10, .01f, (_, _) => new(0xDDDDDD, Extra), new Ring(.956f, .000f, .0630f, .061f, .064f), new Ring(.968f, .000f, .0670f, .065f, .068f), new Ring(.984f, -.002f, .0640f, .061f, .065f));
                break;
            case "flat cap":
                b.Loft("head", front, 10, .01f, (_, n) => new(n.Y > .3f ? 0xFFFFFFu : 0xE0E0E0u, Extra), new Ring(.962f, .002f, .0610f, .060f, .062f), new Ring(.984f, .010f, .0700f, .074f, .064f), new Ring(1.004f, .004f, .0600f, .058f, .058f), new Ring(1.012f, .000f, .030f, .030f, .030f));
                b.Loft("head", up, 7, .01f, (_, _) => new(0xD0D0D0, Extra), new Ring(.970f, .050f, .046f, .005f, .004f), new Ring(.962f, .090f, .034f, .004f, .003f));
                break;
        }
        // A cap of hair: leans back so that the forehead stays free.
        b.Loft("head", front, 10, .01f, Strand, nape, new Ring(.935f, -.020f, .0575f, .030f, .042f),
            new Ring(.966f, -.006f, .0585f * k, .052f * k, .054f * k), new Ring(.995f * (k + 1) / 2, .000f, .049f * k, .046f * k, .050f * k),
            new Ring(1.015f * (k + 1) / 2, -.002f, .022f * k, .020f * k, .022f * k));
        if (kind is "long hair" or "cap and long hair")
        {
            b.Loft("head", front, 8, .01f, Strand, new Ring(.985f, -.030f, .040f, .020f, .030f), new Ring(.930f, -.036f, .056f, .022f, .030f),
                new Ring(.870f, -.034f, .054f, .018f, .026f), new Ring(.835f, -.036f, .036f, .010f, .016f));
            // Under a cap the strands begin lower and further out. Their outer side is then at
            // .048 + .012 = .060, just within the cap's edge, which is .0640 wide at .954.
            float top = kind == "long hair" ? .985f : .955f;
            b.Both((side, s) => b.Loft("head", front, 6, .01f, Strand, // behind the cheeks, and one with what hangs behind
                new Ring(top, .018f, .012f, .020f, .030f, s * (kind == "long hair" ? .038f : .048f)), new Ring(.940f, .000f, .011f, .022f, .036f, s * .053f),
                new Ring(.885f, -.010f, .012f, .020f, .034f, s * .050f), new Ring(.845f, -.020f, .009f, .012f, .020f, s * .036f)));
        }
        if (kind == "straw hat")
        {
            // Straw names no slot and keeps its colour whoever wears it; only the band between
            // brim and crown takes the Extra colour. Faces that look down are darker, which sets
            // the underside of the brim apart.
            static Paint Straw(Vector3 p, Vector3 n) => new(n.Y < 0 ? 0xC79A52u : 0xF0CF8Au);
            // The brim goes out and in again within a small height: .0600 wide, then .1180, then
            // .0640, between .944 and .970. The crown's foot at .980 is hidden by the band, which
            // reaches .984.
            b.Loft("head", front, 12, .01f, Straw, new Ring(.944f, .000f, .0600f, .058f, .064f), new Ring(.954f, .000f, .1180f, .116f, .118f), new Ring(.970f, .000f, .0640f, .062f, .067f));
            b.Loft("head", front, 10, .01f, (_, _) => new(0xFFFFFF, Extra), new Ring(.964f, .000f, .0650f, .063f, .068f), new Ring(.984f, .000f, .0625f, .060f, .065f));
            b.Loft("head", front, 10, .01f, Straw, new Ring(.980f, .000f, .0615f, .059f, .064f), new Ring(1.018f, .000f, .0500f, .048f, .052f), new Ring(1.028f, .000f, .024f, .024f, .024f));
        }
        if (kind == "helmet")
        {
            b.Loft("head", front, 10, .01f, (_, _) => new(0xF4ECD8), new Ring(.957f, .002f, .0740f, .072f, .074f), new Ring(.966f, .000f, .0655f, .064f, .070f),
                new Ring(1.000f, .000f, .0600f, .058f, .063f), new Ring(1.030f, .000f, .026f, .026f, .028f));
            b.Loft("head", up, 7, .01f, (_, _) => new(0xDCD4C0), new Ring(.962f, .040f, .050f, .005f, .004f), new Ring(.957f, .094f, .030f, .004f, .003f));
        }
        if (kind is "cap" or "cap and long hair")
        {
            b.Loft("head", front, 10, .01f, (_, _) => new(0xFFFFFF, Extra), new Ring(.954f, .000f, .0640f, .062f, .069f),
                new Ring(.990f, .004f, .0660f, .066f, .066f), new Ring(1.024f, .002f, .0480f, .048f, .050f), new Ring(1.034f, .000f, .018f, .018f, .020f));
            // The peak runs forwards from .036 to .110 and sinks from .964 to .956, narrowing as
            // it goes. It begins inside the crown, so that no gap opens between them.
            b.Loft("head", up, 7, .01f, (_, _) => new(0xC8C8C8, Extra), new Ring(.964f, .036f, .056f, .008f, .005f),
                new Ring(.962f, .084f, .050f, .007f, .004f), new Ring(.956f, .110f, .026f, .005f, .003f));
        }
    }

    /// Cloth in four turns, light and dark, so that the folds show.
    static void Turban(BodyBuilder b)
    {
        // Each turn is .027 high, from y - .011 to y + .016, but the next begins only .0145
        // further up, so that they overlap by .0125 and no hair or skin shows between. The second
        // turn is the widest, the last closes the top.
        for (int i = 0; i < 4; i++)
        {
            float y = .962f + i * .0145f, wide = i switch { 0 => .0680f, 1 => .0725f, 2 => .0660f, _ => .0480f };
            uint fold = i % 2 == 0 ? 0xFFFFFFu : 0xDADADAu;
            b.Loft("head", Vector3.UnitZ, 10, .01f, (_, _) => new(fold, Extra), new Ring(y - .011f, -.004f, wide * .92f, wide * .86f, wide), new Ring(y + .002f, -.004f, wide, wide * .95f, wide * 1.06f),
                new Ring(y + .016f, -.004f, wide * .88f, wide * .84f, wide * .94f));
        }
    }

    /// Covers hair and neck, and leaves the face free.
    static void Scarf(BodyBuilder b)
    {
        var front = Vector3.UnitZ;
        static Paint Cloth(Vector3 p, Vector3 n) => new(n.Y > .35f ? 0xFFFFFFu : 0xE2E2E2u, Extra);
        b.Loft("head", front, 10, .01f, Cloth, new Ring(.880f, -.034f, .058f, .016f, .036f), new Ring(.930f, -.018f, .0635f, .034f, .050f),
            new Ring(.966f, -.004f, .0630f, .056f, .060f), new Ring(1.000f, .000f, .052f, .051f, .054f), new Ring(1.020f, -.002f, .024f, .022f, .024f));
        b.Both((_, s) => b.Loft("head", front, 5, .01f, Cloth, new Ring(.985f, .020f, .010f, .024f, .030f, s * .042f), new Ring(.940f, .014f, .009f, .026f, .036f, s * .0530f),
            new Ring(.880f, .008f, .012f, .026f, .036f, s * .043f)));
        // The only part that is shared between neck and head, so that the cloth can follow when
        // the head turns against the neck. It widens downwards from .049 to .078 to lie over the
        // shoulders.
        b.Loft("neck head", front, 10, .01f, Cloth, new Ring(.885f, .004f, .049f, .034f, .052f), new Ring(.862f, .008f, .052f, .048f, .052f), new Ring(.835f, .004f, .066f, .056f, .056f), new Ring(.800f, .000f, .078f, .056f, .060f));
    }

    public static void BuildBeard(BodyBuilder b, string kind)
    {
        var front = Vector3.UnitZ;
        static Paint Strand(Vector3 p, Vector3 n) => new(n.Y > .2f ? 0xFFFFFFu : 0xE0E0E0u, Hair);
        // An empty kind means a bare face. Any other text gets at least the moustache, even one
        // that nothing here knows.
        if (kind == "") return;
        // a moustache goes with every beard
        b.Both((_, s) => b.Loft("head", front, 5, .01f, Strand, new Ring(.9000f, .0590f, .0080f, .0050f, .0060f, s * .0070f), new Ring(.8955f, .0585f, .0110f, .0065f, .0060f, s * .0110f),
            new Ring(.8875f, .0550f, .0060f, .0040f, .0040f, s * .0185f)));
        // Only "beard" goes on to chin and cheeks.
        if (kind != "beard") return;
        b.Loft("head", front, 10, .01f, Strand, new Ring(.838f, .034f, .020f, .016f, .014f), new Ring(.856f, .026f, .040f, .034f, .024f), new Ring(.878f, .016f, .0500f, .0465f, .026f),
            new Ring(.8845f, .012f, .0520f, .0480f, .024f));
        // Whiskers that join the beard to the hair: they thin out upwards, from .010 to .006 wide,
        // and move outwards with the cheek.
        b.Both((_, s) => b.Loft("head", front, 4, .01f, Strand, new Ring(.880f, .010f, .010f, .028f, .016f, s * .0440f), new Ring(.912f, .006f, .008f, .022f, .014f, s * .0490f), new Ring(.940f, .000f, .006f, .012f, .010f, s * .0510f)));
    }
}
