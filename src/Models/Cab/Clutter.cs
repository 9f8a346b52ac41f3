namespace Roadmirth.Models;

/// What drivers leave on their dashboards, drawn around Cabin.Eye.
static class Clutter
{
    public const float Top = 2.152f; // of the dashboard

    public static void Papers(Forge f)
    {
        Glasses(f, new(.64f, Top + .026f, 1.06f));
        f.Fixed(Slot.Trim, 0xEFE4CC);
        f.Box(new(.86f, Top + .008f, 1.06f), new(.20f, .010f, .14f), .002f);
        f.Fixed(Slot.Trim, 0x9DB08A);
        f.Box(new(.84f, Top + .018f, 1.07f), new(.17f, .010f, .12f), .002f);
    }

    public static void FoldedVest(Forge f)
    {
        f.Fixed(Slot.Trim, 0xE8642A);
        f.Box(new(.86f, Top + .016f, 1.04f), new(.16f, .03f, .12f), .01f);
    }

    public static void Glasses(Forge f) => Glasses(f, new(.67f, Top + .026f, 1.05f));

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
}
