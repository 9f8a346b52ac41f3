using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What a garage in the world costs and how many trucks it holds. Who buys it sees it open its gates.
public sealed class GaragePurchasePanel : Screen
{
    const float told = 6; // seconds

    static readonly Font price = new(44, 50, 800, -.02f, true);

    public Text titleText { get; } = new Text("", Dialog.Title).Lines(2);
    public Text locationText { get; } = new Text("").Dim().Fits();
    public Text capacityText { get; } = new Text("", Font.Strong).Fits();
    public Text priceText { get; } = new Text("", price).Fits();
    public Node noMoneyPanel { get; }
    public Button buyButton { get; }
    public Button closeButton { get; }
    public WorldGarage? currentWorldGarage { get => field.IfAlive; private set; }
    public GarageDefinitionSO? currentGarage { get; private set; }
    public override Node First => buyButton.Enabled ? buyButton : closeButton;

    static GarageDatabase? Database => GarageDatabase.Instance;
    static Log Log => GameHost.Current.Log;

    public GaragePurchasePanel()
    {
        buyButton = new Button(G.Buy, OnBuyPressed).Big().Go();
        closeButton = new Button(Words.Of("close"), Close).Big();
        noMoneyPanel = new Row(12, new Sign("money").In(Look.Bad), new Text(G.NoMoney, Font.Strong).Fits()).Pad(16, 12).Looks(Look.ChipBad.Round(12));
        Content = new Layer(
            new Column(14,
                new Column(2, titleText, locationText),
                new Row(12, new Sign("truck").In(Look.Cream2), capacityText),
                priceText, noMoneyPanel,
                new Row(12, closeButton.Grow(), buyButton.Grow())).Pad(28).Width(440).Looks(Look.Panel).Pin(end: 48, top: 112));
    }

    public void Open(WorldGarage? garage)
    {
        (currentWorldGarage, currentGarage) = (garage, garage?.GarageDefinition);
        if (currentGarage == null || GameUiManager.Instance is not { } ui) { Log.Warn("[GaragePurchasePanel] Cannot open because garage definition is missing."); return; }
        Refresh();
        if (IsOpen) return;
        ui.Front.Open(this);
        Driver.HoldWhile(this);
        OnceClosed(static () => GarageManager.Instance?.RestoreCameraDistance());
    }

    public void Refresh()
    {
        if (currentGarage is not { } garage) return;
        bool isAffordable = PlayerEconomyManager.Instance?.CanAfford(garage.purchaseCost) ?? false;
        titleText.Words = garage.displayName;
        locationText.Words = garage.regionName != "" ? garage.regionName : "Garage";
        capacityText.Words = Words.Fixed("{0} Trucks").With(garage.Capacity);
        priceText.Words = MoneyFormatter.Format(garage.purchaseCost);
        noMoneyPanel.Visible = !isAffordable;
        buyButton.Enabled = isAffordable && Database?.IsGarageOwned(garage.garageId) != true;
    }

    public void OnBuyPressed()
    {
        if (currentGarage is not { } garage) return;
        if (Database is not { } database) { Log.Warn("[GaragePurchasePanel] Cannot buy garage because GarageDatabase is missing."); return; }
        if (!database.BuyGarage(garage.garageId))
        {
            Refresh();
            Log.Warn($"[GaragePurchasePanel] Garage purchase failed for '{garage.garageId}'.");
            return;
        }
        currentWorldGarage?.RefreshOwnershipState();
        Close();
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Unlock, restartIfSame: true);
        if (currentWorldGarage?.PurchaseCinematic is { } cinematic) cinematic.Play(ShowPurchaseSuccessDialog);
        else ShowPurchaseSuccessDialog();
    }

    public static void ShowPurchaseSuccessDialog()
    {
        Words title = Words.Fixed("Purchase Successful"), text = Words.Fixed("You now own this garage.");
        if (GameUiManager.Instance is { } ui) ui.ShowDialogPopup(title, text, autoCloseTime: told, playAudio: false);
        else GarageUIHandler.Instance?.ShowDialogPopup(title, text, null, null, told);
    }
}
