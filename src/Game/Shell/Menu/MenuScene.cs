namespace Roadmirth.Game.Shell;

/// Between two drives. Bare until the garage is built.
static class MenuScene
{
    public static void Build(Scene scene) => scene.Add(new Thing("Menu", new MenuUIManager()));

    [Showcase("menu")]
    static void Show(GameHost game) => Build(game.Scenes.Active);
}
