namespace Roadmirth.World;

/// Standing crops as rows of ten metres. Beyond their reach the ground's own stripes carry on.
sealed record CropRows(Prop Row, float Apart, float Reach)
{
    public const float Length = 10;

    static readonly Dictionary<string, Lazy<CropRows>> all = new()
    {
        ["vine"] = new(() => new(Vine(), 5, 190)),
        ["lavender"] = new(() => new(Mounds("lavender", 0x8F6FC4, 0x66705C, .42f, .62f), 2, 70)),
        ["wheat"] = new(() => new(Wall("wheat", 0xE2BE68, 0xB88F44, 1.0f, .05f), 2.7f, 42)),
        ["barley"] = new(() => new(Wall("barley", 0xDFC980, 0xB59C58, .85f, .05f), 2.7f, 42)),
        ["rape"] = new(() => new(Wall("rape", 0xEBD54E, 0x7F9A45, 1.2f, .08f), 2.7f, 42)),
        ["maize"] = new(() => new(Wall("maize", 0x9CB458, 0x5F7F38, 2.2f, .22f), 2.7f, 48)),
        ["sunflower"] = new(() => new(Sunflowers(), 2.7f, 52)),
    };

    public static CropRows? Of(string crop) => all.TryGetValue(crop, out var rows) ? rows.Value : null;

