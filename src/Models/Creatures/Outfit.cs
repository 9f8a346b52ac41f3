/*
 * Dresses a person: Shirt picks the paint for a point of the upper body, Leg returns the rings of
 * a leg, and the Build methods add apron, skirt, scarf and load to a builder. Lengths are shares
 * of body height, and only the calls to Drape multiply them by the person's height. An Apron or
 * Skirt of 0 means there is none. Paint with a slot from Person takes that person's colour, while
 * paint without one keeps its own. BuildLoad leaves Small off again wherever it has switched it
 * on.
 */
namespace Roadmirth.Models.Creatures;

/// What people wear over their shirts, and what they carry on their backs. In shares of body height.
static class Outfit
{
    const int Skin = Person.Skin, Trousers = Person.Trousers, Extra = Person.Extra, Bag = Person.Bag;
    const uint Linen = 0xF6EEDC, Leather = 0x8A5A38;

    /// How a shirt is painted: its front is open, banded or covered.
    public static Paint Shirt(string top, Vector3 p, Vector3 n, float hem)
    {
        // The middle is a strip .024 wide down the front, where an open jacket shows what is under
        // it.
        bool isFront = n.Z > .3f, isMiddle = isFront && MathF.Abs(p.X) < .012f;
        // The first arm that fits wins, so the neck above .82 is settled before any pattern: skin
        // for three tops, a linen collar for the others. Dungarees have a bib up to .75 and above
        // it two straps, between .030 and .058 from the middle. Braces ask for no front, so they
        // run down the back too. What no pattern claims is shirt, darker in the last .015 above
        // the hem.
        return top switch
        {
            "" or "stripes" or "dungarees" when p.Y > .82f => new(0xFFFFFF, Skin),
            _ when p.Y > .82f => new(Linen), // its collar
            "dungarees" when isFront && MathF.Abs(p.X) < (p.Y < .75f ? .070f : .058f) && (p.Y < .75f || MathF.Abs(p.X) > .030f) => new(0xFFFFFF, Trousers),
            "jacket" when isMiddle => new(0xFFFFFF, Extra),
            "apron" when isFront && MathF.Abs(p.X) < .07f && p.Y < .75f => new(Linen),
            "braces" when p.Y > .60f && MathF.Abs(p.X) is > .02f and < .07f => new(Leather),
            "stripes" when p.Y is > .64f and < .70f or > .76f => new(Linen, p.Y > .80f ? Person.Shirt : 0),
            _ => new(p.Y < hem + .015f ? 0xD8D8D8u : 0xFFFFFFu, Person.Shirt),
        };
    }

    /// Trousers hang wide over the shoes; shorts and skirts leave a leg with a calf.
    public static Ring[] Leg(Person.Shape shape, float bare, float side)
    {
        float limb = shape.Limbs, cuff = shape.Cuffs;
        Ring Of(float y, float z, float x, float skin, float deep, float cloth, bool isFine = false)
        {
            // Above the height bare the leg is as wide as its cloth, below it as wide as its skin.
            // With bare = 0 the whole leg is cloth.
            float wide = (y > bare ? cloth : skin) * limb;
            return new(y, z, wide, wide * deep, wide * (deep + .06f), side * x, Fine: isFine);
        }
        Ring top = new(.545f, -.002f, .040f * shape.Hips, .050f * limb, .058f * limb, side * .046f), thigh = Of(.480f, 0, .050f, .047f, 1.12f, .052f), above = Of(.380f, .006f, .052f, .040f, 1.10f, .049f, true),
            knee = Of(.285f, .008f, .053f, .034f, 1.06f, .045f), calf = Of(.190f, -.002f, .053f, .034f, 1.08f, .044f, true), ankle = Of(.040f, -.010f, .052f, .0225f, 1, cuff);
        // Long trousers skip the calf ring, so the cloth falls straight from knee to cuff.
        if (bare == 0) return [top, thigh, above, knee, ankle];
        // Here the leg is bare but the shape has no Bare of its own, so it gets a calf and no edge
        // of cloth.
        if (shape.Bare == 0) return [top, thigh, above, knee, calf, ankle];
        // Two rings close together make the edge of the shorts. For bare = .30 the hem at .301
        // counts as cloth, .052 wide, and the leg at .292 as skin, .037 wide. The width that Of
        // won't use is passed as 0.
        var (hem, leg) = (Of(bare + .001f, .007f, .052f, 0, 1.08f, .052f, true), Of(bare - .008f, .007f, .052f, .037f, 1.08f, 0, true));
        // The hem can fall between any of the fixed rings, so they are sorted from the top down;
        // out of order the leg would fold back on itself.
        return [.. new[] { top, thigh, above, knee, calf, ankle, hem, leg }.OrderByDescending(static ring => ring.Y)];
    }

