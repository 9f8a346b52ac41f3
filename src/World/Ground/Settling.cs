using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Roadmirth.World;

/// Lets the ground settle between everything whose height is known: each free point becomes the mean of its neighbours, to
/// within a few centimetres. Coarse grids, which cost little, settle longer. Its loops run a hundred times each in the first
/// second of a load, so they are compiled well at once.
sealed class Settling
{
    const int four = 4; // points at once
    readonly int n, wide;
    /// Rows lie one after the other between empty ones, each with room behind it, so that no point lacks a neighbour.
    readonly double[] level, neighbours, residual, search, image;

    public static void Run(double[] level, bool[] known, int n, int rounds = 160)
    {
        if (n > 60 && n % 2 == 1) StartFromCoarse(level, known, n, 2 * rounds);
        new Settling(level, known, n).Run(rounds, level);
    }

    Settling(double[] heights, bool[] known, int n)
    {
        (this.n, wide) = (n, (n / four + 1) * four);
        (level, neighbours, residual, search, image) = (Empty(), Empty(), Empty(), Empty(), Empty());
        for (int j = 0; j < n; j++)
        {
            heights.AsSpan(j * n, n).CopyTo(level.AsSpan(Row(j)));
            for (int i = 0; i < n; i++) // none that count for what is known
                if (!known[j * n + i]) neighbours[Row(j) + i] = 4 - (i == 0 ? 1 : 0) - (i == n - 1 ? 1 : 0) - (j == 0 ? 1 : 0) - (j == n - 1 ? 1 : 0);
        }
    }

    double[] Empty() => new double[(n + 2) * wide];
    int Row(int j) => (j + 1) * wide;

    void Run(int rounds, double[] heights)
    {
        Compare(level);
        for (int at = Row(0); at < Row(n); at++) search[at] = residual[at] = -image[at];
        double size = 0;
        foreach (double value in residual) size += value * value;
        for (int round = 0; round < rounds && size > 1e-6; round++)
        {
            double next = Step(size / Compare(search));
            GoOn(next / size);
            size = next;
        }
        for (int j = 0; j < n; j++) level.AsSpan(Row(j), n).CopyTo(heights.AsSpan(j * n));
    }

    /// How far each free point is from its neighbours. Returns the sum of both, multiplied.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    double Compare(double[] points)
    {
        var sum = Vector256<double>.Zero;
        for (int at = Row(0); at < Row(n); at += four)
        {
            var (here, count) = (At(points, at), At(neighbours, at));
            var around = At(points, at - 1) + At(points, at + 1) + At(points, at - wide) + At(points, at + wide);
            var far = count * here - (around & Vector256.GreaterThan(count, Vector256<double>.Zero));
            far.StoreUnsafe(ref image[at]);
            sum += here * far;
        }
        return Vector256.Sum(sum);
    }

    /// Returns what is left to do.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    double Step(double step)
    {
        var sum = Vector256<double>.Zero;
        for (int at = Row(0); at < Row(n); at += four)
        {
            (At(level, at) + step * At(search, at)).StoreUnsafe(ref level[at]);
            var left = At(residual, at) - step * At(image, at);
            left.StoreUnsafe(ref residual[at]);
            sum += left * left;
        }
        return Vector256.Sum(sum);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void GoOn(double keep)
    {
        for (int at = Row(0); at < Row(n); at += four) (At(residual, at) + keep * At(search, at)).StoreUnsafe(ref search[at]);
    }

    static Vector256<double> At(double[] points, int at) => Vector256.LoadUnsafe(ref points[at]);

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
}
