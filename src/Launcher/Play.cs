using System.Diagnostics;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Launcher;

/// The game itself, on the player's own save.
static class Play
{
    public static int Run(Switches wishes)
    {
        using var folder = new DiskFolder(DiskFolder.Usual("Roadmirth"));
        if (!folder.Claim()) return Refuse(new Localisation().Get("save.busy"));
        var check = Task.Run(() => Content.Check(typeof(Play).Assembly));
        using var window = new Window("Roadmirth", 1280, 720);
        if (check.Result is { Count: > 0 } faults) return Refuse(string.Join('\n', faults));

        using var game = new GameHost(seed: (ulong)Stopwatch.GetTimestamp()) { Folder = folder, Clock = Today() };
        game.Log.Written = Console.Error.WriteLine;
        TimeManager.StartsAt = wishes.Number("hour", 0, 24);
        SkyControllerDataTemplate.First = wishes.Sky;
        using var app = new App(window, game);
        GameScenes.Begin(game);
        app.Run();
        return 0;
    }

    static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 1;
    }

    static Clock Today() => new()
    {
        Source = () => TimeProvider.System.GetUtcNow().UtcDateTime,
        Zone = TimeProvider.System.GetLocalNow().Offset,
    };
}
