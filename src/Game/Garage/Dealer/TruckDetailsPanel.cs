using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What the chosen truck can do, and the button that buys it or gets it ready to drive.
public sealed class TruckDetailsPanel : Layer
{
    public const string NoMoneyUIPanelKey = "NotEnoughMoneyPanel", NoGarageOwnedUIPanelKey = "NoGarageOwnedPanel", NoGarageSpaceUIPanelKey = "NoGarageSpacePanel";
    /// What fills a bar.
    const float mostKilowatts = 500, mostTorque = 4000;

    static readonly Font value = new(16, 22, 700, 0, true), big = new(22, 28, 800, 0, true), price = new(44, 50, 800, -.02f, true);

    public Text nameText { get; } = new Text("", new Font(28, 34, 800, -.01f)).Fits();
    public Text powerText { get; } = new Text("", value).Whole();
    public Text torqueText { get; } = new Text("", value).Whole();
    public Text speedText { get; } = new Text("", big).Fits();
    public Text towCapacityText { get; } = new Text("", big).Whole();
    /// How much more that is than what he drives can pull: it brings him better jobs, whatever engine his old one has by now.
    public Text gainText { get; } = new Text("", value).In(Look.Good).Fits();
    public Text priceText { get; } = new Text("", price).Fits();
    /// Nowhere to put it: he shouldn't find that out once he has saved up for it.
    public Text roomText { get; } = new Text("", Font.Small).In(Look.Bad).Lines(2);
    public Bar powerBar { get; } = new(height: 12);
    public Bar torqueBar { get; } = new(height: 12);
    public Button purchaseButton { get; }
    public Button driveButton { get; }
    public Node selectedLabel { get; }
    public GarageAssignmentPanel? garageAssignmentPanel { get; init; }
    /// Seconds in which the figures count up.
    public float statAnimDuration { get; init; } = .5f;

    public TruckData? currentTruck { get; private set; }
    public bool owned { get; private set; }

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    public TruckDetailsPanel()
    {
        purchaseButton = new Button(G.BuyTruck, OnPurchaseClicked).Big();
        driveButton = new Button(G.UseTruck, OnDriveClicked).Big().Go();
        selectedLabel = new Layer(new Row(10, new Sign("check"), new Text(G.DrivingNow, new(18, 24, 700)).Fits()).Packed(Align.Center)).Height(64).Looks(Look.ChipGood.Round(16));
        Add(new Column(16,
            nameText,
            new Row(16, Fact(G.CanPull, new Row(8, towCapacityText, gainText)).Grow(), Fact(G.TopSpeed, speedText).Grow()), Line(),
            Figure(G.Power, powerText, powerBar), Figure(G.Torque, torqueText, torqueBar), Line(),
            new Column(10, priceText, roomText, purchaseButton, driveButton, selectedLabel)));
        this.Pad(24, 22, 24, 22).Looks(Look.Panel);
    }

    static Node Figure(Words says, Text shows, Bar bar) => new Column(8, new Row(8, new Text(says).Dim().Fits().Grow(), shows), bar);
    static Column Fact(Words says, Node shows) => new(0, new Text(says, Font.Small).Dim().Fits(), shows);
    static Node Line() => new Layer().Height(1).Looks(new Skin(new Paint { Fill = Look.Line }));

    // ---- What it shows ----

    public void Show(TruckData truck)
    {
        (currentTruck, nameText.Words) = (truck, truck.ShownName);
        var upgrade = Trucks?.GetOwnedTruck(truck.truckId) is { } record ? Trucks.GetEngineUpgrade(record.upgrades.engineUpgradeId) ?? CustomizationRecords.EngineOf(truck) : null;
        RefreshButtons();
        towCapacityText.Words = truck.maxTowWeightTons > 0 ? Tons(truck.maxTowWeightTons) : "N/A";
        float gain = owned || Trucks?.ActiveTruck is not { } own ? 0 : truck.maxTowWeightTons - own.maxTowWeightTons;
        gainText.Words = gain > 0 ? $"+{Tons(gain)}" : "";
        CountUp(TruckStatResolver.Calculate(truck, upgrade), truck.price);
    }

