
/*
 * Answers questions about garages by joining two sources: the known garages in allGarages, indexed
 * by id in garageLookup, and the player's record, which GetData loads on first use. Ownership
 * changes follow one order: the record is altered, then saved, and only then is
 * OnGarageOwnershipChanged sent, so listeners read the new state. Garages added later must come
 * through RegisterGarages, since a garage missing from the index can't be found by id, bought or
 * given a truck.
 */
namespace Roadmirth.Game.Garage;

/// Which garages there are, which the player owns, and where a truck still fits in.
public sealed partial class GarageDatabase
{
    /// <summary>
    /// Built from allGarages, and stale after a change to that list until BuildGarageLookup runs
    /// again.
    /// </summary>
    readonly Dictionary<string, GarageDefinitionSO> garageLookup = [];

    public void RegisterGarages(IEnumerable<GarageDefinitionSO>? garages)
    {
        if (garages == null) return;
        // The copy lets a caller pass allGarages itself, or a query over it, without the list
        // changing while it is being enumerated. Contains compares records by value, but their
        // slot lists by reference, so a garage with the same id and another list is still added.
        foreach (var garage in garages.ToArray())
            if (garage is { garageId.Length: > 0 } && !allGarages.Contains(garage)) allGarages.Add(garage);
        BuildGarageLookup();
    }

    void BuildGarageLookup()
    {
        garageLookup.Clear();
        // The first garage with an id wins. A later one is only logged: it stays in allGarages, so
        // GetAllGarages still returns it.
        foreach (var garage in allGarages)
            if (garage is { garageId.Length: > 0 } && !garageLookup.TryAdd(garage.garageId, garage))
                Game.Log.Warn($"[GarageDatabase] Duplicate garageId found: {garage.garageId}");
    }

    public GarageDefinitionSO? GetGarageById(string? id) => string.IsNullOrEmpty(id) ? null : garageLookup.GetValueOrDefault(id);
    public IReadOnlyList<GarageDefinitionSO> GetAllGarages() => allGarages;
    public GarageDefinitionSO? GetStartingGarage() => GetGarageById(startingOwnedGarageId);

    public bool IsGarageOwned(string? id) => !string.IsNullOrEmpty(id) && GetData().ownedGarages.Exists(garage => garage.garageId == id);
    /// <summary>
    /// Counts entries of the record, even one whose garage isn't registered, which GetOwnedGarages
    /// leaves out.
    /// </summary>
    public bool HasOwnedGarage() => GetData().ownedGarages.Count > 0;
    /// In the order in which they were bought.
    public List<GarageDefinitionSO> GetOwnedGarages() => [.. GetData().ownedGarages.Select(owned => GetGarageById(owned.garageId)).OfType<GarageDefinitionSO>()];
    public int GetUsedSlotCount(string? id) => string.IsNullOrEmpty(id) ? 0 : GetData().ownedTrucks.Count(truck => truck.garageId == id && truck.garageSlotIndex >= 0);
    public bool HasAnyGarageSpace() => GetData().ownedGarages.Exists(owned => TryGetFirstFreeSlot(owned.garageId, out _));

    /// The truck to save for: the cheapest that is dearer than all of his. None for who has the last one.
    public TruckData? GetNextTruck()
    {
        // Max skips the nulls of trucks that the catalogue doesn't list, and gives null when
        // nothing is left, hence the 0. Owning trucks for 40,000 and 90,000 gives 90,000.
        int best = GetData().ownedTrucks.Max(static owned => TruckCatalogue.Get(owned.truckId)?.price) ?? 0;
        return TruckCatalogue.All.Where(truck => truck.price > best).MinBy(static truck => truck.price);
    }

    /// The cheapest that he can still buy, of those that cost more than so much.
    public GarageDefinitionSO? GetNextGarage(int above = 0) => allGarages.Where(garage => garage.purchaseCost > above && !IsGarageOwned(garage.garageId)).MinBy(static garage => garage.purchaseCost);

    /// <summary>
    /// Takes the first free slot in list order and returns its own slotIndex, not its position.
    /// With slots 0, 1, 2 and a truck in 0, it gives 1. On false, be it full, unknown or not owned,
    /// slotIndex is −1.
    /// </summary>
    public bool TryGetFirstFreeSlot(string? id, out int slotIndex)
    {
        slotIndex = -1;
        if (!IsGarageOwned(id) || GetGarageById(id) is not { } garage) return false;
        foreach (var slot in garage.slots)
        {
            if (GetData().ownedTrucks.Exists(truck => truck.garageId == id && truck.garageSlotIndex == slot.slotIndex)) continue;
            slotIndex = slot.slotIndex;
            return true;
        }
        return false;
    }

    // ---- Owning ----

    /// Money and garage reach the disk together.
    public bool BuyGarage(string? id)
    {
        if (GetGarageById(id) is not { } garage || IsGarageOwned(id) || PlayerEconomyManager.Instance is not { } wallet) return false;
        // The garage enters the record inside the callback that the wallet gets. A refused
        // purchase returns here, before the signal.
        if (!wallet.Buy(garage.purchaseCost, () => Own(garage.garageId), notify: false)) return false;
        OnGarageOwnershipChanged.Send();
        return true;
    }

    /// <summary>
    /// Checks for no duplicate and sends no signal: both callers ask IsGarageOwned before and send
    /// it afterwards.
    /// </summary>
    void Own(string id)
    {
        GetData().ownedGarages.Add(new() { garageId = id });
        SaveData();
    }

    /// Its trucks stay the player's, and stand nowhere.
    public bool DisownGarage(string? id)
    {
        if (string.IsNullOrEmpty(id) || GetData().ownedGarages.RemoveAll(garage => garage.garageId == id) == 0) return false;
        // Comes before the save, so that no truck is written as standing in a garage that is no
        // longer owned.
        ClearTruckGarageAssignments(id);
        SaveData();
        OnGarageOwnershipChanged.Send();
        return true;
    }

    /// <summary>
    /// Changes the record only; the caller has to save it.
    /// </summary>
    public void ClearTruckGarageAssignments(string id)
    {
        foreach (var truck in GetData().ownedTrucks)
            if (truck.garageId == id) (truck.garageId, truck.garageSlotIndex) = ("", -1);
    }

    /// For trying things out: no money moves.
    public bool SetGarageOwnedDebug(string? id, bool owned)
    {
        if (string.IsNullOrEmpty(id) || owned && IsGarageOwned(id)) return false;
        if (!owned) return DisownGarage(id);
        Own(id);
        OnGarageOwnershipChanged.Send();
        return true;
    }

    /// <summary>
    /// The starting garage doesn't come back at the next load either, because LoadData adds it only
    /// when it finds no readable record.
    /// </summary>
    public void ClearGarageOwnershipData()
    {
        GetData().ownedGarages.Clear();
        foreach (var truck in GetData().ownedTrucks) (truck.garageId, truck.garageSlotIndex) = ("", -1);
        SaveData();
        OnGarageOwnershipChanged.Send();
    }
}
