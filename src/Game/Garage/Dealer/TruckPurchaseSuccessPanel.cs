using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The truck is his: it turns in the light, to music, and he may leave with it at once.
public sealed class TruckPurchaseSuccessPanel : Screen
{
    const string log = "[TruckPurchaseSuccessPanel]";
    static readonly Font big = new(44, 52, 800, -.02f);

    readonly Text name = new Text("", big).Fits(), earned = new Text(G.FirstEarned, new(20, 28, 700)).Lines(4);

    public Text titleText { get; } = new Text("", Font.Strong).In(Look.Road).Fits();
    public Text messageText { get; } = new Text("").Dim().Lines(4);
    public Button driveNowButton { get; }
    public Button stayButton { get; }
    /// Asks whether a job that still waits may be given up.
    public PopupBase? activeJobAbandonPanel { get => field.IfAlive; init; }
    public TruckData? purchasedTruck { get; private set; }
    public override Node First => driveNowButton;

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    public TruckPurchaseSuccessPanel()
    {
        stayButton = new Button(G.Stay, Close).Big();
        driveNowButton = new Button(G.DriveNow, DriveNow).Big().Go();
        Content = new Layer(
            new Column(8, titleText, name, earned, messageText).Pad(24, 22).Width(304).Looks(Look.Hud).Pin(start: 48, top: 112),
            new Column(12, driveNowButton, stayButton).Width(320).Pin(end: 48, bottom: 72));
        Closed.Listen(this, () => purchasedTruck = null);
    }

    public void Open(TruckData truck, GarageDefinitionSO? garage)
    {
        (purchasedTruck, name.Words, earned.Visible) = (truck, truck.ShownName, GarageDatabase.Instance?.GetData().ownedTrucks.Count == 1);
        titleText.Words = Words.Fixed("Purchase Successful");
        messageText.Words = Words.Fixed("{0} has been stored at {1}.").With(truck.ShownName, garage?.displayName ?? "garage");
        Trucks?.previewManager?.CurrentPreviewRoot?.Add(new Turntable());
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Unlock, restartIfSame: true);
        name.Appear(.3f, .6f, grow: .3f);
    }

    public void DriveNow()
    {
        if (purchasedTruck is not { } truck) return;
        Departure.Ask(activeJobAbandonPanel, log, Trucks?.IsOwned(truck.truckId) ?? false, () => Trucks!.SetActiveTruck(truck.truckId),
            "Could not set purchased truck active. Game load cancelled.");
    }
}
