namespace Roadmirth.Game.Shell;

/// A screen that may open by itself. At first it takes no input, so that a key he was just pressing answers nothing.
public abstract class UnaskedScreen : Screen
{
    const float blind = .5f; // seconds

    protected UnaskedScreen() => Behind = new Shade(new(0x181619, .5f), new(0x181619, .62f));

    /// He opened it himself.
    public bool IsWanted { get; init; }

    public override void Arrive()
    {
        base.Arrive();
        if (IsWanted) return;
        TakesInput = false;
        this.Animate(blind, static _ => { }, done: () =>
        {
            TakesInput = true;
            Canvas!.Focus = First;
        });
    }

    public override bool Press(Key key) => !TakesInput || base.Press(key);
}
