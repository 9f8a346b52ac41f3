namespace Roadmirth.World;

/// What stands beside country roads, by region. In their own space z looks at the road.
sealed partial record WaysideThing(Prop Prop, float Away, float Room, Vector3 Size, bool InWoods = false, bool IsForDrivers = false)
{
    /// What stands there in its place, in turn: nobody reads the same twice on one trip.
    public Prop[] Others { get; init; } = [];

    /// What is written for drivers has lamps of its own.
    public float? Lamp => IsForDrivers ? .85f : null;

    static readonly Vector3 wood = Hex(0x8C6242), pale = Hex(0xD9B98A), white = Hex(0xF1ECE0), iron = Hex(0x4A5258), red = Hex(0xB5402E), tile = Hex(0xB4623F), hay = Hex(0xD2B766), stone = Hex(0xB3A896);

    /// Of loose stones: a truck gets through.
    public static readonly Prop DryWall = Statues.Heap(Make("dry wall", 240, b => Stones(b, 0, 7), b => b.Box(new(0, .42f, 0), new(.48f, .86f, 4.1f), stone, true)),
        Enumerable.Range(0, 5).Select(i => Make("dry wall", 240, b => Stones(b, i * 7 / 5, (i + 1) * 7 / 5))));
    public const float DryWallMass = 1800;

    static void Stones(MeshBuilder b, int from, int to)
    {
        for (int i = from; i < to; i++)
            for (int level = 0; level < 2; level++)
                b.Box(new(0, .2f + level * .34f, -1.74f + i * .58f + .1f * level), new(.5f - .08f * level, .4f, .56f), stone * (.86f + .26f * Noise.Dice(i, level, 6)), level == 0);
        for (int i = from * 5 / 7; i < to * 5 / 7; i++) b.Blob(new(0, .78f, -1.6f + i * .8f), new(.24f, .13f, .38f), stone * 1.08f, stone * .8f, .2f, i);
    }

