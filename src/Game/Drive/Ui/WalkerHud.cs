using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// On foot there is nothing to read but the way back.
public sealed class WalkerHud : Screen
{
    public WalkerHud()
    {
        (Modal, Visible) = (false, false);
        Content = new Layer(new Layer(KeyHint.For(Words.Of("control.cab.back"), Controls.Cab)).Pad(16, 0).Height(40).Looks(Look.SmallHud).Untouchable().Pin(bottom: 24));
    }

    public override bool Press(Key key) => false;
}
