namespace Roadmirth.Game.Garage;

/// How a truck is bought. It and its price reach the disk in one write.
public sealed partial class TruckGarageManager
{
    public bool CanShowPurchase(TruckData truck) => !IsOwned(truck.truckId);
    public bool CanAfford(TruckData truck) => PlayerEconomyManager.Instance?.CanAfford(truck.price) ?? false;

    public TruckData? GetCheapestPurchasableTruck() =>
        allTrucks.Where(truck => truck is { truckId.Length: > 0 } && !IsOwned(truck.truckId)).MinBy(truck => truck.price);

    /// He has none, and could buy one.
    public bool ShouldShowFirstTruckPurchaseNotify() => !HasAnyTruck() && GetCheapestPurchasableTruck() is { } cheapest && CanAfford(cheapest);

    /// At the dealer's. It becomes the active truck only when there is none, and nobody drives for others.
    public bool PurchaseTruckAndAssignToGarage(TruckData? truck, string? garageId)
    {
        int slot = -1;
        var obstacle = Obstacle(truck) ?? (TryGetFirstFreeSlot(garageId, out slot) ? null : "no_garage_space");
        return Purchase(truck, obstacle, isAtDealer: true, () =>
        {
            garageData.ownedTrucks.Add(new() { truckId = truck!.truckId, garageId = garageId!, garageSlotIndex = slot });
            SaveTruckGarageSpawn(truck.truckId, garageId!, slot, keepsState: false);
            return garageData.activeTruckId == "" && !HasActiveQuickJob();
        });
    }

    /// It is the active one, and stands nowhere: whoever sells it this way has to park it, too.
    public bool PurchaseTruck(TruckData? truck) => Purchase(truck, Obstacle(truck), isAtDealer: false, () =>
    {
        garageData.ownedTrucks.Add(new() { truckId = truck!.truckId });
        return true;
    });

    string? Obstacle(TruckData? truck) => truck switch
    {
        null => "invalid_truck",
        _ when IsOwned(truck.truckId) => "already_owned",
        _ when !CanAfford(truck) => "not_enough_money",
        _ => null,
    };

    /// `give` says whether the truck becomes the active one.
    bool Purchase(TruckData? truck, string? obstacle, bool isAtDealer, Func<bool> give)
    {
        Report("truck_purchase_attempt", truck);
        if (obstacle != null || truck == null)
        {
            Report("truck_purchase_failed", truck, obstacle);
            return false;
        }
        bool becomesActive = false, isBought = PlayerEconomyManager.Instance!.Buy(truck.price, () =>
        {
            if (becomesActive = give()) garageData.activeTruckId = truck.truckId;
            SaveGarageData();
        });
        if (!isBought) return false;
        if (becomesActive)
        {
            ResolveActiveTruck();
            OnActiveTruckChanged.Send(ActiveTruck);
        }
        RefreshPlaceholder();
        if (isAtDealer) truckGarageUIHandler?.SelectTruckForRefresh(truck.truckId);
        Report("truck_purchase_success", truck);
        FirebaseAnalyticsManager.LogProgressionSnapshot("truck_purchase_success");
        return true;
    }

    static void Report(string name, TruckData? truck, string? failure = null) => FirebaseAnalyticsManager.LogEvent(name, new Dictionary<string, object?>
    {
        ["truck_id"] = truck is { truckId.Length: > 0 } ? truck.truckId : "unknown", ["price"] = truck?.price ?? 0, ["failure_reason"] = failure,
    });

    // ---- Garages ----

    public bool BuyGarage(string garageId) => AndFetch(Database?.BuyGarage(garageId) ?? false);

    public bool DisownGarage(string garageId)
    {
        bool isDone = AndFetch(Database?.DisownGarage(garageId) ?? false);
        RefreshPlaceholder();
        return isDone;
    }

    /// The database may hold another record now.
    bool AndFetch(bool isDone)
    {
        if (Database is { } database) garageData = database.GetData();
        return isDone;
    }
}
