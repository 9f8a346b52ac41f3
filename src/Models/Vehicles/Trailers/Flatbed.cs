namespace Roadmirth.Models;

/// Flat deck with a headboard, pockets and winches.
public static class Flatbed
{
    public static readonly Wrap Wrap = new(-12.4f, Undercarriage.Nose, 1.25f, 1.43f, 1.28f, .47f);

    public static void Build(Forge f)
    {
        const float rear = -12.4f, top = 1.42f;
        f.Look(Slot.Paint, 0x1E3F58, .5f);
        f.Wear("gullhaven", Wrap);
        f.TrailerGear(rear, [-9.75f, -11.05f], top - .10f);
        f.PlankDeck(rear, Undercarriage.Nose, top);
        Headboard(f, top, 1.15f);
        f.Pair(() =>
        {
            f.With(Slot.Steel);
            for (int i = 0; i < 16; i++)
                f.Box(new(1.285f, top - .07f, rear + .6f + i * .82f), new(.03f, .10f, .10f), .006f);
            f.With(Slot.Dark);
            for (int i = 0; i < 6; i++)
                f.Rod(new(1.12f, top - .24f, -3 - i * 1.1f), new(1.24f, top - .24f, -3 - i * 1.1f), .055f, 10);
        });
        f.Socket("load", new(0, top + .01f, (rear + Undercarriage.Nose) / 2));
    }

    public static void Headboard(Forge f, float top, float high)
    {
        f.LineSockets(new(0, top + .27f, Undercarriage.Nose + .035f));
        f.With(Slot.Steel);
        f.Pair(() => f.Box(new(1.20f, top + high / 2, Undercarriage.Nose - .02f), new(.10f, high, .10f), .015f));
        f.Box(new(0, top + high, Undercarriage.Nose - .02f), new(2.5f, .09f, .10f), .015f);
        f.With(Slot.Paint);
        f.Box(new(0, top + high / 2, Undercarriage.Nose - .02f), new(2.3f, high - .05f, .035f));
        if (f.Fine)
            for (int i = 0; i < 9; i++)
                f.Box(new((i - 4) * .26f, top + high / 2, Undercarriage.Nose + .008f), new(.10f, high - .14f, .03f), .01f);
    }
}
