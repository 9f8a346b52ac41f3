using System.Diagnostics;
using System.Globalization;
using System.Text;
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
        using var folder = new DiskFolder(DiskFolder.Usual(Edition.Name));
        if (!folder.Claim()) return Refuse("save.busy");
        var check = Task.Run(() => Content.Check(typeof(Play).Assembly));
        using var window = new Window(Edition.Name, 1280, 720);
        // Icons can only be read once the window is there: while it opens, decimal points are those of the system's language.
        var faults = check.Result;
        if (Icon.Fault is { } fault) faults.Add(fault);
        if (faults.Count > 0) return Refuse("Some of Roadmirth's files are missing or damaged. Please install the game again.", string.Join('\n', faults));

        using var game = new GameHost(seed: (ulong)Stopwatch.GetTimestamp()) { Folder = folder, Clock = Today() };
        game.Log.Written = Console.Error.WriteLine;
        Edition.Mark(wishes);
        TimeManager.StartsAt = wishes.Number("hour", 0, 24);
        SkyControllerDataTemplate.Wish = wishes.Sky;
        using var app = new App(window, game);
        GameScenes.Begin(game);
        app.Run();
        return 0;
    }

    /// A report beside the saved game has every reason and where it came from, the window the first few.
    static int Refuse(string why, string reasons = "", string? trace = null)
    {
        why = InOwnLanguage(why);
        var report = $"{why}\n{reasons}\n{trace}".TrimEnd();
        Console.Error.WriteLine(report);
        Window.Tell("Roadmirth", reasons == "" ? why : $"{why}\n\n{string.Join('\n', reasons.Split('\n').Take(4))}\n\n{Keep(report)}".TrimEnd());
        return 1;
    }

    /// Where it lies now; nowhere when the disk is full.
    static string Keep(string report)
    {
        const string name = "trouble.txt";
        using var folder = new DiskFolder(DiskFolder.Usual(Edition.Name));
        try { folder.Write(name, Encoding.UTF8.GetBytes(report)); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { return ""; }
        return Path.Combine(folder.Path, name);
    }

    /// The system's: what the player chose lies in his saved game. The texts may be what is damaged.
    static string InOwnLanguage(string text)
    {
        try
        {
            var texts = new Localisation();
            if (Content.Get<Language>(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName) is { } own) texts.Speak(own.Key);
            return texts.Get(text);
        }
        catch (Exception mistake) when (mistake is ContentException or TypeInitializationException) { return text; }
    }

    static Clock Today() => new()
    {
        Source = () => TimeProvider.System.GetUtcNow().UtcDateTime,
        Zone = TimeProvider.System.GetLocalNow().Offset,
    };
}
