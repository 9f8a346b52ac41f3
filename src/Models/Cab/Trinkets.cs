namespace Roadmirth.Models;

/// Small things on the dashboard that say somebody lives here. Each is a model of its own, standing on its origin and looking
/// back at the driver. Each has a joint that says how it moves: a "head" nods, a "wire" sways, what has a "rattle" trembles as a whole.
public static class Trinkets
{
    static readonly Dictionary<string, Action<Forge>> all = new()
    {
        ["cactus"] = Cactus, ["duck"] = Duck, ["helmet"] = Helmet, ["plane"] = Plane, ["basket"] = Basket, ["moose"] = Moose,
    };

    public static IEnumerable<string> Names => all.Keys;

    public static Model Get(string name) => Casting.Once("trinket " + name, all[name], Room.Even);

    static void Cactus(Forge f)
    {
        var p = Vector3.Zero;
        f.Fixed(Slot.Dark, 0xC96B3C);
        f.Lathe(p, Vector3.UnitY, 10, (.026f, 0), (.034f, .045f), (.038f, .045f), (.038f, .056f), (0, .054f));
        f.Part("head", null, p + new Vector3(0, .05f, 0), () =>
        {
            f.Fixed(Slot.Trim, 0x5F8F4A);
            f.Lathe(p + new Vector3(0, .05f, 0), Vector3.UnitY, 9, (.018f, 0), (.024f, .02f), (.024f, .06f), (.016f, .083f), (0, .09f));
            f.Tube(SoftShapes.Bow(p + new Vector3(.018f, .085f, 0), p + new Vector3(.05f, .085f, 0), p + new Vector3(.045f, .125f, 0)), .0095f, 6);
            f.Fixed(Slot.Trim, 0xE86F8A);
            f.Lathe(p + new Vector3(0, .136f, 0), Vector3.UnitY, 7, (0, 0), (.012f, .006f), (0, .014f));
        });
    }

    static void Duck(Forge f)
    {
        var p = Vector3.Zero;
        f.Fixed(Slot.Load, 0xF2C434);
        f.Lathe(p, Vector3.UnitY, 12, (.022f, 0), (.040f, .014f), (.040f, .030f), (.024f, .046f), (0, .050f));
        f.Loft([[p + new Vector3(-.020f, .030f, .026f), p + new Vector3(.020f, .030f, .026f), p + new Vector3(0, .044f, .026f)],
            [p + new Vector3(-.004f, .048f, .054f), p + new Vector3(.004f, .048f, .054f), p + new Vector3(0, .052f, .054f)]]);
        f.Part("head", null, p + new Vector3(0, .046f, -.012f), () =>
        {
            f.Fixed(Slot.Load, 0xF2C434);
            f.Lathe(p + new Vector3(0, .044f, -.014f), Vector3.UnitY, 12, (.016f, 0), (.025f, .016f), (.020f, .034f), (0, .042f));
            f.Fixed(Slot.Load, 0xE8742C);
            f.Box(p + new Vector3(0, .062f, -.042f), new(.020f, .007f, .018f), .003f);
            f.Fixed(Slot.Load, 0x1E1C1A);
            foreach (int s in new[] { -1, 1 }) f.Lathe(p + new Vector3(s * .011f, .071f, -.034f), new(s * .5f, .1f, -1), 6, (.0035f, 0), (0, .003f));
        });
    }

    static void Helmet(Forge f) => f.Part("rattle", null, Vector3.Zero, () =>
    {
        var p = Vector3.Zero;
        f.Fixed(Slot.Load, 0xF2B02C);
        f.Lathe(p, Vector3.UnitY, 18, (.125f, .004f), (.098f, .012f), (.096f, .05f), (.070f, .088f), (.03f, .104f), (0, .106f));
        f.Tube([.. Enumerable.Range(0, 9).Select(i => p
            + new Vector3(0, .014f + .096f * MathF.Sin(i * MathF.PI / 8), -.10f * MathF.Cos(i * MathF.PI / 8)))], .008f, 5);
    });

