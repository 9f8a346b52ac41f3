/*
 * Shows the owned property at which the player stands and lets him empty its till or pay for its
 * repair. Each arrival looks the property up anew, ticks all owned ones and then fills the texts
 * and buttons; collecting fills them again, and the repair panel gets the same refresh as its
 * callback.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// At one's own property: what lies in its till, how it is doing, and what can be done about both.
public sealed class OwnedPropertyPanel : Asking
{
    public const string Key = "OwnedPropertyPanel";

    readonly PropertyRepairPaymentPanel repairPaymentPanel = new();

    public Text nameText { get; } = new Text("", Font.Head).Fits();
    public Text incomeText { get; } = new Text("", new Font(34, 40, 800, -.01f, true)).Fits();
    public Text maintenanceText { get; } = new Text("", Font.Strong).Whole();
    public Button collectButton { get; }
    public Button maintenanceButton { get; }
    public PropertyBase? property { get; private set; }

    public OwnedPropertyPanel()
    {
        NamesPrice = true;
        collectButton = new Button(P.Collect, CollectLocal).Big().Go();
        maintenanceButton = new Button(P.Repair, Maintain, "wrench");
        (Answer, Second) = (collectButton, maintenanceButton);
        Content = new Column(12, new Row(12, new Sign("property", 28), nameText.Grow(), maintenanceText),
            new Column(0, new Text(P.InTill, Font.Small).Dim().Fits(), incomeText), collectButton, maintenanceButton, new Button(Words.Of("close"), Close)).Pad(22).Looks(Look.Hud);
    }

    /// Which one is up to the place where he stands.
    public override void Arrive()
    {
        // Null when no place is near or the property there isn't owned; Refresh then leaves the
        // texts and buttons as they were.
        property = PropertyManager.Instance.Find(GameUiManager.Instance?.PropertyHere?.propertyId);
        // Ticked before Refresh, which only reads what the last tick stored.
        PropertyManager.Instance.UpdateAll(PropertyManager.GetRealSimulationTime());
        Refresh();
        this.Appear(grow: 0, rise: 12);
    }

    public void Refresh()
    {
        if (property is not { } own) return;
        nameText.Words = PropertyDatabase.Instance.Get(own.propertyId)?.displayName ?? "";
        incomeText.Words = MoneyFormatter.Format((int)MathF.Round(own.storedIncome));
        (maintenanceText.Words, maintenanceText.Ink) = P.State(own.maintenanceState);
        // Below half a dollar the text above rounds to 0, and the button is off: .4 can't be
        // collected, 1.2 shows as 1 and can.
        collectButton.Enabled = own.storedIncome >= .5f;
        // Compares by the order of the states, so Critical and Closed offer the repair too.
        maintenanceButton.Visible = own.maintenanceState >= MaintenanceState.Poor;
    }

    void CollectLocal()
    {
        if (property is { } own) PropertyManager.Instance.Collect(own);
        Refresh();
    }

    void Maintain()
    {
        if (property is not { } own || GameUiManager.Instance is not { } ui) return;
        repairPaymentPanel.Open(ui.Front, own, Refresh);
        Driver.HoldWhile(repairPaymentPanel);
    }
}