    /// Behind a pet that waits for somebody, with water and a blanket.
    public static readonly Prop PetBench = Make("pet bench", 200, b =>
    {
        const float back = -1.05f;
        b.Box(new(0, .46f, back), new(1.7f, .07f, .44f), pale);
        b.Box(new(0, .84f, back - .22f), new(1.7f, .28f, .06f), pale);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Box(new(s * .66f, .22f, back), new(.1f, .46f, .42f), wood);
            b.Box(new(s * .66f, .6f, back - .27f), new(.1f, .74f, .05f), wood);
        }
        b.Box(new(-.45f, .53f, back), new(.62f, .07f, .46f), red);
        b.Box(new(-.45f, .36f, back + .235f), new(.62f, .34f, .025f), red * .92f);
        b.Tube(new(.72f, .0f, -.1f), new(.72f, .12f, -.1f), .17f, .14f, 9, Hex(0x5E8FB0));
        b.Box(new(.72f, .125f, -.1f), new(.17f, .01f, .17f), Hex(0x8FC0CE));
    });

    /// Of stone or iron, or as large as a wagon: it stops a truck. The others give way.
    public bool IsHeavy => Math.Min(Size.X, Size.Z) > .8f && Size.X * Size.Y * Size.Z > 3.2f;
    public float Mass => 70 * Size.X * Size.Y * Size.Z;

    public static WaysideThing[] Of(string region) => region[^1] switch { '2' => bay.Value, '3' => plains.Value, '4' => canyon.Value, _ => valley.Value };

    static void Bench(MeshBuilder b, float x)
    {
        b.Box(new(x, .46f, 0), new(1.6f, .07f, .42f), pale);
        b.Box(new(x, .82f, -.2f), new(1.6f, .26f, .06f), pale);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Box(new(x + s * .62f, .22f, 0), new(.1f, .46f, .4f), wood);
            b.Box(new(x + s * .62f, .58f, -.25f), new(.1f, .7f, .05f), wood);
        }
    }

    static Prop Beehives() => Make("beehives", 200, b =>
    {
        uint[] coats = [0xE9C063, 0x7FA8B0, 0xD98A6A, 0xA9B978];
        for (int i = 0; i < 4; i++)
        {
            float x = -1.35f + i * .9f, high = i % 2 == 0 ? .62f : .84f;
            b.Box(new(x, .14f, 0), new(.62f, .2f, .5f), wood, true);
            b.Box(new(x, .25f + high / 2, 0), new(.56f, high, .56f), Hex(coats[i]));
            b.Box(new(x, .27f + high, 0), new(.66f, .08f, .66f), white, true);
            b.Box(new(x, .34f, .285f), new(.3f, .05f, .02f), iron);
        }
    });

    static Prop Mailbox() => Make("mailbox", 140, b =>
    {
        b.Box(new(0, .5f, 0), new(.1f, 1.1f, .1f), wood, true);
        b.Box(new(0, 1.16f, .05f), new(.22f, .22f, .5f), Hex(0xB9C4C6));
        b.Tube(new(0, 1.27f, -.2f), new(0, 1.27f, .3f), .11f, .11f, 7, Hex(0xC9D2D2));
        b.Box(new(.13f, 1.36f, .1f), new(.03f, .24f, .12f), red);
    });

    /// Each word has a line of its own, so that one reads it from afar.
    static Prop Billboard(string text, uint ground, uint letters)
    {
        const float high = 1.08f, line = 1.48f, wide = 7.8f;
        string[] words = text.Split(' ');
        (string Word, Vector3 Middle, Vector3 Towards)[] lines = [.. from side in (int[])[-1, 1] // for those who come and those who go
                                                                   from i in Enumerable.Range(0, words.Length)
                                                                   select (words[i], new Vector3(0, 4.4f + line * ((words.Length - 1) / 2f - i), side * .27f), Vector3.UnitZ * side)];
        return Written($"billboard {text}", 700, b =>
        {
            bool isNear = b.Hair == 0 || b.IsLush;
            foreach (float x in (ReadOnlySpan<float>)[-3.2f, 0, 3.2f]) b.Tube(new(x, -.5f, 0), new(x, isNear ? 6.4f : 2.8f, 0), .13f, .12f, 5, wood); // thicker ones would show through the board
            foreach (float y in (ReadOnlySpan<float>)[2.6f, 6.15f]) Rail(b, y, isNear);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(0, 4.4f, side * .18f), new(8.6f, 3.4f, .12f), Hex(ground));
        }, b => Array.ForEach(lines, one => Letters.Write(b, one.Word, one.Middle, one.Towards, high, Hex(letters), wide, 0, board: Hex(ground))),
        () => Array.ConvertAll(lines, one => Writing.Name(one.Word, one.Middle, one.Towards, Letters.Fit(one.Word, high, wide), Hex(letters))));

        // from afar one sees it from the front alone: its top is far brighter, and would flash up in single pictures
        static void Rail(MeshBuilder b, float y, bool isNear)
        {
            const float wide = 8.8f, deep = .6f;
            float thick = Math.Max(.14f, 2 * b.Hair);
            if (isNear) b.Box(new(0, y, 0), new(wide, thick, deep), white);
            else foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 left = new(-wide / 2, y - thick / 2, side * deep / 2), right = left with { X = wide / 2 }, up = Vector3.UnitY * thick;
                b.Face(Vector3.UnitZ * side, white, left, right, right + up, left + up);
            }
        }
    }

    /// Metres from which thin legs would break up into dashes, and vanish under what they carry.
    const float thin = 34, thinner = 110;

    static Prop Make(string name, float until, Action<MeshBuilder> near, Action<MeshBuilder>? far = null) =>
        far == null ? new(name, [Build(near), Build(near, .09f), Build(near, .18f)], [thin, thinner, until], Shadow: true)
            : new(name, [Build(near), Build(far)], [42, until], Shadow: true);

    /// With letters on it for strong computers, and from afar bands in their place for all. Weak ones show pictures of its words.
    static Prop Written(string name, float until, Action<MeshBuilder> board, Action<MeshBuilder> letters, Func<Plate[]> words)
    {
        const float blurred = 140, read = 200; // metres
        var (far, afar) = (Build(board + letters, .18f), Build(board + letters, .24f));
        return new(name, [Build(board + letters, .09f, isLush: true), far, afar, Build(board), Build(board, .09f), Build(board, .18f), afar], [thinner, blurred, until, thin, thinner, read, until], Shadow: true)
        {
            LushLevels = 3, ShadowLevel = 3, Slowly = 5, Words = new(words),
        };
    }

    static Mesh Build(Action<MeshBuilder> make, float hair = 0, bool isLush = false)
    {
        var mesh = new MeshBuilder { Unevenness = .05f, Hair = hair, IsLush = isLush };
        make(mesh);
        return mesh.ToMesh();
    }
}
