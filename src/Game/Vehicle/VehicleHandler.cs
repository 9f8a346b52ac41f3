using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The door to the truck that is driven: whoever else wants something of it asks here. This part takes a truck and answers
/// what its driver may press.
public sealed partial class VehicleHandler : Component
{
    public const string releaseHandbrakeAlertKey = "ReleaseHandbrakeAlert";
    const float releaseHandbrakeAlertAutoCloseTime = 3, releaseHandbrakeAlertCooldown = 3.5f, handbrakeAlertThreshold = .1f, leavesBelow = 2;

    // ---- The scene's services ----

    public required FuelManager fuelManager { get; init; }
    public required VehicleRecoveryManager recoveryManager { get; init; }
    public required VehicleDamageManager damageManager { get; init; }
    public required SaveManager saveManager { get; init; }
    public required SettingsManager settingsManager { get; init; }
    public required Dashboard dashGUIController { get; init; }
    /// The player's hands on the wheel, and his feet when he walks.
    public required Driver vehicleInputProvider { get; init; }
    public Thing? firstPersonController { get => field.IfAlive; init; }

    // ---- The truck ----

    /// The truck's own id, or that of its loan.
    public string vehicleID { get; set; } = "";
    public Thing? vehicle { get => field.IfAlive; private set; }
    public VehicleController? vc { get => field.IfAlive; private set; }
    public VehicleInitialzer? vInit { get => field.IfAlive; private set; }
    public VehicleInteractor? vi { get => field.IfAlive; private set; }
    public VehicleUtils? vu { get => field.IfAlive; private set; }
    public VehicleEffects? ve { get => field.IfAlive; private set; }
    public VehicleGroundDetection? vgd { get => field.IfAlive; private set; }
    public VehicleCustomizer? vehicleCustomizer { get => field.IfAlive; private set; }
    public BeaconFlasher? Beacon { get => field.IfAlive; private set; }
    public VehicleEngine? vehicleEngine { get => field.IfAlive; private set; }
    public bool IsOnFoot { get; private set; }
    /// How often somebody gave gas against the parking brake: its lamp blinks each time.
    public int HandbrakeAsked { get; private set; }
    /// A truck was taken.
    public Signal<VehicleController> Bound { get; } = new();

    /// Without a truck it takes the present one again.
    public void Initialize(Thing? truck)
    {
        vehicle = truck ?? vehicle;
        if (vehicle is not { } taken) { Game.Log.Error("No vehicle is assigned in VehicleHandler "); return; }
        if (taken.Get<VehicleController>() is not { } controller) { Game.Log.Error($"[VehicleHandler] {taken.Name} has no physics controller."); return; }
        vc = controller;
        (vi, vInit, vu, ve, vgd) = (taken.Get<VehicleInteractor>(), taken.Get<VehicleInitialzer>(), taken.Get<VehicleUtils>(), taken.Get<VehicleEffects>(), taken.Get<VehicleGroundDetection>());
        (vehicleCustomizer, vehicleEngine, Beacon) = (taken.Get<VehicleCustomizer>(), taken.Get<VehicleEngine>(), taken.Get<BeaconFlasher>());
        vInit?.vehicleHandler = this;
        fuelManager.Initialize(controller);
        recoveryManager.Initialize(controller);
        damageManager.Initialize(controller);
        dashGUIController.Initialise(controller);
        vehicleInputProvider.Vehicle = controller;
        saveManager.vehicleState = taken.Get<VehicleState>();
        settingsManager.LoadGameSettings(vu, ve);
        ApplyPendingWeatherState();
        Bound.Send(controller);
    }

    // ---- Questions ----

    public bool IsEngineRunning() => vc?.Powertrain?.Engine.IsRunning == true;
    public bool IsHandbrakeApplied() => vc?.Brakes.Handbrake > handbrakeAlertThreshold;
    /// Metres per second.
    public float GetVehicleSpeed() => vc?.Speed ?? 0;
    /// He drives towards a place, and a long rig can still stop there.
    public bool ComesTo(Vector3 place)
    {
        const float drives = 5, near = 60, before = .6f; // m/s, metres, cosine
        return !IsOnFoot && vehicle is { } truck && GetVehicleSpeed() > drives && place - truck.WorldPosition is var way && way.Length() > near && Vector3.Dot(Vector3.Normalize(way), truck.Forward) > before;
    }
    public Thing? GetVehicleHitchPoint() => vu?.trailerHitchPoint;

