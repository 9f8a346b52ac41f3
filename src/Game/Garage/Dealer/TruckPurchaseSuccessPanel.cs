using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The truck is his, and he may leave with it at once.
public sealed class TruckPurchaseSuccessPanel : Screen
{
    const string name = "[TruckPurchaseSuccessPanel]";

    public Text titleText { get; } = new Text("", Dialog.Title).Lines(2);
    public Text messageText { get; } = new Text("", Dialog.Message).Dim().Lines(3);
    public Button driveNowButton { get; }
    public Button stayButton { get; }
    /// Asks whether a job that still waits may be given up.
    public PopupBase? activeJobAbandonPanel { get => field.IfAlive; init; }
    public TruckData? purchasedTruck { get; private set; }
    public override Node First => driveNowButton;

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    public TruckPurchaseSuccessPanel()
    {
        Behind = new Shade(new(0x181619, .1f), new(0x181619, .4f));
        stayButton = new Button(G.Stay, Close).Big();
        driveNowButton = new Button(G.DriveNow, DriveNow).Big().Go();
        Content = new Layer(new Column(16, titleText, messageText,
            new Row(12, new Sign("fuel").In(Look.Cream2), new Text(G.LittleFuel).Lines(3).Grow()).Pad(16, 12).Looks(Look.Shelf),
            new Row(12, stayButton.Grow(), driveNowButton.Grow())).Pad(28).Width(480).Looks(Look.Panel).Pin(end: 48, top: 112));
        Closed.Listen(this, () => purchasedTruck = null);
    }

    public void Open(TruckData truck, GarageDefinitionSO? garage)
    {
        purchasedTruck = truck;
        titleText.Words = Words.Fixed("Purchase Successful");
        messageText.Words = Words.Fixed("{0} has been stored at {1}.").With(truck.ShownName, garage?.displayName ?? "garage");
    }

    public void DriveNow()
    {
        if (purchasedTruck is not { } truck) return;
        Departure.Ask(activeJobAbandonPanel, name, Trucks?.IsOwned(truck.truckId) ?? false, () => Trucks!.SetActiveTruck(truck.truckId),
            "Could not set purchased truck active. Game load cancelled.");
    }
}
