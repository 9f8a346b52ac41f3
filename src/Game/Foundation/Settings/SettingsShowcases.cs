using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Each page of the settings.
static class SettingsShowcases
{
    static readonly string[] pages = ["graphics", "driving", "controls", "sound", "language"];

    [Showcase("settings")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Pages =>
        pages.Select((name, tab) => KeyValuePair.Create<string, Action<GameHost>>(name, game => Open(game, tab)));

    static void Open(GameHost game, int tab)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Find<Garage.GarageCameraController>()!.aside = MenuUIManager.RoomForSettings;
        var settings = game.Add(new SettingsManager());
        settings.LoadGameSettings();
        settings.SettingsUI.OpenSettingsMenu();
        ((SettingsScreen)settings.SettingsUI.Canvas.Top!).Tab.Now = tab;
    }
}
