using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// All garages that there are. To each of his own the player can go at once, with the truck that he drives.
public sealed class GarageListPanel : Screen
{
    public const string Key = "GarageListPanel";
    const string name = "[GarageListPanel]";

    readonly Layer listRoot = new();
    readonly PopupBase activeJobAbandonPanel = new();

    public Component Question => activeJobAbandonPanel;
    public List<GarageListCardUI> Cards { get; } = [];
    public Text totalGaragesText { get; } = new Text("", Font.Strong.Figures).Whole();
    public Text ownedGaragesText { get; } = new Text("", Font.Strong.Figures).Whole();
    public Text emptyMessageText { get; } = new Text("", Dialog.Message).Dim();
    public Node noTruckUnlockedView { get; }
    public override Node? First => Cards.FirstOrDefault();

    static GarageDatabase? Database => GarageDatabase.Instance;
    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    public GarageListPanel()
    {
        Behind = new Dusk();
        noTruckUnlockedView = new Row(12, new Sign("truck").In(Look.Cream2), new Text(G.TravelNeedsTruck).Fits()).Pad(18, 0).Height(48).Looks(Look.Hud).Pin(bottom: 60);
        Content = new Layer(
            Bars.Top(this, G.Garages, null, new Row(20, new Row(4, ownedGaragesText, new Text("/", Font.Strong).Faint(), totalGaragesText).Unmirrored(), Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format))),
            new Scroll(listRoot.Pad(4)).Pin(start: 44, top: 104, end: 44, bottom: 56),
            emptyMessageText.Pin(), noTruckUnlockedView,
            new Row(22, Bars.Hint(Ui.Key.Accept, () => (Canvas?.Focus as GarageListCardUI)?.Does ?? default), Bars.Hints(null, (Ui.Key.Up, G.KeyChoose), (Ui.Key.Back, T.KeyBack))).Height(28).Pin(start: 48, bottom: 20));
    }

    public override void Arrive()
    {
        Database?.OnGarageOwnershipChanged.Listen(this, RefreshIfOpen);
        Trucks?.OnActiveTruckChanged.Listen(this, _ => RefreshIfOpen());
        Refresh();
        base.Arrive();
        Canvas!.Focus = First;
    }

    void RefreshIfOpen() { if (IsOpen) Refresh(); }

    static bool CanTravel => Trucks is { } trucks && trucks.HasAnyTruck() && trucks.IsOwned(trucks.ActiveTruckId);

    public void Refresh()
    {
        noTruckUnlockedView.Visible = !(Trucks?.HasAnyTruck() ?? Database?.GetData().ownedTrucks.Count > 0);
        listRoot.Clear();
        Cards.Clear();
        var all = Database?.GetAllGarages() ?? [];
        emptyMessageText.Words = Database == null ? Words.Fixed("Garage system is not ready.") : all.Count == 0 ? Words.Fixed("No garages available.") : "";
        emptyMessageText.Visible = all.Count == 0;
        (totalGaragesText.Words, ownedGaragesText.Words) = (Number(all.Count), Number(all.Count(garage => Database!.IsGarageOwned(garage.garageId))));
        foreach (var garage in all.OrderBy(garage => !Database!.IsGarageOwned(garage.garageId)).ThenBy(static garage => garage.displayName, StringComparer.Ordinal))
        {
            var card = new GarageListCardUI();
            card.Bind(garage, Database!.IsGarageOwned(garage.garageId), Database.GetUsedSlotCount(garage.garageId), HandleFastTravelClicked, CanTravel);
            Cards.Add(card);
        }
        listRoot.Add(new Grid(14, 2, Cards));
    }

    static string Number(int count) => count.ToString(GameHost.Current.Texts.Culture);

    /// A free trailer on the hook stays where it is.
    public void HandleFastTravelClicked(GarageDefinitionSO garage)
    {
        if (!CanTravel) { GameHost.Current.Log.Warn($"{name} Cannot fast travel because the player has no active owned truck."); return; }
        Departure.Ask(activeJobAbandonPanel, name, Trucks!.IsGarageOwned(garage.garageId) && garage.Capacity > 0, () => Trucks.FastTravelActiveTruckToGarage(garage), "Fast travel failed.");
    }
}
