namespace Roadmirth.Models.Creatures;

/// The sheep. Withers 0.7 m; wool is a loft whose corners are pushed in and out.
static class Sheep
{
    static readonly Vector3 Up = Vector3.UnitY;
    const uint Wool = 0xF3EBDC, Face = 0x54474A, Inner = 0xA0807C, Hoof = 0x3C3436;
    static readonly Vector3 HeadAt = new(0, .70f, .46f);
    const float HeadSize = .62f;

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        Vector3 Head(float x, float y, float z) => HeadAt + new Vector3(x, y, z) * HeadSize;
        rig.Add("chest", null, new(0, .54f, .20f));
        rig.Add("spine", "chest", new(0, .55f, -.02f));
        rig.Add("hips", "spine", new(0, .55f, -.22f));
        rig.Add("neck", "chest", new(0, .58f, .30f), .6f);
        rig.Add("head", "neck", HeadAt, 0);
        rig.Add("jaw", "head", Head(0, -.02f, .12f));
        rig.Add("tongue", "jaw", Head(0, -.04f, .24f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", Head(s * .125f, .090f, .02f));
            rig.Add("eye" + side, "head", Head(s * .105f, .065f, .15f));
            rig.AddLimb("F" + side, "chest",
                hip: new(s * .10f, .38f, .24f), knee: new(s * .105f, .29f, .19f),
                ankle: new(s * .10f, .12f, .215f), toe: new(s * .10f, .03f, .235f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips",
                hip: new(s * .10f, .43f, -.26f), knee: new(s * .11f, .31f, -.19f),
                ankle: new(s * .105f, .16f, -.31f), toe: new(s * .105f, .03f, -.285f), pole: new(0, 0, 1));
        }
        rig.Add("tail1", "hips", new(0, .60f, -.42f), 0);
        rig.Add("tail2", "tail1", new(0, .54f, -.46f), 0);
        rig.Add("tail3", "tail2", new(0, .48f, -.47f), 0);
        return Quadruped.Group(rig);
    }

    public static BodyBuilder Build(BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(.75f), Least = .11f, Rough = .10f };
        b.Loft("hips spine chest", Up, 12, .08f, (_, _) => new(Wool),
            new Ring(.54f, -.45f, .09f, .09f, .09f), new Ring(.54f, -.40f, .19f, .17f, .18f), new Ring(.53f, -.30f, .245f, .23f, .24f),
            new Ring(.53f, -.18f, .265f, .25f, .26f, Fine: true), new Ring(.53f, -.06f, .265f, .25f, .265f),
            new Ring(.53f, .06f, .265f, .25f, .265f, Fine: true),
            new Ring(.53f, .18f, .250f, .245f, .255f), new Ring(.54f, .29f, .205f, .215f, .22f), new Ring(.55f, .375f, .12f, .13f, .13f));
        b.Limb("chest neck head", Up, 9, .05f, (_, _) => new(Wool), new Ring(.57f, .25f, .15f, .15f, .15f),
            new Ring(.63f, .36f, .125f, .125f, .125f), new Ring(.72f, .43f, .10f, .09f, .10f), new Ring(.76f, .47f, .05f, .05f, .05f));
        b.From(HeadAt, HeadSize);
        b.Loft("head", Up, 9, .05f, (_, _) => new(Wool), new Ring(.11f, -.07f, .08f, .07f, .05f), new Ring(.125f, .00f, .14f, .10f, .06f),
            new Ring(.125f, .08f, .13f, .09f, .05f), new Ring(.12f, .14f, .06f, .04f, .03f));
        b.Rough = 0;
        b.Loft("head", Up, 10, .05f, (p, _) => new(Face),
            new Ring(.05f, -.05f, .08f, .07f, .08f), new Ring(.05f, .00f, .125f, .10f, .11f), new Ring(.045f, .09f, .128f, .095f, .11f),
            new Ring(.030f, .17f, .095f, .075f, .075f), new Ring(.005f, .26f, .070f, .055f, .045f),
            new Ring(-.005f, .315f, .058f, .045f, .035f), new Ring(-.008f, .34f, .030f, .022f, .018f));
        b.Small = true;
        b.Loft("jaw", Up, 7, .05f, (_, _) => new(0x6B5B5C), new Ring(-.045f, .10f, .065f, .02f, .035f),
            new Ring(-.045f, .22f, .048f, .02f, .026f), new Ring(-.04f, .30f, .036f, .015f, .015f));
        b.Small = false;
        b.Both((side, s) =>
        {
            b.Loft("ear" + side, Vector3.UnitZ, 6, .05f, (_, n) => new(n.Z > .4f ? Inner : Face),
                new Ring(.09f, .02f, .035f, .020f, .020f, s * .10f), new Ring(.075f, .02f, .055f, .014f, .020f, s * .18f),
                new Ring(.035f, .02f, .042f, .010f, .014f, s * .245f), new Ring(-.005f, .02f, .008f, .004f, .004f, s * .285f));
            b.Eye("eye" + side, new(s * .095f, .068f, .14f), new(s * .65f, .08f, .8f), .030f, .032f, 0xF0E3CF, 0x9C7A3C, 0x17120F, .74f, .80f);
        });
        b.From(default);
        b.Both((side, s) =>
        {
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 7, .03f, (p, _) => new(Face),
                new Ring(.42f, .21f, .045f, .06f, .06f, s * .10f), new Ring(.30f, .20f, .042f, .048f, .048f, s * .105f),
                new Ring(.20f, .205f, .030f, .032f, .032f, s * .10f), new Ring(.12f, .212f, .030f, .031f, .031f, s * .10f),
                new Ring(.06f, .22f, .027f, .027f, .027f, s * .10f));
            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 7, .03f, (p, _) => new(Face),
                new Ring(.46f, -.25f, .05f, .08f, .08f, s * .10f), new Ring(.32f, -.21f, .052f, .065f, .070f, s * .11f),
                new Ring(.23f, -.255f, .034f, .040f, .040f, s * .105f), new Ring(.16f, -.305f, .029f, .031f, .031f, s * .105f),
                new Ring(.06f, -.29f, .027f, .027f, .027f, s * .105f));
            foreach (var (leg, z) in new[] { ($"F{side}4", .23f), ($"H{side}4", -.29f) })
                b.Loft(leg, Up, 6, .02f, (_, _) => new(Hoof), new Ring(.03f, z - .035f, .024f, .028f, .03f, s * .102f, .4f),
                    new Ring(.032f, z, .034f, .030f, .032f, s * .102f, .4f), new Ring(.022f, z + .045f, .030f, .016f, .022f, s * .102f, .4f));
        });
        b.Rough = .06f;
        b.Loft("tail1 tail2 tail3", Vector3.UnitZ, 6, .03f, (_, _) => new(Wool), new Ring(.61f, -.41f, .04f, .04f, .04f),
            new Ring(.54f, -.46f, .055f, .05f, .05f), new Ring(.46f, -.475f, .045f, .04f, .04f), new Ring(.42f, -.475f, .012f, .012f, .012f));
        return b;
    }
}