    public static void BuildApron(BodyBuilder b, Person.Shape shape)
    {
        if (shape.Apron == 0) return;
        // A bigger belly pushes the apron forward: with Belly = 1 its hem hangs at z .070 + .020 =
        // .090.
        float hem = shape.Apron, belly = .070f * shape.Belly;
        // Must be read before the loft, as it marks where the apron's own corners begin for Drape.
        int first = b.Corners.Count;
        b.Loft("tails", Vector3.UnitZ, 8, .01f, (p, _) => new(p.Y < hem + .03f ? 0xE6DCC8 : Linen), new Ring(hem, belly + .020f, .100f, .022f, .040f, Square: .5f), new Ring(.500f, belly + .004f, .104f, .024f, .040f, Square: .5f), new Ring(.610f, belly - .030f, .086f, .024f, .030f, Square: .5f));
        b.Drape(first, .53f * shape.Height, hem * shape.Height);
    }

    /// Wide enough for a step; who sits down sits on it.
    public static void BuildSkirt(BodyBuilder b, Person.Shape shape)
    {
        if (shape.Skirt == 0) return;
        float hem = shape.Skirt, hip = shape.Hips;
        int first = b.Corners.Count;
        // The hem keeps its width whatever the hips are, and the top ring follows only the belly.
        // If the top is an apron, the skirt's front is linen as well, so the two look like one
        // piece.
        b.Limb("tails hips spine", Vector3.UnitZ, 10, .01f, (p, n) => shape.Top == "apron" && n.Z > .5f ? new(Linen) : new(p.Y < hem + .05f ? 0xE4E4E4u : 0xFFFFFFu, Person.Shirt),
            new Ring(hem, 0, .150f, .128f, .134f), new Ring(hem + .07f, 0, .130f * hip, .104f * hip, .114f * hip), new Ring(.535f, 0, .100f * hip, .074f * hip, .086f * hip), new Ring(.605f, .002f, .080f, .056f * shape.Belly, .056f));
        b.Drape(first, .53f * shape.Height, hem * shape.Height);
    }

    public static void BuildLoad(BodyBuilder b, Person.Shape shape)
    {
        // This up points forward: the rings are stacked in height, so their depth has to be
        // measured along Z.
        var up = Vector3.UnitZ;
        float wide = shape.Shoulders;
        Func<Vector3, Vector3, Paint> bag = static (_, n) => new(n.Y > .5f ? 0xFFFFFFu : 0xE4E4E4u, Bag);
        // A scarf goes with any load; a value of Carries that the switch doesn't know adds
        // nothing.
        if (shape.HasScarf)
        {
            b.Loft("neck", up, 9, .01f, (_, n) => new(n.Y > .3f ? 0xFFFFFFu : 0xDCDCDCu, Extra), new Ring(.815f, .000f, .052f, .046f, .048f), new Ring(.832f, .002f, .064f, .058f, .056f), new Ring(.852f, .004f, .050f, .046f, .046f));
            b.Band("chest", .034f, new(0xF0F0F0, Extra), new(.030f, .830f), new(.038f, .760f), new(.032f, .670f));
        }
        switch (shape.Carries)
        {
            case "backpack":
                b.Loft("pack", up, 8, .01f, bag, new Ring(.620f, -.098f, .062f, .034f, .040f, Square: .6f), new Ring(.660f, -.100f, .074f, .040f, .052f, Square: .6f),
                    new Ring(.770f, -.096f, .070f, .040f, .044f, Square: .6f), new Ring(.815f, -.084f, .046f, .026f, .026f, Square: .6f));
                // Only the pocket is small; the flag goes off before the straps.
                b.Small = true;
                b.Loft("pack", up, 6, .01f, (_, _) => new(0xC8C8C8, Bag), new Ring(.640f, -.156f, .044f, .014f, .012f, Square: .6f), new Ring(.705f, -.154f, .046f, .014f, .014f, Square: .6f));
                b.Small = false;
                b.Both((_, s) => b.Band("pack", .013f, new(0xD0D0D0, Bag), new(s * .064f * wide, .80f), new(s * .066f * wide, .735f), new(s * .074f * wide, .67f)));
                break;
            case "satchel":
                b.Loft("pack", up, 6, .01f, bag, new Ring(.475f, -.108f, .056f, .022f, .022f, .050f, Square: .7f), new Ring(.560f, -.104f, .058f, .022f, .022f, .050f, Square: .7f));
                // The strap crosses the chest from one shoulder to the opposite hip. Only its
                // upper end follows the width of the shoulders. The guitar's strap is its mirror
                // image.
                b.Band("pack", .010f, new(Leather), new(-.058f * wide, .815f), new(-.026f, .745f), new(.016f, .675f), new(.058f, .605f));
                break;
            case "guitar":
                // The face turned away from the wearer's back is the light one.
                Paint Wood(Vector3 p, Vector3 n) => new(n.Z < -.6f ? 0xD9974Eu : 0x9A5A30u);
                b.Loft("pack", up, 10, .01f, Wood, new Ring(.520f, -.104f, .050f, .020f, .020f, -.030f, .3f), new Ring(.555f, -.104f, .092f, .022f, .022f, -.022f, .3f), new Ring(.615f, -.104f, .094f, .022f, .022f, -.010f, .3f),
                    new Ring(.665f, -.102f, .060f, .020f, .020f, .000f, .3f), new Ring(.715f, -.100f, .072f, .020f, .020f, .010f, .3f), new Ring(.755f, -.098f, .044f, .018f, .018f, .018f, .3f));
                // The neck leans further to the side as it rises, from x .015 to .073, and ends at
                // 1.02, just above the wearer's height.
                b.Loft("pack", up, 4, .01f, (_, _) => new(0x5A3A28), new Ring(.740f, -.100f, .013f, .010f, .012f, .015f), new Ring(.960f, -.104f, .012f, .010f, .010f, .060f), new Ring(1.020f, -.108f, .020f, .008f, .008f, .073f));
                b.Band("pack", .010f, new(Leather), new(.058f * wide, .815f), new(.026f, .745f), new(-.016f, .675f), new(-.058f, .605f));
                break;
            case "child": BuildChild(b); break;
        }
    }

