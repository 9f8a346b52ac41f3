namespace Roadmirth.Models;

/// Van and camper: one body with a short nose, other windows and colours.
public static class Vans
{
    /// Of the one that delivers.
    public static readonly Wrap Wrap = new(-2.97f, 2.47f, .46f, 2.48f, .98f, .46f) { Lettering = new(.35f, 1.02f, .78f, .42f) };

    public static void Van(Forge f) => Build(f, false);

    public static void Camper(Forge f) => Build(f, true);

    static void Build(Forge f, bool camper)
    {
        f.Look(Slot.Paint, camper ? 0xE9875Au : 0x2A4A33u, .55f);
        f.Look(Slot.Paint2, camper ? 0xF6EBD3u : 0x35604Au, .55f);
        var shape = new CabShape
        {
            Back = -2.95f, Door = .95f, Bow = .10f, Round = true, RoofEdge = .16f, RoofRise = .10f,
            Rows = [new(.48f, .93f, 2.40f, .22f), new(.90f, .97f, 2.46f, .22f), new(1.16f, .975f, 2.28f, .20f),
                new(1.30f, .97f, 1.98f, .18f), new(2.02f, .90f, 1.20f, .16f),
                new(camper ? 2.12f : 2.36f, .86f, camper ? 1.05f : 1.02f, .18f)],
        };
        int c = f.Steps(3);
        var arch = new Func<float, Vector2[]>(z => Flat.Arc(new(z, .36f), .46f, 8, 172, f.Level == 0 ? 10 : 4).Prepend(new(z + .46f, .3f))
            .Append(new(z - .46f, .3f)).ToArray());
        var marks = new List<(Slot, Vector2[])>();
        if (camper)
        {
            float end = shape.Side(-3, 1.2f) + .2f;
            marks.Add((Slot.Paint2, [new(0, .97f), new(.30f, 1.00f), new(1.25f, 1.15f), new(end, 1.15f), new(end, 9), new(0, 9)])); // it runs down to a point in front
            marks.Add((Slot.Paint3, [new(1.7f, 1.08f), new(1.7f, 1.01f), new(end, .92f), new(end, 1.08f)])); // broader towards the rear
        }
        else if (!f.Fine) // where no picture is: its owner's colour, with what he brings
            marks.Add((Slot.Paint2, f.OnSide(shape, [new(-3.0f, .62f), new(.42f, .62f), new(-.30f, 2.30f), new(-3.0f, 2.30f)])));
        if (!camper) f.Wear("northfield-market", Wrap);
        f.Wrapped(() => f.Cab(new()
        {
            Shape = shape,
            Screen = Flat.Round([new(0, 1.37f), new(1.08f, 1.38f), new(1.04f, 1.97f), new(0, 1.99f)], .08f, c, true),
            Door = Flat.Round([new(.10f, .62f), new(1.06f, .62f), new(1.22f, .95f), new(1.36f, 1.28f), new(1.02f, 2.02f), new(.10f, 2.02f)],
                .06f, c),
            DoorWindow = Flat.Round([new(.18f, 1.32f), new(1.30f, 1.32f), new(.96f, 1.92f), new(.18f, 1.92f)], .06f, c),
            MoreWindows = camper ? new[] { Flat.Rect(-1.10f, 1.34f, -.12f, 1.90f).Round(.09f, c),
                Flat.Rect(-2.35f, 1.34f, -1.34f, 1.90f).Round(.09f, c) } : [],
            Eye = new(-.46f, 1.78f, .55f), Floor = .62f, Marks = marks,
        }));
        if (!camper) Trade(f, shape);
        f.Axle(1.62f, .36f, .82f, "van", true);
        f.FreeWheels(-1.78f, .36f, .82f, "van");
        f.With(Slot.Dark);
        f.Box(new(0, .44f, -.2f), new(1.6f, .16f, 4.9f), .03f);
        f.Pair(() =>
        {
            foreach (float z in new[] { 1.62f, -1.78f })
            {
                f.With(Slot.Dark); // arch: dark disc behind the wheel, lip around it
                f.OnCab(shape, [f.OnSide(shape, arch(z).Select(p => new Vector2(p.X, MathF.Max(p.Y, .485f))).ToArray())], 0, .006f);
            }
            f.With(Slot.Tail);
            f.Box(new(.84f, 1.145f, -2.955f), new(.12f, .15f, .04f), .015f);
            f.With(Slot.Brake);
            f.Box(new(.84f, .975f, -2.955f), new(.12f, .17f, .04f), .015f);
            f.With(Slot.Right);
            f.Box(new(.84f, .82f, -2.955f), new(.12f, .10f, .04f), .015f);
            f.With(Slot.Dark);
            f.Box(new(1.10f, 1.42f, 1.36f), new(.17f, .24f, .10f), .04f);
            f.Box(new(1.0f, 1.34f, 1.33f), new(.12f, .04f, .05f));
        });
        Face(f, shape, camper);
        f.Bumper(2.56f, .54f, .95f, .22f, .22f, .14f, camper ? Slot.Chrome : Slot.Dark, 0, .05f, .05f);
        f.With(Slot.Dark);
        f.Box(new(0, .54f, -3.0f), new(1.8f, .16f, .12f), .04f);
        f.Box(new(0, 1.35f, -2.955f), new(.012f, 1.5f, .012f));
        f.Plate(new(.3f, .80f, -2.965f));
        if (camper)
        {
            if (f.Fine) Curtains(f, shape);
            // roof tent and awning
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-2.5f, 2.20f), new(.75f, 2.20f), new(.45f, 2.42f), new(-2.4f, 2.46f)], .06f, f.Steps(3)), (_, _) => .68f,
                .08f, crown: .02f, steps: 3);
            f.With(Slot.Steel);
            f.Rod(new(.86f, 2.17f, -2.5f), new(.86f, 2.17f, .1f), .05f, 10, .01f);
            f.OnRoof(new(0, 2.45f, -.95f), .68f);
        }
    }

    /// Lamps and grille follow the bent metal.
    static void Face(Forge f, CabShape shape, bool camper)
    {
        float[] cuts = [.. Enumerable.Range(1, 7).Select(static i => i * .12f)];
        f.Pair(() =>
        {
            if (!camper)
            {
                f.Lens(On, [new(.47f, .78f), new(.74f, .79f), new(.73f, .95f), new(.49f, .93f)], Slot.Head);
                f.Lens(On, [new(.76f, .79f), new(.83f, .80f), new(.82f, .94f), new(.75f, .95f)], Slot.Right);
            }
            else if (f.Fine)
            {
                f.RoundLamp(On(.58f, .84f) + .02f * Out(.58f, .84f), Out(.58f, .84f), .115f, Slot.Head);
                f.RoundLamp(On(.79f, .84f) + .01f * Out(.79f, .84f), Out(.79f, .84f), .040f, Slot.Right);
            }
            else
            {
                f.With(Slot.Head);
                f.Lathe(On(.58f, .84f), Out(.58f, .84f), 16, (.13f, 0), (0, .05f));
                f.With(Slot.Right);
                f.Box(On(.79f, .84f), new(.08f, .08f, .05f));
            }
            f.Fixed(Slot.Dark, f.Fine ? 0x2E2E32u : 0x55555Au);
            f.Keep = !f.Fine;
            f.Sheet(On, On(0, .8f) with { Z = 0 }, [Flat.Round([new(0, .71f), new(.38f, .71f), new(.41f, .89f), new(0, .89f)], .04f, f.Steps(2), true)], cuts, [.8f], 0, .008f);
            f.Keep = false;
            if (!f.Fine) return;
            f.With(Slot.Chrome);
            foreach (float y in (ReadOnlySpan<float>)[.715f, .758f, .80f, .842f, .885f]) f.Tube([.. Enumerable.Range(0, 6).Select(i => On(i * .078f, y) + new Vector3(0, 0, .014f))], .009f, 5);
        });
        if (!f.Fine) return;
        foreach (float from in (ReadOnlySpan<float>)[-.62f, .06f]) // wipers lie the same way
        {
            f.With(Slot.Dark);
            f.Tube([.. Enumerable.Range(0, 5).Select(i => On(from + i * .14f, 1.41f + i * .012f) + .025f * Out(from + i * .14f, 1.41f))], .011f, 4);
        }
        if (!camper) return;
        f.With(Slot.Chrome);
        f.Lathe(On(0, 1.06f), Out(0, 1.06f), 20, (.085f, 0), (.085f, .018f), (.070f, .022f));
        f.With(Slot.Paint);
        f.Lathe(On(0, 1.06f), Out(0, 1.06f), 20, (.072f, .018f), (0, .022f));

        Vector3 On(float x, float y) => new(x, y, shape.Front(x, y));
        Vector3 Out(float x, float y)
        {
            const float step = .03f;
            return Vector3.Normalize(Vector3.Cross(On(x + step, y) - On(x - step, y), On(x, y + step) - On(x, y - step)));
        }
    }

    /// Drawn behind each of a camper's windows.
    static void Curtains(Forge f, CabShape shape) => f.Pair(() =>
    {
        f.Fixed(Slot.Load, 0xEFC98C);
        foreach (float z in (ReadOnlySpan<float>)[-1.06f, -.34f, -2.31f, -1.56f])
            f.OnCab(shape, [f.OnSide(shape, Flat.Rect(z, 1.30f, z + .18f, 1.94f))], 0, -.035f);
    });

    /// What a tradesman's has: the sliding door's rail, a strip against scratches, a ladder on the roof.
    static void Trade(Forge f, CabShape shape)
    {
        if (f.Level == 2)
        {
            f.Keep = true;
            f.With(Slot.Dark);
            f.Box(new(0, 2.545f, -1.15f), new(.53f, .07f, 2.9f));
            f.Fixed(Slot.Load, 0x9AA594); // letters and the paint between them
            f.Pair(() => f.OnCab(shape, [f.OnSide(shape, Flat.Rect(-2.40f, 1.48f, -.84f, 1.76f))], 0, .007f));
            f.Keep = false;
            return;
        }
        f.Pair(() =>
        {
            f.With(Slot.Dark);
            foreach (var (low, high, front) in new[] { (.60f, .70f, .04f), (1.27f, 1.305f, -.34f) }) f.OnCab(shape, [f.OnSide(shape, Flat.Rect(-2.84f, low, front, high))], 0, .007f);
            f.With(Slot.Steel);
            f.Box(new(.24f, 2.545f, -1.15f), new(.05f, .07f, 2.9f));
        });
        for (int i = 0; i < 8; i++) f.Box(new(0, 2.545f, -2.4f + i * .36f), new(.48f, .035f, .04f));
        f.With(Slot.Dark);
        foreach (float z in new[] { -2.2f, -.2f }) f.Box(new(0, 2.47f, z), new(1.36f, .09f, .07f));
        if (f.Fine) return;
        f.Fixed(Slot.Load, 0xFFF4DC);
        f.Flanks("MARKET", .958f, 1.62f, -1.62f, .40f);
    }
}
