namespace Roadmirth.World;

/// Chance that is the same everywhere and always: what stands where depends on the place alone.
static class Noise
{
    /// From 0 to 1, for one cell.
    public static float Dice(int x, int z, int seed = 0)
    {
        uint hash = (uint)(x * 374761393 + z * 668265263 + seed * 1274126177);
        hash = (hash ^ hash >> 13) * 1274126177;
        return ((hash ^ hash >> 16) & 0xffffff) / 16777215f;
    }

    /// Soft hills between the cells, from 0 to 1.
    public static float At(double x, double z, int seed = 0)
    {
        int i = (int)Math.Floor(x), j = (int)Math.Floor(z);
        float u = (float)(x - i), v = (float)(z - j);
        u = u * u * (3 - 2 * u);
        v = v * v * (3 - 2 * v);
        return float.Lerp(float.Lerp(Dice(i, j, seed), Dice(i + 1, j, seed), u), float.Lerp(Dice(i, j + 1, seed), Dice(i + 1, j + 1, seed), u), v);
    }

    /// Large hills with smaller ones on them.
    public static float Layers(double x, double z, int octaves, int seed = 0)
    {
        float sum = 0, total = 0, weight = .5f;
        for (int k = 0; k < octaves; k++, weight /= 2)
        {
            sum += weight * At(x, z, seed + k);
            total += weight;
            (x, z) = (x * 1.62 - z * 1.18 + 3.1, x * 1.18 + z * 1.62 - 1.7);
        }
        return sum / total;
    }
}
