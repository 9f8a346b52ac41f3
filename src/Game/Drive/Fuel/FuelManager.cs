using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Watches the tank, runs the pump, and counts what a job burns. What is done about an empty tank on the road stands in
/// another file.
[Single(Second.RemovesItself)]
public sealed partial class FuelManager : Component
{
    public const string FuelFillPanelKey = "FuelFillPanel", UsedKey = "SavedVehicleFuel";
    /// Litres from which on the driver is warned: enough for the way to the next pump.
    public const float LowFuel = 45;

    readonly SoundSource sound = new() { Clip = SoundClip.Get("sounds/fuel-pump"), Loops = true, Group = SoundGroup.Vehicle };
    readonly Pump pump = new();
    float sessionFuelConsumed, lastFrameFuel, uiUpdateTimer;
    bool sessionTrackingActive, isWarnedOfDebt;

    public static FuelManager? Instance => GameHost.Single<FuelManager>();

    public float uiUpdateInterval { get; init; } = .5f;
    public FuelPanel Panel { get; } = new();
    /// Dollars a litre at this pump.
    public float fuelCostPerLiters { get; private set; }

    VehicleController? vehicle { get => field.IfAlive; set; }
    FuelTank? Tank => vehicle?.Tank;

    protected override void OnCreated() => Thing.Add(sound);

    public void Initialize(VehicleController truck)
    {
        if (truck != vehicle) EndVisit();
        vehicle = truck;
        truck.Tank?.Consumption = WorldScale.Factor;
    }

    public bool IsInitialized() => vehicle != null;
    public bool IsReady => Tank != null && GameUiManager.Instance != null;
    public float GetFuel() => Tank?.Amount ?? 0;

    public void SetFuelAmount(float amount, bool resetSessionTracking)
    {
        if (Tank is not { } tank) return;
        EndVisit();
        tank.Amount = Math.Clamp(amount, 0, tank.Capacity);
        if (resetSessionTracking) lastFrameFuel = tank.Amount;
        WatchTank(tank);
    }

    [Command("truck.fuel", "Sets the litres in the tank", Example = "50")]
    public void SetDebugFuel(float litres) => SetFuelAmount(litres, resetSessionTracking: true);

    protected override void OnUpdate()
    {
        RunPump();
        WatchEngine();
        uiUpdateTimer += Clock.Delta;
        if (uiUpdateTimer < uiUpdateInterval) return;
        uiUpdateTimer = 0;
        if (Tank is not { } tank) return;
        WatchTank(tank);
        if (!sessionTrackingActive) return;
        sessionFuelConsumed += Math.Max(0, lastFrameFuel - tank.Amount);
        lastFrameFuel = tank.Amount;
    }

    // ---- What a job burns ----

    /// Litres with which nobody has to look for a pump, whatever truck it is and however he gets lost on the way.
    public static float EnoughFor(JobTerms job)
    {
        const float more = 150, detours = 1.3f, empty = 13, perTonne = .45f; // litres; litres a kilometre of road, of the thirstiest truck
        return more + detours * job.totalDistanceKm / WorldScale.Factor * (empty + perTonne * job.cargoWeightTons);
    }

    public void StartFuelSession() => (sessionFuelConsumed, lastFrameFuel, sessionTrackingActive) = (0, GetFuel(), true);
    public void StopFuelSession() => sessionTrackingActive = false;
    public float GetSessionFuelUsed() => sessionFuelConsumed;
    public float GetJobFuelUsed() => SaveSystem.GetFloat(UsedKey) + sessionFuelConsumed;

    /// Whoever leaves from the pump pays before.
    public void SaveFuelState(bool saveToDisk)
    {
        EndVisit();
        SaveSystem.SetFloat(UsedKey, GetJobFuelUsed());
        (sessionFuelConsumed, lastFrameFuel) = (0, GetFuel());
        if (saveToDisk) SaveSystem.SaveToDisk();
    }

    // ---- At the pump ----

    public static bool IsCompanyPaidQuickJob() => JobRuntimeHandler.Instance is { activeJobType: ActiveJobType.QuickJob };

    /// What ran into this tank and isn't paid yet: no save may hold it.
    public float UnpaidLitres(VehicleController truck) => truck == vehicle ? pump.Filled : 0;

    public bool ShowFuelPanel(float fuelPrice)
    {
        if (!IsReady) return false;
        fuelCostPerLiters = fuelPrice;
        Tell();
        CloseFreeFuelPopup(); // he has heard it
        GameUiManager.Instance!.OpenUI(FuelFillPanelKey);
        return true;
    }

    public void HideFuelPanel()
    {
        EndVisit();
        GameUiManager.Instance?.CloseUI(FuelFillPanelKey);
    }

    public void StartFuelFill()
    {
        if (Tank is { } tank) pump.Press(tank.Amount);
    }

    public void StopFuelFill()
    {
        pump.Release();
        sound.Stop();
    }

    void RunPump()
    {
        if (!pump.IsPressed || Tank is not { } tank) return;
        bool runs = pump.Advance(tank.Capacity, Clock.Delta);
        if (runs) tank.Amount = pump.Amount;
        WarnOfDebt();
        if (runs != sound.IsPlaying) { if (runs) sound.Play(); else sound.Stop(); }
        Tell();
    }

    /// While there is time to let go.
    void WarnOfDebt()
    {
        const float reacts = 2; // seconds
        if (isWarnedOfDebt || IsCompanyPaidQuickJob() || PlayerEconomyManager.Instance is not { } wallet
            || wallet.CanAfford(Pump.Bill(pump.Filled + pump.Rate * reacts, fuelCostPerLiters))) return;
        isWarnedOfDebt = true;
        GameUiManager.Instance?.ShowSimpleDialogPopup(F.Credit, isAnswer: true);
    }

    int Bill => IsCompanyPaidQuickJob() ? 0 : Pump.Bill(pump.Filled, fuelCostPerLiters);

    void Tell()
    {
        GameUiManager.Instance?.OpenBill = Bill;
        if (Tank is { } tank) Panel.Tell(pump.IsPressed ? pump.Amount : tank.Amount, tank.Capacity, pump.Filled, fuelCostPerLiters);
    }

    /// Paid first, then taken: a save in between holds neither the litres nor the bill.
    void EndVisit()
    {
        StopFuelFill();
        if (!pump.IsStarted) return;
        int cost = Bill;
        pump.End();
        Tell(); // before the money goes: screens that show both would take it off twice
        isWarnedOfDebt = false;
        if (IsCompanyPaidQuickJob()) GameUiManager.Instance?.ShowSimpleDialogPopup("Fuel expense will be covered by the company.", 3, isAnswer: true);
        else if (cost > 0) PlayerEconomyManager.Instance?.SpendMoney(cost, notify: true);
    }
}
