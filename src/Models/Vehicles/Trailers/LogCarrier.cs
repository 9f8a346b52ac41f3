namespace Roadmirth.Models;

/// A long spine with bunks: forks that hold logs.
public static class LogCarrier
{
    public static readonly Wrap Wrap = new(-11.6f, Undercarriage.Nose, 1.24f, 1.42f, 1.28f, .47f);

    public static readonly float[] Bunks = { .55f, -2.9f, -6.3f, -9.6f };

    public static void Build(Forge f)
    {
        const float rear = -11.6f, top = 1.45f;
        f.Look(Slot.Paint, 0x2F5242, .5f);
        f.Wear("northfield-sawmill", Wrap);
        f.TrailerGear(rear, [-9.0f, -10.35f], top - .12f, guard: false, edgeTo: -99, frame: Slot.Paint);
        f.With(Slot.Paint);
        f.Pair(() => f.Box(new(.48f, top - .13f, (rear + Undercarriage.Nose) / 2),
            new(.16f, .10f, Undercarriage.Nose - rear - .2f), .015f));
        f.Wrapped(() => f.Box(new(0, top - .12f, rear + .03f), new(2.5f, .18f, .08f)));
        foreach (float z in Bunks)
        {
            f.With(Slot.Paint);
            f.Extrude([new(z - .11f, top - .10f), new(z + .11f, top - .10f), new(z + .07f, top + .13f), new(z - .07f, top + .13f)], -1.25f,
                1.25f, .015f);
            f.Pair(() =>
            {
                f.With(Slot.Steel);
                f.Extrude([new(z - .07f, top), new(z + .07f, top), new(z + .045f, 3.72f), new(z - .045f, 3.72f)], 1.16f, 1.25f, .012f);
                f.With(Slot.Paint);
                f.Box(new(1.205f, 3.72f, z), new(.11f, .10f, .12f), .015f);
                f.With(Slot.Marker);
                f.Box(new(1.262f, top + .04f, z), new(.02f, .06f, .12f), .005f);
            });
        }
        // guard behind the cab
        f.With(Slot.Steel);
        f.Pair(() => f.Box(new(.95f, 2.35f, Undercarriage.Nose - .12f), new(.09f, 1.9f, .09f), .01f));
        for (int i = 0; i < 6; i++)
            f.Box(new(0, 1.60f + i * .33f, Undercarriage.Nose - .12f), new(2.0f, .05f, .04f), .008f);
        f.LineSockets(new(0, 1.72f, Undercarriage.Nose - .09f));
        f.Socket("load", new(0, top + .13f, -4.5f));
    }
}
