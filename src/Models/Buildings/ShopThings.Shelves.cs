namespace Roadmirth.Models;

/// What a trucker keeps, because one never knows.
public static partial class ShopThings
{
    /// From left to right, from below; a gap is a space.
    static string[] First => ["box can can", "toolbox tins box", "helmet books tins helmet", "truck cup"];
    static string[] Second => ["can toolbox box", "box books tins", "tins truck helmet", "box helmet box"];

    static readonly Dictionary<string, (float Wide, Action<Forge, int> Build)> kept = new()
    {
        ["box"] = (.62f, Carton), ["can"] = (.40f, JerryCan), ["toolbox"] = (.64f, ToolBox), ["tins"] = (.58f, Tins), ["helmet"] = (.42f, Helmet), ["books"] = (.50f, Books),
        ["truck"] = (1.1f, ToyTruck), ["cup"] = (.40f, Cup),
    };

    static void Shelf(Forge f, string[] things)
    {
        float[] levels = [.16f, .92f, 1.68f, 2.36f];
        f.Fixed(Slot.Load, 0x2F6F74);
        foreach (float x in new[] { -1.35f, 1.35f }) foreach (float z in new[] { .05f, .62f }) f.Box(new(x, 1.22f, z), new(.08f, 2.44f, .08f));
        f.Fixed(Slot.Load, wood);
        foreach (float y in levels) f.Box(new(0, y - .02f, .34f), new(2.74f, .07f, .6f));
        f.Keep = true;
        for (int i = 0; i < levels.Length; i++)
        {
            var row = things[i].Split(' ');
            float gap = (2.5f - row.Sum(name => kept[name].Wide)) / row.Length, x = -1.25f + gap / 2;
            foreach (string name in row)
            {
                var (wide, build) = kept[name];
                int number = i * 3 + (int)(x * 4 + 8);
                f.At(Matrix4x4.CreateRotationY((number % 3 - 1) * .12f) * Matrix4x4.CreateTranslation(x + wide / 2, levels[i] + .015f, .36f), () => build(f, number));
                x += wide + gap;
            }
        }
        f.Keep = false;
    }

    static void Carton(Forge f, int number)
    {
        float high = .3f + number % 3 * .06f;
        f.Fixed(Slot.Load, number % 2 == 0 ? 0xC99A5Eu : 0xBC8A52u);
        f.Box(new(0, high / 2, 0), new(.56f, high, .42f));
        f.Fixed(Slot.Load, 0xE6CFA0);
        f.Box(new(0, high / 2, 0), new(.08f, high + .008f, .428f));
    }

    static void JerryCan(Forge f, int number)
    {
        f.Fixed(Slot.Load, number % 2 == 0 ? 0x6E8A4Au : red);
        f.Box(new(0, .22f, 0), new(.34f, .44f, .2f), .04f);
        f.Tube([new(-.1f, .43f, 0), new(-.08f, .5f, 0), new(.06f, .5f, 0), new(.08f, .43f, 0)], .018f, 5);
        f.Fixed(Slot.Load, dark);
        f.Rod(new(.13f, .43f, 0), new(.15f, .5f, 0), .032f, 8);
    }

    static void ToolBox(Forge f, int number)
    {
        f.Fixed(Slot.Load, number % 2 == 0 ? red : blue);
        f.Box(new(0, .11f, 0), new(.56f, .22f, .28f), .02f);
        f.Box(new(0, .26f, 0), new(.56f, .09f, .24f), .03f);
        f.With(Slot.Steel);
        foreach (float x in new[] { -.16f, .16f }) f.Box(new(x, .21f, .145f), new(.05f, .07f, .02f));
        f.Tube([new(-.14f, .3f, 0), new(-.12f, .39f, 0), new(.12f, .39f, 0), new(.14f, .3f, 0)], .014f, 5);
    }

    static void Tins(Forge f, int number)
    {
        uint[] paints = [yellow, 0x3F8785, red, 0xE58A33, 0x6AA556];
        foreach (var (x, y, i) in new[] { (-.14f, 0f, 0), (.14f, 0f, 1), (0f, .25f, 2) })
        {
            f.Fixed(Slot.Load, 0xCFD2D2);
            f.Lathe(new(x, y, 0), Vector3.UnitY, 12, (0, 0), (.125f, 0), (.125f, .24f), (0, .235f));
            f.Fixed(Slot.Load, paints[(number + i) % paints.Length]);
            f.Lathe(new(x, y + .05f, 0), Vector3.UnitY, 12, (.125f, 0), (.131f, .002f), (.131f, .138f), (.125f, .14f));
        }
    }

    static void Helmet(Forge f, int number)
    {
        f.Fixed(Slot.Load, (number % 3) switch { 0 => yellow, 1 => cream, _ => 0xE0622Au });
        f.Lathe(default, Vector3.UnitY, 16, (.19f, 0), (.15f, .02f), (.145f, .09f), (.1f, .16f), (0, .185f));
        f.Box(new(0, .1f, 0), new(.05f, .19f, .27f), .02f);
    }

    static void Books(Forge f, int number)
    {
        uint[] spines = [red, cream, 0x2F5F86, yellow, 0x3C7A4E, 0x8A3A30];
        for (int i = 0; i < 6; i++)
        {
            float high = .28f + (i * 5 + number) % 3 * .035f;
            f.Fixed(Slot.Load, spines[(i + number) % spines.Length]);
            f.Box(new(-.19f + i * .075f, high / 2, 0), new(.065f, high, .22f));
        }
    }

    /// The one that he had as a boy.
    static void ToyTruck(Forge f, int number)
    {
        f.Fixed(Slot.Load, number % 2 == 0 ? red : blue);
        f.Box(new(-.37f, .16f, 0), new(.16f, .14f, .2f), .03f);
        f.Box(new(-.22f, .21f, 0), new(.17f, .26f, .22f), .03f);
        f.Fixed(Slot.Load, cream);
        f.Box(new(.17f, .24f, 0), new(.58f, .28f, .23f), .02f);
        f.Fixed(Slot.Load, yellow);
        f.Box(new(.17f, .2f, 0), new(.584f, .05f, .234f));
        f.Fixed(Slot.Load, dark);
        f.Box(new(0, .08f, 0), new(.88f, .03f, .14f));
        foreach (float x in new[] { -.36f, -.16f, .24f, .38f }) f.Rod(new(x, .06f, -.12f), new(x, .06f, .12f), .06f, 10);
    }

    static void Cup(Forge f, int number)
    {
        f.Fixed(Slot.Load, 0x5B3A26);
        f.Box(new(0, .04f, 0), new(.18f, .08f, .18f));
        f.Fixed(Slot.Load, 0xF2BE4A);
        f.Lathe(new(0, .08f, 0), Vector3.UnitY, 14, (.06f, 0), (.02f, .06f), (.03f, .12f), (.11f, .2f), (.13f, .34f), (.11f, .34f), (0, .22f));
        foreach (int s in new[] { -1, 1 }) f.Tube(SoftShapes.Bow(new(s * .12f, .38f, 0), new(s * .22f, .34f, 0), new(s * .08f, .25f, 0), 5), .012f, 5);
    }
}
