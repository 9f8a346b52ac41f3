namespace Roadmirth.Models;

/// Polished oval tank with rings, walkway and ladder.
public static class Tanker
{
    public static readonly Wrap Wrap = new(-11.23f, Undercarriage.Nose - .07f, 1.36f, 3.32f, 1.25f, .47f);

    public static void Build(Forge f)
    {
        const float rear = -11.2f, mid = 2.34f, wide = 1.24f, high = .98f;
        f.Look(Slot.Paint, 0xDDE2E6, .93f);
        f.Look(Slot.Paint2, 0xB8452F, .93f);
        f.Wear("kettlerock-fuel", Wrap);
        f.TrailerGear(rear, [-7.3f, -8.65f, -10.0f], 1.30f, guard: false, edgeTo: -99);

        int n = f.Level == 0 ? 36 : f.Level == 1 ? 16 : 8;
        Vector3[] Ring(float z, float k, float drop = 0) => Enumerable.Range(0, n).Select(i => i * MathF.Tau / n)
            .Select(a => new Vector3(wide * k * MathF.CopySign(MathF.Pow(MathF.Abs(MathF.Cos(a)), .86f), MathF.Cos(a)),
            mid - drop + high * k * MathF.CopySign(MathF.Pow(MathF.Abs(MathF.Sin(a)), .86f), MathF.Sin(a)), z)).ToArray();
        float front = Undercarriage.Nose - .10f;
        f.Smooth = 60;
        f.Wrapped(() =>
        {
            f.With(Slot.Paint);
            foreach (var (a, b) in new[] { (rear + .30f, -6.3f), (-5.1f, front - .30f) }) f.Loft([Ring(a, 1), Ring(b, 1)], false);
            // on tanks without a picture this is a band of the second colour
            f.With(Slot.Paint2);
            f.Loft([Ring(-6.3f, 1), Ring(-5.1f, 1)], false);
            f.With(Slot.Paint);
            f.Loft([Ring(front - .30f, 1), Ring(front - .17f, .975f), Ring(front - .06f, .87f), Ring(front, .62f), Ring(front + .03f, .25f)]);
            f.Loft([Ring(rear + .30f, 1), Ring(rear + .17f, .975f), Ring(rear + .06f, .87f), Ring(rear, .62f), Ring(rear - .03f, .25f)]);
        });
        f.Smooth = 50;
        f.With(Slot.Chrome);
        if (f.Fine)
            for (int i = 0; i < 6; i++)
            {
                float z = rear + .32f + i * (front - rear - .64f) / 5;
                f.Loft([Ring(z - .05f, 1.002f), Ring(z - .04f, 1.018f), Ring(z + .04f, 1.018f), Ring(z + .05f, 1.002f)], false);
            }
        f.LineSockets(new(0, 1.56f, Undercarriage.Nose + .01f), .3f);
        // cradle
        f.With(Slot.Dark);
        f.Pair(() => f.Extrude([new(rear + .3f, 1.28f), new(front - .3f, 1.28f), new(front - .3f, 1.52f), new(rear + .3f, 1.52f)], .40f,
            .72f, .02f));
        // walkway, domes, rail
        f.Tread(new(0, mid + high + .03f, (rear + front) / 2), new(.62f, .035f, front - rear - 1.4f));
        f.With(Slot.Steel);
        for (int i = 0; i < 4; i++)
        {
            f.With(Slot.Steel);
            f.Lathe(new(0, mid + high - .02f, -9.2f + i * 2.9f), Vector3.UnitY, 18, (.30f, 0), (.30f, .14f), (.26f, .18f),
                (.10f, .20f), (0, .20f));
            f.With(Slot.Chrome);
            f.Rod(new(-.2f, mid + high + .19f, -9.2f + i * 2.9f), new(.2f, mid + high + .19f, -9.2f + i * 2.9f), .015f, 6);
        }
        f.With(Slot.Chrome);
        f.Pair(() =>
        {
            f.Tube(f.Bend(.1f, new(.36f, mid + high, rear + .7f), new(.36f, mid + high + .34f, rear + .7f),
                new(.36f, mid + high + .34f, front - .7f), new(.36f, mid + high, front - .7f)), .016f, 6);
            f.Rod(new(.24f, 1.45f, rear - .10f), new(.24f, mid + high + .1f, rear - .02f), .016f, 6);
            // hose tube and valve box
            f.With(Slot.Steel);
            f.Rod(new(1.02f, 1.12f, -6.0f), new(1.02f, 1.12f, -2.4f), .12f, 14, .02f);
            f.With(Slot.Paint2);
            f.Wing(new(-8.65f, .50f), .64f, .62f, 1.24f, -2, 182, 9f, .03f, .04f, Slot.Paint2);
        });
        if (f.Fine)
            for (int i = 0; i < 7; i++)
            {
                f.With(Slot.Chrome);
                f.Rod(new(-.24f, 1.5f + i * .27f, rear - .09f), new(.24f, 1.5f + i * .27f, rear - .09f), .012f, 5);
            }
        f.With(Slot.Steel);
        f.Box(new(.95f, .95f, -4.3f), new(.46f, .42f, 1.0f), .03f);
    }
}
