namespace Roadmirth.Models;

/// Bars before the grille, as wide and high as the truck has room for. Some carry lamps; the flags' staffs move onto them.
public static class BullBars
{
    public static bool CarriesLamps(int form) => form is 2 or 3;

    public static void BullBar(this Forge f, Vector3 at, float wide, float high)
    {
        f.Socket("bull bar", at, default, wide, high);
        if (f.Outfit[Fit.BullBar] is not (> 0 and var form)) return;
        f.At(at, () =>
        {
            switch (form)
            {
                case 1: f.CityBar(wide / 2, MathF.Min(high, .52f)); break;
                case 2: f.Hoop(wide / 2, high); break;
                case 3: f.Guard(wide / 2, high); break;
                default: f.Skid(wide / 2, MathF.Min(high, .62f)); break;
            }
            if (CarriesLamps(form)) f.Lamps(wide / 2, high);
        });
    }

    /// Two low tubes with bent ends.
    static void CityBar(this Forge f, float w, float h)
    {
        f.With(Slot.Chrome);
        foreach (float t in new[] { .38f, .95f })
            f.Tube(f.Bend(.16f, new(-w, h * t - .10f, -.12f), new(-w * .92f, h * t, .09f), new(w * .92f, h * t, .09f), new(w, h * t - .10f, -.12f)), .034f, 10);
        f.Pair(() => f.Box(new(w * .46f, h * .66f, .085f), new(.045f, h * .62f, .03f), .012f));
        f.Staff(new(w * .93f, h * .95f + .03f, .06f));
    }

    /// A hoop as high as the grille, with cross tubes.
    static void Hoop(this Forge f, float w, float h)
    {
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.22f, new(-w, 0, -.10f), new(-w, h * .62f, .10f), new(-w * .62f, h, .12f), new(w * .62f, h, .12f), new(w, h * .62f, .10f), new(w, 0, -.10f)), .042f, 10);
        foreach (float t in new[] { .30f, .62f })
            f.Tube(f.Bend(.05f, new(-w * .98f, h * t, .06f), new(0, h * t, .11f), new(w * .98f, h * t, .06f)), .028f, 8);
        f.Pair(() => f.Box(new(w * .52f, h * .40f, .07f), new(.05f, h * .80f, .035f), .012f));
        f.Staff(new(w * .97f, h * .66f + .03f, .10f));
    }

    /// Dark plates for those who meet moose at night.
    static void Guard(this Forge f, float w, float h)
    {
        f.Fixed(Slot.Steel, 0x4A4A50);
        f.Pair(() => f.Extrude([new(-.10f, 0), new(.10f, 0), new(.15f, h * .55f), new(.12f, h), new(.05f, h), new(.06f, h * .5f)], w * .50f, w * .56f, .01f));
        foreach (float t in new[] { .12f, .42f, .72f, .97f })
            f.Tube(f.Bend(.14f, new(-w, h * t * .94f, -.10f), new(-w * .88f, h * t, .13f), new(w * .88f, h * t, .13f), new(w, h * t * .94f, -.10f)), .030f, 8);
        f.Pair(() => f.Tube([new(w, h * .08f, -.10f), new(w, h * .94f, -.10f)], .030f, 8));
        f.Staff(new(w * .99f, h * .94f + .02f, -.08f));
    }

    /// A broad plate in the truck's own colour, with a chrome edge.
    static void Skid(this Forge f, float w, float h)
    {
        f.With(Slot.Paint);
        f.At(Matrix4x4.CreateRotationY(-MathF.PI / 2), () => f.Extrude(Flat.Round([new(-w * .80f, .02f), new(w * .80f, .02f), new(w * .94f, h), new(-w * .94f, h)], .08f, f.Steps(3)), -.08f, -.02f, .018f));
        f.With(Slot.Chrome);
        f.Tube(f.Bend(.10f, new(-w * .98f, h * .72f, -.06f), new(-w * .93f, h + .02f, .07f), new(w * .93f, h + .02f, .07f), new(w * .98f, h * .72f, -.06f)), .030f, 10);
        f.With(Slot.Dark);
        for (int i = -2; i <= 2; i++) f.Box(new(i * w * .26f, h * .48f, .083f), new(w * .17f, .05f, .012f), .004f);
        f.Staff(new(w * .94f, h + .04f, .05f));
    }

    /// Where a flag's staff stands, on both sides.
    static void Staff(this Forge f, Vector3 at) => f.Pair(() => f.Socket("bar flag", at, Vector3.UnitY));

    static void Lamps(this Forge f, float w, float h)
    {
        float y = h * .80f, z = .145f;
        switch (f.Outfit[Fit.BarLamps])
        {
            case 1:
                foreach (float x in new[] { -.36f, -.12f, .12f, .36f }) f.RoundLamp(new(x * w / .95f * 1.25f, y, z), Vector3.UnitZ, .078f, Slot.Work);
                break;
            case 2:
                f.With(Slot.Dark);
                f.Box(new(0, y, z), new(w * 1.05f, .085f, .07f), .02f);
                f.FlatLamp(Flat.Rect(-w * .49f, y - .026f, w * .49f, y + .026f).Round(.02f, 1), z + .042f, Slot.Work, .02f, 0, Slot.Steel, .008f);
                break;
            case 3:
                foreach (int s in new[] { -1, 1 }) f.RoundLamp(new(s * w * .30f, y, z), Vector3.UnitZ, .115f, Slot.Work);
                break;
        }
    }
}
