using System.Diagnostics;
using Roadmirth.Engine.Desktop;

namespace Roadmirth.Launcher;

/// Measures frames of a scene and prints one `name: value` a line.
static class Benchmark
{
    const int warmUp = 60, frames = 200;

    public static int Run(Switches wishes)
    {
        string name = $"region-{wishes.Text("region") ?? "1"}";
        if (!Showcases.All.TryGetValue(name, out var fill)) throw new SwitchException($"There is no '{name}' to drive through.");
        using var window = new Window("Roadmirth", 1280, 720, isSeen: false);
        using var game = new GameHost();
        game.Log.Written = Console.Error.WriteLine;
        Daylight.Shine(game.Stage.Air, wishes.Number("hour", 0, 24) ?? 10);
        game.Stage.Settings = wishes.Picture;
        fill(game);
        game.Add(new FreeEye());
        using var view = new View(window.Gl);
        using var shot = new Shot(window.Gl, 1280, 720);

        var (whole, work) = (new double[frames], new double[frames]);
        long garbage = 0;
        for (int i = -warmUp; i < frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            game.Frame(1 / 60d);
            view.Draw(game.Stage, 1280, 720, shot.Target);
            double busy = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (i >= 0) garbage += GC.GetAllocatedBytesForCurrentThread() - bytes;
            window.Gl.Finish();
            if (i >= 0) (work[i], whole[i]) = (busy, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Print("frame_ms", whole);
        Print("work_ms", work);
        Console.WriteLine($"garbage_bytes_per_frame: {garbage / frames}");
        Console.WriteLine($"memory_mb: {Environment.WorkingSet >> 20}");
        return 0;
    }

    static void Print(string name, double[] times)
    {
        Array.Sort(times);
        Console.WriteLine($"{name}_median: {times[times.Length / 2]:0.00}");
        Console.WriteLine($"{name}_p99: {times[times.Length * 99 / 100]:0.00}");
    }
}
