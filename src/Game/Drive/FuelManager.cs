using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Watches the tank and counts what a job burns. Pumps, prices and warnings are still to come.
[Single(Second.RemovesItself)]
public sealed class FuelManager : Component
{
    const string usedKey = "SavedVehicleFuel";
    const float every = .5f;
    float sessionFuelConsumed, lastFrameFuel, sinceCounted;
    bool sessionTrackingActive;

    public static FuelManager? Instance => GameHost.Single<FuelManager>();

    VehicleController? vehicle { get => field.IfAlive; set; }
    FuelTank? Tank => vehicle?.Tank;

    public void Initialize(VehicleController truck) => vehicle = truck;
    public bool IsInitialized() => vehicle != null;
    public float GetFuel() => Tank?.Amount ?? 0;

    public void SetFuelAmount(float amount, bool resetSessionTracking)
    {
        if (Tank is not { } tank) return;
        tank.Amount = Math.Clamp(amount, 0, tank.Capacity);
        if (resetSessionTracking) lastFrameFuel = tank.Amount;
    }

    public void StartFuelSession() => (sessionFuelConsumed, lastFrameFuel, sessionTrackingActive) = (0, GetFuel(), true);
    public void StopFuelSession() => sessionTrackingActive = false;
    public float GetSessionFuelUsed() => sessionFuelConsumed;
    public float GetJobFuelUsed() => SaveSystem.GetFloat(usedKey) + sessionFuelConsumed;

    public void SaveFuelState(bool saveToDisk)
    {
        SaveSystem.SetFloat(usedKey, GetJobFuelUsed());
        if (saveToDisk) SaveSystem.SaveToDisk();
        (sessionFuelConsumed, lastFrameFuel) = (0, GetFuel());
    }

    protected override void OnUpdate()
    {
        sinceCounted += Clock.Delta;
        if (sinceCounted < every) return;
        sinceCounted = 0;
        if (!sessionTrackingActive || Tank is not { } tank) return;
        sessionFuelConsumed += Math.Max(0, lastFrameFuel - tank.Amount);
        lastFrameFuel = tank.Amount;
    }
}
