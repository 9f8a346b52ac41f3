using System.Threading.Tasks;

namespace Roadmirth.World;

/// Distances and soft copies on square grids.
static class GridMaths
{
    /// Distance in cells from each point to the nearest marked one, and which one that is.
    public static (double[] Distance, int[] Nearest) DistanceTo(bool[] marked, int n)
    {
        var squares = new double[n * n];
        var source = new int[n * n];
        Parallel.For(0, n, Crew.Same, i => // along columns: the nearest marked row
        {
            int last = -1;
            for (int j = 0; j < n; j++)
            {
                if (marked[j * n + i]) last = j;
                source[j * n + i] = last;
            }
            last = -1;
            for (int j = n - 1; j >= 0; j--)
            {
                if (marked[j * n + i]) last = j;
                int above = source[j * n + i];
                if (above < 0 || last >= 0 && last - j < j - above) source[j * n + i] = last;
                int best = source[j * n + i];
                squares[j * n + i] = best < 0 ? 1e15 : (double)(best - j) * (best - j);
            }
        });
        var distance = new double[n * n];
        var nearest = new int[n * n];
        Parallel.For(0, n, Crew.Same, j => // along rows: the lowest of all parabolas
        {
            var at = new int[n];
            var from = new double[n + 1];
            int k = 0;
            from[0] = double.NegativeInfinity;
            from[1] = double.PositiveInfinity;
            double F(int i) => squares[j * n + i];
            for (int q = 1; q < n; q++)
            {
                double cross;
                while ((cross = (F(q) + (double)q * q - F(at[k]) - (double)at[k] * at[k]) / (2.0 * (q - at[k]))) <= from[k]) k--;
                at[++k] = q;
                from[k] = cross;
                from[k + 1] = double.PositiveInfinity;
            }
            k = 0;
            for (int i = 0; i < n; i++)
            {
                while (from[k + 1] < i) k++;
                distance[j * n + i] = Math.Sqrt((double)(i - at[k]) * (i - at[k]) + F(at[k]));
                nearest[j * n + i] = source[j * n + at[k]] * n + at[k];
            }
        });
        return (distance, nearest);
    }

    public static double[] Blur(double[] values, int n, double sigma)
    {
        int reach = (int)(4 * sigma + .5);
        var weights = Enumerable.Range(-reach, 2 * reach + 1).Select(k => Math.Exp(-.5 * k * k / (sigma * sigma))).ToArray();
        double sum = weights.Sum();
        return Pass(Pass(values, n, 1), 1, n);

        double[] Pass(double[] input, int along, int across)
        {
            var output = new double[n * n];
            Parallel.For(0, n, Crew.Same, j =>
            {
                for (int i = 0; i < n; i++)
                {
                    double total = 0;
                    for (int k = -reach; k <= reach; k++) total += weights[k + reach] * input[j * across + Math.Clamp(i + k, 0, n - 1) * along];
                    output[j * across + i * along] = total / sum;
                }
            });
            return output;
        }
    }
}
