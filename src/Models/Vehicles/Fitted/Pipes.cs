namespace Roadmirth.Models;

/// Exhaust stacks. Their open ends are sockets whose names begin with "exhaust".
public static class Pipes
{
    /// Where a stack stands: as the factory builds it, or another form.
    public static void ExhaustPipes(this Forge f, float x, float z, float low, float top, float r = .062f, float guard = .10f, bool curved = true)
    {
        switch (f.Outfit[Fit.Pipes])
        {
            case 1: f.Chimney(x, z, low, top + .22f, r * 1.25f, guard * 1.12f); break;
            case 2: f.Twins(x, z, low, top + .06f, r * .82f); break;
            case 3: f.Horn(x, z, low, top - .25f, r, guard); break;
            default: f.Stack(x, z, low, top, r, guard, curved); break;
        }
    }

    /// Straight up, with a collar and a cut like a chimney's.
    static void Chimney(this Forge f, float x, float z, float low, float top, float r, float guard)
    {
        f.Stack(x, z, low, top, r, guard, curved: false);
        f.With(Slot.Chrome);
        foreach (float y in new[] { top - .05f, top - .40f })
            f.Lathe(new(x, y, z), Vector3.UnitY, 16, (r, 0), (r + .016f, .008f), (r + .016f, .040f), (r, .048f));
    }

    /// Two slim ones behind each other, on one foot.
    static void Twins(this Forge f, float x, float z, float low, float top, float r)
    {
        float apart = r * 1.45f;
        f.With(Slot.Steel);
        f.Box(new(x, low + .06f, z), new(r * 2.6f, .12f, apart * 2 + r * 2.6f), .02f);
        foreach (int s in new[] { -1, 1 })
        {
            float at = z + s * apart, end = top - (s < 0 ? .16f : 0);
            f.With(Slot.Chrome);
            f.Lathe(new(x, low, at), Vector3.UnitY, 16, (r * 1.25f, .1f), (r * 1.25f, (end - low) * .55f), (r, (end - low) * .58f), (r, end - low));
            f.With(Slot.Dark);
            f.Lathe(new(x, end - .003f, at), Vector3.UnitY, 16, (r * .94f, 0), (0, 0));
            f.Socket(s < 0 ? "exhaust, second" : "exhaust", new(x, end, at), Vector3.UnitY);
        }
    }

    /// Black, short and wide at its mouth.
    static void Horn(this Forge f, float x, float z, float low, float top, float r, float guard)
    {
        float high = top - low;
        f.Fixed(Slot.Steel, 0x3C3C42);
        f.Lathe(new(x, low, z), Vector3.UnitY, 18, (0, 0), (guard * .9f, 0), (guard, .03f), (guard, high * .62f), (r * 1.1f, high * .66f), (r * 1.1f, high - .16f), (r * 1.75f, high));
        f.With(Slot.Chrome);
        f.Lathe(new(x, top - .018f, z), Vector3.UnitY, 18, (r * 1.70f, 0), (r * 1.86f, .004f), (r * 1.86f, .022f), (r * 1.62f, .022f));
        f.With(Slot.Dark);
        f.Lathe(new(x, top - .004f, z), Vector3.UnitY, 18, (r * 1.66f, 0), (0, 0));
        f.Socket("exhaust", new(x, top, z), Vector3.UnitY);
    }
}
