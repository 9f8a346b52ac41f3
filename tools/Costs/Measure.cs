using System.Diagnostics;

namespace Roadmirth.Costs;

static class Measure
{
    /// The median of nine rounds, after two to warm up.
    public static void Print(string what, int times, Action act, Action? after = null, int every = int.MaxValue)
    {
        var rounds = new double[9];
        long garbage = 0;
        for (int round = -2; round < rounds.Length; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            for (int i = 1; i <= times; i++)
            {
                act();
                if (i % every == 0) after!();
            }
            if (round >= 0) rounds[round] = watch.Elapsed.TotalNanoseconds / times;
            garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(rounds);
        Line(what, rounds[4], rounds[^1], (double)garbage / times);
    }

    static void Line(string what, double median, double worst, double garbage) =>
        Console.WriteLine($"{what,-66} {Say(median),10}   at worst {Say(worst),10}   {garbage,8:0.#} bytes");

    static string Say(double nanoseconds) => nanoseconds switch
    {
        < 1000 => $"{nanoseconds:0} ns",
        < 1e6 => $"{nanoseconds / 1e3:0.0} µs",
        _ => $"{nanoseconds / 1e6:0.0} ms",
    };

    /// As in a real frame, where drawing has emptied the processor's caches.
    public static void PrintCold(string what, Action act)
    {
        var other = new byte[64 << 20];
        var rounds = new double[200];
        for (int round = 0; round < rounds.Length; round++)
        {
            for (int i = 0; i < other.Length; i += 64) other[i]++;
            var watch = Stopwatch.StartNew();
            act();
            rounds[round] = watch.Elapsed.TotalNanoseconds;
        }
        Array.Sort(rounds);
        Line($"{what}, cold caches", rounds[100], rounds[^1], 0);
    }

    /// Things that one does seldom: the best and the worst of a few.
    public static void PrintOnce(string what, Func<Action> prepare, int times = 5)
    {
        var rounds = new double[times];
        for (int round = 0; round < times; round++)
        {
            var act = prepare();
            var watch = Stopwatch.StartNew();
            act();
            rounds[round] = watch.Elapsed.TotalNanoseconds;
        }
        Array.Sort(rounds);
        Line(what, rounds[times / 2], rounds[^1], 0);
    }
}
