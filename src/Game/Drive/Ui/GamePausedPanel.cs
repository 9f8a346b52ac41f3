using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// The window was put away while he drove: the world waits until he has his hands on the wheel again.
public sealed class GamePausedPanel : Screen
{
    readonly Button resume;

    public GamePausedPanel(Action goOn)
    {
        Behind = new Shade(new(0x40352E, .5f), new(0x181618, .75f));
        Content = new Layer(new Column(20, new Text(T.Paused, Dialog.Title), resume = new Button(T.Resume, goOn, "play").Big().Go()).Pad(28).AtLeast(360).Looks(Look.Panel).Pin());
    }

    public override Node First => resume;
}
