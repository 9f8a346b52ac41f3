using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Launcher;

/// An evening with many changes: from the garage into one region after the other and back, with a film in each. What a round leaves behind would grow.
sealed partial class Benchmark
{
    void Round(int number, float hour)
    {
        var layout = Layout.Whole.First(one => one.Record.Id == $"WorldRegion{number % 4 + 1}");
        DriveShowcases.LeaveRig(layout, RoadPilot.Busiest(layout) - 60, "box");
        LoadingManager.Instance!.LoadSceneAsync(GameScenes.Game);
        Until(GameScenes.Game);
        DriveShowcases.Drive(game, layout, hour);
        Watch($"round_{number}_", 1);
        Print($"round_{number}_drive_memory_mb", Taken());
        LoadingManager.Instance!.LoadSceneAsync(GameScenes.Menu);
        Until(GameScenes.Menu);
        Watch($"round_{number}_menu_", 1);
        Print($"round_{number}_menu_memory_mb", Taken());
    }

    /// In megabytes, when the next drive's region is there and all garbage gone: else it tells only who was faster.
    long Taken()
    {
        while (!RegionRecord.All.All(region => DriveAssets.IsReady(game, region.Id))) Frame(null);
        game.Stage.TidyUp();
        Frame(null);
        return Environment.WorkingSet >> 20;
    }
}