    static void Plane(Forge f)
    {
        var p = new Vector3(0, .05f, 0);
        f.Fixed(Slot.Chrome, 0xD8DCE0);
        f.Lathe(p - new Vector3(0, .05f, 0), Vector3.UnitY, 12, (.028f, 0), (.026f, .006f), (0, .008f));
        f.Part("wire", null, p - new Vector3(0, .05f, 0), () =>
        {
            f.Fixed(Slot.Chrome, 0xD8DCE0);
            f.Rod(p - new Vector3(0, .05f, 0), p, .0025f, 5);
            f.Fixed(Slot.Load, 0xF4F0E6);
            f.Lathe(p + new Vector3(-.07f, 0, 0), Vector3.UnitX, 10, (0, 0), (.010f, .02f), (.014f, .08f), (.010f, .12f), (0, .135f));
            f.Fixed(Slot.Load, 0xE8823A);
            f.Box(p + new Vector3(.015f, .004f, 0), new(.032f, .004f, .15f), .0015f);
            f.Box(p + new Vector3(-.058f, .016f, 0), new(.018f, .030f, .004f), .0015f);
            f.Box(p + new Vector3(-.058f, .004f, 0), new(.016f, .003f, .05f), .001f);
        });
    }

    /// A steamer basket with three dumplings.
    static void Basket(Forge f) => f.Part("rattle", null, Vector3.Zero, () =>
    {
        var p = Vector3.Zero;
        f.Fixed(Slot.Trim, 0xC49A5C);
        f.Lathe(p, Vector3.UnitY, 20, (.078f, 0), (.080f, .012f), (.074f, .014f), (.074f, .034f), (.080f, .036f), (.080f, .048f), (.070f, .048f),
            (.070f, .024f), (0, .024f));
        f.Fixed(Slot.Trim, 0xF2EAD8);
        for (int i = 0; i < 3; i++)
            f.Lathe(p + new Vector3(.032f * MathF.Cos(i * 2.094f), .024f, .032f * MathF.Sin(i * 2.094f)), Vector3.UnitY, 9, (.022f, 0),
                (.028f, .012f), (.018f, .026f), (.005f, .034f), (.007f, .040f), (0, .041f));
    });

    /// Brown, broad and friendly.
    static void Moose(Forge f)
    {
        f.Fixed(Slot.Trim, 0x7A4F30);
        f.Lathe(Vector3.Zero, Vector3.UnitY, 12, (.040f, 0), (.046f, .012f), (.042f, .040f), (.026f, .062f), (.018f, .070f), (0, .072f));
        foreach (int s in new[] { -1, 1 }) f.Lathe(new(s * .022f, .004f, -.040f), Vector3.UnitY, 8, (.014f, 0), (.014f, .012f), (0, .018f));
        f.Part("head", null, new(0, .070f, 0), () =>
        {
            f.Fixed(Slot.Trim, 0x8A5C3A);
            f.Lathe(new(0, .070f, .002f), Vector3.UnitY, 12, (.012f, 0), (.024f, .012f), (.022f, .030f), (0, .040f));
            f.Fixed(Slot.Trim, 0xA97B54);
            f.Lathe(new(0, .084f, -.012f), Vector3.Normalize(new(0, -.25f, -1)), 12, (.016f, 0), (.019f, .018f), (.017f, .034f), (0, .040f));
            f.Fixed(Slot.Trim, 0xE8D2A4);
            foreach (int s in new[] { -1, 1 })
            {
                f.Tube([new(s * .010f, .104f, 0), new(s * .034f, .118f, 0)], .0045f, 5);
                f.Extrude(Flat.Round([new(-.006f, .112f), new(.006f, .112f), new(.006f, .146f), new(-.006f, .146f)], .004f, 1), s * .030f, s * .052f);
                f.Box(new(s * .060f, .136f, 0), new(.016f, .026f, .009f), .003f);
            }
            f.Fixed(Slot.Load, 0x1E1C1A);
            foreach (int s in new[] { -1, 1 }) f.Lathe(new(s * .014f, .098f, -.018f), new(s * .5f, .1f, -1), 6, (.004f, 0), (0, .003f));
        });
    }
}
