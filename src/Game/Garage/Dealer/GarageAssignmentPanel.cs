using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// In which garage the new truck is to stand. Whoever chooses one buys the truck: one key too many costs nobody his savings.
public sealed class GarageAssignmentPanel : Screen
{
    Action<bool>? onPurchaseCompleted;

    public Text titleText { get; } = new Text("", Dialog.Title).Lines(2);
    /// What it costs him; without a garage, why he can't buy it.
    public Text emptyMessageText { get; } = new Text("", Dialog.Message).Dim().Lines(3);
    public Column listRoot { get; } = new(8);
    public Button closeButton { get; }
    public TruckPurchaseSuccessPanel? purchaseSuccessPanel { get; init; }
    public TruckData? pendingTruck { get; private set; }
    public override Node? First => listRoot.Children.FirstOrDefault(static row => row.Enabled) ?? closeButton;

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    public GarageAssignmentPanel()
    {
        Behind = new Shade(new(0x181619, .25f), new(0x181619, .45f));
        closeButton = new Button(Words.Of("close"), Close);
        Content = new Layer(new Column(16, titleText, emptyMessageText, listRoot, closeButton).Pad(28).Width(480).Looks(Look.Panel).Pin(end: 48, top: 112));
        Closed.Listen(this, () => (pendingTruck, onPurchaseCompleted) = (null, null));
    }

    public void Open(TruckData truck, Action<bool> onCompleted)
    {
        (pendingTruck, onPurchaseCompleted) = (truck, onCompleted);
        Refresh();
        Canvas?.Focus = First;
    }

    public void Refresh()
    {
        listRoot.Clear();
        var garages = Trucks?.GetOwnedGarages();
        // who owns a single garage has nothing to choose, and only says yes
        titleText.Words = pendingTruck is not { } truck ? Words.Fixed("Assign Truck") : garages?.Count == 1 ? truck.ShownName : Words.Fixed("Assign {0}").With(truck.ShownName);
        emptyMessageText.Words = garages switch { [_] => MoneyFormatter.Format(pendingTruck?.price ?? 0), null => Words.Fixed("Garage system is not ready."), [] => Words.Fixed("Buy a garage before purchasing a truck."), _ => G.Place.With(MoneyFormatter.Format(pendingTruck?.price ?? 0)) };
        foreach (var garage in garages ?? [])
        {
            var row = new GarageAssignmentItemUI();
            row.Bind(garage, Trucks!.GetUsedSlotCount(garage.garageId), HandleGarageSelected);
            listRoot.Add(row);
        }
    }

    void HandleGarageSelected(string garageId)
    {
        if (pendingTruck is not { } truck || garageId == "" || Trucks is not { } trucks) return;
        var (garage, tell) = (trucks.GetGarageById(garageId), onPurchaseCompleted);
        bool isBought = trucks.PurchaseTruckAndAssignToGarage(truck, garageId);
        tell?.Invoke(isBought);
        if (!isBought) { Refresh(); return; }
        var canvas = Canvas;
        Close();
        if (purchaseSuccessPanel == null) return;
        canvas!.Open(purchaseSuccessPanel);
        purchaseSuccessPanel.Open(truck, garage);
    }
}

/// One garage to choose, and how full it is.
public sealed class GarageAssignmentItemUI : Layer
{
    GarageDefinitionSO? garage;
    Action<string>? onSelected;

    public Text garageNameText { get; } = new Text("", Font.Strong).Fits();
    public Text regionText { get; } = new Text("", Font.Small).Dim().Fits();
    public Text capacityText { get; } = new Text("", Font.Head.Figures).Whole();
    public Node fullBadge { get; } = new Chip(G.Full, Look.ChipBad);
    readonly Node buys = new Layer(new Text(G.BuyTruck, Font.Strong).Whole()).Pad(16, 12).Looks(Look.Go.Round(12));

    public GarageAssignmentItemUI()
    {
        Add(new Row(14, new Sign("garage", 28).In(Look.Cream2), new Column(0, garageNameText, regionText).Grow(), fullBadge, capacityText, buys));
        this.Pad(18, 0).Height(80).Looks(Look.Card);
        Clicked = Select;
    }

    public void Bind(GarageDefinitionSO? garage, int used, Action<string> onSelected)
    {
        (this.garage, this.onSelected) = (garage, onSelected);
        (garageNameText.Words, regionText.Words) = (garage?.displayName ?? "Garage", garage?.regionName ?? "");
        int places = garage?.Capacity ?? 0;
        capacityText.Words = $"{used}/{places}";
        Enabled = garage != null && used < places;
        (fullBadge.Visible, buys.Visible) = (!Enabled, Enabled);
    }

    public void Select() { if (garage is { garageId.Length: > 0 }) onSelected?.Invoke(garage.garageId); }
}
