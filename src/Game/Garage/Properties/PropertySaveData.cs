namespace Roadmirth.Game.Garage;

/// What the player has found, and what is his. Saved as it stands here: names and order are part of the save.
public sealed class PropertyDiscoverySaveData
{
    public string propertyId = "";
    public bool isDiscovered, isOwned;
}

public sealed class PropertySimulationSaveData
{
    public string propertyId = "";
    public float storedIncome, lastUpdateTime, lastMaintenanceTime;
    public MaintenanceState maintenanceState;
    public int upgradeLevel;
}

public sealed class PropertySaveRoot
{
    public int version;
    /// Unix seconds.
    public long saveTimestamp;
    public List<PropertyDiscoverySaveData> discoveryData = [];
    public List<PropertySimulationSaveData> simulationData = [];
}
