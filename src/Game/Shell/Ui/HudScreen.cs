namespace Roadmirth.Game.Shell;

/// What a driver sees above the road: his money, and the instruments that the drive brings. The road ahead stays free.
public sealed class HudScreen : Screen
{
    static readonly Font money = new(20, 24, 800, 0, true);

    public Text Money { get; } = new Text("", money).Whole();
    public CurrencyNotifyPopup Notice { get; } = new();

    public HudScreen(params ReadOnlySpan<Node> instruments)
    {
        Modal = false;
        var all = new Layer(
            new Row(10, new Sign("money").In(Look.Cream2), Money).Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Untouchable().Pin(end: 24, top: 24)
                .Poll(static () => Drive.CabNotes.IsSeen, static (part, inside) => part.Visible = !inside),
            Notice.Pin(end: 24, top: 151));
        foreach (var instrument in instruments) all.Add(instrument);
        Content = all;
    }

    public override bool Press(Key key) => false;
}
