/*
 * Makes the rows of vines, lavender and sunflowers that stand on fields, each in a full and a
 * short length. Of looks up a crop, and the first request builds its Row and Piece by calling Grow
 * twice. Each grower passes Make a list of levels, nearest first, and Make turns them into one
 * prop. All meshes run along z and are centred on zero, and every random choice comes from a fixed
 * seed, so a crop looks the same on each run.
 */
namespace Roadmirth.World;

/// Crops in rows of ten metres, and short pieces that fill up to the field's rim. Beyond their reach the ground's
/// own stripes carry on.
sealed record CropRows(Func<float, Prop> Grow, float Apart, float Reach)
{
    public const float Length = 10, Short = Length / 4;

    /// What their colours turn to in patches.
    public Vector3 Autumn { get; init; } = Vector3.One;
    public Prop Row { get; } = Grow(Length);
    public Prop Piece { get; } = Grow(Short);

    /// <summary>
    /// Lazy, because creating a CropRows builds all its meshes at once; a crop nobody asks for
    /// costs nothing.
    /// </summary>
    static readonly Dictionary<string, Lazy<CropRows>> all = new()
    {
        ["vine"] = new(() => new(Vine, 5, 190) { Autumn = new(1.12f, .98f, .82f) }),
        ["lavender"] = new(() => new(Lavender, 2, 70)),
        ["sunflower"] = new(() => new(Sunflowers, 2.7f, 52)),
    };

    public static CropRows? Of(string crop) => all.TryGetValue(crop, out var rows) ? rows.Value : null;

