namespace Roadmirth.Models;

/// Small things on the dashboard that say somebody lives here, drawn around Cabin.Eye.
static class Trinkets
{
    const float Top = 2.152f; // of the dashboard

    public static void Cactus(Forge f)
    {
        var p = new Vector3(.47f, Top, 1.06f);
        f.Fixed(Slot.Dark, 0xC96B3C);
        f.Lathe(p, Vector3.UnitY, 10, (.026f, 0), (.034f, .045f), (.038f, .045f), (.038f, .056f), (0, .054f));
        f.Fixed(Slot.Trim, 0x5F8F4A);
        f.Lathe(p + new Vector3(0, .05f, 0), Vector3.UnitY, 9, (.018f, 0), (.024f, .02f), (.024f, .06f), (.016f, .083f), (0, .09f));
        f.Tube(SoftShapes.Bow(p + new Vector3(.018f, .085f, 0), p + new Vector3(.05f, .085f, 0), p + new Vector3(.045f, .125f, 0)), .0095f, 6);
        f.Fixed(Slot.Trim, 0xE86F8A);
        f.Lathe(p + new Vector3(0, .136f, 0), Vector3.UnitY, 7, (0, 0), (.012f, .006f), (0, .014f));
        Glasses(f, new(.20f, Top + .026f, 1.06f));
        f.Fixed(Slot.Trim, 0xEFE4CC); // papers
        f.Box(new(.86f, Top + .008f, 1.06f), new(.20f, .010f, .14f), .002f);
        f.Fixed(Slot.Trim, 0x9DB08A);
        f.Box(new(.84f, Top + .018f, 1.07f), new(.17f, .010f, .12f), .002f);
    }

    static void Glasses(Forge f, Vector3 at)
    {
        f.Fixed(Slot.Load, 0x262427);
        foreach (int s in new[] { -1, 1 })
        {
            f.Lathe(at + new Vector3(s * .03f, 0, 0), new(s * .06f, .25f, -1), 10, (0, .004f), (.022f, .003f), (.026f, 0), (.022f, -.003f), (0, -.004f));
            f.Box(at + new Vector3(s * .056f, -.008f, .04f), new(.004f, .006f, .09f));
        }
        f.Box(at + new Vector3(0, .006f, 0), new(.02f, .005f, .005f));
    }

    public static void Duck(Forge f)
    {
        var p = new Vector3(.40f, Top, 1.03f);
        f.Fixed(Slot.Load, 0xF2C434);
        f.Lathe(p, Vector3.UnitY, 12, (.022f, 0), (.040f, .014f), (.040f, .030f), (.024f, .046f), (0, .050f));
        f.Lathe(p + new Vector3(0, .044f, -.014f), Vector3.UnitY, 12, (.016f, 0), (.025f, .016f), (.020f, .034f), (0, .042f));
        f.Loft([[p + new Vector3(-.020f, .030f, .026f), p + new Vector3(.020f, .030f, .026f), p + new Vector3(0, .044f, .026f)],
            [p + new Vector3(-.004f, .048f, .054f), p + new Vector3(.004f, .048f, .054f), p + new Vector3(0, .052f, .054f)]]);
        f.Fixed(Slot.Load, 0xE8742C);
        f.Box(p + new Vector3(0, .062f, -.042f), new(.020f, .007f, .018f), .003f);
        f.Fixed(Slot.Load, 0x1E1C1A);
        foreach (int s in new[] { -1, 1 }) f.Lathe(p + new Vector3(s * .011f, .071f, -.034f), new(s * .5f, .1f, -1), 6, (.0035f, 0), (0, .003f));
        Glasses(f, new(.72f, Top + .026f, 1.05f));
    }

    public static void Helmet(Forge f)
    {
        var p = new Vector3(.52f, Top, 1.02f);
        f.Fixed(Slot.Load, 0xF2B02C);
        f.Lathe(p, Vector3.UnitY, 18, (.125f, .004f), (.098f, .012f), (.096f, .05f), (.070f, .088f), (.03f, .104f), (0, .106f));
        f.Tube([.. Enumerable.Range(0, 9).Select(i => p
            + new Vector3(0, .014f + .096f * MathF.Sin(i * MathF.PI / 8), -.10f * MathF.Cos(i * MathF.PI / 8)))], .008f, 5);
        f.Fixed(Slot.Trim, 0xE8642A);
        f.Box(new(.86f, Top + .016f, 1.04f), new(.16f, .03f, .12f), .01f);
    }

    public static void Plane(Forge f)
    {
        var p = new Vector3(.44f, Top + .05f, 1.0f);
        f.Fixed(Slot.Chrome, 0xD8DCE0);
        f.Rod(p - new Vector3(0, .05f, 0), p, .0025f, 5);
        f.Lathe(p - new Vector3(0, .05f, 0), Vector3.UnitY, 12, (.028f, 0), (.026f, .006f), (0, .008f));
        f.Fixed(Slot.Load, 0xF4F0E6);
        f.Lathe(p + new Vector3(-.07f, 0, 0), Vector3.UnitX, 10, (0, 0), (.010f, .02f), (.014f, .08f), (.010f, .12f), (0, .135f));
        f.Fixed(Slot.Load, 0xE8823A);
        f.Box(p + new Vector3(.015f, .004f, 0), new(.032f, .004f, .15f), .0015f);
        f.Box(p + new Vector3(-.058f, .016f, 0), new(.018f, .030f, .004f), .0015f);
        f.Box(p + new Vector3(-.058f, .004f, 0), new(.016f, .003f, .05f), .001f);
    }

    /// A steamer basket with three dumplings.
    public static void Basket(Forge f)
    {
        var p = new Vector3(.42f, Top, 1.04f);
        f.Fixed(Slot.Trim, 0xC49A5C);
        f.Lathe(p, Vector3.UnitY, 20, (.078f, 0), (.080f, .012f), (.074f, .014f), (.074f, .034f), (.080f, .036f), (.080f, .048f), (.070f, .048f),
            (.070f, .024f), (0, .024f));
        f.Fixed(Slot.Trim, 0xF2EAD8);
        for (int i = 0; i < 3; i++)
            f.Lathe(p + new Vector3(.032f * MathF.Cos(i * 2.094f), .024f, .032f * MathF.Sin(i * 2.094f)), Vector3.UnitY, 9, (.022f, 0),
                (.028f, .012f), (.018f, .026f), (.005f, .034f), (.007f, .040f), (0, .041f));
        Glasses(f, new(.80f, Top + .026f, 1.03f));
    }
}
