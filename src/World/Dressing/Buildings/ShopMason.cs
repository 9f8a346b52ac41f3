namespace Roadmirth.World;

/// The ground floor of a house that sells something: lit windows full of wares, a striped awning with its name.
static class ShopMason
{
    const float low = .55f, middle = 1.08f, high = 2.25f, awning = 1.3f;
    /// How much something shines that shows its own colours by day.
    const float always = .95f;
    static readonly Vector3 white = Hex(0xF4EFE4), light = Hex(0xF2B260), cloth = Hex(0xB58A5A), wood = Hex(0x6D4A33);
    /// Walls behind what lies on show.
    static readonly Vector3[] rooms = [Hex(0x8A5638), Hex(0x6F5A48), Hex(0x4F6A66), Hex(0x7A4A4E)];
    static readonly Vector3[] wares = [Hex(0xC8553F), Hex(0x4F8684), Hex(0xE9C063), Hex(0xF0E2C4), Hex(0xE58AA4)], cloths = [Hex(0xB2442F), Hex(0x3F7F6C), Hex(0x4F6F9A), Hex(0xC98A2E)];

    /// What its boards and its awning are painted in.
    public static Vector3 Paint(string name) => cloths[(name[0] + name.Length) % cloths.Length];

    /// One window, as wide as its place; the wall's z is its depth. Small: what one sees only from close by.
    public static void Window(MeshBuilder near, MeshBuilder far, MeshBuilder small, float x, float half, float wall, Random dice)
    {
        const int steps = 4;
        const float deep = .17f; // of the reveals, as one sees them
        void Pane(MeshBuilder m, float a, float b, float y0, float y1, float out1, Vector3 colour, float shine) => Area(m, out1, colour, shine, new(a, y0), new(b, y0), new(b, y1), new(a, y1));
        void Area(MeshBuilder m, float out1, Vector3 colour, float shine, params ReadOnlySpan<Vector2> ring)
        {
            Span<Vector3> corners = stackalloc Vector3[ring.Length];
            for (int i = 0; i < ring.Length; i++) corners[i] = new(ring[i], wall + out1);
            m.Shine = shine;
            m.Face(Vector3.UnitZ, colour, corners);
            m.Shine = 0;
        }
        Pane(near, x - half - .1f, x + half + .1f, low - .1f, high + .1f, .07f, white, 0);
        Pane(near, x - half, x + half, low, high, .09f, light, .8f);
        var room = rooms[dice.Next(rooms.Length)];
        Pane(far, x - half, x + half, low, high, .09f, Mix(room, light, .3), always);
        for (int i = 0; i < steps; i++) // lit from above
            Pane(near, x - half, x + half, float.Lerp(low, high, i / (float)steps), float.Lerp(low, high, (i + 1f) / steps), .10f, Mix(room, light, .75 * i * i / (steps * steps) + .05), always);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            Area(near, .105f, room * .5f, always, new(x + side * half, low), new(x + side * (half - deep), low + deep), new(x + side * (half - deep), high - deep), new(x + side * half, high));
        Lamp(x + half * (dice.NextSingle() - .5f));
        foreach (float board in (ReadOnlySpan<float>)[low, middle])
        {
            int kind = dice.Next(4); // each shelf has things of one kind
            var ware = wares[dice.Next(wares.Length)];
            for (float a = x - half + deep, wide; a < x + half - .3f; a += wide + .05f)
            {
                wide = kind == 1 ? .30f : .13f + .12f * dice.NextSingle();
                if (dice.Next(6) > 0) Ware(kind, a, a + wide, board + .04f, .20f + .22f * dice.NextSingle(), dice.Next(3) == 0 ? wares[dice.Next(wares.Length)] : ware * (.8f + .4f * dice.NextSingle()));
            }
        }
        Pane(near, x - half, x + half, middle - .03f, middle + .04f, .13f, wood, 0);
        near.Box(new(x, (low + high) / 2, wall + .1f), new(.06f, high - low, .10f), white);

        void Lamp(float at)
        {
            const float top = high - .34f;
            Pane(small, at - .01f, at + .01f, top, high, .11f, wood * .5f, always);
            Area(small, .12f, wares[dice.Next(wares.Length)] * .7f, always, new(at - .20f, top - .14f), new(at + .20f, top - .14f), new(at + .07f, top), new(at - .07f, top));
            Pane(small, at - .13f, at + .13f, top - .19f, top - .14f, .12f, Hex(0xFFF0C0), always);
        }

        // bottles, loaves in baskets, books and boxes, jars
        void Ware(int kind, float a, float b, float foot, float tall, Vector3 coat)
        {
            float middle = (a + b) / 2, wide = b - a;
            if (kind == 1)
            {
                Area(small, .12f, coat, always, new(a + .02f, foot + .11f), new(b - .02f, foot + .11f), new(b - .08f, foot + .23f), new(a + .08f, foot + .23f));
                Area(small, .125f, wood * 1.3f, always, new(a + .04f, foot), new(b - .04f, foot), new(b, foot + .13f), new(a, foot + .13f));
                return;
            }
            Pane(small, a, b, foot, foot + tall, .12f, coat, always);
            if (kind == 0) Pane(small, middle - wide * .16f, middle + wide * .16f, foot + tall, foot + tall + .10f, .12f, coat * .8f, always);
            else if (kind == 2) Pane(small, a + .02f, b - .02f, foot + tall * .6f, foot + tall * .75f, .125f, white, always);
            else Pane(small, a - .015f, b + .015f, foot + tall, foot + tall + .04f, .125f, wood, always);
        }
    }