    static string Tons(float tons) => string.Create(GameHost.Current.Texts.Culture, $"{tons:0.#}{UnitFormatter.TonSign}");

    void CountUp(TruckStats stats, int costs)
    {
        priceText.Words = owned ? G.Owned : MoneyFormatter.Format(costs);
        speedText.Words = UnitFormatter.FormatSpeedFromKmh(stats.topSpeedKmh, "0");
        Count(0);
        this.Still().Animate(statAnimDuration, Count, ease: Ease.Linear);

        void Count(float share)
        {
            (powerBar.Value, torqueBar.Value) = (stats.powerKW / mostKilowatts * share, stats.torqueNm / mostTorque * share);
            powerText.Words = G.Horses.With(MathF.Round(stats.powerHP * share), stats.powerKW * share);
            torqueText.Words = G.Newtons.With(MathF.Round(stats.torqueNm * share), stats.torqueRpm);
        }
    }

    public void RefreshButtons()
    {
        if (currentTruck is not { } truck) return;
        owned = Trucks?.IsOwned(truck.truckId) ?? false;
        bool isActive = owned && Trucks!.IsActive(truck.truckId);
        int lacks = truck.price - (PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0);
        purchaseButton.Looks((lacks > 0 ? Look.Plain : Look.Go).Round(purchaseButton.Skin!.Rest.Radius)).Words = lacks > 0 ? Words.Of("banner.truck").With(MoneyFormatter.Format(lacks)) : G.BuyTruck;
        roomText.Words = Trucks?.HasOwnedGarage() == false ? G.NoGarage : G.NoSpace;
        roomText.Visible = !owned && Trucks?.HasAnyGarageSpace() == false;
        (purchaseButton.Visible, driveButton.Visible, selectedLabel.Visible) = (!owned, owned && !isActive, isActive);
    }

    // ---- What it does ----

    /// Whatever is chosen by the keys.
    public void Act()
    {
        if (purchaseButton.Visible) OnPurchaseClicked();
        else if (driveButton.Visible) OnDriveClicked();
    }

    public void OnPurchaseClicked()
    {
        var log = GameHost.Current.Log;
        if (Trucks is not { } trucks || currentTruck is not { } truck) { log.Error("[TruckDetailsPanel] Cannot purchase truck because the garage manager or current truck is missing."); return; }
        if (!trucks.CanAfford(truck)) Refuse(NoMoneyUIPanelKey, "Not enough money to purchase!!");
        else if (!trucks.HasOwnedGarage()) Refuse(NoGarageOwnedUIPanelKey, "[TruckDetailsPanel] Cannot purchase truck because the player does not own any garage.");
        else if (!trucks.HasAnyGarageSpace()) Refuse(NoGarageSpaceUIPanelKey, "[TruckDetailsPanel] Cannot purchase truck because all owned garages are full.");
        else if (garageAssignmentPanel == null) log.Error("[TruckDetailsPanel] GarageAssignmentPanel is not assigned. Cannot purchase truck without garage assignment.");
        else
        {
            Canvas!.Open(garageAssignmentPanel);
            garageAssignmentPanel.Open(truck, isBought => { if (isBought) RefreshButtons(); });
        }
    }

    static void Refuse(string key, string why)
    {
        GameHost.Current.Log.Info(why);
        if (GarageUIHandler.Instance is { } menu) menu.OpenUI(key);
        else GameHost.Current.Log.Warn($"[TruckDetailsPanel] GarageUIHandler is missing. Could not open panel '{key}'.");
    }

    public void OnDriveClicked()
    {
        if (currentTruck is not { } truck) return;
        Trucks?.SetActiveTruck(truck.truckId);
        RefreshButtons();
    }
}
