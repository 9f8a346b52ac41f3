using System.Diagnostics;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Launcher;

/// Measures the start, the menu and a region, and prints one `name: value` a line.
sealed class Benchmark : IDisposable
{
    const int warmUp = 60, frames = 200, width = 1280, height = 720;

    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly GameHost game = new();
    readonly View view;
    readonly Shot shot;

    Benchmark(Switches wishes)
    {
        (view, shot) = (new(window.Gl), new(window.Gl, width, height));
        game.Log.Written = Console.Error.WriteLine;
        game.Assets.Background = work => Task.Run(work);
        Daylight.Shine(game.Stage.Air, wishes.Number("hour", 0, 24) ?? 10);
        game.Stage.Settings = wishes.Picture;
    }

    public static int Run(Switches wishes)
    {
        string region = $"WorldRegion{wishes.Text("region") ?? "1"}";
        if (Layout.Whole.FirstOrDefault(one => one.Record.Id == region) is not { } layout) throw new SwitchException($"There is no '{region}' to drive through.");
        using (var start = new Benchmark(wishes)) start.FromStartToRoad();
        using var drive = new Benchmark(wishes);
        drive.ThroughTown(layout, wishes);
        Print("memory_mb", Environment.WorkingSet >> 20);
        return 0;
    }

    /// A rig in traffic, where most houses stand along the road.
    void ThroughTown(Layout layout, Switches wishes)
    {
        DriveShowcases.Begin(game, layout.Record.Id, RoadPilot.Busiest(layout) - 60, "box", wishes.Number("hour", 0, 24) ?? 10);
        Until(() => game.Find<GameSceneInitializer>() is { IsReady.Now: true });
        game.Stage.Settings = wishes.Picture;
        Measure("");
    }

    /// As the player goes: to the menu, and by its one button to the drive.
    void FromStartToRoad()
    {
        GameScenes.Begin(game);
        Print("start_to_menu_s", Until(GameScenes.Menu));
        Measure("menu_");
        game.Input.Press(Scan.Enter);
        Print("menu_to_drive_s", Until(GameScenes.Game));
    }

    double Until(string scene) => Until(() => game.Scenes.Active.Name == scene && LoadingManager.Instance is { LoaderUI.IsShown: false });

    double Until(Func<bool> holds)
    {
        long start = Stopwatch.GetTimestamp(), last = start;
        while (!holds())
        {
            long now = Stopwatch.GetTimestamp();
            game.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            Draw();
        }
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    void Draw()
    {
        view.Draw(game.Stage, width, height, shot.Target);
        window.Gl.Finish();
    }

    void Measure(string what)
    {
        var (whole, work, own) = (new double[frames], new double[frames], new double[frames]);
        var (triangles, draws) = (new double[frames], new double[frames]);
        long garbage = 0;
        for (int i = -warmUp; i < frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            game.Frame(1 / 60d);
            double busy = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (i >= 0) garbage += GC.GetAllocatedBytesForCurrentThread() - bytes;
            Draw();
            if (i < 0) continue;
            var costs = game.Stage.Costs;
            (own[i], work[i], whole[i]) = (busy, busy + costs.CollectMs + costs.SubmitMs, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            (triangles[i], draws[i]) = (costs.Triangles, costs.Draws);
        }
        foreach (var (name, times) in new[] { ("frame_ms", whole), ("work_ms", work), ("game_ms", own) })
        {
            Array.Sort(times);
            Print($"{what}{name}_median", times[frames / 2]);
            Print($"{what}{name}_p99", times[frames * 99 / 100]);
        }
        Print($"{what}garbage_bytes_per_frame", garbage / frames);
        Print($"{what}triangles_median", triangles.Order().ElementAt(frames / 2));
        Print($"{what}draws_median", draws.Order().ElementAt(frames / 2));
    }

    static void Print(string name, double value) => Console.WriteLine($"{name}: {value:0.##}");

    public void Dispose()
    {
        shot.Dispose();
        view.Dispose();
        game.Dispose();
        window.Dispose();
    }
}