    /// Fruit, flowers or whatever else there is, in crates that lean towards the street.
    public static void Crates(MeshBuilder near, MeshBuilder small, Vector3 foot, Random dice)
    {
        const float half = .8f, low = .5f, high = .85f, deep = .42f;
        near.Box(foot + new Vector3(0, low / 2, 0), new(2 * half, low, 2 * deep), wood, true);
        for (int i = 0; i < 3; i++)
        {
            var ware = wares[dice.Next(wares.Length)];
            float a = half * (2f * i / 3 - 1), b = half * (2f * (i + 1) / 3 - 1);
            near.Face(new(0, 1, 1), ware * .8f, foot + new Vector3(a + .04f, low + .05f, deep), foot + new Vector3(b - .04f, low + .05f, deep), foot + new Vector3(b - .04f, high, -deep), foot + new Vector3(a + .04f, high, -deep));
            near.Face(Vector3.UnitZ, cloth, foot + new Vector3(a + .02f, low - .12f, deep + .02f), foot + new Vector3(b - .02f, low - .12f, deep + .02f), foot + new Vector3(b - .02f, low + .1f, deep + .02f), foot + new Vector3(a + .02f, low + .1f, deep + .02f));
            for (int k = 0; k < 6; k++) small.Puff(Vector3.Transform(foot + new Vector3(float.Lerp(a, b, k % 2 * .44f + .28f), float.Lerp(low, high, k / 2 * .33f + .16f) + .06f, deep * (.66f - k / 2 * .66f)), small.Pose), new(.13f, .11f, .13f), ware * 1.1f, ware * .7f, 0, k, faces: 8);
        }
    }

    public static void Awning(MeshBuilder near, MeshBuilder far, WallNames names, float half, float wall, string name)
    {
        var cloth = Paint(name);
        int stripes = (int)(half * 2 / .55f) | 1;
        Vector3 P(float x, float y, float out1) => new(x, y, wall + out1);
        for (int i = 0; i < stripes; i++)
        {
            float a = half * (2f * i / stripes - 1), b = half * (2f * (i + 1) / stripes - 1);
            near.Face(new(0, 1, .4f), i % 2 == 0 ? cloth : white, P(a, 3.0f, .08f), P(b, 3.0f, .08f), P(b, 2.6f, awning), P(a, 2.6f, awning));
        }
        far.Face(new(0, 1, .4f), cloth, P(-half, 3.0f, .08f), P(half, 3.0f, .08f), P(half, 2.6f, awning), P(-half, 2.6f, awning));
        near.Face(-Vector3.UnitY, cloth * .7f, P(-half, 2.97f, .08f), P(half, 2.97f, .08f), P(half, 2.57f, awning), P(-half, 2.57f, awning));
        near.Box(P(0, 2.45f, awning), new(half * 2, .38f, .05f), cloth * .85f);
        far.Face(Vector3.UnitZ, cloth * .85f, P(-half, 2.26f, awning + .025f), P(half, 2.26f, awning + .025f), P(half, 2.64f, awning + .025f), P(-half, 2.64f, awning + .025f));
        names.Write(name, P(0, 2.45f, awning + .04f), Vector3.UnitZ, .25f, Hex(0xFFE9BE), half * 1.7f);
    }
}
