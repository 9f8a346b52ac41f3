using System.Runtime.InteropServices;
using SkiaSharp;

namespace Roadmirth.World;

/// Where flowers stand the ground has something of their colour: one sees a meadow bloom from farther away than each of them, and they come out of it.
static class GroundBloom
{
    /// Metres around a plant, how much a single one colours, and how much many together do.
    const float around = 1.3f, single = .03f, most = .13f;

    public static unsafe void Paint(SKBitmap map, double half, Pieces all)
    {
        int size = map.Width;
        float step = (float)(2 * half / size);
        var blooming = new Dictionary<int, Vector4>(); // colours, and how thick they stand
        foreach (var (prop, placed) in all.Props)
            if (prop is { Bloom: { } colour, IsPlain: false })
                foreach (ref readonly var one in CollectionsMarshal.AsSpan(placed)) Around(one.Position, around * one.Scale + step, new(colour, 1));
        var bytes = (byte*)map.GetPixels();
        foreach (var (texel, sum) in blooming)
        {
            float share = most * (1 - MathF.Exp(-sum.W * single / most));
            for (int k = 0; k < 3; k++) bytes[texel * 4 + k] = (byte)(float.Lerp(bytes[texel * 4 + k], 255 * sum[k] / sum.W, share) + .5f);
        }

        void Around(Vector3 foot, float reach, Vector4 colour)
        {
            int Near(float at) => Math.Clamp((int)((at + half) / step), 0, size - 1);
            for (int j = Near(foot.Z - reach); j <= Near(foot.Z + reach); j++)
                for (int i = Near(foot.X - reach); i <= Near(foot.X + reach); i++)
                {
                    float away = new Vector2((i + .5f) * step - (float)half - foot.X, (j + .5f) * step - (float)half - foot.Z).Length() / reach;
                    if (away < 1) CollectionsMarshal.GetValueRefOrAddDefault(blooming, j * size + i, out _) += colour * (1 - away * away);
                }
        }
    }
}