    static Prop Make(string name, bool shadow, params (float Until, Action<MeshBuilder> Make)[] levels) => new(name, [.. levels.Select(level =>
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .07f };
        level.Make(mesh);
        return mesh.ToMesh();
    })], [.. levels.Select(level => level.Until)], shadow);

    /// Posts, a wire, and leaves that hang over it.
    static Prop Vine()
    {
        Vector3 light = Hex(0x95A552), dark = Hex(0x5A7038);
        return Make("vines", true, (45, b =>
        {
            for (int i = 0; i < 8; i++) b.Blob(new((i % 2 - .5f) * .2f, .95f, -4.4f + i * 1.26f), new(.5f, .58f, .85f), light, dark, .2f, i + 3);
            foreach (float z in (ReadOnlySpan<float>)[-4.8f, 0, 4.8f]) b.Box(new(0, .85f, z), new(.09f, 1.8f, .09f), Hex(0x8A6A4A));
        }), (230, b => Ridge(b, .42f, .35f, 1.45f, light, dark)));
    }

    static Prop Mounds(string name, uint bloom, uint leaf, float wide, float high) => Make(name, false, (32, b =>
    {
        for (int i = 0; i < 12; i++) b.Blob(new(0, high * .3f, -4.6f + i * .84f), new(wide * 1.25f, high, .55f), Hex(bloom), Hex(leaf), .22f, i + 1);
    }), (150, b => Ridge(b, wide * 1.3f, 0, high * 1.15f, Hex(bloom), Hex(leaf))));

    /// A long low roof of leaves.
    static void Ridge(MeshBuilder b, float half, float low, float high, Vector3 light, Vector3 dark)
    {
        const float end = Length / 2;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Face(new(s, .6f, 0), Vector3.Lerp(dark, light, .45f), new(s * half, low, -end), new(s * half, low, end), new(s * half * .55f, high, end), new(s * half * .55f, high, -end));
            b.Face(new(0, 0, s), dark, new(-half, low, s * end), new(half, low, s * end), new(half * .55f, high, s * end), new(-half * .55f, high, s * end));
        }
        b.Face(Vector3.UnitY, light, new(-half * .55f, high, -end), new(half * .55f, high, -end), new(half * .55f, high, end), new(-half * .55f, high, end));
    }

    /// Stalks stand so close that they close into one body; single ears and leaves stick out of it.
    static Prop Wall(string name, uint tip, uint foot, float high, float ragged)
    {
        bool isTall = high > 1.5f;
        float body = isTall ? .66f : .9f;
        return Make(name, false, (30, b => Grow(b, isTall ? 64 : 56, isTall ? .2f : .07f)), (62, b => Grow(b, isTall ? 22 : 14, isTall ? .36f : .16f)));

        void Grow(MeshBuilder b, int count, float wide)
        {
            Stand(b, high * body, ragged, Hex(foot), Hex(tip));
            var dice = new Random(3);
            for (int i = 0; i < count; i++)
            {
                float x = i % 3 == 0 ? 1.4f * (i % 2 * 2 - 1) : 2.6f * (dice.NextSingle() - .5f), z = Length * (dice.NextSingle() - .5f), lean = .3f * (dice.NextSingle() - .5f);
                var colour = Vector3.Lerp(Hex(foot), Hex(tip), .5f + .5f * dice.NextSingle()) * (.95f + .15f * dice.NextSingle());
                b.Tube(new(x, high * body * (i % 3 == 0 ? .3f : .85f), z), new(x + lean, high * (.98f + 1.2f * ragged * dice.NextSingle()), z + lean), wide, .01f, 3, colour, false, i);
            }
        }
    }

    /// A body of stalks as wide as the rows are apart, uneven on top.
    static void Stand(MeshBuilder b, float high, float ragged, Vector3 foot, Vector3 tip)
    {
        const int parts = 6;
        const float half = 1.36f, step = Length / parts;
        var dice = new Random(4);
        var tops = new float[parts + 1, 3];
        for (int i = 0; i <= parts; i++) for (int k = 0; k < 3; k++) tops[i, k] = high * (1 + 1.6f * ragged * (dice.NextSingle() - .5f)) - (k == 1 ? 0 : .14f * high * dice.NextSingle());
        Vector3 P(int i, int k) => new((k - 1) * half, tops[i, k], i * step - Length / 2);
        for (int i = 0; i < parts; i++)
        {
            for (int k = 0; k < 2; k++) b.Face(Vector3.UnitY, tip * (.93f + .14f * dice.NextSingle()), P(i, k), P(i + 1, k), P(i + 1, k + 1), P(i, k + 1));
        }
        foreach (int k in (ReadOnlySpan<int>)[0, 2]) // dark between the stalks, light at the ears
            b.Rows([.. Enumerable.Range(0, parts + 1).Select(i => ((Vector3, Vector3)[])[(P(i, k) with { Y = 0 }, foot * .8f), (P(i, k) * new Vector3(1, .6f, 1), Vector3.Lerp(foot, tip, .45f)), (P(i, k), tip)])], new(k - 1, .4f, 0));
        foreach (int i in (ReadOnlySpan<int>)[0, parts]) b.Face(new(0, .25f, i - 1), Vector3.Lerp(foot, tip, .7f), P(i, 0), P(i, 1), P(i, 2), P(i, 2) with { Y = 0 }, P(i, 0) with { Y = 0 });
    }

    /// A wall of leaves with a point for each metre.
    static void Ragged(MeshBuilder b, float high, float ragged, Vector3 foot, Vector3 tip)
    {
        var dice = new Random(4);
        var side = Vector3.Lerp(foot, tip, .3f);
        for (int z = -5; z < 5; z++)
        {
            float low = high * .62f;
            var top = new Vector3((dice.NextSingle() - .5f) * 1.2f, high * (1.08f - ragged * dice.NextSingle()), z + .3f + .4f * dice.NextSingle());
            Vector3 P(int s, int end) => new(s * 1.2f, low, z + end);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Face(new(s, .3f, 0), side, new(s * 1.3f, 0, z), new(s * 1.3f, 0, z + 1), P(s, 1), P(s, 0));
                b.Face(new(s, 1, 0), tip, P(s, 0), P(s, 1), top);
            }
            foreach (int end in (ReadOnlySpan<int>)[0, 1]) b.Face(new(0, 1, end * 2 - 1), tip * .93f, P(-1, end), P(1, end), top);
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, s), side, new(-1.3f, 0, s * 5), new(1.3f, 0, s * 5), new(1.2f, high * .62f, s * 5), new(-1.2f, high * .62f, s * 5));
    }

    static Prop Sunflowers() => Make("sunflowers", false, (38, b =>
    {
        var dice = new Random(5);
        for (int i = 0; i < 20; i++)
        {
            float x = (i % 2 - .5f) * 1.2f + (dice.NextSingle() - .5f) * .4f, z = -4.8f + i * .5f, y = 1.5f + .3f * dice.NextSingle();
            b.Tube(new(x, 0, z), new(x, y, z), .04f, .03f, 3, Hex(0x6F8A40), false);
            b.Blob(new(x, y * .55f, z), new(.36f, .28f, .36f), Hex(0x86A04A), Hex(0x557038), .2f, i);
            Head(b, new(x + .06f, y, z), .34f, 8);
        }
    }), (70, b =>
    {
        Ragged(b, 1.45f, .2f, Hex(0x6B8440), Hex(0x8FA04A));
        for (int i = 0; i < 10; i++) Head(b, new((i % 2 - .5f) * 1.1f, 1.5f, -4.6f + i), .46f, 5);
    }));

    /// Petals on both sides, the dark middle on the one that looks at the sun.
    static void Head(MeshBuilder b, Vector3 at, float wide, int sides)
    {
        b.Tube(at, at + new Vector3(.05f, .03f, 0), wide, wide * .94f, sides, Hex(0xE2A528), true, 0, Hex(0xF4C136));
        b.Tube(at + new Vector3(.05f, .03f, 0), at + new Vector3(.09f, .05f, 0), wide * .5f, wide * .42f, sides, Hex(0x6A4426), true);
    }
}
