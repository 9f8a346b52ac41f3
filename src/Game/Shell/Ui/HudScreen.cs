namespace Roadmirth.Game.Shell;

/// What a driver sees above the road. So far his money; the instruments come with the truck.
public sealed class HudScreen : Screen
{
    static readonly Font money = new(20, 24, 800, 0, true);

    public Text Money { get; } = new Text("", money).Whole();
    public CurrencyNotifyPopup Notice { get; } = new();

    public HudScreen()
    {
        Modal = false;
        Content = new Layer(
            new Row(10, new Sign("money").In(Look.Cream2), Money).Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Untouchable().Pin(end: 24, top: 24),
            Notice.Pin(end: 24, top: 151));
    }

    public override bool Press(Key key) => false;
}
