using System.Diagnostics;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Launcher;

/// The game itself, on the player's own save.
static class Play
{
    /// Most players start with a click and see no terminal: whatever keeps the game from running is said in a window.
    public static int Run(Switches wishes)
    {
        try { return Start(wishes); }
        catch (NoWindowException why) { return Refuse(why.Message); }
        catch (Exception mistake) when (mistake is not SwitchException) { return Refuse("Roadmirth had to stop because of a fault. Your saved game is safe.", mistake.Message, mistake.StackTrace); }
    }

    static int Start(Switches wishes)
    {
        using var folder = new DiskFolder(DiskFolder.Usual("Roadmirth"));
        if (!folder.Claim()) return Refuse(new Localisation().Get("save.busy"));
        var check = Task.Run(() => Faults().ToList());
        using var window = new Window("Roadmirth", 1280, 720);
        if (check.Result is { Count: > 0 } faults) return Refuse("Some of Roadmirth's files are missing or damaged. Please install the game again.", string.Join('\n', faults));

        using var game = new GameHost(seed: (ulong)Stopwatch.GetTimestamp()) { Folder = folder, Clock = Today() };
        game.Log.Written = Console.Error.WriteLine;
        TimeManager.StartsAt = wishes.Number("hour", 0, 24);
        SkyControllerDataTemplate.First = wishes.Sky;
        using var app = new App(window, game);
        GameScenes.Begin(game);
        app.Run();
        return 0;
    }

    static IEnumerable<ContentError> Faults() => Icon.Fault is { } fault ? [fault, .. Content.Check(typeof(Play).Assembly)] : Content.Check(typeof(Play).Assembly);

    /// The log has every reason and where it came from, the window the first few.
    static int Refuse(string why, string reasons = "", string? trace = null)
    {
        Console.Error.WriteLine($"{why}\n{reasons}\n{trace}".TrimEnd());
        Window.Tell("Roadmirth", $"{why}\n\n{string.Join('\n', reasons.Split('\n').Take(4))}".TrimEnd());
        return 1;
    }

    static Clock Today() => new()
    {
        Source = () => TimeProvider.System.GetUtcNow().UtcDateTime,
        Zone = TimeProvider.System.GetLocalNow().Offset,
    };
}
