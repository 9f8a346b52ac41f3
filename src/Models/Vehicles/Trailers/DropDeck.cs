namespace Roadmirth.Models;

/// Step deck: high in front, low behind, for containers and tall loads.
public static class DropDeck
{
    public static readonly Wrap Wrap = new(-13.0f, -1.9f, .85f, 1.03f, 1.28f, .47f);

    public static void Build(Forge f)
    {
        const float rear = -13.0f, low = 1.02f, high = 1.42f, step = -1.9f;
        f.Look(Slot.Paint, 0x5B2A26, .5f);
        f.Wear("kettlerock", Wrap);
        f.TrailerGear(rear, [-9.9f, -11.0f], low - .08f, legs: -2.35f, edgeTo: -1.9f, wheel: "small");
        f.With(Slot.Paint);
        f.Pair(() => f.Extrude([new(Undercarriage.Nose, high - .20f), new(Undercarriage.Nose, high), new(step, high), new(step, low - .08f),
            new(step - .5f, low - .08f), new(step - .5f, low - .40f), new(step + .1f, high - .45f)], .45f, 1.27f, .015f));
        f.Box(new(0, high - .04f, (Undercarriage.Nose + step) / 2), new(2.5f, .08f, Undercarriage.Nose - step), .01f);
        f.PlankDeck(rear, step - .03f, low);
        Flatbed.Headboard(f, high, .5f);
        f.With(Slot.Paint2);
        f.Pair(() =>
        {
            foreach (float z in new[] { -3.0f, -6.0f, -9.0f, -12.0f })
                f.Box(new(1.14f, low + .02f, z), new(.17f, .06f, .20f), .01f);
        });
        f.Socket("load", new(0, low + .03f, (rear + step) / 2));
    }
}
