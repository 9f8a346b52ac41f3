using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Props;
using Roadmirth.Game.Tools;

namespace Roadmirth.Launcher;

/// Opens what is registered as a showcase, in a window or on a picture.
static class Showroom
{
    public static int Open(string? name, Switches wishes)
    {
        if (name == null)
        {
            foreach (var each in Showcases.All.Keys) Console.WriteLine(each);
            return 0;
        }
        var fill = Find(name);
        using var window = new Window($"Roadmirth: {name}", 1280, 720);
        using var game = Fill(fill, wishes);
        using var app = new App(window, game);
        app.Run();
        return 0;
    }

    public static int Design(string name, Switches wishes)
    {
        using var window = new Window($"Roadmirth: {name}", 1280, 720);
        using var game = Fill(DesignShowcases.Region(name) is { } region ? game => DesignShowcases.Open(game, region) : Find(name) + DesignShowcases.Try, wishes);
        using var app = new App(window, game);
        app.Run();
        return 0;
    }

    public static int Photograph(string name, string file, Switches wishes)
    {
        var (width, height) = wishes.Size;
        float after = wishes.Number("after", 0, 3600) ?? 1;
        using var game = Fill(Find(name), wishes);
        bool isPicture = Snapshot.Take(game, file, width, height, after);
        if (!isPicture) Console.Error.WriteLine($"There was nothing to be seen of '{name}'.");
        return isPicture && game.Log.Errors.Count == 0 ? 0 : 1;
    }

    /// In virtual time, through the game's own mixer.
    public static int Record(string name, string file, Switches wishes)
    {
        float seconds = wishes.Number("seconds", .1f, 3600) ?? 10, after = wishes.Number("after", 0, 3600) ?? 0;
        using var game = Fill(Find(name), wishes);
        game.Run(after);
        var recording = new Recording(game);
        game.Run(seconds);
        recording.Save(file);
        bool isHeard = recording.Loudness(seconds) is var (left, right) && left + right > 1e-5f;
        if (!isHeard) Console.Error.WriteLine($"There was nothing to be heard of '{name}'.");
        return isHeard && game.Log.Errors.Count == 0 ? 0 : 1;
    }

    static Action<GameHost> Find(string name) => Showcases.All.GetValueOrDefault(name)
        ?? throw new SwitchException($"There is no showcase '{name}'; --showcase lists them.");

    static GameHost Fill(Action<GameHost> fill, Switches wishes)
    {
        var game = new GameHost();
        game.Log.Written = Console.Error.WriteLine;
        TimeManager.StartsAt = wishes.Number("hour", 0, 24);
        SkyControllerDataTemplate.Wish = wishes.Sky;
        game.Add(SkyController.Standing(TimeManager.SavedHour));
        game.Stage.Settings = wishes.Picture;
        if (wishes.Has("preset")) game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)wishes.Picture.Preset); // a drive brings settings of its own
        fill(game);
        if (WeatherManager.Instance == null && game.Stage.Hall == null)
        {
            game.Add(WeatherObjects.New(truck: null, SkyController.Instance));
            game.Stage.IsLoading = true; // it has rained before anyone looked
            for (int i = 0; i < 3; i++) game.Frame(0);
            game.Stage.IsLoading = false;
        }
        game.Add(new WorksiteWatch());
        game.Add(new FreeEye());
        game.Add(new CostsView());
        if (wishes.Text("language") is { } language)
        {
            game.Frame(0); // settings speak first
            if (!game.Texts.Speak(language)) throw new SwitchException($"Nobody here speaks '{language}'; English, German and Arabic are known, for example.");
        }
        return game;
    }
}
