namespace Roadmirth.Models;

/// Low deck between a high neck and three small axles, for machines.
public static class Lowbed
{
    public static void Build(Forge f)
    {
        const float rear = -14.2f, deck = .62f;
        f.Look(Slot.Paint, 0x8C3428, .5f);
        f.Look(Slot.Paint2, 0xC0914A, .5f);
        f.With(Slot.Paint);
        // neck, deck and tail in one sweep
        f.Pair(() => f.Extrude([new(Undercarriage.Nose, 1.24f), new(Undercarriage.Nose, 1.46f), new(-2.1f, 1.50f), new(-2.9f, deck),
            new(-9.2f, deck), new(-9.9f, 1.02f), new(rear, 1.02f), new(rear, .76f), new(-9.8f, .74f), new(-9.2f, .30f), new(-3.2f, .30f),
            new(-2.5f, 1.05f), new(-1.5f, 1.24f)], .50f, .66f, .02f));
        f.Box(new(0, 1.44f, (Undercarriage.Nose - 2.1f) / 2), new(2.2f, .06f, 3.2f), .01f);
        f.With(Slot.Dark);
        f.Lathe(new(0, 1.24f, 0), -Vector3.UnitY, 12, (.045f, 0), (.026f, .03f), (.045f, .09f), (0, .092f));
        f.Box(new(0, 1.225f, 0), new(1.2f, .03f, 1.7f));
        f.Socket("kingpin", new(0, 1.2f, 0));
        f.LineSockets(new(0, 1.62f, Undercarriage.Nose - .02f), .18f);
        // deck
        for (int i = 0; i < 8; i++)
        {
            f.Fixed(Slot.Load, (i & 1) == 0 ? 0x9E7A50u : 0xAC885Cu);
            f.Box(new((i - 3.5f) * .31f, deck, -6.05f), new(.30f, .05f, 6.2f));
        }
        f.With(Slot.Paint);
        f.Pair(() =>
        {
            f.Box(new(1.27f, deck - .08f, -6.05f), new(.06f, .20f, 6.3f), .015f);
            f.With(Slot.Steel);
            for (int i = 0; i < 7; i++)
                f.Box(new(1.31f, deck - .06f, -8.8f + i * .92f), new(.03f, .09f, .09f), .008f);
        });
        // tail over the wheels, with ramps
        f.Tread(new(0, 1.04f, (rear - 9.9f) / 2), new(2.5f, .04f, -9.9f - rear));
        foreach (float z in new[] { -10.9f, -12.0f, -13.1f }) f.Axle(z, .40f, .93f, "small");
        f.Pair(() =>
        {
            f.Wing(new(-12.0f, .40f), .5f, .62f, 1.27f, 60, 120, 2, .02f, .02f, Slot.Dark);
            f.Moving("ramp", new(.80f, 1.02f, rear), -Vector3.UnitX, 0, 2.33f, // from upright down to the road
                () =>
            {
                f.With(Slot.Paint2);
                f.Box(new(.80f, 1.75f, rear - .06f), new(.62f, 1.45f, .08f), .015f);
                f.With(Slot.Dark);
                for (int i = 0; i < 7; i++) f.Box(new(.80f, 1.15f + i * .2f, rear - .01f), new(.54f, .05f, .03f));
            });
            f.Flap(.93f, rear + .35f, .6f, .95f, .22f);
            f.With(Slot.Marker);
            for (int i = 0; i < 6; i++) f.Box(new(1.305f, deck - .14f, -9f + i * 1.15f), new(.02f, .05f, .12f));
        });
        f.RearLamps(rear - .02f, .84f, .95f);
        // sign for wide loads
        f.With(Slot.Paint2);
        f.Box(new(0, .86f, rear - .04f), new(1.1f, .26f, .03f));
        f.With(Slot.Dark);
        f.Text("WIDE LOAD", new(0, .86f, rear - .056f), 180, .12f);
        f.Socket("load", new(0, deck + .03f, -6.05f));
    }
}
