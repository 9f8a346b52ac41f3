/*
 * Keeps the list of owned properties, advances them to a given time, and turns them into a save
 * record and back. Times passed to the properties are seconds from one fixed epoch, so ticks,
 * repairs and registrations must share that scale. Loading first restores who owns what, then
 * rebuilds the list from the simulation records, then ticks it, and at last registers owned
 * properties that had no record. Collecting and repairing change money and property together and
 * save afterwards.
 */
namespace Roadmirth.Game.Garage;

/// The player's properties. They earn money by the real clock, also while nobody plays.
public sealed class PropertyManager
{
    public const string SAVEKEY = "PROPERTY_SAVE";
    public const int SAVE_VERSION = 1;
    public const long SIMULATION_EPOCH_UNIX_SECONDS = 1767225600; // 2026 began
    /// <summary>
    /// Seconds, two days: the furthest that the first tick after loading goes beyond the moment of
    /// saving.
    /// </summary>
    const long longestGap = 172_800;

    readonly List<PropertyBase> ownedProperties = [];
    /// Of another edition of the game: they stay in the save.
    readonly PropertySaveRoot unknown = new();

    public static PropertyManager Instance => GameHost.State<PropertyManager>();

    static long Now => GameHost.Current.Clock.Unix;
    static PropertyDiscoveryManager Known => PropertyDiscoveryManager.Instance;

    /// Seconds since 2026 began.
    public static float GetRealSimulationTime() => UnixToSimulationTime(Now);
    /// <summary>
    /// Subtracts as long and only then becomes a float: 1767229200 gives 3600.
    /// </summary>
    public static float UnixToSimulationTime(long unixTime) => unixTime - SIMULATION_EPOCH_UNIX_SECONDS;

    public IReadOnlyList<PropertyBase> GetOwnedProperties() => ownedProperties;
    /// <summary>
    /// Null when no owned property has this id, which GetNext and the list panel read as not owned.
    /// </summary>
    public PropertyBase? Find(string? propertyId) => ownedProperties.Find(one => one.propertyId == propertyId);

    /// The cheapest that isn't his, among those that his level allows and that cost more than so much.
    public PropertyDefinition? GetNext(int above = 0) => PropertyDatabase.Instance.GetAll()
        .Where(one => Find(one.propertyId) == null && one.purchaseCost > above && one.requiredLevel <= (PlayerLevelManager.Instance?.GetPlayerLevel() ?? 1)).MinBy(static one => one.purchaseCost);

    /// <summary>
    /// Adds without looking for the same id; the loader asks Find before it calls.
    /// </summary>
    public void RegisterProperty(PropertyBase property, float currentTime)
    {
        property.Initialize(currentTime);
        ownedProperties.Add(property);
    }

    public void UpdateAll(float currentTime) { foreach (var property in ownedProperties) property.Tick(currentTime); }

    // ---- Saving ----

    public void SaveProperties()
    {
        SaveSystem.SetRecord(SAVEKEY, new PropertySaveRoot
        {
            version = SAVE_VERSION, saveTimestamp = Now,
            discoveryData = [.. Known.GetSaveData(), .. unknown.discoveryData],
            simulationData = [.. ownedProperties.Select(static one => one.GetSimulationSaveData()), .. unknown.simulationData],
        }, indent: true);
        SaveSystem.SaveToDisk();
    }

