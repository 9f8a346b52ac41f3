/*
 * Shows what a property's repair costs and lets the player pay for it. Open stores the property
 * and a callback, fills in the texts and puts the screen on the canvas. Paying goes through
 * PropertyManager.Repair, and only when that succeeds does the panel close and the callback run.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Asks before a repair is paid. In the garage and on the road.
public sealed class PropertyRepairPaymentPanel : Screen
{
    PropertyBase? property;
    Action? onRepairCompleted;

    public Text totalCostText { get; } = new Text("", new Font(44, 50, 800, -.02f, true)).Fits();
    public Text propertyNameText { get; } = new Text("", Dialog.Title).Lines(2);
    public Button payButton { get; }
    public Button closeButton { get; }
    public override Node First => payButton;

    public PropertyRepairPaymentPanel()
    {
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        payButton = new Button(P.Pay, PayAndRepair, "wrench").Big().Go();
        closeButton = new Button(Words.Of("close"), Close).Big();
        Content = new Layer(new Column(10, propertyNameText, new Text(P.RepairWhy, Dialog.Message).Dim().Lines(3), totalCostText.Pad(0, 8, 0, 0),
            new Row(12, closeButton.Grow(), payButton.Grow()).Pad(0, 14, 0, 0)).Pad(28).Width(520).Looks(Look.Panel).Pin());
        // Both fields are only valid while the panel is open, and PayAndRepair does nothing once
        // they are cleared.
        Closed.Listen(this, () => (property, onRepairCompleted) = (null, null));
    }

    public void Open(Canvas canvas, PropertyBase property, Action onRepairCompleted)
    {
        (this.property, this.onRepairCompleted) = (property, onRepairCompleted);
        totalCostText.Words = MoneyFormatter.Format(property.GetMaintenanceCost());
        propertyNameText.Words = PropertyDatabase.Instance.Get(property.propertyId)?.displayName is { Length: > 0 } name ? name : property.propertyId is { Length: > 0 } id ? id : "Property";
        payButton.Enabled = property.GetMaintenanceCost() > 0;
        canvas.Open(this);
    }

    public void PayAndRepair()
    {
        // The cost is read again because the button's state dates from Open; at 0 nothing is paid.
        if (property is not { } mended || mended.GetMaintenanceCost() <= 0) return;
        if (!PropertyManager.Instance.Repair(mended)) { OpenNotEnoughMoneyPanel(); return; }
        // Copied before Close, whose listener clears the field; otherwise the caller might never
        // hear of the repair.
        var tell = onRepairCompleted;
        Close();
        tell?.Invoke();
    }

    void OpenNotEnoughMoneyPanel()
    {
        // With a garage menu this panel is not closed here; without one it closes before the popup
        // appears.
        if (GarageUIHandler.Instance is { } menu) menu.OpenUI(TruckDetailsPanel.NoMoneyUIPanelKey);
        else
        {
            Close();
            GameUiManager.Instance?.ShowSimpleDialogPopup(G.NoMoney, isAnswer: true);
        }
    }
}
