using System.Runtime.InteropServices;
using SkiaSharp;

namespace Roadmirth.World;

/// Trees and walls keep the sky's light from the ground at their feet. Painted into the ground's picture it costs nothing,
/// and it stays when the sun has gone.
static class GroundShade
{
    /// Below a crown and at a wall; how far a wall's reaches; what a dense wood lets through.
    const float crown = .42f, wall = .5f, beside = 3.4f, least = .50f;

    public static unsafe void Paint(SKBitmap map, double half, Pieces all)
    {
        int size = map.Width;
        float step = (float)(2 * half / size);
        var light = new float[size * size];
        Array.Fill(light, 1);
        foreach (var (prop, placed) in all.Groves.Values.Append(all.Props).SelectMany(props => props))
        {
            if (!prop.Shadow || prop.Thin || prop.Small) continue;
            var (min, max) = (prop.Levels[0].Min, prop.Levels[0].Max);
            float wide = Math.Min(max.X - min.X, max.Z - min.Z) / 2;
            foreach (ref readonly var one in CollectionsMarshal.AsSpan(placed))
            {
                float reach = wide * one.Scale * 1.25f + step * .7f;
                Around(one.Position, reach, (x, z) => crown * Fade(MathF.Sqrt(x * x + z * z) / reach));
            }
        }
        foreach (var (foot, box, heading) in all.Obstacles)
        {
            if (Math.Min(box.X, box.Z) < 3) continue;
            var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
            Around(foot, new Vector2(box.X, box.Z).Length() / 2 + beside, (x, z) =>
            {
                var away = new Vector2(MathF.Max(0, MathF.Abs(x * cos - z * sin) - box.X / 2), MathF.Max(0, MathF.Abs(x * sin + z * cos) - box.Z / 2));
                return wall * Fade(away.Length() / beside);
            });
        }
        var bytes = (byte*)map.GetPixels();
        for (int i = 0; i < light.Length; i++)
        {
            if (light[i] == 1) continue;
            float fleck = 1 + 2.2f * (1 - light[i]) * Smooth(.54, .62, Noise.At((i % size) * step / 4.4, (i / size) * step / 4.4, 66)); // where the sun finds its way through the crowns
            float share = MathF.Sqrt(Math.Max(least, light[i]) * fleck); // colours are roots of light
            for (int k = 0; k < 3; k++) bytes[i * 4 + k] = (byte)Math.Min(255, bytes[i * 4 + k] * share);
        }

        void Around(Vector3 foot, float reach, Func<float, float, float> dark)
        {
            int Near(float at) => Math.Clamp((int)((at + half) / step), 0, size - 1);
            for (int j = Near(foot.Z - reach); j <= Near(foot.Z + reach); j++)
                for (int i = Near(foot.X - reach); i <= Near(foot.X + reach); i++)
                    light[j * size + i] *= 1 - dark((i + .5f) * step - (float)half - foot.X, (j + .5f) * step - (float)half - foot.Z);
        }

        static float Fade(float share) => share >= 1 ? 0 : (1 - share * share) * (1 - share * share);
    }
}
