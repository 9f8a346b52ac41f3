namespace Roadmirth.Models;

/// Where a truck has room for a drawing: z of its rear and nose, and the heights of its floor, its windows and its roof.
/// Wraps: a cab without a bonnet carries the drawing on round its front.
public readonly record struct SkinFrame(float Back, float Nose, float Low, float Belt, float High, bool Wraps = false)
{
    /// Along the truck, 0 at its back and 1 at its nose; up, 0 at its floor, 1 below the windows, 2 at the roof.
    public Vector2 At(float along, float up) => new(float.Lerp(Back, Nose, along), up < 1 ? float.Lerp(Low, Belt, up) : float.Lerp(Belt, High, up - 1));
}

/// Paint schemes that can be bought. Each is drawn once and fits every truck's shape; areas of one scheme never overlap.
public static class Skins
{
    public const int Count = 6;

    /// Body, second and third colour.
    static readonly (uint Body, uint Second, uint Third)[] colours =
    [
        (0xEFE4CF, 0x9C2F2A, 0xD9A441), (0x2E3350, 0xE8743B, 0xF3B54A), (0x23242B, 0xE2572B, 0xF2B03A),
        (0xD8E3DC, 0x2F5E48, 0x24483A), (0xF2EBDD, 0x2A6F8F, 0x8CC7CF), (0xF4F1EA, 0x26272C, 0xC8402F),
    ];

    /// Gives the model a bought scheme with its colours; false where it keeps its own.
    public static bool Skinned(this Forge f, SkinFrame frame)
    {
        if (f.Outfit[Fit.Skin] is not (> 0 and <= Count and var form)) return false;
        var (body, second, third) = colours[form - 1];
        f.Look(Slot.Paint, body, .66f);
        f.Look(Slot.Paint2, second, .66f);
        f.Look(Slot.Paint3, third, .66f);
        var drawn = new Livery { Wraps = frame.Wraps ? frame.Nose : null };
        switch (form)
        {
            case 1: TwoTone(drawn, frame); break;
            case 2: Sunset(drawn, frame); break;
            case 3: Flames(drawn, frame); break;
            case 4: Pines(drawn, frame); break;
            case 5: Wave(drawn, frame); break;
            default: Finish(drawn, frame); break;
        }
        f.Livery = drawn;
        return true;
    }

    /// A dark lower half and a golden line.
    static void TwoTone(Livery to, SkinFrame a) =>
        to.Add(Slot.Paint2, a.At(-1, -.5f), a.At(2, -.5f), a.At(2, .56f), a.At(-1, .56f)).Add(Slot.Paint3, a.At(-1, .60f), a.At(2, .60f), a.At(2, .65f), a.At(-1, .65f));

    /// Warm stripes that run along the bonnet and climb the cab.
    static void Sunset(Livery to, SkinFrame a)
    {
        float turn = a.Wraps ? .72f : .44f, top = a.Wraps ? .10f : .20f;
        Vector2[] line = [a.At(2, .34f), a.At(turn, .34f), a.At(top, 1.34f), a.At(-1, 1.34f)];
        to.Stripe(Slot.Paint2, .135f, 0, line).Stripe(Slot.Paint3, .105f, -.145f, line).Stripe(Slot.Paint2, .065f, -.25f, line);
    }

    /// They lick back from the nose.
    static void Flames(Livery to, SkinFrame a)
    {
        float ahead = a.Wraps ? 1.6f : 1.25f;
        to.Flames(Slot.Paint2, a.At(ahead, 1.4f), a.At(ahead, -.05f), (a.At(.38f, .96f), a.At(.75f, .76f)), (a.At(.04f, .72f), a.At(.58f, .52f)),
            (a.At(.18f, .40f), a.At(.62f, .30f)), (a.At(.36f, .13f), a.At(.80f, .08f)));
    }

    /// A wood along the truck; its trees grow higher towards the rear.
    static void Pines(Livery to, SkinFrame a)
    {
        var edge = new List<Vector2> { a.At(1.5f, -.5f) };
        int trees = a.Wraps ? 15 : 19;
        for (int i = 0; i < trees; i++)
        {
            float from = 1.5f - i * 1.85f / trees, wide = 1.85f / trees, high = float.Lerp(.30f, a.Wraps ? .98f : 1.30f, MathF.Pow(Math.Clamp(1 - from, 0, 1), 1.1f)) * (i % 3 == 0 ? .74f : i % 3 == 1 ? 1 : .86f);
            float foot = high * .36f;
            edge.AddRange([a.At(from, foot), a.At(from - wide * .30f, high * .62f), a.At(from - wide * .22f, high * .62f), a.At(from - wide * .5f, high), a.At(from - wide * .78f, high * .62f), a.At(from - wide * .70f, high * .62f)]);
        }
        edge.AddRange([a.At(-.4f, .2f), a.At(-.4f, -.5f)]);
        to.Add(Slot.Paint2, [.. edge]);
    }

    /// Two colours parted by a swell with a pale crest.
    static void Wave(Livery to, SkinFrame a)
    {
        var top = Livery.Soft(a.At(1.6f, .50f), a.At(1.0f, .42f), a.At(.72f, .52f), a.At(.46f, .90f), a.At(.22f, 1.02f), a.At(.05f, .80f), a.At(-.4f, .62f));
        to.Add(Slot.Paint2, [.. top, a.At(-.4f, -.5f), a.At(1.6f, -.5f)]).Stripe(Slot.Paint3, .055f, -.10f, top);
    }

    /// Chequers over a red line, as after a race.
    static void Finish(Livery to, SkinFrame a)
    {
        const int squares = 26;
        float low = a.At(0, .36f).Y, high = a.At(0, .72f).Y, size = (high - low) / 2;
        for (int i = 0; i < squares; i++)
            for (int row = 0; row < 2; row++)
                if ((i + row) % 2 == 0) to.Add(Slot.Paint2, Flat.Rect(a.Back - .1f + i * size, low + row * size, a.Back - .1f + (i + 1) * size, low + (row + 1) * size));
        to.Add(Slot.Paint3, a.At(-1, .22f), a.At(2, .22f), a.At(2, .29f), a.At(-1, .29f));
    }
}
