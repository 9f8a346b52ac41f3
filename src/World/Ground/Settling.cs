using System.Threading.Tasks;

namespace Roadmirth.World;

/// Lets the ground settle between everything whose height is known: each free point becomes the mean of its neighbours, to
/// within a few centimetres. Coarse grids, which cost little, settle longer.
static class Settling
{
    public static void Run(double[] level, bool[] known, int n, int rounds = 160)
    {
        if (n > 60 && n % 2 == 1) StartFromCoarse(level, known, n, 2 * rounds);
        double[] residual = new double[n * n], search = new double[n * n], image = new double[n * n], rows = new double[n];
        Apply(level, image);
        for (int at = 0; at < n * n; at++) if (!known[at]) search[at] = residual[at] = -image[at];
        double size = residual.Sum(value => value * value);
        for (int round = 0; round < rounds && size > 1e-6; round++)
        {
            Apply(search, image);
            double step = size / Bands(n, (from, to) => Dot(search, image, from, to));
            double next = Bands(n, (from, to) =>
            {
                for (int at = from; at < to; at++)
                {
                    level[at] += step * search[at];
                    residual[at] -= step * image[at];
                }
                return Dot(residual, residual, from, to);
            });
            double keep = next / size;
            Bands(n, (from, to) =>
            {
                for (int at = from; at < to; at++) search[at] = residual[at] + keep * search[at];
                return 0;
            });
            size = next;
        }

        void Apply(double[] x, double[] result) => Bands(n, (from, to) =>
        {
            for (int j = from / n; j < to / n; j++)
                for (int i = 0, at = j * n; i < n; i++, at++)
                {
                    if (known[at]) { result[at] = 0; continue; }
                    double sum = 0;
                    int count = 0;
                    if (i > 0) { sum += x[at - 1]; count++; }
                    if (i < n - 1) { sum += x[at + 1]; count++; }
                    if (j > 0) { sum += x[at - n]; count++; }
                    if (j < n - 1) { sum += x[at + n]; count++; }
                    result[at] = count * x[at] - sum;
                }
            return 0;
        });
    }

    /// A grid of half as many points settles in a quarter of the time and is nearly right.
    static void StartFromCoarse(double[] level, bool[] known, int n, int rounds)
    {
        int m = (n + 1) / 2;
        var coarse = new double[m * m];
        var fixedThere = new bool[m * m];
        for (int j = 0; j < m; j++)
            for (int i = 0; i < m; i++)
            {
                double sum = 0;
                int count = 0;
                for (int b = Math.Max(0, 2 * j - 1); b <= Math.Min(n - 1, 2 * j + 1); b++)
                    for (int a = Math.Max(0, 2 * i - 1); a <= Math.Min(n - 1, 2 * i + 1); a++)
                        if (known[b * n + a]) { sum += level[b * n + a]; count++; }
                (coarse[j * m + i], fixedThere[j * m + i]) = (count > 0 ? sum / count : 0, count > 0);
            }
        Run(coarse, fixedThere, m, rounds);
        for (int j = 0; j < n; j++)
            for (int i = 0; i < n; i++)
            {
                if (known[j * n + i]) continue;
                int a = j / 2 * m + i / 2, right = i & 1, up = (j & 1) * m;
                level[j * n + i] = (coarse[a] + coarse[a + right] + coarse[a + up] + coarse[a + up + right]) / 4;
            }
    }

    static double Dot(double[] p, double[] q, int from, int to)
    {
        double sum = 0;
        for (int at = from; at < to; at++) sum += p[at] * q[at];
        return sum;
    }

    /// Whole rows in eight bands side by side. Their sums are added in order, so that the result never changes.
    static double Bands(int n, Func<int, int, double> work)
    {
        const int bands = 8;
        if (n < 150) return work(0, n * n);
        var sums = new double[bands];
        Parallel.For(0, bands, Crew.Same, k => sums[k] = work(k * n / bands * n, (k + 1) * n / bands * n));
        return sums.Sum();
    }
}
