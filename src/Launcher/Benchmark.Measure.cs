using System.Diagnostics;

namespace Roadmirth.Launcher;

/// What a picture costs.
sealed partial class Benchmark
{
    /// What the game itself did in a frame, in milliseconds.
    double Measure(string what, Action<int>? hand = null)
    {
        var (whole, work, own) = (new double[frames], new double[frames], new double[frames]);
        var (triangles, draws, ownGarbage) = (new double[frames], new double[frames], new double[frames]);
        long garbage = 0;
        double first = 0; // the longest of those that come before: much happens for the first time
        int full = 0;
        var process = Process.GetCurrentProcess();
        var since = TimeSpan.Zero;
        for (int i = -warmUp; i < frames; i++)
        {
            if (i == 0)
            {
                (garbage, full) = (GC.GetTotalAllocatedBytes(precise: true), GC.CollectionCount(2));
                process.Refresh();
                since = process.TotalProcessorTime;
            }
            hand?.Invoke(i);
            long start = Stopwatch.GetTimestamp(), before = GC.GetAllocatedBytesForCurrentThread();
            game.Frame(1 / 60d);
            double busy = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            Draw();
            if (i < 0)
            {
                first = Math.Max(first, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                continue;
            }
            var costs = game.Stage.Costs;
            (own[i], work[i], whole[i]) = (busy, busy + costs.CollectMs + costs.SubmitMs, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            (triangles[i], draws[i], ownGarbage[i]) = (costs.Triangles, costs.Draws, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        (garbage, full) = (GC.GetTotalAllocatedBytes(precise: true) - garbage, GC.CollectionCount(2) - full);
        process.Refresh();
        Print($"{what}first_longest_ms", first);
        Print($"{what}processor_ms_mean", (process.TotalProcessorTime - since).TotalMilliseconds / frames); // of all cores; other programs hardly change it
        foreach (var (name, times) in new[] { ("frame_ms", whole), ("work_ms", work), ("game_ms", own) })
        {
            Array.Sort(times);
            Print($"{what}{name}_median", times[frames / 2]);
            Print($"{what}{name}_p99", times[frames * 99 / 100]);
        }
        Print($"{what}garbage_bytes_per_frame", garbage / frames); // with what is read in the background, and kept: sounds that begin
        Print($"{what}own_garbage_bytes_median", ownGarbage.Order().ElementAt(frames / 2)); // a mean would tell only what happened for the first time
        Print($"{what}full_collections", full);
        Print($"{what}triangles_median", triangles.Order().ElementAt(frames / 2));
        Print($"{what}draws_median", draws.Order().ElementAt(frames / 2));
        return own[frames / 2];
    }

    /// In frames of their own, since measuring costs something too. The dearest first; what takes next to nothing is left out.
    void MeasureComponents()
    {
        const double least = .001;
        var timings = game.Timings = new();
        for (int i = 0; i < frames; i++) game.Frame(1 / 60d);
        game.Timings = null;
        foreach (var (name, milliseconds, _) in timings.All) if (milliseconds / frames >= least) Console.WriteLine($"component_ms {name}: {milliseconds / frames:0.000}");
        foreach (var (name, _, bytes) in timings.All.OrderByDescending(one => one.Bytes)) if (bytes / frames > 0) Print($"component_bytes {name}", bytes / frames);
    }

    static void Print(string name, double value) => Console.WriteLine($"{name}: {value:0.##}");

    /// Called before everything else in a physics step.
    [Order(-100_000)]
    sealed class StepBegins : Component
    {
        public long At { get; private set; }
        protected override void OnPhysics() => At = Stopwatch.GetTimestamp();
    }

    /// Called after it.
    [Order(100_000)]
    sealed class StepEnds : Component
    {
        public required StepBegins Begin { get; init; }
        public List<double> Milliseconds { get; } = new(warmUp + frames);
        protected override void OnStepped() => Milliseconds.Add(Stopwatch.GetElapsedTime(Begin.At).TotalMilliseconds);
    }
}
