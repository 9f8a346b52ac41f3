namespace Roadmirth.Models.Creatures;

/// Townspeople. Lengths are the usual shares of body height: thigh and shank .245 each, upper arm .186, forearm .146,
/// shoulders .259 wide, hips .191. The head is larger than life so that faces read from a truck.
static class Person
{
    public const int Skin = 1, Hair = 2, Shirt = 3, Trousers = 4, Shoes = 5, Extra = 6, Bag = 7;

    /// The few numbers that tell one body from another. Legs are bare below Bare; a skirt ends at Skirt.
    public sealed record Shape(float Height, float Belly, float Shoulders, float Hips, float Limbs, string Head, bool ShortSleeves, float Coat, bool Vest = false, string Face = "")
    {
        public float HeadSize { get; init; } = 1.3f;
        public float Bare { get; init; }
        public float Skirt { get; init; }
        public string Top { get; init; } = "";
        public string Carries { get; init; } = "";
        public Manner Walks { get; init; } = new();
        public bool IsChild { get; init; }
        public bool IsOld { get; init; }
        public bool HasScarf { get; init; }
        /// On shirt or dress.
        public float Print { get; init; } = Weave.Plain;
        /// Half the width of his trousers at the hem.
        public float Cuffs { get; init; } = .043f;
        /// Over his trousers, down to here.
        public float Apron { get; init; }
    }
    public static readonly Shape Slim = new(1.68f, .88f, .94f, 1.00f, .88f, "long hair", false, .10f);
    public static readonly Shape Medium = new(1.76f, 1.00f, 1.04f, .96f, 1.00f, "short hair", true, .03f);
    public static readonly Shape Stout = new(1.72f, 1.42f, 1.08f, 1.16f, 1.16f, "cap", false, .02f);

    public static Shape AtWork(Shape shape) => shape with { Head = "helmet", Vest = true, ShortSleeves = false, Coat = .03f };

    /// Metres up to which one sees the stitches of somebody's clothes.
    public const float Close = 8;

    public static SoftMesh[] Cast(BodyRig rig, Func<BodyRig, int, BodyBuilder> build) =>
        [.. Enumerable.Range(BodyBuilder.Finest, BodyBuilder.Levels + 1).Select(level => Fur.Cast(build(rig, level).Corners))];

    public static BodyRig MakeRig(Shape shape)
    {
        float h = shape.Height, out_ = shape.Shoulders;
        var rig = new BodyRig();
        rig.Add("hips", null, new(0, .545f * h, 0));
        rig.Add("spine", "hips", new(0, .625f * h, -.004f * h));
        rig.Add("chest", "spine", new(0, .715f * h, -.004f * h));
        rig.Add("neck", "chest", new(0, .830f * h, .0f), .6f);
        rig.Add("head", "neck", new(0, .872f * h, .008f * h), .25f);
        foreach (var (side, s) in Quadruped.Sides)
        {
            rig.Add("eye" + side, "head", new Vector3(s * .026f, .868f + .060f * shape.HeadSize, .064f) * h);
            rig.Add("arm" + side, "chest", new(s * .102f * h * out_, .795f * h, -.004f * h));
            rig.Add("fore" + side, "arm" + side, new(s * .116f * h * out_, .620f * h, -.004f * h));
            rig.Add("hand" + side, "fore" + side, new(s * .116f * h * out_, .480f * h, .004f * h));
            rig.AddLimb("F" + side, "hips",
                hip: new(s * .050f * h, .520f * h, 0), knee: new(s * .050f * h, .285f * h, .010f * h),
                ankle: new(s * .050f * h, .050f * h, -.010f * h), toe: new(s * .054f * h, .010f * h, .062f * h), pole: new(0, 0, 1));
        }
        Held.AddTo(rig, shape);
        rig.AddFold("tails", "hips", new(0, .500f * h, 0));
        rig.AddFold("pack", "chest", new(0, .700f * h, 0));
        rig.Group("arms", "armL", "armR");
        rig.Group("fores", "foreL", "foreR");
        rig.Group("hands", "handL", "handR");
        rig.Group("legs", "FL", "FR");
        return rig;
    }

