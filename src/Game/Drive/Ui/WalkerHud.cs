namespace Roadmirth.Game.Drive;

/// On foot there is nothing to read but the way back.
public sealed class WalkerHud : Layer
{
    public const float High = 48;
    static readonly Font words = new(17, 24, 700);

    public WalkerHud()
    {
        Visible = false;
        Add(new Row(12, new Sign("truck").In(Look.Cream2), new Text(Words.Of("control.cab.back"), words).Fits().Grow(), new KeyCap("Enter")));
        this.Pad(20, 0, 14, 0).Size(376, High).Looks(Look.SmallHud).Untouchable();
    }
}
