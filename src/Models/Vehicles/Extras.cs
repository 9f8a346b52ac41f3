namespace Roadmirth.Models;

/// Things the player buys and hangs on sockets. Origin at the socket; the span fits them to the truck.
public static class Extras
{
    static readonly Dictionary<string, Action<Forge, Vector2>> all = new()
    {
        ["bull bar"] = BullBar, ["flag"] = Flag, ["light bar"] = LightBar, ["skirt"] = Skirt,
        ["beacon"] = (f, _) => f.Beacon(Vector3.Zero), ["horns"] = (f, _) => f.Horns(Vector3.Zero),
    };

    public static IEnumerable<string> Names => all.Keys;

    public static void Build(Forge f, string name, Vector2 span) => all[name](f, span);

    /// Chrome tubes before the grille, with three lamps.
    static void BullBar(Forge f, Vector2 span)
    {
        float w = span.X / 2, h = span.Y;
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.22f, new(-w, 0, -.10f), new(-w, h * .62f, .10f), new(-w * .62f, h, .12f), new(w * .62f, h, .12f),
            new(w, h * .62f, .10f), new(w, 0, -.10f)), .042f, 10);
        foreach (float t in new[] { .30f, .62f })
            f.Tube(f.Bend(.05f, new(-w * .98f, h * t, .06f), new(0, h * t, .11f), new(w * .98f, h * t, .06f)), .028f, 8);
        foreach (float x in new[] { -w * .52f, w * .52f })
            f.Box(new(x, h * .40f, .07f), new(.05f, h * .95f, .035f), .012f);
        foreach (float x in new[] { -.30f, 0, .30f })
            f.RoundLamp(new(x, h * .80f, .12f), Vector3.UnitZ, .085f, Slot.Work);
    }

    /// Pennant in two colours on a thin staff.
    static void Flag(Forge f, Vector2 span)
    {
        f.With(Slot.Chrome);
        f.Rod(Vector3.Zero, new(0, .84f, -.05f), .010f, 6);
        f.Lathe(new(0, .83f, -.05f), Vector3.UnitY, 10, (0, 0), (.024f, .02f), (.016f, .045f), (0, .052f));
        foreach (bool upper in new[] { true, false })
        foreach (int side in new[] { -1, 1 })
        {
            f.With(upper ? Slot.Paint2 : Slot.Paint3);
            f.Net(8, 1, (i, j) =>
            {
                float t = i / 8f, edge = float.Lerp(upper ? .81f : .47f, .64f, t);
                return new(.05f * MathF.Sin(t * 8) * t + side * .002f, j == 0 ? edge : .64f, -.055f - t * .56f);
            }, _ => new Vector3(side, 0, 0));
        }
    }

    /// Row of lamps on the roof.
    static void LightBar(Forge f, Vector2 span)
    {
        float w = span.X / 2;
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.08f, new(-w, 0, 0), new(-w, .12f, .0f), new(w, .12f, .0f), new(w, 0, 0)), .022f, 8);
        int n = (int)(span.X / .30f);
        for (int i = 0; i < n; i++)
            f.RoundLamp(new((i - (n - 1) / 2f) * span.X / n * .96f, .19f, .03f), Vector3.UnitZ, .085f, Slot.Work);
    }

    /// Painted panel between the axles; span is its length and height.
    static void Skirt(Forge f, Vector2 span)
    {
        f.With(Slot.Paint);
        f.Extrude(Flat.Rect(-span.X / 2, 0, span.X / 2, span.Y).Round(.06f, f.Steps(2)), -.05f, 0, .02f);
        f.With(Slot.Chrome);
        f.Box(new(.004f, .06f, 0), new(.012f, .05f, span.X - .1f), .004f);
        f.With(Slot.Marker);
        for (int i = 0; i < 4; i++)
            f.Box(new(.006f, span.Y - .08f, (i - 1.5f) * span.X / 4), new(.012f, .035f, .09f), .004f);
    }
}