    /// <summary>
    /// Meshes and distances are both drawn from the same list, so they stay in step: the n-th mesh
    /// holds until the n-th distance.
    /// </summary>
    static Prop Make(string name, bool shadow, params (float Until, Action<MeshBuilder> Make)[] levels) => new(name, [.. levels.Select(level =>
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .07f, Bends = .14f };
        level.Make(mesh);
        return mesh.ToMesh();
    })], [.. levels.Select(level => level.Until)], shadow);

    /// Gnarled stems between pale posts; each vine is a full bush of its own, with a dark gap to the next, so that one can count them from afar.
    static Prop Vine(float length)
    {
        // Divides both lengths without a rest: 8 bushes in a row of 10, 2 in a piece of 2.5.
        // Another spacing would cut bushes off, since the count is rounded down.
        const float apart = 1.25f;
        Vector3 light = Hex(0x93A64C), dark = Hex(0x3F5A30), post = Hex(0xC4B298), stem = Hex(0x6A4F3C);
        return Make($"vines {length}", true, (24, b => Trained(b, 15, .62f)), (60, b => Trained(b, 7, 1.0f)), (230, b => Trained(b, 1, 2.2f)));

        void Trained(MeshBuilder b, int leaves, float size)
        {
            bool isNear = leaves > 7;
            // The same seed and the same four draws per bush at each level keep the bushes in
            // place when the level changes.
            var dice = new Random(11);
            var bushes = new Clump[(int)(length / apart)];
            for (int i = 0; i < bushes.Length; i++) bushes[i] = ((dice.NextSingle() - .5f) * .16f, 1.10f + .12f * dice.NextSingle(), (i + .5f) * apart - length / 2, .46f + .08f * dice.NextSingle(), .58f + .12f * dice.NextSingle());
            if (isNear) Foliage.Body(b, bushes, light, dark, 8);
            Foliage.Leaves(b, isNear ? bushes : [.. bushes.Select(one => one.Moved(one.Middle, leaves == 1 ? .01f : .7f))], light * (leaves == 1 ? 1.2f : 1), dark, leaves * bushes.Length, size, 5);
            if (isNear) foreach (var bush in bushes) b.Tube(new(.1f, -.1f, bush.Z), new(0, .7f, bush.Z), .07f, .05f, 3, stem, false);
            // Posts stand at .2, 5 and 9.8 along a full row; a short piece gets only the first.
            if (leaves > 1) for (float z = .2f; z < length; z += 4.8f) b.Tube(new(0, -.2f, z - length / 2), new(0, 2.1f, z - length / 2), .06f, .05f, 3, post);
        }
    }

    /// Round cushions of bloom, with earth between the rows; from close by, stalks stand out of them.
    static Prop Lavender(float length) => Make($"lavender {length}", false, (22, b => Cushions(b, length, .8f, 9, .46f, 5)), (46, b => Cushions(b, length, 1, 5, .62f, 1)), (150, b => Cushions(b, length, 1.6f, 1, 1.3f, 0)));

    /// So far apart, of so many bunches, so wide.
    static void Cushions(MeshBuilder b, float length, float apart, int bunches, float wide, int stalks)
    {
        Vector3 stem = Hex(0x5E6C50), dark = Hex(0x4E3F86), bloom = Hex(0x8266C0), tip = Hex(0xA88BE0);
        var dice = new Random(6);
        // Rounded, and the cushions are then spread over the whole length: .8 gives 12 in a row of
        // 10, so they really stand .83 apart and no gap is left at the end.
        int count = (int)MathF.Round(length / apart);
        for (int i = 0; i < count; i++)
        {
            float size = .85f + .3f * dice.NextSingle();
            var at = new Vector3((dice.NextSingle() - .5f) * .14f, .14f, (i + .5f) * length / count - length / 2);
            // Drawn without a fabric, which is why each round ends by setting it back to None. The
            // farthest level, with a single bunch, has no body at all.
            if (bunches > 1) b.Puff(at, new Vector3(.36f, .24f, .40f * apart) * size, dark, stem, .08f, i + 2, 8, corner => corner.Y < .06f ? 0 : 1);
            for (int k = 0; k < bunches; k++)
            {
                var (sin, cos) = MathF.SinCos(k * 2.4f + i);
                // The root spreads bunches evenly over the cushion's area, and those farther out
                // sit lower and darker. Of nine, the first has up = 1.07 and the last .27; a lone
                // bunch sits in the middle with 1.1.
                float away = bunches == 1 ? 0 : MathF.Sqrt((k + .3f) / bunches), up = 1.1f - .9f * away * away;
                var way = new Vector3(cos * away * .34f, .24f * up, sin * away * .46f * apart) * size;
                b.Fabric = k % 2 == 0 ? Fabric.Spray : Fabric.Sprig;
                b.Bunch(at + way, wide * size, Vector3.Normalize(way * .6f + Vector3.UnitY * .35f), Vector3.Lerp(bloom, tip, up) * (.9f + .2f * dice.NextSingle()), Vector3.Lerp(dark, bloom, .5f * up));
            }
            (b.Fabric, b.LitAs) = (Fabric.Tuft, Vector3.UnitY);
            for (int k = 0; k < stalks; k++)
            {
                var (sin, cos) = MathF.SinCos(k * 2.4f + i);
                Vector3 outward = new(cos, 0, sin), aside = new Vector3(-sin, 0, cos) * .40f, foot = at + outward * .12f - Vector3.UnitY * .8f;
                // The foot is .66 below ground and the top .80 to 1.00 above it, so the triangle's
                // narrow end stays hidden.
                var top = foot + outward * .26f + Vector3.UnitY * (1.46f + .2f * dice.NextSingle());
                b.Leaf(outward, (foot, stem * .7f), (top - aside, tip), (top + aside, tip));
            }
            (b.Fabric, b.LitAs) = (Fabric.None, null);
        }
    }

    static Prop Sunflowers(float length) => Make($"sunflowers {length}", false, (38, b => Sunflowers(b, length, true)), (90, b => Sunflowers(b, length, false)), (500, b => Blooming(b, length))) with { Slowly = 4 };

    /// From where one can't tell them apart: their heads as one band, with leaves below it.
    static void Blooming(MeshBuilder b, float length)
    {
        const float half = 1.35f, apart = 1.25f;
        Vector3 leaves = Hex(0x7F9A45), light = Hex(0xE2C23A), dark = Hex(0xC2AC3E);
        var dice = new Random(5);
        int count = (int)(length / apart);
        // One head more than there are stretches, as each stretch joins head i to head i + 1.
        // ToArray fixes the draws; without it each access would roll the dice anew.
        var heads = Enumerable.Range(0, count + 1).Select(i => (At: new Vector3(0, 1.35f + .4f * dice.NextSingle(), i * apart - length / 2), Colour: Vector3.Lerp(dark, light, dice.NextSingle()))).ToArray();
        for (int i = 0; i < count; i++)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 Foot(Vector3 head) => head with { X = side * half, Y = .7f };
                var (one, next) = (heads[i], heads[i + 1]);
                b.Leaf(Vector3.UnitY, one, next, (Foot(one.At), leaves));
                b.Leaf(Vector3.UnitY, next, (Foot(next.At), leaves), (Foot(one.At), leaves));
            }
    }

    /// Each plant keeps its place and its height from afar. No two look alike: large ones hang their heads, young ones stand upright.
    static void Sunflowers(MeshBuilder b, float length, bool isNear)
    {
        Vector3 light = Hex(0x8FAA4E), dark = Hex(0x4C6A34);
        // Each plant takes exactly five draws before the level matters. A draw made only when near
        // would shift all plants after it, and they would jump as the level changes.
        var dice = new Random(5);
        for (int i = 0; i < length * 2; i++)
        {
            // Even and odd plants stand on either side of the row's middle, .6 from it before the
            // random shift, with half a metre between one and the next.
            var foot = new Vector3((i % 2 - .5f) * 1.2f + (dice.NextSingle() - .5f) * .6f, 0, .2f - length / 2 + i * .5f);
            float age = dice.NextSingle(), high = 1.15f + .85f * dice.NextSingle(), turn = dice.NextSingle() * 6, looks = (dice.NextSingle() - .5f) * 1.3f;
            if (isNear)
            {
                b.Tube(foot, foot + Vector3.UnitY * high, .04f, .03f, 3, Hex(0x6F8A40), false);
                for (int k = 0; k < 7; k++) Leaf(k, .30f + .09f * k, .58f - .03f * k);
            }
            else for (int k = 0; k < 4; k++) Leaf(k, .50f + .12f * k, .80f - .06f * k);
            if (i % 7 != 3) Head(b, foot + new Vector3(.06f, high, 0), looks, age, isNear); // some are still to bloom

            void Leaf(int number, float at, float size) => Hanging(b, foot + Vector3.UnitY * (high * at), turn + number * 2.4f, size, Vector3.Lerp(dark, light, at - .2f), light, isNear);
        }
    }

    /// A leaf folded along its rib.
    static void Hanging(MeshBuilder b, Vector3 root, float turn, float length, Vector3 inside, Vector3 colour, bool hasUnderside)
    {
        var (sin, cos) = MathF.SinCos(turn);
        // At half length the rib has sunk by .225 of the length but the edges only by .12, so the
        // leaf forms a shallow gutter.
        Vector3 way = new(cos, 0, sin), aside = new Vector3(-sin, 0, cos) * (length * .42f), middle = root + way * (length * .5f), tip = root + way * length - Vector3.UnitY * (length * .45f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            var side = middle + aside * s - Vector3.UnitY * (length * .12f);
            b.Leaf(Vector3.UnitY, (root, inside), (side, colour), (tip, colour * .9f));
            if (hasUnderside) b.Leaf(-Vector3.UnitY, (root, inside * .7f), (side, inside), (tip, inside));
        }
    }

    /// Petals on both sides, the dark middle on the one that looks at the sun. With age it grows, sinks and turns from lemon to gold.
    static void Head(MeshBuilder b, Vector3 at, float turn, float age, bool isNear)
    {
        // Rise falls with the square of age: .60 looks well up, 0 is reached near .87, and the
        // oldest look a little down, at -.20.
        float size = .86f + .42f * age, seeds = .14f + .06f * age, rise = .60f - .80f * age * age;
        // The level part of ahead has length 1 before normalizing, so ahead is never parallel to
        // the vertical and the cross product can't vanish.
        Vector3 ahead = Vector3.Normalize(new(MathF.Cos(turn), rise, MathF.Sin(turn))), aside = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitY)), up = Vector3.Cross(aside, ahead);
        Vector3 petal = Vector3.Lerp(Hex(0xFBD94A), Hex(0xF0A92C), age), inner = Vector3.Lerp(Hex(0xCC8420), Hex(0x9A4E16), age);
        // Age stays below 1, so there are 8 to 10.
        int petals = 8 + (int)(3 * age);
        if (isNear)
            for (int k = 0; k < petals; k++)
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    float shade = s < 0 ? .84f : 1, tip = .40f + .07f * MathF.Sin(k * 5 + turn * 9);
                    // Petals sit on every second of twice as many corners and reach 1.2 to each
                    // side, so neighbours overlap at the base. Their tips bend forward on young
                    // heads and backward on old ones.
                    b.Leaf(ahead * s, (Around(k * 2 - 1.2f, petals * 2, .16f, 0), inner * shade), (Around(k * 2 + 1.2f, petals * 2, .16f, 0), inner * shade), (Around(k * 2, petals * 2, tip, .05f - .10f * age), petal * shade));
                }
        else
        {
            Disc(6, .37f, 0, petal * .96f, 1);
            Disc(5, .37f, 0, petal * .80f, -1);
        }
        // Set .03 ahead of the petals' base, and the green back as far behind, so that the faces
        // do not lie in one plane and flicker.
        Disc(isNear ? 8 : 4, seeds, .03f, Vector3.Lerp(Hex(0x573618), Hex(0x3A2212), age), 1);
        if (isNear) Disc(5, .17f, -.03f, Hex(0x7F9A45), -1);

        // A place on the head's own plane: away grows with the head's size, before does not.
        Vector3 Around(float corner, int corners, float away, float before)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / corners);
            return at + (aside * cos + up * sin) * (away * size) + ahead * before;
        }

        // Side only turns the face to the front or back; before is what moves it.
        void Disc(int corners, float wide, float before, Vector3 colour, int side)
        {
            Span<Vector3> ring = stackalloc Vector3[corners];
            for (int k = 0; k < corners; k++) ring[k] = Around(k, corners, wide, before);
            b.Face(ahead * side, colour, ring);
        }
    }
}
