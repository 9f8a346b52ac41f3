namespace Roadmirth.Models.Creatures;

/// Cats. Real measures: shoulder 0.25 m, head and body 0.46 m, tail 0.30 m; the head a good third larger than life.
static class Cat
{
    public sealed record Fur(uint Base, uint Stripe, uint Belly, uint Socks, uint White, uint TailTip, uint Iris, uint Ear, uint Lashes);

    public static readonly Fur House = new(0xD89C62, 0xBC7D46, 0xEFD6B2, 0xF4E6D0, 0xF5E9D8, 0xBC7D46, 0x7E9A45, 0xEDB7A5, 0x4A3328);
    public static readonly Fur Tuxedo = new(0x403E48, 0x403E48, 0x403E48, 0xF0EAE0, 0xF2ECE2, 0x403E48, 0xC9A63C, 0xC98F8C, 0xB5AEB8);

    const uint Nose = 0xE08A86, Tongue = 0xEE939C, Line = 0xC9B7A6;
    const float headSize = 1.12f;
    static readonly Vector3 up = Vector3.UnitY, headAt = new(0, .246f, .130f);

    public static BodyRig MakeRig()
    {
        var rig = new BodyRig();
        rig.Add("chest", null, new(0, .190f, .075f));
        rig.Add("spine", "chest", new(0, .195f, -.015f));
        rig.Add("hips", "spine", new(0, .195f, -.095f));
        rig.Add("neck", "chest", new(0, .210f, .100f), .45f);
        rig.Add("head", "neck", headAt, 0);
        rig.Add("jaw", "head", Head(0, -.004f, .045f));
        rig.Add("tongue", "jaw", Head(0, -.009f, .060f));
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("ear" + side, "head", Head(s * .036f, .058f, 0));
            rig.Add("eye" + side, "head", Head(s * .0265f, .026f, .060f));
            rig.AddLid("lid" + side, "head", Head(s * .0265f, .026f, .060f));
            rig.Add("eyesight" + side, "head", Head(s * .0180f, .026f, .038f));
            rig.AddLimb("F" + side, "chest",
                hip: new(s * .033f, .155f, .098f), knee: new(s * .035f, .110f, .068f),
                ankle: new(s * .031f, .038f, .082f), toe: new(s * .031f, .011f, .096f), pole: new(0, 0, -1));
            rig.AddLimb("H" + side, "hips",
                hip: new(s * .033f, .180f, -.110f), knee: new(s * .038f, .115f, -.070f),
                ankle: new(s * .034f, .056f, -.132f), toe: new(s * .034f, .011f, -.112f), pole: new(0, 0, 1));
        }
        rig.Add("tail1", "hips", new(0, .210f, -.150f), 0);
        rig.Add("tail2", "tail1", new(0, .190f, -.215f), 0);
        rig.Add("tail3", "tail2", new(0, .150f, -.262f), 0);
        rig.Add("tail4", "tail3", new(0, .095f, -.290f), 0);
        Quadruped.Group(rig).Group("tail", "tail1", "tail2", "tail3", "tail4");
        return rig;

