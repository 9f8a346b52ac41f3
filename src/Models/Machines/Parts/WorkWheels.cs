namespace Roadmirth.Models;

/// Tyres for soft ground: tall bars in a V, a dished rim. Built like the kit's wheels, outside to +x.
public static class WorkWheels
{
    public static void LugWheel(this Forge f, float r, float width, float rim, int lugs, float bar = .045f, float dish = .10f)
    {
        float h = width / 2, low = r - bar;
        bool was = f.Keep;
        f.Keep = f.Level == 2;
        f.With(Slot.Rubber);
        f.Lathe(Vector3.Zero, Vector3.UnitX, 36, (rim, -h * .80f), (rim + .05f, -h * .97f), (low - .13f, -h), (low - .03f, -h * .90f),
            (low, -h * .70f), (low, h * .70f), (low - .03f, h * .90f), (low - .13f, h), (rim + .05f, h * .97f), (rim, h * .80f));
        if (f.Level == 0)
        {
            f.With(Slot.Rubber, 0xC8C4C0);
            for (int i = 0; i < lugs; i++)
            for (int s = -1; s <= 1; s += 2)
            {
                float a = (i + (s > 0 ? .5f : 0)) * MathF.Tau / lugs, lean = MathF.Tau / lugs * .85f, half = MathF.Tau / lugs * .20f;
                Vector3 P(float x, float q, float t) => new(x, t * MathF.Cos(q), t * MathF.Sin(q));
                Vector3[] Ring(float x, float q, float top) =>
                    new[] { P(x, q - half * 1.25f, low - .02f), P(x, q - half * .8f, top), P(x, q + half * .8f, top),
                    P(x, q + half * 1.25f, low - .02f) };
                f.Loft([Ring(-s * h * .05f, a, r), Ring(s * h * .55f, a - lean * .6f, r), Ring(s * h * .94f, a - lean, r - .02f),
                    Ring(s * h * 1.01f, a - lean * 1.05f, low - .01f)]);
            }
        }
        f.With(Slot.Dark); // closed behind
        f.Lathe(new(-h * .6f, 0, 0), -Vector3.UnitX, 24, (rim + .05f, -.02f), (rim * .5f, .03f), (0, .03f));
        f.With(Slot.Rim);
        Vector3 X = Vector3.UnitX;
        if (f.Level == 2)
        {
            f.Lathe(new(h * .7f, 0, 0), X, 24, (rim, 0), (0, .001f));
            f.Keep = was;
            return;
        }
        float face = h * .80f - dish;
        f.Lathe(new(face, 0, 0), X, 32, (rim + .014f, dish - .03f), (rim + .012f, dish + .008f), (rim, dish), (rim * .92f, dish * .75f),
            (rim * .88f, .02f), (rim * .62f, .0f));
        f.Lathe(new(face, 0, 0), X, 24, (rim * .64f, -.01f), (rim * .56f, .03f), (rim * .34f, .035f));
        f.With(Slot.Paint2);
        f.Lathe(new(face, 0, 0), X, 18, (rim * .36f, .02f), (rim * .34f, .08f), (rim * .26f, .10f), (0, .11f));
        if (f.Fine)
        {
            f.With(Slot.Chrome);
            for (int i = 0; i < 10; i++)
            {
                float a = i * MathF.Tau / 10, q = rim * .45f;
                f.Lathe(new(face + .03f, q * MathF.Cos(a), q * MathF.Sin(a)), X, 6, (.018f, 0), (.018f, .024f), (0, .03f));
            }
        }
        f.Keep = was;
    }
}
