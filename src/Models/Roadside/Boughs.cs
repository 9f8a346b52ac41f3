namespace Roadmirth.Models;

/// What foresters leave of a spruce: tops and branches, with boughs like those of the trees that still stand.
static class Boughs
{
    const uint bark = 0x66563F;
    static readonly uint[] greens = [0x3B5A3C, 0x4A6B42, 0x5B7C4A, 0x6D8C50];

    /// The top of a tree: it grows along y.
    public static void Top(Forge f, float length, float wide, int seed)
    {
        var (dice, tiers, many) = (new Random(seed), f.Level == 0 ? 8 : 4, f.Level == 0 ? 8 : 5);
        Begin(f, () =>
        {
            for (int t = 0; t < tiers; t++)
            {
                float k = t / (float)tiers, y = length * k * .94f, reach = wide * (MathF.Pow(1 - k, .85f) + .10f);
                for (int i = 0; i < many; i++)
                {
                    float vary = dice.NextSingle(), own = reach * (.7f + .5f * vary);
                    var (sin, cos) = MathF.SinCos((i + t * .45f + .35f * vary) * MathF.Tau / many);
                    Bough(f, new(0, y + length * .16f, 0), new(cos * own, y - .25f * own, sin * own), own * MathF.Tan(MathF.PI / many) * .92f, greens[Math.Min(3, (int)(k * 2.4f + vary * 1.5f))]);
                }
            }
        });
    }

    /// A cut branch on the ground, along z: twigs on both sides, and one at its end.
    public static void Branch(Forge f, float length, int seed)
    {
        var (dice, pairs) = (new Random(seed), f.Level == 2 ? 3 : 7);
        f.Fixed(Slot.Load, bark);
        f.Rod(new(0, .03f, -.12f * length), new(0, .05f, length * .8f), .022f, 5);
        Begin(f, () =>
        {
            for (int i = 0; i <= pairs; i++)
            {
                float k = i / (float)pairs, own = length * (.42f - .22f * k) * (.8f + .4f * dice.NextSingle());
                foreach (int side in i == pairs ? (int[])[0] : [-1, 1])
                    Bough(f, new(0, .10f, length * (.06f + .70f * k)), new(side * own * .80f, .01f + .12f * dice.NextSingle(), length * (.06f + .70f * k) + own * (side == 0 ? 1 : .7f)), own * (f.Level == 2 ? .34f : .17f), greens[dice.Next(4)]);
            }
        });
    }

    static void Begin(Forge f, Action build)
    {
        var (keep, thin, smooth) = (f.Keep, f.Thin, f.Smooth);
        (f.Keep, f.Thin, f.Smooth) = (true, true, 10);
        build();
        (f.Keep, f.Thin, f.Smooth) = (keep, thin, smooth);
    }

    /// Like a ridged roof that hangs from the stem.
    static void Bough(Forge f, Vector3 from, Vector3 to, float wide, uint green)
    {
        Vector3 way = to - from, aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * wide, middle = from + way * .5f - Vector3.UnitY * wide * .4f;
        f.Fixed(Slot.Load, green);
        f.Tri(from, middle + aside, to, Vector3.UnitY + aside);
        f.Tri(from, middle - aside, to, Vector3.UnitY - aside);
        f.Done();
    }
}
