namespace Roadmirth.Game.Garage;

public enum MaintenanceState { Excellent, Good, Poor, Critical, Closed }

/// A property that the player owns: what it earns, how it decays, what it keeps until he collects. Times are seconds of the
/// simulation's clock, which runs on while nobody plays.
public abstract class PropertyBase
{
    public const int STORAGE_CAP_HOURS = 24;
    const float hour = 3600;
    /// Hours since the last repair from which it is no longer excellent, good, poor, critical.
    static readonly float[] ages = [6, 12, 24, 36];

    public string propertyId = "";
    /// Dollars that wait to be collected.
    public float storedIncome;
    public float lastUpdateTime, lastMaintenanceTime;
    public MaintenanceState maintenanceState;
    public int upgradeLevel;

    public static PropertyBase New(PropertyType type, string id) => type == PropertyType.Warehouse ? new WarehouseProperty { propertyId = id } : new FuelStationProperty { propertyId = id };

    public virtual void Initialize(float currentTime)
    {
        lastUpdateTime = lastMaintenanceTime = currentTime;
        (storedIncome, maintenanceState, upgradeLevel) = (0, MaintenanceState.Excellent, 0);
    }

    /// Of its income, in this state.
    public virtual float GetMaintenanceIncomeMultiplier(MaintenanceState state) => state switch
    {
        MaintenanceState.Good => .9f, MaintenanceState.Poor => .7f, MaintenanceState.Critical => .4f, MaintenanceState.Closed => 0, _ => 1,
    };

    /// Before its state counts.
    public abstract float CalculateHourlyIncome();
    public virtual float GetHourlyIncome() => CalculateHourlyIncome() * GetMaintenanceIncomeMultiplier(maintenanceState);
    public virtual int GetMaintenanceCost() => 0;

    protected float DailyIncome(int otherwise) =>
        PropertyDatabase.Instance.Get(propertyId) is { } definition ? (definition.expectedIncomeMin + definition.expectedIncomeMax) / 2f : otherwise;

    // ---- Time passes ----

    /// One step, all of it paid at the state reached at its end. Nothing changes while the clock is behind. What lies days ahead of
    /// one that can be right was put there by a wrong one, and counts as now.
    public void Tick(float currentTime)
    {
        if (currentTime > 0) (lastUpdateTime, lastMaintenanceTime) = (Credible(lastUpdateTime), Credible(lastMaintenanceTime));
        float hours = (currentTime - lastUpdateTime) / hour;
        if (hours <= 0) return;
        UpdateMaintenanceState(currentTime);
        GenerateIncome(hours);
        lastUpdateTime = currentTime;

        float Credible(float time) => time - currentTime > 48 * hour ? currentTime : time;
    }

    public void UpdateMaintenanceState(float currentTime)
    {
        float age = (currentTime - lastMaintenanceTime) / hour;
        maintenanceState = (MaintenanceState)ages.Count(limit => age >= limit);
    }

    /// It never keeps more than a whole day brings.
    public void GenerateIncome(float deltaHours)
    {
        if (maintenanceState != MaintenanceState.Closed) storedIncome = Math.Min(storedIncome + GetHourlyIncome() * deltaHours, CalculateHourlyIncome() * STORAGE_CAP_HOURS);
    }

    // ---- What the owner does ----

    /// Whoever sends for it pays a tenth.
    public float CollectIncome(bool remote)
    {
        const float sent = .9f;
        if (storedIncome <= 0) return 0;
        float all = storedIncome;
        storedIncome = 0;
        return remote ? all * sent : all;
    }

    public void ApplyMaintenance(float currentTime) => (lastMaintenanceTime, maintenanceState) = (currentTime, MaintenanceState.Excellent);

    // ---- Saving ----

    public PropertySimulationSaveData GetSimulationSaveData() => new()
    {
        propertyId = propertyId, storedIncome = storedIncome, lastUpdateTime = lastUpdateTime, lastMaintenanceTime = lastMaintenanceTime,
        maintenanceState = maintenanceState, upgradeLevel = upgradeLevel,
    };

    public void LoadSimulationSaveData(PropertySimulationSaveData data) =>
        (storedIncome, lastUpdateTime, lastMaintenanceTime, maintenanceState, upgradeLevel) = (data.storedIncome, data.lastUpdateTime, data.lastMaintenanceTime, data.maintenanceState, data.upgradeLevel);
}

/// Its traffic and its level change nothing yet in play: both stay as they were bought.
public sealed class FuelStationProperty : PropertyBase
{
    const int BASE_INCOME = 6000, repair = 1500, highest = 3;
    float trafficMultiplier = 1;

    public override float GetMaintenanceIncomeMultiplier(MaintenanceState state) => state switch
    {
        MaintenanceState.Good => .8f, MaintenanceState.Poor => .5f, MaintenanceState.Critical => .25f, MaintenanceState.Closed => 0, _ => 1,
    };

    public void SetTrafficMultiplier(float value) => trafficMultiplier = Math.Clamp(value, .8f, 1.5f);
    public float GetTrafficMultiplier() => Math.Clamp(trafficMultiplier, .75f, 1.25f);
    public float GetUpgradeMultiplier() => upgradeLevel switch { 1 => 1.15f, 2 => 1.3f, 3 => 1.45f, _ => 1 };
    public void Upgrade() => upgradeLevel = Math.Min(upgradeLevel + 1, Math.Max(upgradeLevel, highest));

    public override float CalculateHourlyIncome() => DailyIncome(BASE_INCOME) / 24 * GetTrafficMultiplier() * GetUpgradeMultiplier();
    public override int GetMaintenanceCost() => repair * Math.Max(upgradeLevel, 1);
}

/// Nobody supplies it yet: its efficiency stays whole.
public sealed class WarehouseProperty : PropertyBase
{
    const int BASE_INCOME = 8000, repair = 2500;
    float efficiency = 1;

    public float GetUpgradeMultiplier() => upgradeLevel switch { 1 => 1.1f, 2 => 1.2f, 3 => 1.35f, _ => 1 };
    public float GetEfficiencyMultiplier() => Math.Clamp(efficiency, .75f, 1.25f);
    public void OnSupplyDelivered() => efficiency = Math.Min(efficiency + .1f, 1);
    public void OnSupplyMissed() => efficiency *= .8f;

    public override float CalculateHourlyIncome() => DailyIncome(BASE_INCOME) / 24 * GetUpgradeMultiplier() * GetEfficiencyMultiplier();
    public override int GetMaintenanceCost() => repair;
}
