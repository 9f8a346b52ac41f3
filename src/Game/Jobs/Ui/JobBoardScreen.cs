using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The board where the player stands with his truck. The world goes on while he reads. Once he has taken a job the picture
/// goes dark, until its trailer waits for him.
public sealed class JobBoardScreen : Screen, IJobPanelUI
{
    const float fades = .2f;

    public JobPanelUI Board { get; } = new(null);

    public JobBoardScreen()
    {
        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, J.Board, null, Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format)),
            Board.Pin(start: 48, top: 104, end: 48, bottom: 68),
            Bars.Keys((Key.Accept, J.KeyStart), (Key.Up, J.KeyChoose), (Key.Back, J.KeyBack)));
        Board.Started.Listen(this, Leave);
    }

    public void OpenForLocation()
    {
        if (IsOpen || GameUiManager.Instance is not { } ui) return;
        ui.Front.Open(this);
        Board.OpenForLocation();
        Driver.HoldWhile(this);
    }

    /// The drive brings the picture back.
    void Leave()
    {
        ScreenFadeController.Instance?.FadeOut(fades);
        Close();
    }

    public override bool Press(Key key) => Board.Press(key) || base.Press(key);
}