    // ---- What the driver presses ----

    public void CheckThrottleBlockedByHandbrake() => TryShowReleaseHandbrakeAlert();

    /// Who gives gas with the brake on hears about it.
    public bool TryShowReleaseHandbrakeAlert()
    {
        if (!IsEngineRunning() || !IsHandbrakeApplied()) return false;
        HandbrakeAsked++;
        return GameUiManager.Instance?.ShowAlert(releaseHandbrakeAlertKey, releaseHandbrakeAlertAutoCloseTime, releaseHandbrakeAlertCooldown) == true;
    }

    public void ToggleABS() => vc?.AntiLock.IsEnabled ^= true;

    public void DeattachTrailer()
    {
        if (vc is not { } truck) return;
        Game.Log.Info("Vehicle: Deattaching Trailer call");
        truck.Hitch?.Detach();
    }

    public void ToggleWiper() => ToggleWiperAndGetState();
    public int ToggleWiperAndGetState() => vu?.ToggleWiperState() ?? Miss("VehicleUtils found!! for wiper", 0);
    public void ToggleMirror() => ToggleMirrorAndGetState();
    public int ToggleMirrorAndGetState() => ve?.ToggleMirrorsAndGetState() ?? Miss("VehicleEffects found!! for mirrors", 2);

    int Miss(string what, int otherwise)
    {
        Game.Log.Info($"no {what}");
        return otherwise;
    }

    public bool ToggleJakeBrake()
    {
        if (vehicleEngine is not { } engine) { Game.Log.Warn("No VehicleEngine found!! for Jake Brake"); return false; }
        if (engine.isJakeBrake) return engine.SetJakeBrake();
        GameUiManager.Instance?.ShowSimpleDialogPopup("Engine brake is not installed on this truck", 3, isAnswer: true);
        return false;
    }

    public bool IsJakeBrakeActive() => vehicleEngine?.IsJakeBrakeActive() == true;

    public void CycleDrivingCamera()
    {
        if (ve is { } effects) effects.CycleDrivingCamera();
        else Game.Log.Info("no VehicleEffects found!! for camera cycling");
    }

    public void OnWindowUp() => Windows(static cab => cab.SideWindowToggle(isUp: true));
    public void OnWindowDown() => Windows(static cab => cab.SideWindowToggle(isUp: false));
    public void OnWindowStop() => Windows(static cab => cab.StopWindow());

    void Windows(Action<VehicleUtils> move)
    {
        if (vu is { } utils) move(utils);
        else Game.Log.Error("no VehicleUtils found!! for windows");
    }

    public void SetVehicleCamerasActive(bool active)
    {
        if (vu is { } utils) utils.SetVehicleCamerasActive(active);
        else Game.Log.Warn("[VehicleHandler] Cannot toggle vehicle cameras because VehicleUtils is missing.");
    }

    // ---- On foot ----

    /// Out of the cab, if the truck stands, or back into it. Nobody leaves a truck that would roll away.
    public void SpawnFppPlayer()
    {
        if (firstPersonController is not { } walker || vu is not { } utils || !IsOnFoot && GetVehicleSpeed() > leavesBelow) return;
        IsOnFoot = !IsOnFoot;
        GameUiManager.Instance?.ToggleFppControllerCanvas(IsOnFoot);
        GameUiManager.Instance?.ToggleControllerCanvas(!IsOnFoot);
        if (IsOnFoot) walker.Get<Walker>()?.GetOut(vehicle!, utils.GetFppSpawnPos(), Companions.CompanionPetHud.IsWaitedForOnTheRight(vehicle!));
        if (IsOnFoot) vc?.Brakes.Handbrake = 1;
        if (IsOnFoot) utils.SpawnFppController(true);
        walker.Active = IsOnFoot;
        if (!IsOnFoot) utils.SpawnFppController(false);
        vehicleInputProvider.Thing.Active = !IsOnFoot;
    }
}
