namespace Roadmirth.Engine.Desktop;

/// A picture of noise that repeats without a seam: clouds in the first channel, grit in the second.
static class Grain
{
    public const int Size = 512;

    public static byte[] Picture()
    {
        byte[] clouds = Noise(6, 6, 3), grit = Noise(96, 2, 8), both = new byte[Size * Size * 2];
        for (int i = 0; i < clouds.Length; i++) (both[i * 2], both[i * 2 + 1]) = (clouds[i], grit[i]);
        return both;
    }

    public static float Dice(int x, int z, int seed)
    {
        uint mixed = (uint)(x * 374761393 + z * 668265263 + seed * 1274126177);
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        return ((mixed ^ mixed >> 16) & 0xffffff) / 16777215f;
    }

    static byte[] Noise(int cells, int octaves, int seed)
    {
        var picture = new byte[Size * Size];
        System.Threading.Tasks.Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                float sum = 0, total = 0, weight = .5f;
                for (int octave = 0, wide = cells; octave < octaves; octave++, wide *= 2, weight *= .52f)
                {
                    sum += weight * At(x / (float)Size, y / (float)Size, wide, seed + octave * 7);
                    total += weight;
                }
                picture[y * Size + x] = (byte)(sum / total * 255);
            }
        });
        return picture;
    }

    /// One layer of it, with so many cells from seam to seam.
    public static float At(float u, float v, int cells, int seed)
    {
        (u, v) = (u * cells, v * cells);
        int i = (int)u, j = (int)v;
        (u, v) = (Ease.Smooth(u - i), Ease.Smooth(v - j));
        return float.Lerp(
            float.Lerp(Dice(i % cells, j % cells, seed), Dice((i + 1) % cells, j % cells, seed), u),
            float.Lerp(Dice(i % cells, (j + 1) % cells, seed), Dice((i + 1) % cells, (j + 1) % cells, seed), u), v);
    }
}
