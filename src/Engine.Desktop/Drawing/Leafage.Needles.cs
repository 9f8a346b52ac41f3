using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Boughs of conifers.
static partial class Leafage
{
    /// Half a bough: twigs hang from it as far as its edge, upper ones over lower ones.
    static void Bough(SKCanvas canvas, Random dice)
    {
        const int twigs = 9;
        const float edge = 1.85f, nearer = 1.92f; // so far it is from the stem where the bough begins, and so much nearer with each step along it
        Fill(canvas, .32f, new(0, 0), new(edge * .5f, 0), new(0, .8f)); // nobody sees through the middle of a bough
        Twig(canvas, new(0, .62f), new(0, .35f), .50f);
        for (int i = twigs - 1; i >= 0; i--)
        {
            float from = -.24f + (i + .4f * dice.NextSingle()) / twigs;
            var (sin, cos) = MathF.SinCos(.50f + .68f * i / twigs + .10f * dice.NextSingle());
            float reach = (edge - nearer * from) / (cos + nearer * sin) * (.84f + .16f * dice.NextSingle());
            Twig(canvas, new(0, from), new(cos * reach, sin * reach), .47f + .16f * dice.NextSingle());
        }
    }

    /// What hangs from one, in rows, upper ones over lower ones: it ends in a point, and begins in a ragged arch, or crowns would look sawn off.
    static void Fringe(SKCanvas canvas, Random dice)
    {
        const int rows = 4, steps = 12;
        const float sunk = .24f;
        using (var arch = new SKPathBuilder())
        {
            static SKPoint Rim(int i) => new(i / (float)steps, sunk * MathF.Pow(2f * i / steps - 1, 2) + (i % 2 == 0 ? 0 : .05f));
            arch.AddPoly([.. Enumerable.Range(0, steps + 1).Select(Rim), new(1, 1), new(0, 1)]);
            using var path = arch.Detach();
            canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
        }
        Fill(canvas, .32f, new(.14f, 0), new(.86f, 0), new(.5f, .72f));
        for (int row = rows - 1; row >= 0; row--)
        {
            const float reach = .36f;
            float from = -.20f + row * .235f, wide = .48f - .5f * (from + reach) + .015f;
            int twigs = 7 - 2 * row;
            for (int i = 0; i < twigs; i++)
            {
                int at = i % 2 == 0 ? i / 2 : twigs - 1 - i / 2; // the middle lies over its sides
                float aside = twigs == 1 ? 0 : at / (twigs - 1f) * 2 - 1;
                Twig(canvas, new(.5f + aside * wide * .94f, from), new(aside * wide * .06f + .04f * (dice.NextSingle() - .5f), reach * (.92f + .16f * dice.NextSingle())), .46f + .16f * dice.NextSingle());
            }
        }
    }

    /// Needles point along it, light at its tip; between it and those below it is dark.
    static void Twig(SKCanvas canvas, SKPoint foot, SKPoint way, float shade)
    {
        const float apart = .034f;
        float length = way.Length, wide = Math.Min(.070f + .04f * length, .28f * length);
        SKPoint along = new(way.X / length, way.Y / length), across = new(-along.Y, along.X);
        SKPoint At(float share, float aside, float ahead = 0) => new(foot.X + way.X * share + across.X * aside + along.X * ahead, foot.Y + way.Y * share + across.Y * aside + along.Y * ahead);
        using (var under = new SKPathBuilder())
        {
            under.AddPoly([At(0, -wide * 1.3f), At(.6f, -wide * 1.5f), At(1.1f, 0), At(.6f, wide * 1.5f), At(0, wide * 1.3f)]);
            Fill(canvas, under, .27f, SKBlendMode.SrcATop);
        }
        Fill(canvas, shade * .8f, At(0, -wide * .7f), At(.6f, -wide * .55f), At(1, 0), At(.6f, wide * .55f), At(0, wide * .7f));
        int pairs = (int)(length / apart);
        for (int k = 0; k <= pairs; k++)
        {
            float share = k / (float)pairs, own = wide * (1 - .75f * share * share * share);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                Fill(canvas, shade * (.85f + 1.05f * share) * (side < 0 ? .88f : 1.12f), At(share, 0, -.014f), At(share, own * side, own * 1.5f), At(share, 0, .024f));
        }
    }
}
