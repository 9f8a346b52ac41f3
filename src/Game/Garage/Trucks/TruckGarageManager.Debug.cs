/*
 * Rewrites the player's truck and garage record from the debug console. The garage methods let
 * GarageDatabase make the change and then take its record back into garageData, so that both sides
 * keep working on the same state. Clearing the trucks instead builds a new record here and saves
 * it through the database.
 */
using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Garage;

/// For the debug console: money never moves here.
public sealed partial class TruckGarageManager
{
    public string debugGarageIdToDisown { get; set; } = "";

    public void DebugClearTruckPurchaseData()
    {
        using (SaveSystem.Batch())
        {
            garageData = new();
            ActiveTruck = null;
            // Locations are cleared apart from the garage record, and for the whole catalogue,
            // since the new record no longer tells which trucks were owned.
            foreach (var truck in allTrucks) TruckLocationSave.ClearTruckLocation(truck.truckId);
            SaveGarageData();
        }
        OnActiveTruckChanged.Send(null);
        RefreshPlaceholder();
        Game.Log.Info("[TruckGarageManager] DEBUG: Cleared truck purchase data.");
    }

    public void DebugOwnAllGarages()
    {
        if (Database is not { } database) return;
        // Binding comes first so that the database changes this manager's record; otherwise
        // GetData could bring back another one and lose what is held here.
        database.BindData(garageData);
        foreach (var garage in allGarages) database.SetGarageOwnedDebug(garage.garageId, true);
        garageData = database.GetData();
        Game.Log.Info("[TruckGarageManager] DEBUG: Added all garages to owned garage data.");
    }

    public void DebugClearGarageOwnershipData()
    {
        if (Database is not { } database) { Game.Log.Error("[TruckGarageManager] GarageDatabase is missing. Cannot clear garage ownership data."); return; }
        database.BindData(garageData);
        database.ClearGarageOwnershipData();
        garageData = database.GetData();
        RefreshPlaceholder();
        Game.Log.Info("[TruckGarageManager] DEBUG: Cleared owned garage data and truck garage assignments.");
    }

    public void DebugDisownGarageById()
    {
        // An empty id ends here with a warning and never reaches the database.
        if (debugGarageIdToDisown == "") Game.Log.Warn("[TruckGarageManager] DEBUG: Set Debug Garage Id To Disown before running this action.");
        else if (DisownGarage(debugGarageIdToDisown)) Game.Log.Info($"[TruckGarageManager] DEBUG: Disowned garage '{debugGarageIdToDisown}' and cleared its truck slot assignments.");
        else Game.Log.Warn($"[TruckGarageManager] DEBUG: Could not disown garage '{debugGarageIdToDisown}'. It may not be owned or may not exist.");
    }
}
