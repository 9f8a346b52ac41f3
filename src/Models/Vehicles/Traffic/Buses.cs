namespace Roadmirth.Models;

/// Coach for the long way, and a bonneted country bus.
public static class Buses
{
    /// Of the coach.
    public static readonly Wrap Wrap = new(-7.32f, 4.6f, .42f, 3.22f, 1.26f, .42f) { Lettering = new(4.3f, 2.44f, 2.42f, .58f) };

    public static void Coach(Forge f)
    {
        f.Look(Slot.Paint, 0x1E3F58, .62f);
        f.Look(Slot.Paint2, 0x2F7FA8, .62f);
        var shape = new CabShape
        {
            Back = -7.3f, Door = 3.9f, Bow = .12f, Round = true, RoofEdge = .24f, RoofRise = .16f,
            Rows = [new(.42f, 1.20f, 4.52f, .26f), new(1.05f, 1.245f, 4.60f, .28f), new(1.50f, 1.25f, 4.58f, .28f),
                new(2.60f, 1.22f, 4.34f, .28f), new(3.05f, 1.18f, 4.14f, .30f)],
        };
        f.Wear("gullhaven", Wrap);
        int c = f.Steps(3);
        float end = shape.Side(-7.4f, 2);
        f.Wrapped(() => f.Cab(new()
        {
            Shape = shape, Floor = 1.2f,
            Screen = Flat.Round([new(0, 1.38f), new(1.30f, 1.42f), new(1.26f, 2.84f), new(0, 2.88f)], .10f, c, true),
            Door = Flat.Round([new(3.05f, .52f), new(4.08f, .52f), new(4.02f, 2.66f), new(3.05f, 2.66f)], .07f, c),
            DoorWindow = Flat.Round([new(3.16f, 1.30f), new(3.97f, 1.30f), new(3.92f, 2.55f), new(3.16f, 2.55f)], .07f, c),
            MoreWindows = Enumerable.Range(0, 6)
                .Select(i => Flat.Rect(2.90f - (i + 1) * 1.60f + .05f, 1.52f, 2.90f - i * 1.60f - .05f, 2.62f).Round(.08f, c)).ToArray(),
            Eye = new(-.62f, 2.15f, 3.5f), Lining = 0xB9AA92, Leather = 0xA8503A,
            Marks = f.Fine ? [] : [(Slot.Paint2, [new(0, .3f), new(end, .3f), new(end, 1.42f), new(6.2f, 1.30f), new(3.6f, .86f), new(0, .78f)])],
        }));
        for (int i = 0; i < 9 && f.Fine; i++)
        foreach (float x in new[] { -.9f, -.42f, .42f, .9f })
        {
            f.Fixed(Slot.Trim, 0xA8503A);
            f.Box(new(x, 1.72f, 2.4f - i * 1.02f), new(.42f, .80f, .14f), .05f);
            f.Fixed(Slot.Trim, 0xE8DFCB);
            f.Box(new(x, 2.10f, 2.39f - i * 1.02f), new(.30f, .12f, .15f), .04f);
        }
        f.Travelling([.. new[] { (.9f, 0), (-.9f, 1), (-.42f, 1), (.9f, 2), (-.9f, 3), (.42f, 4), (.9f, 4), (-.9f, 6), (.9f, 7) }.Select(seat => new Vector3(seat.Item1, 2.06f, 2.62f - seat.Item2 * 1.02f))]);
        f.Axle(1.95f, .50f, 1.0f, "steer", true);
        f.Axle(-4.15f, .50f, .93f, "trailer");
        Arches(f, shape, .50f, 1.95f, -4.15f);
        f.Pair(() =>
        {
            f.FlatLamp(Flat.Round([new(.60f, .72f), new(1.02f, .76f), new(1.05f, .90f), new(.62f, .86f)], .03f, f.Steps(2)), 4.53f,
                Slot.Head, .10f, 0, Slot.Dark, .02f);
            f.With(Slot.Right);
            f.Box(new(1.13f, .84f, 4.36f), new(.06f, .12f, .10f), .02f);
            f.With(Slot.Dark);
            f.Tube(f.Bend(.2f, new(1.0f, 3.05f, 4.1f), new(1.30f, 3.1f, 4.75f), new(1.30f, 2.75f, 4.80f)), .03f, 6);
            f.Box(new(1.30f, 2.50f, 4.80f), new(.20f, .48f, .10f), .04f);
            f.With(Slot.Tail);
            f.Box(new(1.06f, 1.28f, -7.31f), new(.16f, .24f, .04f), .02f);
            f.With(Slot.Brake);
            f.Box(new(1.06f, 1.02f, -7.31f), new(.16f, .25f, .04f), .02f);
            f.With(Slot.Right);
            f.Box(new(1.06f, .80f, -7.31f), new(.16f, .14f, .04f), .02f);
            for (int i = 0; i < 5; i++) f.Wrapped(() => f.Locker(1.24f, 1.25f - (i + 1) * .98f + .03f, .56f, 1.25f - i * .98f - .03f, 1.10f));
        });
        // destination
        f.With(Slot.Dark);
        f.Box(new(0, 2.97f, 4.235f), new(1.3f, .17f, .04f), .01f);
        f.With(Slot.Marker);
        f.Box(new(0, 2.97f, 4.258f), new(1.1f, f.Fine ? .05f : .11f, .012f));
        f.With(Slot.Steel);
        f.Hull([new(-3.2f, 3.18f), new(-.8f, 3.18f), new(-1.0f, 3.38f), new(-3.0f, 3.38f)], (_, _) => .75f, .06f);
        f.With(Slot.Dark);
        f.Box(new(0, 1.5f, -7.31f), new(1.6f, .8f, .03f), .01f);
        f.Fixed(Slot.Glass, 0x303C44);
        f.Box(new(0, 2.35f, -7.31f), new(1.9f, .7f, .02f));
    }

