namespace Roadmirth.Game.Shell;

/// What a driver finds when he comes back to a game that he had put away: it waits until he says so.
public sealed class GamePausedPanel : Screen
{
    [Showcase("away")]
    static void Show(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Add(new CanvasView()).Canvas.Open(new GamePausedPanel());
    }

    readonly Button resume;
    public override Node First => resume;

    public GamePausedPanel()
    {
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(new Column(20,
            new Text(T.Paused, Dialog.Title),
            resume = new Button(T.Resume, static () => Drive.GamePlayManager.Instance?.ResumeFromApplicationPause(), "play").Big().Go())
            .Pad(28).Width(420).Looks(Look.Panel).Pin());
    }
}
