namespace Roadmirth.Models;

/// Two decks of tracks for cars; every place is a socket.
public static class CarCarrier
{
    public static readonly Wrap Wrap = new(-12.8f, Undercarriage.Nose, .90f, 1.08f, 1.28f, .47f);

    public static void Build(Forge f)
    {
        const float rear = -13.2f;
        f.Look(Slot.Paint, 0x2F5A6E, .5f);
        f.Look(Slot.Paint2, 0xD9AE55, .5f);
        f.Wear("millfield", Wrap);
        f.TrailerGear(rear + .4f, [-9.1f, -10.2f], 1.05f, legs: -2.4f, guard: false, edgeTo: -99, wheel: "small", frame: Slot.Paint);

        // places: middle of each car and its pitch in degrees (nose up)
        var places = new[] { (0f, 1.52f, -3f), (-4.85f, .80f, 0f), (-9.35f, 1.07f, 0f), (-.55f, 3.02f, 4f),
            (-5.0f, 2.66f, 0f), (-9.6f, 2.72f, -2f) };
        f.With(Slot.Paint);
        f.Wrapped(() => f.Box(new(0, .99f, rear + .43f), new(2.4f, .18f, .08f)));
        int k = 0;
        foreach (var (z, y, pitch) in places)
        {
            float a = float.DegreesToRadians(pitch);
            f.At(Matrix4x4.CreateRotationX(-a) * Matrix4x4.CreateTranslation(0, y, z), () =>
            {
                f.Pair(() =>
                {
                    f.With(Slot.Steel);
                    f.Box(new(.72f, -.03f, 0), new(.42f, .05f, 4.35f), .01f);
                    f.With(Slot.Dark);
                    if (f.Fine)
                        for (int i = 0; i < 15; i++) f.Box(new(.72f, 0, -2.0f + i * .285f), new(.34f, .012f, .12f));
                    f.With(Slot.Paint);
                    f.Box(new(.95f, -.02f, 0), new(.05f, .12f, 4.4f), .01f);
                });
                f.Socket("car " + ++k, Vector3.Zero, new(0, MathF.Sin(0), 1));
            });
        }
        f.LineSockets(new(0, 1.60f, Undercarriage.Nose - .02f), .3f);
        f.Pair(() =>
        {
            f.With(Slot.Paint);
            // side frames: posts, rails, braces
            foreach (var (z, low, top) in new[] { (Undercarriage.Nose - .1f, 1.3f, 3.05f), (-2.55f, .55f, 2.95f), (-7.15f, .62f, 2.85f),
                (-11.7f, .95f, 2.85f) })
                f.Box(new(1.20f, (low + top) / 2, z), new(.10f, top - low, .16f), .015f);
            f.Tube([new(1.2f, 1.36f, Undercarriage.Nose - .1f), new(1.2f, 1.36f, -2.0f), new(1.2f, .62f, -3.0f), new(1.2f, .62f, -7.0f),
                new(1.2f, .95f, -7.9f), new(1.2f, .95f, rear + .4f)], .07f, 6);
            f.Tube([new(1.2f, 2.96f, Undercarriage.Nose - .1f), new(1.2f, 2.88f, -2.55f), new(1.2f, 2.62f, -3.1f), new(1.2f, 2.62f, -7.15f),
                new(1.2f, 2.72f, rear + .2f)], .055f, 6);
            f.With(Slot.Paint2);
            f.Rod(new(1.2f, .70f, -2.7f), new(1.2f, 2.55f, -6.9f), .035f, 6);
            f.Rod(new(1.2f, 1.05f, -11.5f), new(1.2f, 2.6f, -7.4f), .035f, 6);
            f.With(Slot.Chrome);
            f.Rod(new(1.2f, 1.3f, -2.8f), new(1.2f, 2.5f, -2.8f), .045f, 8);
            f.Marker(new(1.2f, 3.08f, Undercarriage.Nose - .1f), Vector3.UnitY);
        });
        f.With(Slot.Paint);
        foreach (var (z, y) in new[] { (Undercarriage.Nose - .1f, 3.0f), (-2.55f, 2.78f), (-7.15f, 2.56f), (-11.7f, 2.64f) })
            f.Box(new(0, y, z), new(2.4f, .09f, .12f), .015f);
    }
}
