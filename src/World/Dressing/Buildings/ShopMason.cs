namespace Roadmirth.World;

/// The ground floor of a house that sells something: lit windows full of wares, a striped awning with its name.
static class ShopMason
{
    const float low = .55f, middle = 1.08f, shelf = 1.62f, high = 2.25f, awning = 1.3f;
    /// How much something shines that shows its own colours by day.
    const float always = .95f;
    static readonly Vector3 white = Hex(0xF4EFE4), light = Hex(0xF2B260), cloth = Hex(0xB58A5A), wood = Hex(0x6D4A33);
    static readonly Vector3[] wares = [Hex(0xC8553F), Hex(0x4F8684), Hex(0xE9C063), Hex(0x8A5A3E), Hex(0xE58AA4)], cloths = [Hex(0xB2442F), Hex(0x3F7F6C), Hex(0x4F6F9A), Hex(0xC98A2E)];

    /// What its boards and its awning are painted in.
    public static Vector3 Paint(string name) => cloths[(name[0] + name.Length) % cloths.Length];

    /// One window, as wide as its place; the wall's z is its depth. Small: what one sees only from close by.
    public static void Window(MeshBuilder near, MeshBuilder far, MeshBuilder small, float x, float half, float wall, Random dice)
    {
        void Pane(MeshBuilder m, float a, float b, float y0, float y1, float out1, Vector3 colour, float shine)
        {
            m.Shine = shine;
            m.Face(Vector3.UnitZ, colour, new(a, y0, wall + out1), new(b, y0, wall + out1), new(b, y1, wall + out1), new(a, y1, wall + out1));
            m.Shine = 0;
        }
        Pane(near, x - half - .1f, x + half + .1f, low - .1f, high + .1f, .07f, white, 0);
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) Pane(mesh, x - half, x + half, low, high, .09f, light, .8f);
        Pane(near, x - half, x + half, low, shelf, .10f, cloth, always); // what lies on show is lit by day, too
        Pane(near, x - half, x + half, high - .22f, high, .10f, cloth * .5f, 0);
        for (float a = x - half + .08f; a < x + half - .25f; a += .34f)
            foreach (float board in (ReadOnlySpan<float>)[low, middle])
            {
                float tall = .16f + .26f * dice.NextSingle(), wide = .14f + .12f * dice.NextSingle();
                var ware = wares[dice.Next(wares.Length)];
                Pane(small, a, a + wide, board + .04f, board + tall, .12f, ware, always);
                Pane(small, a + wide * .2f, a + wide * .8f, board + tall, board + tall + .07f, .12f, ware * .8f, always);
            }
        Pane(near, x - half, x + half, middle - .03f, middle + .04f, .13f, wood, 0);
        near.Box(new(x, (low + high) / 2, wall + .1f), new(.06f, high - low, .10f), white);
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

    public static void Awning(MeshBuilder near, MeshBuilder far, float half, float wall, string name)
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
        Letters.Write(near, name, P(0, 2.45f, awning + .04f), Vector3.UnitZ, .25f, Hex(0xFFE9BE), half * 1.7f);
    }
}
