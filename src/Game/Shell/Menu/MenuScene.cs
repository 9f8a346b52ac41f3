using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// Between two drives. Bare until the garage is built.
static class MenuScene
{
    public static void Build(Scene scene) => scene.Add(new Thing("Menu", new MenuUIManager()));

    [Showcase("menu")]
    static void Show(GameHost game) => Build(game.Scenes.Active);

    [Showcase("settings")]
    static void ShowSettings(GameHost game) => OpenSettings(game, 0);

    [Showcase("settings-driving")]
    static void ShowDriving(GameHost game) => OpenSettings(game, 1);

    [Showcase("settings-controls")]
    static void ShowControls(GameHost game) => OpenSettings(game, 2);

    [Showcase("settings-language")]
    static void ShowLanguage(GameHost game) => OpenSettings(game, 4);

    static void OpenSettings(GameHost game, int tab)
    {
        var settings = game.Add(new SettingsManager());
        settings.LoadGameSettings();
        settings.SettingsUI.OpenSettingsMenu();
        ((SettingsScreen)settings.SettingsUI.Canvas.Top!).Tab.Now = tab;
    }
}
