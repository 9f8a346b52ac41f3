using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// All trucks that there are beside the one that was chosen, which stands in the hall.
public sealed class DealerScreen : Screen
{
    readonly PopupBase question = new();

    public const string Key = "TruckGaragePanel";
    public Column List { get; } = new(10);
    public TruckDetailsPanel Details { get; }
    public Component Question => question;
    public override Node? First => List.Children.FirstOrDefault(static item => item.Chosen);

    public DealerScreen()
    {
        ShowsWorld = true;
        Details = new() { garageAssignmentPanel = new() { purchaseSuccessPanel = new() { activeJobAbandonPanel = question } } };
        Behind = new Layer(
            new Shade(new(0x121114, .55f), new(0x121114, 0)).Height(110).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .72f)).Height(150).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            Bars.Top(this, G.Trucks, null, Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format)),
            new Scroll(List).Width(304).Pin(start: 48, top: 112, bottom: 68).Poll(IsCelebrating, static (list, isCelebrating) => list.Visible = !isCelebrating),
            Details.Width(316).Pin(end: 48, top: 112).Poll(() => Canvas!.Top == this, static (panel, isFree) => panel.Visible = isFree), // what it asks stands in its place
            Bars.Keys((Ui.Key.Accept, G.KeyTruck), (Ui.Key.Up, G.KeyChoose), (Ui.Key.Back, T.KeyBack)).Poll(IsCelebrating, static (keys, isCelebrating) => keys.Visible = !isCelebrating));
        Closed.Listen(this, static () => TruckGarageManager.Instance?.ExitGarageMode());
    }

    bool IsCelebrating() => Canvas!.Top is TruckPurchaseSuccessPanel;

    public override void Arrive()
    {
        base.Arrive();
        TruckGarageManager.Instance?.EnterGarageMode();
        Canvas!.Focus = First;
    }
}
