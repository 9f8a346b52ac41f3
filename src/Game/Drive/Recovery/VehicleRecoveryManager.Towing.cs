using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The way back: where to, for how much, and what happens behind the black screen.
public sealed partial class VehicleRecoveryManager
{
    public const string RecoveryPanelUIKey = "RecoveryPanel";
    const string panelReason = "RecoveryPanel", recoverBlockedMessage = "Stop the truck to use Recover.";
    const float recoverBlockedMessageTime = 2.5f, fadeTime = .5f, skippedHours = .5f;
    /// Metres: his rig's length, and the way that a car takes to stop behind it.
    const float comesNear = 50;
    /// Seconds: who falls again so soon after he was towed wasn't helped by that place.
    const double soon = 15;

    readonly Group<ServiceGarage> AllGarages = new();
    (Vector3 Position, Quaternion Rotation)? lastOnRoad;
    double lastFallRecoveryTime = -100;
    bool isForced;

    /// Somebody carries him elsewhere.
    public bool IsRecovering { get; private set; }
    /// From his seat, without being asked. Nobody pays for being set down where he stands.
    public bool MayTow
    {
        get
        {
            const float there = 4, along = .9f; // metres, cosine
            return truck is { } vehicle && !IsRecovering && !Panel.IsOpen && VehicleManager.Instance is { ActiveVehicle.IsOnFoot: false }
                && (PlaceOnRoad(vehicle) is not var (place, turn) || Vector3.Distance(place, vehicle.Thing.WorldPosition) > there || Vector3.Dot(Vector3.Transform(Vector3.UnitZ, turn), vehicle.Thing.Forward) < along);
        }
    }

    public float maxSpeedForRecovery { get; init; } = 1.5f;
    public bool fallRecoveryIsFree { get; init; } = true;
    public RecoveryPanel Panel { get; }
    /// Fixed when the panel opens.
    public int currentRecoveryCost { get; private set; }

    public VehicleRecoveryManager()
    {
        Panel = new(RecoverVehicle);
        Alert = new("warning", D.HelpAsks, D.HelpWhy, AlertPriority.Critical, new Button(D.Help, () => ShowHideRecoveryToGaragePanel(isForced: false))) { NamesPrice = true };
    }

    // ---- Workshops ----

    public void RegisterGarage(ServiceGarage garage) => AllGarages.Add(garage);
    /// Its whole region would be kept with it.
    public void Forget(ServiceGarage garage) => AllGarages.Remove(garage);

    public ServiceGarage? GetNearestGarage(Vector3 position) => Nearest(position, isFlat: false);
    public ServiceGarage? GetNearestActiveGarageHorizontal(Vector3 position) => Nearest(position, isFlat: true);

    ServiceGarage? Nearest(Vector3 position, bool isFlat) => AllGarages
        .Where(garage => garage.TruckSpawn != null && (!isFlat || garage.Thing.ActiveInScene)).MinBy(garage => Distance(garage, position, isFlat));

    static float Distance(ServiceGarage garage, Vector3 position, bool isFlat)
    {
        var way = garage.TruckSpawn!.WorldPosition - position;
        return (isFlat ? way with { Y = 0 } : way).Length();
    }

    ServiceGarage? NearestToTruck => truck is { } vehicle ? Nearest(vehicle.Body.Position, IsFallenOutOfWorld) : null;
    /// Where he is towed.
    ServiceGarage? Goal => offered is { Goal: { Gone: false } goal } ? goal : NearestToTruck;
    bool GoesToRoad => roadService != null && Goal == roadService;

    public float GetDistanceToNearestGarage() => NearestToTruck is { } garage ? Distance(garage, truck!.Body.Position, IsFallenOutOfWorld) : 0;

    public int GetRecoveryCost() => WorldPriceManager.Instance?.GetRecoveryCost(GetDistanceToNearestGarage() / 1000, null) ?? 0;

    /// What he reads is what he gets and pays, wherever he has slid meanwhile.
    (int Cost, ServiceGarage? Goal)? offered;

    void Offer(VehicleController vehicle)
    {
        if (offered != null) return;
        CallRoadService(vehicle);
        offered = (GetRecoveryCost(), NearestToTruck);
    }

    int CostNow() => IsFallenOutOfWorld && fallRecoveryIsFree ? 0 : offered?.Cost ?? GetRecoveryCost();

    // ---- The panel ----

    public bool IsVehicleMoving() => truck is not { } vehicle || vehicle.Body.Velocity.Length() > maxSpeedForRecovery;

    /// A wreck may still roll.
    public void ShowHideRecoveryToGaragePanel(bool isForced)
    {
        if (IsRecovering || WorldStreamManager.Instance is { IsCrossing: true } || !isForced && MustStop()) return;
        this.isForced = isForced;
        if (truck is { } vehicle) Offer(vehicle);
        currentRecoveryCost = CostNow();
        Panel.Fill(currentRecoveryCost, isForced, GoesToRoad, Trailers(FetchesTrailer).Count > 0);
        Ui?.OpenModalUI(RecoveryPanelUIKey, panelReason);
    }

