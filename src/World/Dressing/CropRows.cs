namespace Roadmirth.World;

/// Crops in rows of ten metres, and short pieces that fill up to the field's rim. Beyond their reach the ground's
/// own stripes carry on.
sealed record CropRows(Func<float, Prop> Grow, float Apart, float Reach)
{
    public const float Length = 10, Short = Length / 4;

    public Prop Row { get; } = Grow(Length);
    public Prop Piece { get; } = Grow(Short);

    static readonly Dictionary<string, Lazy<CropRows>> all = new()
    {
        ["vine"] = new(() => new(Vine, 5, 190)),
        ["lavender"] = new(() => new(length => Mounds("lavender", 0x8F6FC4, 0x66705C, .42f, .62f, length), 2, 70)),
        ["sunflower"] = new(() => new(Sunflowers, 2.7f, 52)),
    };

    public static CropRows? Of(string crop) => all.TryGetValue(crop, out var rows) ? rows.Value : null;

    static Prop Make(string name, bool shadow, params (float Until, Action<MeshBuilder> Make)[] levels) => new(name, [.. levels.Select(level =>
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .07f, Bends = .14f };
        level.Make(mesh);
        return mesh.ToMesh();
    })], [.. levels.Select(level => level.Until)], shadow);

    /// Posts, a wire, and leaves that hang over it.
    static Prop Vine(float length)
    {
        Vector3 light = Hex(0x95A552), dark = Hex(0x5A7038);
        return Make($"vines {length}", true, (45, b =>
        {
            for (int i = 0; i < length * .8f; i++) b.Blob(new((i % 2 - .5f) * .2f, .95f, .6f - length / 2 + i * 1.26f), new(.5f, .58f, .85f), light, dark, .2f, i + 3);
            for (float z = .2f; z < length; z += 4.8f) b.Box(new(0, .85f, z - length / 2), new(.09f, 1.8f, .09f), Hex(0x8A6A4A));
        }), (230, b => Ridge(b, .42f, .35f, 1.45f, light, dark, length)));
    }

    static Prop Mounds(string name, uint bloom, uint leaf, float wide, float high, float length) => Make($"{name} {length}", false, (32, b =>
    {
        for (int i = 0; i < length * 1.2f; i++) b.Blob(new(0, high * .3f, .4f - length / 2 + i * .84f), new(wide * 1.25f, high, .55f), Hex(bloom), Hex(leaf), .22f, i + 1);
    }), (150, b => Ridge(b, wide * 1.3f, 0, high * 1.15f, Hex(bloom), Hex(leaf), length)));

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

    /// A wall of leaves with a point for each metre.
    static void Ragged(MeshBuilder b, float high, float ragged, Vector3 foot, Vector3 tip, float length)
    {
        var dice = new Random(4);
        var side = Vector3.Lerp(foot, tip, .3f);
        float half = length / 2;
        for (float z = -half; z < half; z++)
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
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, s), side, new(-1.3f, 0, s * half), new(1.3f, 0, s * half), new(1.2f, high * .62f, s * half), new(-1.2f, high * .62f, s * half));
    }

    static Prop Sunflowers(float length) => Make($"sunflowers {length}", false, (38, b =>
    {
        var dice = new Random(5);
        for (int i = 0; i < length * 2; i++)
        {
            float x = (i % 2 - .5f) * 1.2f + (dice.NextSingle() - .5f) * .4f, z = .2f - length / 2 + i * .5f, y = 1.5f + .3f * dice.NextSingle();
            b.Tube(new(x, 0, z), new(x, y, z), .04f, .03f, 3, Hex(0x6F8A40), false);
            b.Blob(new(x, y * .55f, z), new(.36f, .28f, .36f), Hex(0x86A04A), Hex(0x557038), .2f, i);
            Head(b, new(x + .06f, y, z), .34f, 8);
        }
    }), (70, b =>
    {
        Ragged(b, 1.45f, .2f, Hex(0x6B8440), Hex(0x8FA04A), length);
        for (int i = 0; i < length; i++) Head(b, new((i % 2 - .5f) * 1.1f, 1.5f, .4f - length / 2 + i), .46f, 5);
    }));

    /// Petals on both sides, the dark middle on the one that looks at the sun.
    static void Head(MeshBuilder b, Vector3 at, float wide, int sides)
    {
        b.Tube(at, at + new Vector3(.05f, .03f, 0), wide, wide * .94f, sides, Hex(0xE2A528), true, 0, Hex(0xF4C136));
        b.Tube(at + new Vector3(.05f, .03f, 0), at + new Vector3(.09f, .05f, 0), wide * .5f, wide * .42f, sides, Hex(0x6A4426), true);
    }
}
