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

    /// Stalks so close that they are one wall, ragged at the top.
    static Prop Wall(string name, uint tip, uint foot, float high, float ragged) => Make(name, false, (60, b =>
    {
        var dice = new Random(3);
        for (int i = 0; i < 10; i++)
        {
            float z = -5 + i, y = high * (1 - ragged * dice.NextSingle());
            b.Pose = Matrix4x4.CreateTranslation(0, 0, z + .5f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, .3f, 0), Hex(foot), new(s * 1.3f, 0, -.5f), new(s * 1.3f, 0, .5f), new(s * 1.2f, y * .7f, .5f), new(s * 1.2f, y * .7f, -.5f));
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, .5f, 0), Vector3.Lerp(Hex(foot), Hex(tip), .6f), new(s * 1.2f, y * .7f, -.5f), new(s * 1.2f, y * .7f, .5f), new(s * 1.0f, y, .5f), new(s * 1.0f, y, -.5f));
            b.Face(Vector3.UnitY, Hex(tip), new(-1.0f, y, -.5f), new(1.0f, y, -.5f), new(1.0f, y, .5f), new(-1.0f, y, .5f));
        }
        b.Pose = Matrix4x4.Identity;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, s), Hex(foot), new(-1.3f, 0, s * 5), new(1.3f, 0, s * 5), new(1.0f, high * .95f, s * 5), new(-1.0f, high * .95f, s * 5));
    }));

    static Prop Sunflowers() => Make("sunflowers", false, (30, b =>
    {
        var dice = new Random(5);
        for (int i = 0; i < 20; i++)
        {
            float x = (i % 2 - .5f) * 1.2f + (dice.NextSingle() - .5f) * .4f, z = -4.8f + i * .5f, y = 1.5f + .3f * dice.NextSingle();
            b.Tube(new(x, 0, z), new(x, y, z), .04f, .03f, 3, Hex(0x6F8A40), false);
            b.Blob(new(x, y * .55f, z), new(.36f, .28f, .36f), Hex(0x86A04A), Hex(0x557038), .2f, i);
            b.Tube(new(x + .08f, y, z), new(x + .14f, y + .02f, z), .28f, .24f, 7, Hex(0xF0B830), true, 0, Hex(0x6A4426));
        }
    }), (70, b =>
    {
        Ridge(b, 1.1f, 0, 1.35f, Hex(0x8FA04A), Hex(0x557038));
        for (int i = 0; i < 10; i++) b.Box(new((i % 2 - .5f) * .9f, 1.5f, -4.6f + i), new(.5f, .4f, .5f), Hex(0xF0B830));
    }));
}
