
namespace Roadmirth.Game.Garage;

/// Owns the record of the player's trucks and garages, and knows all garages that there are. Others change the trucks in
/// the record itself, and have it saved here. This part loads and saves it.
[Single(Second.StaysBeside), Order(10)]
public sealed partial class GarageDatabase : Component
{
    public const string SAVE_KEY = "PLAYER_TRUCK_GARAGE";

    PlayerGarageData? garageData;

    public static GarageDatabase? Instance => GameHost.Single<GarageDatabase>();

    public List<GarageDefinitionSO> allGarages { get; init; } = [.. GarageCatalogue.All];
    public string startingOwnedGarageId { get; init; } = GarageCatalogue.StartingGarageId;
    public bool dontDestroyOnLoad { get; init; } = true;

    /// Other garages are owned than before, or the whole record is another.
    public Signal OnGarageOwnershipChanged { get; } = new();

    protected override void OnCreated()
    {
        if (Instance is { } first && first != this)
        {
            first.RegisterGarages(allGarages);
            Thing.Destroy();
            return;
        }
        if (dontDestroyOnLoad) Game.Scenes.Keep(Thing);
        BuildGarageLookup();
        SaveSystem.Replaced.Listen(this, ReloadDataFromSave);
        FirebaseAnalyticsManager.CountPossessions = () => GetData() is var data ? new(data.ownedTrucks.Count, data.ownedGarages.Count, data.activeTruckId, PropertyManager.Instance.GetOwnedProperties().Count) : null;
    }

    protected override void OnStart() => GetData();

    /// The record itself, not a copy. Whoever asks early makes it load.
    public PlayerGarageData GetData()
    {
        if (garageData == null) LoadData();
        return garageData!;
    }

    public void SaveData()
    {
        SaveSystem.SetRecord(SAVE_KEY, GetData());
        SaveSystem.SaveToDisk();
    }

    /// A record that can't be read is kept beside the new one, and the player begins as a new one does.
    public void LoadData()
    {
        bool isKnown = !string.IsNullOrWhiteSpace(SaveSystem.GetString(SAVE_KEY));
        if (isKnown && SaveSystem.GetRecord<PlayerGarageData>(SAVE_KEY) is { } saved)
        {
            garageData = saved;
            EnsureDataDefaults();
            return;
        }
        if (isKnown) Game.Log.Warn("[GarageDatabase] Failed to load garage save data. Starting with empty garage data.");
        garageData = new();
        using var together = SaveSystem.Batch();
        AddStartingGarageIfValid();
        SaveData();
    }

    public void ReloadDataFromSave()
    {
        BuildGarageLookup();
        LoadData();
        OnGarageOwnershipChanged.Send();
    }

    /// Takes over a record that somebody else holds.
    public void BindData(PlayerGarageData? record, IEnumerable<GarageDefinitionSO>? garages = null)
    {
        garageData = record ?? new();
        EnsureDataDefaults();
        if (garages != null) RegisterGarages(garages);
    }

    /// A save written by hand or by a fault may lack anything.
    void EnsureDataDefaults()
    {
        garageData!.activeTruckId ??= "";
        (garageData.ownedTrucks ??= []).RemoveAll(truck => string.IsNullOrEmpty(truck?.truckId));
        (garageData.ownedGarages ??= []).RemoveAll(garage => string.IsNullOrEmpty(garage?.garageId));
        foreach (var truck in garageData.ownedTrucks)
        {
            truck.garageId ??= "";
            truck.upgrades ??= new();
        }
    }

    void AddStartingGarageIfValid()
    {
        if (string.IsNullOrWhiteSpace(startingOwnedGarageId) || IsGarageOwned(startingOwnedGarageId)) return;
        if (GetStartingGarage() == null)
        {
            Game.Log.Warn($"[GarageDatabase] Starting garage '{startingOwnedGarageId}' is not registered. It was not unlocked.");
            return;
        }
        garageData!.ownedGarages.Add(new() { garageId = startingOwnedGarageId });
        Game.Log.Info($"[GarageDatabase] Starting garage unlocked: {startingOwnedGarageId}");
    }

    public void DebugLogGarageSaveData()
    {
        var data = GetData();
        Game.Log.Info($"[GarageDatabase] ActiveTruck={data.activeTruckId} | OwnedTrucks={data.ownedTrucks.Count} | OwnedGarages={data.ownedGarages.Count} | RegisteredGarages={allGarages.Count}");
        foreach (var garage in data.ownedGarages) Game.Log.Info($"[GarageDatabase] OwnedGarage={garage.garageId}");
        foreach (var truck in data.ownedTrucks)
            Game.Log.Info($"[GarageDatabase] OwnedTruck={truck.truckId} | Garage={truck.garageId} | Slot={truck.garageSlotIndex} | Engine={truck.upgrades.engineUpgradeId}");
    }
}
