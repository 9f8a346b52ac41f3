using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The boards, read on the road: that of the yard where he stands, or of a town. The world goes on while he reads, unless he has
/// stopped it. Once he has taken a job the picture goes dark, until its trailer waits for him.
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
            Bars.Keys((Key.Accept, J.KeyStart), (Key.Left, J.KeyTown), (Key.Up, J.KeyChoose), (Key.Back, J.KeyBack)));
        Board.Started.Listen(this, Leave);
    }

    public void OpenForLocation() => Open(Board.OpenForLocation);
    public void OpenForTown() => Open(Board.Map.OpenNearest);

    void Open(Action read)
    {
        if (IsOpen || GameUiManager.Instance is not { } ui) return;
        ui.Front.Open(this);
        read();
        Driver.HoldWhile(this);
    }

    /// The drive brings the picture back.
    void Leave()
    {
        ScreenFadeController.Instance?.FadeOut(fades);
        Close();
        GameUiManager.Instance?.TogglePausePanel(false);
    }

    public override bool Press(Key key) => Board.Press(key) || base.Press(key);
}