        static Vector3 Head(float x, float y, float z) => headAt + new Vector3(x, y, z) * headSize;
    }

    static bool Band(float at, float each) => (int)MathF.Floor(at / each + 100) % 2 == 0;

    public static BodyBuilder Build(Fur fur, BodyRig rig, int level)
    {
        var b = new BodyBuilder(rig, level) { Shade = Quadruped.Shade(.24f), Least = .036f };
        Paint Trunk(Vector3 p, Vector3 n) => new(n.Z > .35f && p.Z > .10f ? fur.White : n.Y < -.6f ? fur.Belly : n.Y > -.25f && Band(p.Z + .004f, .0235f) ? fur.Stripe : fur.Base);
        Paint Leg(Vector3 p, Vector3 n) => new(p.Y < .055f ? fur.Socks : Band(p.Y, .032f) && p.Y < .15f ? fur.Stripe : fur.Base);

        b.Loft("hips spine chest", up, 10, .04f, Trunk,
            new Ring(.196f, -.172f, .022f, .022f, .028f), new Ring(.193f, -.150f, .043f, .038f, .048f),
            new Ring(.194f, -.122f, .051f, .044f, .057f, Fine: true), new Ring(.195f, -.098f, .054f, .046f, .060f),
            new Ring(.196f, -.075f, .054f, .045f, .061f, Fine: true),
            new Ring(.196f, -.051f, .053f, .044f, .062f, Fine: true), new Ring(.195f, -.028f, .053f, .044f, .064f),
            new Ring(.193f, -.004f, .054f, .045f, .066f, Fine: true), new Ring(.191f, .019f, .055f, .047f, .068f, Fine: true),
            new Ring(.189f, .043f, .056f, .049f, .070f),
            new Ring(.188f, .066f, .056f, .051f, .070f, Fine: true), new Ring(.189f, .090f, .053f, .049f, .067f),
            new Ring(.192f, .122f, .040f, .040f, .052f), new Ring(.194f, .143f, .020f, .022f, .028f));
        b.Limb("chest neck head", Vector3.UnitZ, 8, .02f, (_, n) => new(n.Z > .2f ? fur.White : fur.Base),
            new Ring(.148f, .076f, .030f, .034f, .026f, Fine: true), new Ring(.175f, .082f, .045f, .056f, .040f), new Ring(.210f, .098f, .045f, .046f, .040f),
            new Ring(.240f, .112f, .041f, .036f, .036f), new Ring(.268f, .122f, .034f, .026f, .030f));
        BuildHead(b, fur);
        b.Both((side, s) =>
        {
            b.Limb($"chest F{side}1 F{side}2 F{side}3 F{side}4", Vector3.UnitZ, 7, .012f, Leg,
                new Ring(.190f, .078f, .014f, .024f, .024f, s * .032f), new Ring(.150f, .086f, .020f, .027f, .027f, s * .036f),
                new Ring(.112f, .074f, .018f, .021f, .022f, s * .036f),
                new Ring(.075f, .075f, .0145f, .0155f, .0155f, s * .033f), new Ring(.042f, .081f, .0135f, .014f, .014f, s * .031f),
                new Ring(.018f, .086f, .015f, .014f, .014f, s * .031f));
            Quadruped.Paw(b, $"F{side}4", s * .031f, .094f, .0185f, .023f, .024f, fur.Socks, Line);
            b.Limb($"H{side}1 H{side}2 H{side}3 H{side}4", Vector3.UnitZ, 7, .012f, Leg,
                new Ring(.212f, -.108f, .015f, .030f, .030f, s * .030f), new Ring(.172f, -.104f, .024f, .043f, .040f, s * .037f),
                new Ring(.122f, -.084f, .022f, .031f, .034f, s * .041f),
                new Ring(.088f, -.100f, .0155f, .020f, .021f, s * .037f), new Ring(.056f, -.130f, .0125f, .014f, .015f, s * .034f),
                new Ring(.026f, -.121f, .0125f, .013f, .013f, s * .034f), new Ring(.014f, -.118f, .014f, .013f, .013f, s * .034f));
            Quadruped.Paw(b, $"H{side}4", s * .034f, -.112f, .0180f, .023f, .022f, fur.Socks, Line);
        });
        b.Loft("tail1 tail2 tail3 tail4", up, 7, .034f, (p, _) => new(p.Y < .075f ? fur.TailTip : Band(p.Y, .020f) ? fur.Stripe : fur.Base),
            new Ring(.211f, -.140f, .015f, .015f, .015f), new Ring(.205f, -.175f, .0145f, .0145f, .0145f),
            new Ring(.190f, -.213f, .0145f, .0145f, .0145f), new Ring(.172f, -.240f, .0145f, .0145f, .0145f, Fine: true),
            new Ring(.150f, -.261f, .0145f, .0145f, .0145f),
            new Ring(.123f, -.278f, .0145f, .0145f, .0145f, Fine: true), new Ring(.095f, -.289f, .0145f, .0145f, .0145f),
            new Ring(.065f, -.296f, .014f, .014f, .014f, Fine: true), new Ring(.040f, -.299f, .0125f, .0125f, .0125f),
            new Ring(.024f, -.300f, .005f, .005f, .005f));
        return b;
    }

    static void BuildHead(BodyBuilder b, Fur fur)
    {
        Paint Face(Vector3 p, Vector3 n)
        {
            float x = MathF.Abs(p.X);
            bool isWhite = p.Z > .058f && p.Y < .024f || p.Y < 0 && p.Z > .02f || p.Z > .045f && x < .010f; // muzzle, chin, blaze
            return new(isWhite ? fur.White : n.Y > .3f && Band(x + .004f, .013f) ? fur.Stripe : fur.Base);
        }
        b.From(headAt, headSize);
        b.Loft("head", up, 12, .05f, Face,
            new Ring(.018f, -.046f, .026f, .024f, .024f), new Ring(.022f, -.030f, .047f, .039f, .037f), new Ring(.022f, .000f, .061f, .048f, .045f, Taper: -.08f),
            new Ring(.021f, .030f, .060f, .045f, .044f, Taper: -.10f), new Ring(.019f, .052f, .049f, .036f, .037f, Taper: -.08f),
            new Ring(.010f, .067f, .031f, .024f, .022f), new Ring(.007f, .077f, .013f, .011f, .010f));
        b.Small = true;
        b.Loft("jaw", up, 7, .02f, (_, n) => new(n.Y > .6f ? 0xB45A62 : fur.White),
            new Ring(-.0085f, .044f, .016f, .005f, .0095f), new Ring(-.0080f, .062f, .0125f, .004f, .0085f), new Ring(-.0075f, .073f, .0065f, .003f, .0045f));
        b.Loft("tongue", up, 6, .02f, (_, _) => new(Tongue), new Ring(-.006f, .052f, .0085f, .002f, .002f),
            new Ring(-.004f, .068f, .0100f, .002f, .002f), new Ring(-.003f, .079f, .0095f, .002f, .002f), new Ring(.001f, .086f, .0055f, .0015f, .0015f)); // its tip curls up
        b.Loft("head", up, 6, .02f, (_, _) => new(Nose), new Ring(.0145f, .072f, .004f, .003f, .003f),
            new Ring(.0145f, .083f, .0075f, .0040f, .0050f, Taper: .45f), new Ring(.0140f, .087f, .004f, .002f, .002f, Taper: .4f));
        b.Small = false;
        b.Both((side, s) =>
        {
            // the two cushions beside the nose make the smile
            b.Loft("head", up, 7, .02f, (_, _) => new(fur.White), new Ring(.003f, .058f, .011f, .010f, .010f, s * .013f),
                new Ring(.003f, .074f, .0140f, .0115f, .0115f, s * .0115f), new Ring(.002f, .083f, .0075f, .006f, .0065f, s * .0095f));
            b.Loft("ear" + side, Vector3.UnitZ, 5, .02f, (_, n) => new(n.Z > .35f ? fur.Ear : fur.Base),
                new Ring(.050f, .002f, .026f, .010f, .014f, s * .036f), new Ring(.078f, .004f, .016f, .004f, .009f, s * .044f),
                new Ring(.102f, .007f, .002f, .001f, .002f, s * .050f));
            b.Eye("eye" + side, new(s * .0272f, .0255f, .0590f), new(s * .40f, .08f, 1), .0140f, .0148f, 0x2E2A2C, fur.Iris, 0x15120F, .64f, .88f, fur.Lashes);
            Quadruped.Tuft(b, "head", new(s * .038f, .006f, .020f), new(s * .066f, -.011f, .007f), .042f, fur.Base);
            if (b.Far) return;
            foreach (float lift in (ReadOnlySpan<float>)[.10f, -.16f])
                foreach (float face in (ReadOnlySpan<float>)[1, -1]) // whiskers, seen from both sides
                    b.Face(new(s * .020f, .003f + lift * .02f, .078f), new(s * .020f, .0045f + lift * .02f, .078f), new(s * .066f, .004f + lift * .09f, .066f),
                        "head", new(s * .04f, 0, .072f - face * .1f), new(0xFFFFFF));
        });
        b.From(default);
    }
}
