/*
 * Gives reward trucks to the player, moves owned trucks between garages and sets where the active
 * one starts. A truck's place is held twice: as garage and slot in its OwnedTruckData, and as a
 * spawn written through ParkedTrucks. Granting and assigning can change both inside one save
 * batch, while fast travel writes the spawn alone.
 */
namespace Roadmirth.Game.Garage;

/// Trucks that come as a present or move to another garage.
public sealed partial class TruckGarageManager
{
    /// <summary>
    /// Bought and granted trucks pass false for keepsState, while trucks that are moved or fast
    /// travel pass true.
    /// </summary>
    void SaveTruckGarageSpawn(string truckId, string garageId, int slotIndex, bool keepsState) =>
        ParkedTrucks.Save(truckId, Database?.GetGarageById(garageId), slotIndex, keepsState, garageSpawnYOffset);

    /// <summary>
    /// False means only that the id is unknown. A truck he already owns is not added twice, but it
    /// can still be placed or made active, and the result is true.
    /// </summary>
    public bool GrantTruckReward(string truckId, bool makeActive, string source, bool assignToStartingGarage)
    {
        if (GetTruckById(truckId) is not { } truck)
        {
            Game.Log.Warn($"[TruckGarageManager] Cannot grant truck reward. Unknown truckId: {truckId}");
            return false;
        }
        using var together = SaveSystem.Batch();
        var owned = GetOwnedTruck(truckId);
        bool isNew = owned == null;
        if (owned == null)
        {
            garageData.ownedTrucks.Add(owned = new() { truckId = truckId });
            FirebaseAnalyticsManager.LogEvent("truck_reward_granted", new Dictionary<string, object?> { ["truck_id"] = truckId, ["source"] = string.IsNullOrEmpty(source) ? "reward" : source });
            FirebaseAnalyticsManager.LogProgressionSnapshot("truck_reward_granted");
        }
        // A truck that already has a garage stays there, even when a starting garage is asked for.
        bool isPlaced = assignToStartingGarage && owned.garageId == "" && AssignRewardTruckToStartingGarage(owned);
        // Activate saves the record itself, so the other branch saves only when a truck was added
        // or placed without being activated. During a quick job the active truck stays, even with
        // makeActive set.
        if ((makeActive || garageData.activeTruckId == "") && !HasActiveQuickJob() && !IsActive(truckId)) Activate(truckId);
        else if (isNew || isPlaced) SaveGarageData();
        RefreshPlaceholder();
        if (isNew) truckGarageUIHandler?.SelectTruckForRefresh(truck.truckId);
        return true;
    }

    /// A full garage takes it as well: it then begins at the first slot.
    bool AssignRewardTruckToStartingGarage(OwnedTruckData owned)
    {
        if (Database?.GetStartingGarage() is not { } garage)
        {
            Game.Log.Warn("[TruckGarageManager] Could not assign reward truck because the starting garage is unavailable.");
            return false;
        }
        owned.garageId = garage.garageId;
        if (TryGetFirstFreeSlot(garage.garageId, out int slot))
        {
            owned.garageSlotIndex = slot;
            SaveTruckGarageSpawn(owned.truckId, garage.garageId, slot, keepsState: false);
        }
        else if (garage.Capacity > 0)
        {
            // Only the spawn uses the first slot, which another truck may hold;
            // owned.garageSlotIndex is left as it was. The Capacity check makes sure that slots[0]
            // exists.
            SaveTruckGarageSpawn(owned.truckId, garage.garageId, garage.slots[0].slotIndex, keepsState: false);
            Game.Log.Info($"[TruckGarageManager] Starting garage is full. Assigned reward truck '{owned.truckId}' without a slot and saved its spawn at the first garage slot.");
        }
        else Game.Log.Warn($"[TruckGarageManager] Starting garage '{garage.garageId}' has no slots for reward truck '{owned.truckId}'.");
        // True even without a slot, because garageId has changed and the caller must save it.
        return true;
    }

    /// The truck keeps its fuel, its damage and its dirt.
    public bool AssignTruckToGarage(string truckId, string garageId)
    {
        // Both checks come before any change, so a failed move leaves the record and the spawn as
        // they were.
        if (GetOwnedTruck(truckId) is not { } owned || !TryGetFirstFreeSlot(garageId, out int slot)) return false;
        using var together = SaveSystem.Batch();
        (owned.garageId, owned.garageSlotIndex) = (garageId, slot);
        SaveTruckGarageSpawn(truckId, garageId, slot, keepsState: true);
        SaveGarageData();
        return true;
    }

    /// The next drive begins there. In the record the truck keeps its own garage.
    public bool FastTravelActiveTruckToGarage(GarageDefinitionSO? garage)
    {
        // The order of the arms matters: the first rules out null and an empty id, so the later
        // ones can read garageId, and the Capacity arm protects slots[0] below.
        string? obstacle = garage switch
        {
            not { garageId.Length: > 0 } => "Cannot fast travel because target garage is missing.",
            _ when !IsGarageOwned(garage.garageId) => $"Cannot fast travel to locked garage: {garage.garageId}",
            _ when !IsOwned(ActiveTruckId) => "Cannot fast travel because no owned active truck is selected.",
            { Capacity: 0 } => $"Cannot fast travel because garage has no slots: {garage.garageId}",
            _ => null,
        };
        if (obstacle != null) { Game.Log.Warn($"[TruckGarageManager] {obstacle}"); return false; }
        SaveTruckGarageSpawn(ActiveTruckId!, garage!.garageId, garage.slots[0].slotIndex, keepsState: true);
        return true;
    }
}
