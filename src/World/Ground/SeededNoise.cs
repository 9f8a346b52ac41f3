using System.Threading.Tasks;

namespace Roadmirth.World;

/// The bumps that the regions were planned with, number for number: the same generator (PCG64, XSL-RR) and cubic splines.
static class SeededNoise
{
    public static double[,] Grid(int size, int cells, uint seed)
    {
        int n = cells + 3;
        var coarse = new double[n, n];
        var random = new Pcg64(seed);
        for (int j = 0; j < n; j++) for (int i = 0; i < n; i++) coarse[j, i] = random.Next();
        for (int k = 0; k < n; k++) Prefilter(n, i => coarse[i, k], (i, v) => coarse[i, k] = v);
        for (int k = 0; k < n; k++) Prefilter(n, i => coarse[k, i], (i, v) => coarse[k, i] = v);
        int full = (int)Math.Round(n * ((size - 1) / (double)cells + 1));
        var taps = new (int At, double[] Weight)[size];
        for (int i = 0; i < size; i++)
        {
            double u = i * (n - 1) / (double)(full - 1), t = u - Math.Floor(u);
            taps[i] = ((int)u, [(1 - t) * (1 - t) * (1 - t) / 6, (4 - 6 * t * t + 3 * t * t * t) / 6, (1 + 3 * t + 3 * t * t - 3 * t * t * t) / 6, t * t * t / 6]);
        }
        int Mirror(int i) => i < 0 ? -i : i >= n ? 2 * n - 2 - i : i;
        var fine = new double[size, size];
        Parallel.For(0, size, Crew.Same, j =>
        {
            for (int i = 0; i < size; i++)
            {
                double sum = 0;
                for (int b = 0; b < 4; b++)
                    for (int a = 0; a < 4; a++)
                        sum += taps[j].Weight[b] * taps[i].Weight[a] * coarse[Mirror(taps[j].At + b - 1), Mirror(taps[i].At + a - 1)];
                fine[j, i] = sum * 2 - 1;
            }
        });
        return fine;
    }

    /// Turns samples into cubic spline coefficients; the ends are mirrored.
    static void Prefilter(int n, Func<int, double> get, Action<int, double> set)
    {
        double pole = Math.Sqrt(3) - 2, last = Math.Pow(pole, n - 1), power = pole;
        var c = new double[n];
        for (int i = 0; i < n; i++) c[i] = get(i) * 6;
        double first = c[0] + last * c[n - 1];
        for (int i = 1; i < n - 1; i++, power *= pole) first += power * (c[i] + last * c[n - 1 - i]);
        c[0] = first / (1 - last * last);
        for (int i = 1; i < n; i++) c[i] += pole * c[i - 1];
        c[n - 1] = (pole * c[n - 2] + c[n - 1]) * pole / (pole * pole - 1);
        for (int i = n - 2; i >= 0; i--) c[i] = pole * (c[i + 1] - c[i]);
        for (int i = 0; i < n; i++) set(i, c[i]);
    }

    sealed class Pcg64
    {
        static readonly UInt128 multiplier = new(0x2360ED051FC65DA4, 0x4385DF649FCCF645);
        readonly UInt128 increment;
        UInt128 state;

        public Pcg64(uint seed)
        {
            uint hash = 0x43b0d7e5;
            uint Stir(uint value)
            {
                value ^= hash;
                hash *= 0x931e8875;
                value *= hash;
                return value ^ value >> 16;
            }
            uint[] pool = [Stir(seed), Stir(0), Stir(0), Stir(0)];
            for (int from = 0; from < 4; from++)
                for (int to = 0; to < 4; to++)
                {
                    if (from == to) continue;
                    uint mixed = 0xca01f9dd * pool[to] - 0x4973f715 * Stir(pool[from]);
                    pool[to] = mixed ^ mixed >> 16;
                }
            var words = new ulong[4];
            uint salt = 0x8b51f9dd;
            for (int i = 0; i < 8; i++)
            {
                uint value = pool[i % 4] ^ salt;
                salt *= 0x58f38ded;
                value *= salt;
                words[i / 2] |= (ulong)(value ^ value >> 16) << 32 * (i % 2);
            }
            increment = new UInt128(words[2], words[3]) << 1 | 1;
            Step();
            state += new UInt128(words[0], words[1]);
            Step();
        }

        void Step() => state = state * multiplier + increment;

        public double Next()
        {
            Step();
            ulong folded = (ulong)(state >> 64) ^ (ulong)state;
            return (ulong.RotateRight(folded, (int)(state >> 122)) >> 11) * (1.0 / 9007199254740992.0);
        }
    }
}