    /// Whoever slides down a slope on his side can't.
    bool MustStop()
    {
        if (!IsVehicleMoving() || IsFallenOutOfWorld || truck is { Flip.IsFlipped: true }) return false;
        Game.Log.Info("Cannot recover while vehicle is moving");
        Ui?.ShowSimpleDialogPopup(recoverBlockedMessage, recoverBlockedMessageTime, isAnswer: true);
        return true;
    }

    public void RecoverVehicle()
    {
        if (truck is not { } vehicle) { Game.Log.Error("No vehcile found in RecoveryManager"); return; }
        if (IsRecovering || !isForced && MustStop()) return;
        if ((IsFallenOutOfWorld ? AfterFall(vehicle) : PoseOf(Goal) ?? lastOnRoad) is not var (position, rotation))
        {
            Game.Log.Error(IsFallenOutOfWorld ? "The truck fell out of the world, but there is no service garage and no earlier place on ground to recover it to" : "No ServiceGarage found in scene");
            return;
        }
        GameUiManager.Pay(currentRecoveryCost, () =>
        {
            Ui?.CloseModalUI(RecoveryPanelUIKey, panelReason);
            Recover(position, rotation);
        });
    }

    // ---- Where to ----

    static (Vector3, Quaternion)? PoseOf(ServiceGarage? garage) => garage?.TruckSpawn is { } point ? (point.WorldPosition, point.WorldRotation) : null;

    (Vector3, Quaternion)? AfterFall(VehicleController vehicle)
    {
        var garage = PoseOf(GetNearestActiveGarageHorizontal(vehicle.Body.Position));
        bool isAgain = Clock.RealNow - lastFallRecoveryTime < soon;
        lastFallRecoveryTime = Clock.RealNow;
        if (garage != null && !isAgain) return garage;
        return lastOnRoad ?? (VoidGuard.TryGetLastGoodTruckPose(out var position, out var rotation) ? (position, rotation) : garage);
    }

    /// Somebody may have left a trailer there.
    Vector3 FreePlace(Vector3 position, Quaternion rotation, bool bringsTrailer)
    {
        const float truckOnly = 8;
        var trailers = Trailers(bringsTrailer);
        List<Body> own = [.. trailers.Select(pin => pin.Vehicle.Body)];
        if (truck is { } vehicle) own.Add(vehicle.Body);
        return Room.Near(position, rotation, trailers.Count > 0 ? rigTail : truckOnly, rigNose, own);
    }

    // ---- The way ----

    static ScreenFadeController? Cover => ScreenFadeController.Instance;

    /// The money goes in one write with what it pays for.
    async Routine Recover(Vector3 position, Quaternion rotation)
    {
        bool isToRoad = GoesToRoad;
        await Carry(position, rotation, skippedHours, () =>
        {
            if (isToRoad) BeginRoadRepair();
            using var together = SaveSystem.Batch();
            if (currentRecoveryCost > 0) PlayerEconomyManager.Instance?.SpendMoney(currentRecoveryCost, notify: false);
            JobRuntimeHandler.Instance?.RecordTow();
            SaveSystem.SaveToDisk();
        });
        if (currentRecoveryCost > 0) PlayerEconomyManager.Instance?.NotifySpendMoney(currentRecoveryCost);
    }

    /// Nobody turns a whole rig on a road by himself: somebody waves him round, and he stands on the side that leads to his goal.
    /// False: there is no room for it here.
    public bool TurnAround()
    {
        const float takes = .1f; // hours
        if (PlaceToTurn is not var (place, turn)) return false;
        Carry(place, turn, takes, static () => { });
        return true;
    }

    public bool CanTurnAround => PlaceToTurn != null;

    (Vector3, Quaternion)? PlaceToTurn => truck is { } vehicle && !IsRecovering && WorldStreamManager.Instance is not { IsCrossing: true } ? PlaceOnRoad(vehicle) : null;

    /// Meanwhile the screen is black.
    async Routine Carry(Vector3 position, Quaternion rotation, float hours, Action arrived)
    {
        IsRecovering = true;
        try
        {
            if (Cover is { } curtain) await curtain.FadeOut(fadeTime);
            // time passes: others are on the road then, and a jam has loosened
            foreach (var place in (ReadOnlySpan<Vector3>)[position, truck?.Thing.WorldPosition ?? position]) TrafficSimulation.Instance?.RemoveWithin(place, comesNear);
            bool bringsTrailer = FetchesTrailer;
            await SetDown(FreePlace(position, rotation, bringsTrailer), rotation, bringsTrailer);
            RoadNavigator.Instance?.LetGo(truck); // he was being led back to another lane
            ResetRecoveryConditionTimers();
            VoidGuard.Reset();
            arrived();
            TimeManager.Instance?.SkipTime(hours);
            if (Cover is { } screen) await screen.FadeIn(fadeTime);
        }
        finally
        {
            IsRecovering = false;
            if (Cover is { Alpha: > 0 } left) left.FadeIn(fadeTime);
        }
    }
}
