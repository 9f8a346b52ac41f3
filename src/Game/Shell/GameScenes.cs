namespace Roadmirth.Game.Shell;

/// The three scenes of the game, in the order of their numbers.
public static class GameScenes
{
    public const string Splash = "Splash", Menu = "Menu", Game = "Game";

    /// Starts the whole game: in a window, or in a test, which may bring a simpler world.
    public static void Begin(GameHost game, Action<GameHost>? world = null)
    {
        foreach (var control in Controls.All) _ = game.Input[control];
        game.Input[Controls.FullScreen].Pressed.Listen(game, () => game.Display.IsFullScreen ^= true);
        Foundation.FoundationObjects.AddTo(game);
        OwnControls.Load();
        Foundation.SaveSystem.Replaced.Listen(game, OwnControls.Load);
        game.Scenes.Register(Splash, SplashScene.Managers, SplashScene.Picture);
        game.Scenes.Register(Menu, MenuScene.Build);
        game.Scenes.Register(Game, DriveScene.Build, DriveScene.Road);
        (world ?? (all => Drive.DriveAssets.Register(all)))(game);
        game.Scenes.Begin(Splash);
    }
}