    public static BodyBuilder Build(Shape shape, BodyRig rig, int level)
    {
        bool isClose = level == BodyBuilder.Finest;
        float h = shape.Height, belly = shape.Belly, sh = shape.Shoulders, hip = shape.Hips, limb = shape.Limbs;
        var b = new BodyBuilder(rig, level) { Shade = (p, n) => .93f + .07f * n.Y, Least = .06f * h, MadeOf = slot => slot switch { Shirt => shape.Print, Skin or Shoes => Weave.Bare, Hair => 0, _ => Weave.Plain } };
        Vector3 up = Vector3.UnitY, front = Vector3.UnitZ;
        static Func<Vector3, Vector3, Paint> Cloth(int slot, uint grey = 0xFFFFFF) => (_, _) => new(grey, slot);
        b.From(default, h);

        // Trousers, then the shirt over them. Below a skirt all is of its cloth.
        int below = shape.Skirt > 0 ? Shirt : Trousers;
        float bare = Math.Max(shape.Bare, shape.Skirt);
        float seat = hip * (shape.Coat > .05f ? .84f : 1);                    // hidden under a long shirt
        b.Loft("hips", front, 8, .03f, Cloth(below), new Ring(.475f, 0, .070f * seat, .054f * seat, .062f * seat, Square: .2f),
            new Ring(.530f, 0, .094f * seat, .062f * seat, .072f * seat, Square: .2f),
            new Ring(.590f, 0, .080f * seat, .050f * seat, .052f * seat));
        float hem = .575f - shape.Coat, waist = MathF.Max(.88f, belly * .94f);
        b.Loft(shape.Coat > .05f ? "tails hips spine chest" : "hips spine chest", front, 10, .04f, (p, n) => shape.Vest ? Vest(p) : Outfit.Shirt(shape.Top, p, n, hem),
            new Ring(hem, 0, .110f * MathF.Sqrt(hip) + shape.Coat * .14f, .075f * MathF.Max(hip, belly) + shape.Coat * .18f, .084f * hip + shape.Coat * .14f),
            new Ring(.615f, .004f, .090f * waist, .062f * belly, .060f),
            new Ring(.670f, .004f, .092f * waist, .065f * belly, .058f, Fine: true),
            new Ring(.735f, 0, .104f * sh, .066f * MathF.Sqrt(belly), .062f), new Ring(.785f, -.002f, .112f * sh, .056f, .058f, Square: .2f),
            new Ring(.815f, -.004f, .092f * sh, .042f, .044f, Square: .2f), new Ring(.838f, -.004f, .036f, .028f, .032f));
        Outfit.BuildSkirt(b, shape);
        Outfit.BuildApron(b, shape);
        b.Limb("neck head", front, 7, .01f, Cloth(Skin, 0xF2F2F2), new Ring(.825f, -.002f, .030f, .028f, .030f), new Ring(.880f, .006f, .028f, .028f, .029f));

        // Head: chin to crown, larger than life about the top of the neck.
        var nape = new Vector3(0, .868f, .004f) * h;
        b.From(nape * (1 - shape.HeadSize), h * shape.HeadSize);
        b.Loft("head", front, 10, .01f, Face,
            new Ring(.862f, .020f, .022f, .020f, .020f), new Ring(.878f, .014f, .041f, .040f, .038f), new Ring(.912f, .008f, .051f, .050f, .050f),
            new Ring(.950f, .006f, .053f, .050f, .055f), new Ring(.985f, .002f, .043f, .040f, .046f),
            new Ring(1.002f, .000f, .018f, .018f, .020f));
        b.Small = true;
        b.Loft("head", front, 4, .01f, Cloth(Skin, 0xF0E4E0), new Ring(.930f, .053f, .005f, .004f, .006f),
            new Ring(.909f, .058f, .0115f, .0135f, .009f), new Ring(.900f, .055f, .007f, .005f, .006f));
        for (int k = -1; k <= 1 && level <= 0; k++)                           // a smile of three pieces
        {
            Vector3 left = Lip(k - .5f), right = Lip(k + .5f), thick = new(0, .0048f, 0), throat = new(0, .89f, 0);
            b.Face(left, right, right - thick * (k > 0 ? .2f : 1), "head", throat, new(0x9C4A44, Skin));
            b.Face(left, right - thick * (k > 0 ? .2f : 1), left - thick * (k < 0 ? .2f : 1), "head", throat, new(0x9C4A44, Skin));
        }
        b.Small = false;
        b.Both((side, s) =>
        {
            b.Eye("eye" + side, new(s * .0222f, .929f, .050f), new(s * .18f, 0, 1), .0112f, .0136f, 0x4A342C, 0xFBF5EC, 0x2A1A14, .66f, .72f);
            b.Small = true;
            if (level <= 0) b.Loft("head", front, 4, .01f, Cloth(Hair, 0xD0D0D0), new Ring(.9565f, .0520f, .0030f, .0040f, .0040f, s * .0125f), new Ring(.9590f, .0470f, .0034f, .0044f, .0040f, s * .0240f), new Ring(.9535f, .0395f, .0020f, .0034f, .0040f, s * .0350f));
            if (isClose) b.Loft("head", front, 6, .01f, Cloth(Skin, 0xF0DCD4), new Ring(.9400f, .0515f, .0026f, .0040f, .0040f, s * .0105f), new Ring(.9425f, .0500f, .0046f, .0085f, .0050f, s * .0225f), new Ring(.9375f, .0430f, .0026f, .0040f, .0040f, s * .0345f)); // a lid at ease
            b.Loft("head", front, 5, .01f, Cloth(Skin, 0xF0DEDA), new Ring(.908f, .004f, .006f, .008f, .008f, s * .050f),
                new Ring(.930f, .004f, .008f, .012f, .012f, s * .054f), new Ring(.940f, .004f, .004f, .006f, .006f, s * .053f));
            b.Small = false;
        });
        Headwear.Build(b, shape.Head);
        Headwear.BuildBeard(b, shape.Face);
        b.From(default, h);

        b.Both((side, s) =>
        {
            float x = .106f * sh, low = .116f * sh;
            int sleeve = shape.ShortSleeves ? Skin : Shirt;
            float cloth = shape.ShortSleeves ? 1 : 1.26f;
            b.Limb($"chest arm{side} fore{side}", front, 7, .02f, (p, _) => new(0xFFFFFF, p.Y > .69f ? Shirt : sleeve),
                new Ring(.790f, -.004f, .020f * limb, .026f * limb, .026f * limb, s * x * .47f), // inside the shirt: a raised arm leaves no gap
                new Ring(.786f, -.004f, .029f * limb, .034f * limb, .034f * limb, s * x * .84f),
                new Ring(.764f, -.004f, .032f * limb, .037f * limb, .037f * limb, s * (x + .003f)),
                new Ring(.698f, -.004f, .033f * limb, .038f * limb, .038f * limb, s * (x + .005f)), // a short sleeve stands off
                new Ring(.688f, -.004f, .0255f * cloth * limb, .029f * cloth * limb, .029f * cloth * limb, s * (x + .006f), Fine: true),
                new Ring(.620f, -.004f, .0235f * cloth * limb, .025f * cloth * limb, .025f * cloth * limb, s * low),
                new Ring(.560f, -.002f, .0225f * cloth * limb, .024f * cloth * limb, .024f * cloth * limb, s * low, Fine: true),
                new Ring(.487f, .002f, .017f * cloth * cloth * limb, .018f * cloth * cloth * limb, .018f * cloth * cloth * limb, s * low));
            b.Loft("hand" + side, front, 6, .01f, Cloth(Skin), new Ring(.494f, .003f, .016f, .018f, .018f, s * low),
                new Ring(.448f, .007f, .022f, .034f, .027f, s * (low - .001f)), new Ring(.396f, .012f, .014f, .023f, .017f, s * (low - .006f)));
            if (isClose) b.Loft("hand" + side, front, 4, .01f, Cloth(Skin), new Ring(.470f, .028f, .009f, .011f, .011f, s * (low - .006f)), new Ring(.428f, .046f, .007f, .008f, .008f, s * (low - .014f)));
            b.Limb($"F{side}1 F{side}2 F{side}3", front, 8, .02f, (p, _) => new(0xFFFFFF, p.Y > bare ? below : Skin), Outfit.Leg(shape, bare, s));
            b.Loft($"F{side}3 F{side}4", up, 7, .012f, Cloth(Shoes), new Ring(.026f, -.046f, .024f, .024f, .026f, s * .051f, .4f),
                new Ring(.028f, -.010f, .029f, .030f, .028f, s * .052f, .4f), new Ring(.024f, .055f, .036f, .021f, .024f, s * .055f, .4f),
                new Ring(.018f, .110f, .026f, .013f, .018f, s * .056f, .4f));
        });
        Outfit.BuildLoad(b, shape);
        b.From(default);
        Held.Build(b, shape);
        return b;
    }

    /// Rosy cheeks.
    static Paint Face(Vector3 p, Vector3 n) => new(p.Y is > .88f and < .92f && MathF.Abs(p.X) > .015f && p.Z > .02f ? 0xFFD2C4u : 0xFFFFFFu, Skin);

    /// A place on the upper edge of a mouth that is three wide, and follows the cheeks.
    static Vector3 Lip(float place)
    {
        const float piece = .0128f, front = .0135f;
        float x = place * piece;
        return new(x, .8875f + 22 * x * x, .0592f - .75f * MathF.Max(0, MathF.Abs(x) - front));
    }

    /// Bright, with a light band around it.
    static Paint Vest(Vector3 p) => p.Y is > .64f and < .70f ? new(0xF4F0D8) : new(0xFFFFFF, Extra);
}
