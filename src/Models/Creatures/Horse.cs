namespace Roadmirth.Models.Creatures;

/// The horse, 1.5 m at the withers. Each has a coat and a mane of its own.
static class Horse
{
    const int Coat = 1, Mane = 2;
    const uint Plain = 0xFFFFFF, Hoof = 0x4A4040;
    static readonly Vector3 up = Vector3.UnitY, headAt = new(0, 1.74f, 1.04f);

    static readonly uint[] coats = [0xA8683C, 0x80482E, 0xC8965C, 0xDDB27C, 0x6A4838], manes = [0x3E302C, 0x2E2828, 0xF0E2C6, 0xF4EAD6, 0x332C2C];

    public static Vector3[] Dress(int number)
    {
        int which = number % coats.Length;
        return [Vector3.One, Figures.Hex(coats[which]), Figures.Hex(manes[which])];
    }

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        rig.Add("chest", null, new(0, 1.12f, .45f));
        rig.Add("spine", "chest", new(0, 1.15f, -.05f));
        rig.Add("hips", "spine", new(0, 1.16f, -.50f));
        rig.Add("neck", "chest", new(0, 1.22f, .60f), .6f);
        rig.Add("head", "neck", headAt, 0);
        rig.Add("jaw", "head", headAt + new Vector3(0, -.06f, .10f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", headAt + new Vector3(s * .06f, .13f, -.01f));
            rig.Add("eye" + side, "head", headAt + new Vector3(s * .10f, .05f, .10f));
            rig.AddLimb("F" + side, "chest", hip: new(s * .15f, .92f, .54f), knee: new(s * .16f, .70f, .46f), ankle: new(s * .15f, .30f, .50f), toe: new(s * .15f, .05f, .53f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips", hip: new(s * .15f, 1.05f, -.56f), knee: new(s * .17f, .76f, -.42f), ankle: new(s * .16f, .42f, -.70f), toe: new(s * .16f, .05f, -.62f), pole: new(0, 0, 1));
        }
        rig.Add("tail1", "hips", new(0, 1.30f, -.84f), 0);
        rig.Add("tail2", "tail1", new(0, 1.00f, -.95f), 0);
        rig.Add("tail3", "tail2", new(0, .72f, -.96f), 0);
        return Quadruped.Group(rig);
    }

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        static Paint Hide(Vector3 p, Vector3 n) => new(Plain, Coat);
        static Paint Hair(Vector3 p, Vector3 n) => new(Plain, Mane);
        static Paint Foot(Vector3 p, Vector3 n) => new(Hoof);
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(1.5f), Least = .2f };
        b.Loft("hips spine chest", up, 12, .2f, Hide,
            new Ring(1.20f, -.86f, .10f, .12f, .16f, Square: .3f), new Ring(1.19f, -.76f, .22f, .21f, .27f, Square: .3f), new Ring(1.17f, -.52f, .27f, .25f, .31f, Square: .25f),
            new Ring(1.13f, -.18f, .26f, .22f, .32f, Square: .2f), new Ring(1.11f, .12f, .26f, .23f, .33f, Square: .2f), new Ring(1.13f, .42f, .24f, .29f, .34f, Square: .2f),
            new Ring(1.16f, .62f, .19f, .25f, .30f, Square: .2f), new Ring(1.16f, .74f, .10f, .15f, .18f));
        b.Limb("chest neck head", up, 10, .10f, Hide,
            new Ring(1.18f, .50f, .16f, .27f, .26f), new Ring(1.38f, .70f, .115f, .20f, .22f), new Ring(1.60f, .88f, .095f, .15f, .17f), new Ring(1.77f, 1.02f, .08f, .11f, .12f));
        b.Limb("chest neck head", up, 5, .10f, Hair,
            new Ring(1.42f, .44f, .018f, .05f, .05f), new Ring(1.54f, .56f, .030f, .08f, .10f), new Ring(1.72f, .76f, .030f, .08f, .10f), new Ring(1.88f, .93f, .030f, .07f, .09f), new Ring(1.91f, 1.08f, .022f, .02f, .03f));
        b.From(headAt);
        b.Loft("head", up, 10, .05f, Hide,
            new Ring(.05f, -.08f, .07f, .07f, .08f), new Ring(.05f, -.02f, .115f, .095f, .13f, Square: .2f), new Ring(.02f, .10f, .105f, .090f, .125f, Square: .2f),
            new Ring(-.03f, .24f, .075f, .070f, .085f, Square: .2f), new Ring(-.08f, .38f, .064f, .055f, .060f, Square: .2f), new Ring(-.11f, .47f, .068f, .052f, .058f, Square: .3f),
            new Ring(-.125f, .52f, .044f, .034f, .038f));
        b.Both((side, s) =>
        {
            b.Loft("ear" + side, Vector3.UnitZ, 5, .05f, Hide, new Ring(.12f, -.01f, .028f, .018f, .018f, s * .058f), new Ring(.19f, .00f, .030f, .014f, .014f, s * .070f), new Ring(.27f, .01f, .005f, .004f, .004f, s * .074f));
            b.Eye("eye" + side, new(s * .10f, .05f, .10f), new(s * .9f, .08f, .40f), .026f, .028f, 0x2E2624, 0x4B3322, 0x17120F, .84f, .86f);
        });
        b.From(default);
        b.Both((side, s) =>
        {
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 8, .07f, Hide,
                new Ring(1.05f, .46f, .06f, .13f, .13f, s * .14f), new Ring(.86f, .50f, .085f, .12f, .12f, s * .155f), new Ring(.70f, .47f, .070f, .080f, .080f, s * .16f),
                new Ring(.50f, .485f, .048f, .050f, .050f, s * .155f), new Ring(.32f, .495f, .046f, .048f, .048f, s * .15f), new Ring(.12f, .505f, .040f, .042f, .042f, s * .15f));
            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 8, .07f, Hide,
                new Ring(1.22f, -.56f, .07f, .19f, .17f, s * .12f), new Ring(1.00f, -.54f, .115f, .21f, .19f, s * .15f), new Ring(.78f, -.46f, .095f, .13f, .14f, s * .17f),
                new Ring(.58f, -.57f, .058f, .075f, .075f, s * .165f), new Ring(.42f, -.69f, .048f, .055f, .058f, s * .16f), new Ring(.12f, -.64f, .040f, .042f, .042f, s * .16f));
            foreach (var (leg, z) in new[] { ($"F{side}4", .52f), ($"H{side}4", -.63f) })
                b.Loft(leg, up, 7, .05f, Foot, new Ring(.055f, z - .06f, .040f, .05f, .055f, s * .155f, .4f), new Ring(.060f, z, .056f, .055f, .060f, s * .155f, .4f), new Ring(.040f, z + .07f, .052f, .030f, .040f, s * .155f, .4f));
        });
        b.Loft("tail1 tail2 tail3", Vector3.UnitZ, 6, .1f, Hair,
            new Ring(1.30f, -.82f, .036f, .036f, .036f), new Ring(1.18f, -.93f, .045f, .045f, .045f), new Ring(.95f, -.97f, .070f, .065f, .065f), new Ring(.70f, -.96f, .062f, .060f, .060f), new Ring(.48f, -.95f, .014f, .014f, .014f));
        return b;
    }
}
