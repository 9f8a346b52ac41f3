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

    static readonly Dictionary<string, Lazy<CropRows>> all = new()
    {
        ["vine"] = new(() => new(Vine, 5, 190) { Autumn = new(1.12f, .98f, .82f) }),
        ["lavender"] = new(() => new(Lavender, 2, 70)),
        ["sunflower"] = new(() => new(Sunflowers, 2.7f, 52)),
    };

    public static CropRows? Of(string crop) => all.TryGetValue(crop, out var rows) ? rows.Value : null;

    static Prop Make(string name, bool shadow, params (float Until, Action<MeshBuilder> Make)[] levels) => new(name, [.. levels.Select(level =>
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .07f, Bends = .14f };
        level.Make(mesh);
        return mesh.ToMesh();
    })], [.. levels.Select(level => level.Until)], shadow);

    /// Gnarled stems between pale posts, and a wall of leaves that hangs over the wires, nowhere as high as beside it.
    static Prop Vine(float length)
    {
        Vector3 light = Hex(0x899B4C), dark = Hex(0x4E6634), post = Hex(0xC4B298), stem = Hex(0x6A4F3C);
        return Make($"vines {length}", true, (24, b => Trained(b, .8f, 50)), (60, b => Trained(b, 1.25f, 0)), (230, b => Ridge(b, .42f, .35f, 1.45f, light, dark, length)));

        void Trained(MeshBuilder b, float apart, int leaves)
        {
            var dice = new Random(11);
            int count = (int)(length / apart);
            var bunches = new Clump[count + 1];
            for (int i = 0; i <= count; i++) bunches[i] = ((dice.NextSingle() - .5f) * .16f, .98f, (i / (float)count - .5f) * length, .30f + .12f * dice.NextSingle(), .46f + .24f * dice.NextSingle());
            b.Rows([.. bunches.Select(one => ((Vector3, Vector3)[])[Leaf(one, -.7f, -1), Leaf(one, -1, .45f), Leaf(one, 0, 1), Leaf(one, 1, .45f), Leaf(one, .7f, -1)])]);
            for (float z = .2f; z < length; z += 4.8f) b.Tube(new(0, -.2f, z - length / 2), new(0, 2.1f, z - length / 2), .08f, .07f, 3, post);
            if (leaves == 0) return;
            for (float z = .7f; z < length; z += 1.25f) b.Tube(new(.1f, -.1f, z - length / 2), new(0, .7f, z - length / 2), .07f, .05f, 3, stem, false);
            Foliage.Leaves(b, bunches, light, dark, (int)(leaves * length / Length), .55f, 5);
        }

        (Vector3, Vector3) Leaf(Clump one, float aside, float up) => (one.Middle + new Vector3(aside * one.Wide, up * one.High, 0), Vector3.Lerp(dark, light, .5f + .5f * up));
    }

    /// Round cushions, green below, with earth between the rows. From afar a row is a low bank with sheets of stalks before it.
    static Prop Lavender(float length) => Make($"lavender {length}", false, (22, b => Cushions(b, length, 11, 1.2f)), (46, b => Cushions(b, length, 5, .8f)), (150, b =>
    {
        Vector3 foot = Hex(0x6A5F80), crown = Hex(0x8C70C0), tip = Hex(0xB598E4);
        b.Rows([.. ((float[])[-.5f, .5f]).Select(end => ((Vector3, Vector3)[])[(new(-.5f, .02f, length * end), foot), (new(0, .5f, length * end), crown), (new(.5f, .02f, length * end), foot)])]);
        int count = (int)(length * 1.2f);
        b.Fabric = Fabric.Tuft;
        for (int i = 0; i < count; i++)
        {
            float side = i % 2 * 2 - 1, z = length * ((i + .5f) / count - .5f), high = .80f + .12f * (i % 3);
            b.Leaf(new(side, 0, 0), (new(side * .20f, -.6f, z), foot), (new(side * .26f, high, z - .95f), tip), (new(side * .26f, high, z + .95f), tip));
        }
        b.Fabric = Fabric.None;
    }));

    /// So many to a metre, and stalks in bloom that stand out of each.
    static void Cushions(MeshBuilder b, float length, int stalks, float close)
    {
        Vector3 stem = Hex(0x6E7C58), bloom = Hex(0x6E56A4), tip = Hex(0x967AD4);
        var dice = new Random(6);
        int count = (int)MathF.Round(length * close);
        float apart = length / count;
        for (int i = 0; i < count; i++)
        {
            var radii = new Vector3(.34f, .22f, .46f * apart) * (.9f + .2f * dice.NextSingle());
            var at = new Vector3((dice.NextSingle() - .5f) * .12f, .12f, (i + .5f) * apart - length / 2);
            b.Puff(at, radii, bloom * .80f, stem, .08f, i + 2, open: corner => corner.Y < .06f ? 0 : 1);
            (b.Fabric, b.LitAs) = (Fabric.Tuft, Vector3.UnitY);
            for (int k = 0; k < stalks; k++)
            {
                var (sin, cos) = MathF.SinCos(k * 2.4f + i);
                bool isInside = k % 3 == 2;
                Vector3 outward = new(cos, 0, sin), aside = new Vector3(-sin, 0, cos) * (.42f / close), foot = at + outward * radii * (isInside ? .1f : .5f) - Vector3.UnitY * .8f;
                var top = foot + outward * (isInside ? .12f : .34f) + Vector3.UnitY * ((isInside ? 1.6f : 1.35f) + .2f * dice.NextSingle());
                b.Leaf(outward, (foot, stem * .7f), (top - aside, tip), (top + aside, tip));
            }
            (b.Fabric, b.LitAs) = (Fabric.None, null);
        }
    }

    /// A long low roof of leaves.
    static void Ridge(MeshBuilder b, float half, float low, float high, Vector3 light, Vector3 dark, float length)
    {
        float end = length / 2;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Face(new(s, .6f, 0), Vector3.Lerp(dark, light, .45f), new(s * half, low, -end), new(s * half, low, end), new(s * half * .55f, high, end), new(s * half * .55f, high, -end));
            b.Face(new(0, 0, s), dark, new(-half, low, s * end), new(half, low, s * end), new(half * .55f, high, s * end), new(-half * .55f, high, s * end));
        }
        b.Face(Vector3.UnitY, light, new(-half * .55f, high, -end), new(half * .55f, high, -end), new(half * .55f, high, end), new(-half * .55f, high, end));
    }

    static Prop Sunflowers(float length) => Make($"sunflowers {length}", false, (38, b => Sunflowers(b, length, true)), (70, b => Sunflowers(b, length, false)));

    /// Each plant keeps its place and its height from afar.
    static void Sunflowers(MeshBuilder b, float length, bool isNear)
    {
        Vector3 light = Hex(0x8FAA4E), dark = Hex(0x4C6A34);
        var dice = new Random(5);
        for (int i = 0; i < length * 2; i++)
        {
            var foot = new Vector3((i % 2 - .5f) * 1.2f + (dice.NextSingle() - .5f) * .4f, 0, .2f - length / 2 + i * .5f);
            float high = 1.30f + .6f * dice.NextSingle(), turn = dice.NextSingle() * 6, looks = (dice.NextSingle() - .5f) * .9f;
            if (isNear)
            {
                b.Tube(foot, foot + Vector3.UnitY * high, .04f, .03f, 3, Hex(0x6F8A40), false);
                for (int k = 0; k < 7; k++) Leaf(k, .30f + .09f * k, .58f - .03f * k);
            }
            else for (int k = 0; k < 4; k++) Leaf(k, .50f + .12f * k, .80f - .06f * k);
            if (i % 4 != 3) Head(b, foot + new Vector3(.06f, high, 0), looks, .80f + .25f * dice.NextSingle(), isNear); // some are still to bloom

            void Leaf(int number, float at, float size) => Hanging(b, foot + Vector3.UnitY * (high * at), turn + number * 2.4f, size, Vector3.Lerp(dark, light, at - .2f), light, isNear);
        }
    }

    /// A leaf folded along its rib.
    static void Hanging(MeshBuilder b, Vector3 root, float turn, float length, Vector3 inside, Vector3 colour, bool hasUnderside)
    {
        var (sin, cos) = MathF.SinCos(turn);
        Vector3 way = new(cos, 0, sin), aside = new Vector3(-sin, 0, cos) * (length * .42f), middle = root + way * (length * .5f), tip = root + way * length - Vector3.UnitY * (length * .45f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            var side = middle + aside * s - Vector3.UnitY * (length * .12f);
            b.Leaf(Vector3.UnitY, (root, inside), (side, colour), (tip, colour * .9f));
            if (hasUnderside) b.Leaf(-Vector3.UnitY, (root, inside * .7f), (side, inside), (tip, inside));
        }
    }

    /// Petals on both sides, the dark middle on the one that looks at the sun.
    static void Head(MeshBuilder b, Vector3 at, float turn, float size, bool isNear)
    {
        Vector3 ahead = new(MathF.Cos(turn) * .86f, .51f, MathF.Sin(turn) * .86f), aside = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitY)), up = Vector3.Cross(aside, ahead);
        Vector3 petal = Hex(0xF4C136) * size, inner = Hex(0xB8681A) * size; // small ones hang in the shade of the others
        if (isNear)
            for (int k = 0; k < 9; k++)
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    float shade = s < 0 ? .84f : 1;
                    b.Leaf(ahead * s, (Around(k * 2 - 2.2f, 18, .22f, 0), inner * shade), (Around(k * 2 + 2.2f, 18, .22f, 0), inner * shade), (Around(k * 2, 18, .44f, .03f), petal * shade));
                }
        else
        {
            Disc(6, .37f, 0, petal * .96f, 1);
            Disc(5, .37f, 0, petal * .80f, -1);
        }
        Disc(isNear ? 8 : 4, .17f, .03f, Hex(0x4A2A18), 1);
        if (isNear) Disc(5, .17f, -.03f, Hex(0x7F9A45), -1);

        Vector3 Around(float corner, int corners, float away, float before)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / corners);
            return at + (aside * cos + up * sin) * (away * size) + ahead * before;
        }

        void Disc(int corners, float wide, float before, Vector3 colour, int side)
        {
            Span<Vector3> ring = stackalloc Vector3[corners];
            for (int k = 0; k < corners; k++) ring[k] = Around(k, corners, wide, before);
            b.Face(ahead * side, colour, ring);
        }
    }
}