    /// Also after the save was replaced: whatever isn't in it is no longer his.
    public void LoadProperties()
    {
        Known.ResetAllPropertyStates();
        ownedProperties.Clear();
        (unknown.discoveryData, unknown.simulationData) = ([], []);
        if (SaveSystem.GetRecord<PropertySaveRoot>(SAVEKEY) is not { } saved) return;
        // A record without an id can't be matched to anything, so it goes before either loader
        // sees it, as do null entries.
        saved.discoveryData.RemoveAll(static record => string.IsNullOrEmpty(record?.propertyId));
        saved.simulationData.RemoveAll(static record => string.IsNullOrEmpty(record?.propertyId));
        // Must come before the simulation records, because LoadSaveData asks IsPropertyOwned for
        // those that have a definition.
        unknown.discoveryData = Known.LoadSaveData(saved.discoveryData);
        // A stamp of zero or less counts as saved just now, which makes the gap below zero seconds
        // long.
        long at = saved.saveTimestamp >= 1 ? saved.saveTimestamp : Now;
        if (saved.version < 1) MigrateLegacySimulationTimes(saved.simulationData, at);
        // Saved 259,200 s ago, the properties are ticked to the save's time plus 172,800. A clock
        // that was set back gives a negative gap, which counts as 0.
        LoadSaveData(saved.simulationData, UnixToSimulationTime(at) + Math.Clamp(Now - at, 0, longestGap));
    }

    /// One without figures begins anew.
    void LoadSaveData(List<PropertySimulationSaveData> records, float simulatedCurrentTime)
    {
        foreach (var record in records)
        {
            // A record without a definition is kept for the next save. One that isn't owned, or
            // whose id came before, is dropped, so the first of two duplicates wins.
            if (PropertyDatabase.Instance.Get(record.propertyId) is not { } definition) unknown.simulationData.Add(record);
            else if (Known.IsPropertyOwned(record.propertyId) && Find(record.propertyId) == null)
            {
                var property = PropertyBase.New(definition.propertyType, record.propertyId);
                property.LoadSimulationSaveData(record);
                ownedProperties.Add(property);
            }
        }
        // Only the restored ones catch up here; those registered below start at the present and
        // have no gap behind them.
        UpdateAll(simulatedCurrentTime);
        foreach (var definition in PropertyDatabase.Instance.GetAll())
            if (Known.IsPropertyOwned(definition.propertyId) && Find(definition.propertyId) == null) RegisterProperty(PropertyBase.New(definition.propertyType, definition.propertyId), GetRealSimulationTime());
    }

    /// The first edition measured from when the game was started: only the state tells how old a repair is.
    static void MigrateLegacySimulationTimes(List<PropertySimulationSaveData> records, long savedTimestamp)
    {
        foreach (var record in records)
        {
            // Both times are rebuilt from the save's stamp: a property in state Poor was last
            // updated at that moment and last maintained 43,200 s earlier.
            record.lastUpdateTime = UnixToSimulationTime(savedTimestamp);
            record.lastMaintenanceTime = record.lastUpdateTime - GetApproximateMaintenanceAgeSeconds(record.maintenanceState);
        }
    }

    public static float GetApproximateMaintenanceAgeSeconds(MaintenanceState state) => state switch
    {
        MaintenanceState.Good => 21_600, MaintenanceState.Poor => 43_200, MaintenanceState.Critical => 86_400, MaintenanceState.Closed => 129_600, _ => 0,
    };

    // ---- What the owner does. Money and property reach the disk in one write ----

    /// Whole dollars, halves to the even one.
    public int Collect(PropertyBase property)
    {
        // Held until the method returns, so it spans both the money and the save.
        using var together = SaveSystem.Batch();
        int amount = (int)MathF.Round(property.CollectIncome(remote: false));
        PlayerEconomyManager.Instance?.AddMoney(amount, notify: false, playSound: true);
        SaveProperties();
        FirebaseAnalyticsManager.LogEvent("property_income_collected", new Dictionary<string, object?>
        {
            ["property_id"] = property.propertyId == "" ? "unknown" : property.propertyId, ["property_type"] = PropertyDatabase.Instance.Get(property.propertyId)?.propertyType.ToString() ?? "unknown",
        });
        return amount;
    }

    /// <summary>
    /// False without touching the wallet when the cost is zero or less, and also false when there
    /// is no economy manager.
    /// </summary>
    public bool Repair(PropertyBase property) => property.GetMaintenanceCost() is > 0 and var cost && PlayerEconomyManager.Instance?.Buy(cost, () =>
    {
        property.ApplyMaintenance(GetRealSimulationTime());
        SaveProperties();
    }, notify: false) == true;
}
