using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Owns the trucks in the garage menu: which one is driven, who may buy one, where it is parked. It works on the record that
/// GarageDatabase holds. This part knows the active truck.
[Single(Second.RemovesItsObject)]
public sealed partial class TruckGarageManager : Component
{
    readonly Dictionary<string, TruckData> truckLookup = [];
    PlayerGarageData garageData = new();
    bool isInGarageMode;

    public static TruckGarageManager? Instance => GameHost.Single<TruckGarageManager>();
    static GarageDatabase? Database => GarageDatabase.Instance;

    /// In the dealer's order.
    public IReadOnlyList<TruckData> allTrucks { get; init; } = TruckCatalogue.All;
    public IReadOnlyList<EngineUpgradeData> engineUpgrades { get; init; } = [];
    public IReadOnlyList<GarageDefinitionSO> allGarages { get; init; } = GarageCatalogue.All;

    public TruckGarageUIHandler? truckGarageUIHandler { get => field.IfAlive; init; }
    public TruckPreviewManager? previewManager { get => field.IfAlive; init; }
    public CustomizationManager? customizationManager { get => field.IfAlive; init; }
    /// Stands where no truck is to be shown.
    public Thing? noTruckPlaceholder { get => field.IfAlive; init; }
    public Thing? noTruckUI { get => field.IfAlive; init; }
    /// Metres above a slot at which a truck is put down.
    public float garageSpawnYOffset { get; init; } = ParkedTrucks.SpawnHeight;

    public TruckData? ActiveTruck { get; private set; }
    /// The one in the hall.
    public TruckData? ShownTruck => GetTruckById(garageData.ShownTruckId);
    public string? ActiveTruckId => ActiveTruck?.truckId;
    /// Null when the player has none any more.
    public Signal<TruckData?> OnActiveTruckChanged { get; } = new();

    protected override void OnCreated()
    {
        foreach (var truck in allTrucks)
            if (truck is { truckId.Length: > 0 } && !truckLookup.TryAdd(truck.truckId, truck)) Game.Log.Warn($"Duplicate truckId found: {truck.truckId}");
        LoadGarageData();
        TakeFirstTruck();
        ResolveActiveTruck();
        JobRuntimeHandler.Instance?.OnJobAbandoned.Listen(this, _ => { if (TakeFirstTruck()) Activate(garageData.activeTruckId); });
        SaveSystem.Replaced.Listen(this, ReloadGarageDataFromSave); // the database listens too, and was there first
    }

    // ---- The record ----

    void LoadGarageData()
    {
        if (Database is not { } database)
        {
            Game.Log.Error("[TruckGarageManager] GarageDatabase is missing. Truck garage data cannot be loaded correctly.");
            garageData = new();
            return;
        }
        database.RegisterGarages(allGarages);
        garageData = database.GetData();
    }

    public void SaveGarageData()
    {
        if (Database is not { } database) { Game.Log.Error("[TruckGarageManager] GarageDatabase is missing. Truck garage data was not saved."); return; }
        database.BindData(garageData, allGarages);
        database.SaveData();
    }

    public void ReloadGarageDataFromSave()
    {
        LoadGarageData();
        ResolveActiveTruck();
        OnActiveTruckChanged.Send(ActiveTruck);
    }

    // ---- The truck that is driven ----

    /// Who bought his first truck while he drove a lent one has it once that job is over.
    bool TakeFirstTruck()
    {
        if (garageData.activeTruckId != "" || HasActiveQuickJob() || garageData.ownedTrucks.FirstOrDefault(truck => truckLookup.ContainsKey(truck.truckId)) is not { } first) return false;
        garageData.activeTruckId = first.truckId;
        return true;
    }

    /// Everybody who shows or drives it learns which one it is. An unknown one is forgotten with the next save.
    void ResolveActiveTruck()
    {
        ActiveTruck = GetTruckById(garageData.activeTruckId);
        if (ActiveTruck == null) garageData.activeTruckId = "";
        if (ShownTruck is { } shown) previewManager?.PreviewTruck(shown.truckId);
        if (ActiveTruck != null)
        {
            customizationManager?.SetTargetTruck(ActiveTruck);
            GameSessionManager.Instance?.SetActiveTruck(ActiveTruck);
        }
        RefreshPlaceholder();
    }

    public bool SetActiveTruck(string truckId)
    {
        if (string.IsNullOrEmpty(truckId) || !IsOwned(truckId)) return false;
        Activate(truckId);
        return true;
    }

    void Activate(string truckId)
    {
        garageData.activeTruckId = truckId;
        ResolveActiveTruck();
        SaveGarageData();
        OnActiveTruckChanged.Send(ActiveTruck);
    }

    void RefreshPlaceholder()
    {
        bool isShown = !isInGarageMode && ShownTruck == null;
        if (noTruckPlaceholder is not { } placeholder) return;
        placeholder.Active = isShown;
        noTruckUI?.Active = isShown;
    }

    // ---- Questions ----

    public IReadOnlyList<TruckData> GetAllTrucks() => allTrucks;
    public TruckData? GetTruckById(string? truckId) => string.IsNullOrEmpty(truckId) ? null : truckLookup.GetValueOrDefault(truckId);
    public OwnedTruckData? GetOwnedTruck(string? truckId) => garageData.Truck(truckId);
    public bool IsOwned(string? truckId) => GetOwnedTruck(truckId) != null;
    public bool HasAnyTruck() => garageData.ownedTrucks.Count > 0;
    public bool IsActive(string truckId) => garageData.activeTruckId == truckId;
    public EngineUpgradeData? GetEngineUpgrade(string? id) => string.IsNullOrEmpty(id) ? null : engineUpgrades.FirstOrDefault(engine => engine.upgradeId == id);
    public bool HasActiveQuickJob() => JobRuntimeHandler.Instance is { HasActiveQuickJob: true };

    public bool HasOwnedGarage() => Database?.HasOwnedGarage() ?? false;
    public bool HasAnyGarageSpace() => Database?.HasAnyGarageSpace() ?? false;
    public bool IsGarageOwned(string garageId) => Database?.IsGarageOwned(garageId) ?? false;
    public GarageDefinitionSO? GetGarageById(string garageId) => Database?.GetGarageById(garageId);
    public List<GarageDefinitionSO> GetOwnedGarages() => Database?.GetOwnedGarages() ?? [];
    public IReadOnlyList<GarageDefinitionSO> GetAllGarages() => Database?.GetAllGarages() ?? [];
    public int GetUsedSlotCount(string garageId) => Database?.GetUsedSlotCount(garageId) ?? 0;

    public bool TryGetFirstFreeSlot(string? garageId, out int slotIndex)
    {
        slotIndex = -1;
        return Database?.TryGetFirstFreeSlot(garageId, out slotIndex) ?? false;
    }

    // ---- The dealer's screen ----

    public void EnterGarageMode()
    {
        isInGarageMode = true;
        if (customizationManager is { CurrentViewMode: GarageViewMode.Interior } seat) seat.SetViewMode(GarageViewMode.Exterior); // a truck is chosen from outside
        GarageManager.Instance?.RestoreDefaultCameraDistance();
        RefreshPlaceholder();
        if (ActiveTruck != null) { truckGarageUIHandler?.Init(); return; }
        Game.Log.Info("No active truck");
        truckGarageUIHandler?.PreviewFirstTruckIfNoneSelected();
    }

    public void ExitGarageMode()
    {
        isInGarageMode = false;
        previewManager?.OnExitGarage(ActiveTruckId);
        ResolveActiveTruck();
    }
}
