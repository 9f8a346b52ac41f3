namespace Roadmirth.Game.Shell;

/// Money that came or went: rises from below the balance and fades. A new one takes the place of the last.
public sealed class CurrencyNotifyPopup : Layer
{
    const float way = 67; // what 100 units of a 1080 lines high screen are here
    readonly Text popupText = new Text("", new(20, 24, 800, 0, true)).Whole();

    public CurrencyNotifyPopup()
    {
        Add(popupText);
        Visible = false;
        this.Pad(16, 8).Looks(Look.SmallHud).Untouchable();
    }

    public float Duration { get; init; } = 1.5f;

    /// Whoever calls this then makes it visible.
    public void Init(string text, Color colour)
    {
        this.Still();
        (popupText.Words, popupText.Ink) = (text, colour);
        (Scale, Shift, Alpha) = (1, default, 1);
        this.Animate(1, t => Shift = new(0, -way * t), ease: Ease.OutQuad);
        this.Animate(Duration, t => Alpha = 1 - t, ease: Ease.InExpo, done: Rest);
    }

    void Rest() => (Visible, Shift) = (false, default);
}