    /// On his father's shoulders, with both hands in the air.
    static void BuildChild(BodyBuilder b)
    {
        Vector3 up = Vector3.UnitZ;
        // Makes a paint that ignores place and direction: one shade in one slot.
        static Func<Vector3, Vector3, Paint> Of(int slot, uint grey = 0xFFFFFF) => (_, _) => new(grey, slot);
        // The child hangs wholly on the pack bone, so it moves as one stiff piece. Its shirt
        // borrows the bag's colour.
        b.Loft("pack", up, 8, .01f, Of(Bag), new Ring(.842f, -.070f, .050f, .040f, .044f), new Ring(.900f, -.076f, .054f, .036f, .040f), new Ring(.985f, -.080f, .054f, .032f, .036f), new Ring(1.025f, -.078f, .026f, .020f, .022f));
        b.Loft("pack", up, 9, .01f, Of(Skin), new Ring(1.022f, -.070f, .026f, .026f, .026f), new Ring(1.050f, -.070f, .046f, .046f, .044f), new Ring(1.095f, -.072f, .050f, .048f, .048f), new Ring(1.130f, -.074f, .034f, .034f, .034f));
        // The hair sits further back than the head, z -.094 against -.070 at height 1.050, which
        // leaves the face free.
        b.Loft("pack", up, 9, .01f, (_, _) => new(0x5B3F2C), new Ring(1.050f, -.094f, .046f, .014f, .030f), new Ring(1.095f, -.084f, .055f, .036f, .044f), new Ring(1.130f, -.076f, .047f, .042f, .042f), new Ring(1.150f, -.076f, .020f, .018f, .018f));
        b.Both((_, s) =>
        {
            // The thighs run forward over the shoulders, so here depth is measured along Y; the
            // shins below hang down and use up again.
            b.Loft("pack", Vector3.UnitY, 5, .01f, Of(Trousers), new Ring(.866f, -.060f, .022f, .024f, .024f, s * .036f), new Ring(.862f, .034f, .020f, .022f, .022f, s * .066f), new Ring(.840f, .054f, .018f, .020f, .020f, s * .066f));
            b.Loft("pack", up, 5, .01f, Of(Skin), new Ring(.850f, .054f, .015f, .015f, .015f, s * .066f), new Ring(.752f, .074f, .012f, .012f, .012f, s * .060f));
            b.Loft("pack", up, 5, .01f, (_, _) => new(0xE8483A), new Ring(.722f, .080f, .016f, .030f, .016f, s * .060f), new Ring(.752f, .074f, .015f, .018f, .016f, s * .060f));
            b.Loft("pack", up, 5, .01f, Of(Bag, 0xF0F0F0), new Ring(.995f, -.078f, .018f, .018f, .018f, s * .046f), new Ring(1.070f, -.070f, .015f, .015f, .015f, s * .100f));
            b.Loft("pack", up, 5, .01f, Of(Skin), new Ring(1.065f, -.070f, .012f, .012f, .012f, s * .098f), new Ring(1.150f, -.060f, .011f, .011f, .011f, s * .122f), new Ring(1.180f, -.058f, .015f, .012f, .012f, s * .126f));
        });
        b.Small = true;
        // The eyes stand out by a hair: their front is at z -.022, that of the face near them at
        // about -.024. Further back they would vanish in the head.
        b.Both((_, s) => b.Loft("pack", up, 4, .01f, (_, _) => new(0x2A2022), new Ring(1.080f, -.026f, .006f, .004f, .004f, s * .020f), new Ring(1.096f, -.027f, .006f, .004f, .004f, s * .020f)));
        b.Small = false;
    }
}
