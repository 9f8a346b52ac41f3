namespace Roadmirth.Game.Shell;

/// The road. Bare until the first drive is built.
static class DriveScene
{
    public static void Build(Scene scene) => scene.Add(new Thing("Interface", new GameUiManager(), new DriveMenus()));

    [Showcase("pause")]
    static void Show(GameHost game)
    {
        Build(game.Scenes.Active);
        GameUiManager.Instance!.TogglePausePanel(true);
    }
}
