using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// The road. Bare until the first drive is built.
static class DriveScene
{
    public static void Build(Scene scene)
    {
        var ui = new GameUiManager();
        scene.Add(new Thing("Interface", ui, new DriveMenus()));
        var hud = ui.Hud.Open(new HudScreen());
        (ui.MoneyText, ui.CurrencyNotifyPopup, ui.GameControllerCanvas) = (hud.Money, hud.Notice, hud);
    }

    [Showcase("pause")]
    static void Show(GameHost game)
    {
        FoundationObjects.AddTo(game);
        MenuScene.Stage(game.Scenes.Active);
        Build(game.Scenes.Active);
        GameUiManager.Instance!.TogglePausePanel(true);
    }
}