    /// Dark wheel arches on a smooth side.
    public static void Arches(Forge f, CabShape shape, float radius, params float[] at)
    {
        f.Pair(() =>
        {
            foreach (float z in at)
            {
                var arch = Flat.Arc(new(z, radius), radius + .12f, -5, 185, f.Level == 0 ? 12 : 5)
                    .Select(p => new Vector2(p.X, MathF.Max(p.Y, shape.Low + .005f))).ToArray();
                f.With(Slot.Dark);
                f.OnCab(shape, [f.OnSide(shape, arch)], 0, .008f);
            }
        });
    }

    public static void Country(Forge f)
    {
        f.Look(Slot.Paint, 0xD9533F, .55f);
        f.Look(Slot.Paint2, 0xF4E8CE, .55f);
        var shape = new CabShape
        {
            Back = -6.1f, Door = 1.55f, Bow = .10f, Round = true, RoofEdge = .36f, RoofRise = .24f,
            Rows = [new(.70f, 1.15f, 2.02f, .20f), new(1.50f, 1.18f, 2.02f, .22f), new(1.90f, 1.175f, 1.95f, .22f),
                new(2.50f, 1.13f, 1.74f, .24f), new(2.66f, 1.10f, 1.66f, .26f)],
        };
        int c = f.Steps(3);
        float end = shape.Side(-6.2f, 2);
        f.Cab(new()
        {
            Shape = shape, Split = true, Floor = 1.0f,
            Screen = Flat.Round([new(.03f, 1.72f), new(1.15f, 1.74f), new(1.10f, 2.40f), new(.03f, 2.42f)], .09f, c),
            Door = Flat.Round([new(.72f, .80f), new(1.62f, .80f), new(1.58f, 2.42f), new(.72f, 2.42f)], .06f, c),
            DoorWindow = Flat.Round([new(.82f, 1.55f), new(1.53f, 1.55f), new(1.48f, 2.32f), new(.82f, 2.32f)], .07f, c),
            MoreWindows = Enumerable.Range(0, 7)
                .Select(i => Flat.Rect(.58f - (i + 1) * .93f + .06f, 1.62f, .58f - i * .93f - .06f, 2.30f).Round(.08f, c)).ToArray(),
            Eye = new(-.55f, 2.10f, 1.10f),
            Marks = [(Slot.Paint2, [new(0, 1.56f), new(end, 1.50f), new(end, 9), new(0, 9)])],
        });
        f.Travelling(new(.82f, 2.02f, -.4f), new(-.82f, 2.02f, -1.4f), new(.82f, 2.02f, -2.3f), new(.82f, 2.02f, -4.1f), new(-.82f, 2.02f, -3.2f));
        f.Axle(2.55f, .45f, .95f, "small", true);
        f.Axle(-2.65f, .45f, .90f, "small");
        Arches(f, shape, .45f, -2.65f);
        var nose = new BonnetShape
        {
            Low = .78f, Crown = .06f,
            Rows = [new(1.90f, .78f, 1.66f, .30f), new(2.6f, .70f, 1.60f, .30f), new(3.1f, .60f, 1.50f, .30f),
                new(3.32f, .52f, 1.36f, .30f)],
        };
        f.Bonnet(nose);
        f.Grille(Flat.Round([new(-.36f, .74f), new(.36f, .74f), new(.50f, 1.12f), new(.30f, 1.38f), new(-.30f, 1.38f), new(-.50f, 1.12f)],
            .14f, f.Steps(3)), 3.34f, Bars.Level, 9, .04f, 0, Slot.Chrome, Slot.Chrome, .03f);
        f.Bumper(3.62f, .50f, 1.08f, .18f, .30f, .12f, Slot.Chrome, 0, .05f);
        f.Pair(() =>
        {
            f.Wing(new(2.55f, .45f), .60f, .50f, 1.16f, 4, 178, 2.1f, .04f, .12f, Slot.Paint);
            f.RoundLamp(new(.78f, 1.10f, 3.10f), Vector3.UnitZ, .115f, Slot.Head);
            f.With(Slot.Paint);
            f.Lathe(new(.78f, 1.10f, 3.06f), -Vector3.UnitZ, 20, (.14f, -.02f), (.14f, .08f), (.09f, .24f), (0, .34f));
            f.With(Slot.Tail);
            f.Box(new(1.0f, 1.0f, -6.12f), new(.12f, .12f, .04f), .02f);
            f.With(Slot.Brake);
            f.Box(new(.85f, 1.0f, -6.12f), new(.12f, .12f, .04f), .02f);
            f.With(Slot.Right);
            f.Box(new(1.0f, .84f, -6.12f), new(.12f, .10f, .04f), .02f);
            f.Mirror(new(1.38f, 2.0f, 1.95f), new(1.12f, 2.0f, 1.75f), .16f, .28f);
            // luggage rails
            f.With(Slot.Chrome);
            f.Tube(f.Bend(.08f, new(.80f, 2.86f, .8f), new(.80f, 3.05f, .8f), new(.80f, 3.05f, -5.4f), new(.80f, 2.86f, -5.4f)), .018f, 5);
        });
        var r = new Random(3);
        for (int i = 0; i < 7; i++)
        {
            f.Fixed(Slot.Load, new uint[] { 0x8A5A3C, 0xC7A35A, 0x3F6F7E, 0xA34A36, 0x5E7A4A }[r.Next(5)]);
            f.Box(new((r.NextSingle() - .5f) * .7f, 3.04f, -.1f - i * .72f),
                new(.5f + .5f * r.NextSingle(), .20f + .14f * r.NextSingle(), .55f), .05f);
        }
        f.Fixed(Slot.Glass, 0x303C44);
        f.Box(new(0, 2.0f, -6.11f), new(1.5f, .5f, .02f));
    }
}
