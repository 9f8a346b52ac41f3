using System.Threading.Tasks;

namespace Roadmirth.Engine.Desktop;

/// Fair-weather clouds as one sees them from the ground, all around: level below, heaped up above. The first channel says how
/// closed the sky must be for a cloud to be there, the second how bright it is. The zenith is in the middle, the horizon at the rim.
static class CloudHeaps
{
    public const int Size = 768;
    /// How far beyond the horizon the picture reaches.
    public const float Rim = 1.02f;
    const int plan = 512, layers = 12;
    /// By how much tops are farther away than the level below them, and how steeply heaps grow thinner towards their tops.
    const float tall = .22f, thin = .13f;
    /// From the plan's usual heights to those of the noise that makes a closed sky; thinner than the least there is never a cloud.
    const float middle = .982f, usual = .485f, contrast = .512f, least = .4f;

    public static byte[] Picture()
    {
        var (from, above) = (Plan(), (At: new float[Size * Size], High: new float[Size * Size]));
        Parallel.For(0, Size, y => { for (int x = 0; x < Size; x++) (above.At[y * Size + x], above.High[y * Size + x]) = Look(from, Place(x), Place(y)); });
        var both = new byte[Size * Size * 2];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                // light falls on what nothing covers from above
                float p = Place(x), q = Place(y), up = 1 - .022f / (MathF.Sqrt(p * p + q * q) + .01f);
                float here = above.At[y * Size + x], higher = above.At[Pixel(q * up) * Size + Pixel(p * up)];
                both[(y * Size + x) * 2] = Byte((here - least) * 2.5f);
                both[(y * Size + x) * 2 + 1] = Byte(.18f + .62f * above.High[y * Size + x] + (here - higher) * 5.5f);
            }
        });
        return both;

        static float Place(int pixel) => ((pixel + .5f) / Size * 2 - 1) * Rim;
        static int Pixel(float place) => Math.Clamp((int)((place / Rim + 1) / 2 * Size), 0, Size - 1);
        static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);
    }

    /// The thickest cloud that a view meets on its way up through the layers, and where.
    static (float, float) Look(float[] plan, float p, float q)
    {
        float r = p * p + q * q, y = Math.Max(0, (1 - r) / (1 + r)), far = .085f / (y + .10f) * 2 / (1 + r);
        if (r > Rim * Rim) return default;
        var (thickest, high) = (0f, 0f);
        for (int layer = 0; layer < layers; layer++)
        {
            float up = layer / (layers - 1f), away = far * (1 + tall * up), thick = At(plan, p * away, q * away) - thin * up * up;
            if (thick > thickest) (thickest, high) = (thick, up);
        }
        return (thickest, high);
    }

    static float At(float[] picture, float u, float v)
    {
        (u, v) = ((u + 8) * plan, (v + 8) * plan);
        int i = (int)u, j = (int)v, next = (i + 1) % plan, below = (j + 1) % plan * plan;
        (u, v, i, j) = (u - i, v - j, i % plan, j % plan * plan);
        return float.Lerp(float.Lerp(picture[j + i], picture[j + next], u), float.Lerp(picture[below + i], picture[below + next], u), v);
    }

    /// From above: heaps of three sizes that keep company.
    static float[] Plan()
    {
        var picture = new float[plan * plan];
        Parallel.For(0, plan, y =>
        {
            for (int x = 0; x < plan; x++)
            {
                float u = x / (float)plan, v = y / (float)plan;
                float raw = .48f * Grain.At(u, v, 5, 50) + .32f * Grain.At(u, v, 10, 51) + .60f * Heap(u * 7, v * 7, 7, 60) + .22f * Heap(u * 22, v * 22, 22, 62) + .14f * Heap(u * 50, v * 50, 50, 64);
                picture[y * plan + x] = usual + (raw - middle) * contrast;
            }
        });
        return picture;
    }

    /// 1 in the middle of each heap, less towards its neighbours.
    static float Heap(float u, float v, int wide, int seed)
    {
        int i = (int)u, j = (int)v;
        float nearest = 2;
        for (int b = j - 1; b <= j + 1; b++)
            for (int a = i - 1; a <= i + 1; a++)
            {
                int x = (a + wide) % wide, y = (b + wide) % wide;
                float across = a + .15f + .7f * Grain.Dice(x, y, seed) - u, along = b + .15f + .7f * Grain.Dice(x, y, seed + 1) - v;
                nearest = Math.Min(nearest, across * across + along * along);
            }
        return 1 - MathF.Sqrt(nearest);
    }
}
