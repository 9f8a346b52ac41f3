using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Environment;

/// The player's own songs, wherever he meets them. Here the game's music stands in for them.
static class MusicShowcases
{
    public static MusicPlayer Songs(GameHost game)
    {
        game.Preferences.SetText(MusicPlayer.FolderPref, Path.Combine(Content.Folder, "music"));
        var player = MusicPlayer.Instance ?? game.Add(new MusicPlayer());
        player.Refresh();
        return player;
    }

    [Showcase("music-test")]
    static void Test(GameHost game)
    {
        GarageStage.Build(game.Scenes.Active);
        var player = Songs(game);
        var canvas = new MusicPlayerTestUI();
        player.Thing.Add(canvas);
        player.Play();
        game.Run(.5);
        canvas.OpenAll();
    }

    [Showcase("music-folder")]
    static void Folder(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        Songs(game);
        var settings = game.Add(new SettingsManager());
        settings.LoadGameSettings();
        settings.SettingsUI.OpenSettingsMenu();
        ((SettingsScreen)settings.SettingsUI.Canvas.Top!).Tab.Now = 3;
        var browser = settings.SettingsUI.Canvas.Open(new MusicFolderBrowser(Collection(), _ => { }));
        settings.SettingsUI.Canvas.Keyboard = true;
        settings.SettingsUI.Canvas.Focus = browser.First;
    }

    [Showcase("music-popout")]
    static void Popout(GameHost game)
    {
        Showcases.All["region-1-drive-trailer"](game);
        var player = Songs(game);
        player.PlayIndex(3);
        game.Run(1);
        game.Input[Controls.Music].Pressed.Send();
        game.Run(.3);
    }

    /// As a player's folder may look. It lies among the system's temporary files.
    static string Collection()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "roadmirth-showcase", "Road trip")).FullName;
        foreach (var name in (ReadOnlySpan<string>)["Country", "For the night", "Live", "Old tapes", "Sunday"]) Directory.CreateDirectory(Path.Combine(folder, name));
        foreach (var song in Directory.GetFiles(Path.Combine(Content.Folder, "music"), "*.ogg")) File.Copy(song, Path.Combine(folder, Path.GetFileName(song)), overwrite: true);
        return folder;
    }
}
