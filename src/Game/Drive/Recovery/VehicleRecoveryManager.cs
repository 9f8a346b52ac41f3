using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Helps a truck that lies on its side, is stuck, drowned or fell out of the world. This part watches it, and offers help.
[Single(Second.RemovesItself)]
public sealed partial class VehicleRecoveryManager : Component
{
    public const string RecoveryAlertUIKey = "RecoveryVehicleAlert";

    /// Metres: who shunts between a tree and a fence hasn't come free. Metres a second: who drives has.
    const float shunts = 6, drives = 2.5f;
    const float atWorkshop = 30; // metres
    readonly RecoveryWatch watch = new();
    float conditionCheckTimer;
    Vector3 stuckAt, strandedAt;
    float strandedFor;

    public static VehicleRecoveryManager? Instance => GameHost.Single<VehicleRecoveryManager>();

    public float conditionCheckInterval { get; init; } = .5f;
    // metres per second, pedals
    public float stuckMaxVehicleSpeed { get; init; } = .35f;
    public float stuckMinThrottle { get; init; } = .35f;
    public float stuckMaxBrakeInput { get; init; } = .2f;

    VehicleController? truck { get => field.IfAlive; set; }
    Thing? trailer { get => field.IfAlive; set; }

    /// Offers help and names its price.
    public AlertScreen Alert { get; }

    static GameUiManager? Ui => GameUiManager.Instance;

    public void Initialize(VehicleController controller)
    {
        truck = controller;
        lastOnRoad = null;
        ResetRecoveryConditionTimers();
        VoidGuard.Reset();
    }

    public void SetTrailer(Thing? spawned) => trailer = spawned;
    public bool IsTrailerAttached() => trailer?.Get<Kingpin>() is { IsAttached: true };
    public bool IsFallenOutOfWorld => watch.IsFallen;
    /// No engine starts there, nor in shallow water afterwards: only a tow truck helps.
    public bool IsDrowned { get; private set; }

    protected override void OnUpdate()
    {
        if (truck is not { } vehicle) return;
        conditionCheckTimer += Clock.Delta;
        if (conditionCheckTimer < conditionCheckInterval) return;
        float passed = conditionCheckTimer;
        conditionCheckTimer = 0;
        if (IsRecovering) return;
        bool isHeld = IsHeld || vehicle.Body.IsKinematic, hasGround = isHeld || GroundProbe.Finds(vehicle.Thing.WorldPosition, out _);
        IsDrowned = !isHeld && IsInDeepWater(vehicle);
        hasGround &= !IsDrowned;
        bool isStuck = IsStuck(vehicle) || IsStranded(vehicle, passed) || IsDeadWreck(vehicle), isAway = vehicle.Speed > drives || Vector3.Distance(stuckAt, vehicle.Thing.WorldPosition) > shunts;
        if (isStuck && isAway) stuckAt = vehicle.Thing.WorldPosition;
        if (vehicle.SignedSpeed < -stuckMaxVehicleSpeed && RoadNavigator.Instance is { IsInYard: true }) LeaveToHimself(); // he backs away from what kept him
        watch.Look(passed, hasGround, vehicle.Flip.IsFlipped || IsTrailerLying(vehicle), isStuck, isAway && vehicle.Speed > stuckMaxVehicleSpeed);
        if (IsDrowned) vehicle.Powertrain?.Engine.Stop();
        VoidGuard.SetRigInVoid(IsFallenOutOfWorld);
        if (!isHeld && hasGround) Remember(vehicle);
        ShowRecoveryPopup(watch.Reason);
    }

    /// An engine that has drunk water stays dead until it is out of the river.
    bool IsInDeepWater(VehicleController vehicle)
    {
        var place = vehicle.Thing.WorldPosition;
        return GroundProbe.IsUnderWater(place) || GroundProbe.IsBonnetUnderWater(vehicle) || IsDrowned && GroundProbe.IsInWater(place);
    }

    /// Nobody drives through a lake, nor shoots across a river.
    protected override void OnPhysics()
    {
        const float drag = 2.5f;
        if (truck is not { Body: { IsKinematic: false } body } vehicle) return;
        IsDrowned |= vehicle.Wheels[0] is { IsGrounded: true } front && front.Ground == World.Surfaces.DeepWater;
        if (IsDrowned) body.Velocity *= 1 - drag * Clock.PhysicsDelta;
    }

    /// Where it could go back to.
    void Remember(VehicleController vehicle)
    {
        VoidGuard.RecordGoodPose(vehicle.Thing, vehicle.Hitch?.Trailer?.Thing ?? trailer);
        if (!vehicle.Flip.IsFlipped && vehicle.Wheels.All(IsOnRoad))
            lastOnRoad = (vehicle.Thing.WorldPosition, vehicle.Thing.WorldRotation);
    }

    static bool IsOnRoad(Wheel wheel) => wheel.IsGrounded && (wheel.Ground == World.Surfaces.Road || wheel.Ground == World.Surfaces.DirtRoad);

    /// One that hangs on the truck, or the job's beside him. Who drives away from it isn't asked all the way.
    bool IsTrailerLying(VehicleController vehicle)
    {
        const float near = 60;
        foreach (var pin in Coupled()) if (pin.Vehicle.Flip.IsFlipped) return true;
        return Lies(trailer) && vehicle.Speed < drives && Vector3.Distance(trailer!.WorldPosition, vehicle.Thing.WorldPosition) < near;
    }

    static bool Lies(Thing? trailer) => trailer?.Get<VehicleController>() is { Flip.IsFlipped: true };

    /// He gives gas in vain: wheels spin, or a tree holds more than the engine pushes.
    bool IsStuck(VehicleController vehicle) =>
        vehicle is { Powertrain: { Engine.IsRunning: true, Transmission.Gear: not 0 }, Brakes.Handbrake: < .5f } && vehicle.Speed <= stuckMaxVehicleSpeed
        && (!vehicle.RollGuard.IsActive || RoadNavigator.Instance is { IsBlocked: true })
        && vehicle.Input.Throttle >= stuckMinThrottle && vehicle.Input.Brakes <= stuckMaxBrakeInput && vehicle.Wheels.Any(wheel => wheel.IsGrounded);

    /// Off the road he gets about, but not away: trees, banks or a guard rail are in his way, or he has given up. Who pulls the
    /// handbrake wants to be there.
    bool IsStranded(VehicleController vehicle, float passed)
    {
        const float around = 15, patience = 4; // metres, seconds
        bool isOff = vehicle is { Powertrain.Engine.IsRunning: true, Brakes.Handbrake: < .5f } && RoadNavigator.Instance is { IsInYard: false }
            && !vehicle.Wheels.Any(IsOnRoad) && Vector3.Distance(strandedAt, vehicle.Thing.WorldPosition) < around;
        strandedFor = isOff ? strandedFor + passed : 0;
        if (!isOff) strandedAt = vehicle.Thing.WorldPosition;
        return strandedFor > patience && vehicle.Speed <= drives;
    }

    /// He stayed with it, and its engine has died again. At a workshop he needs no tow truck.
    bool IsDeadWreck(VehicleController vehicle)
    {
        return vehicle is { Damage.Amount: >= 1, Powertrain.Engine.IsRunning: false } && vehicle.Speed <= stuckMaxVehicleSpeed
            && (GetNearestGarage(vehicle.Body.Position) is not { } garage || Distance(garage, vehicle.Body.Position, isFlat: true) > atWorkshop);
    }

    /// He gets on neither forwards nor backwards.
    public void OfferHelp() => watch.GiveUp();

    /// Something solid keeps him, and nobody pays for a tow before he has tried the other way. Off the road that is no way out.
    public void LeaveToHimself()
    {
        if (strandedFor == 0) watch.Wait();
    }

    // ---- The alert ----

    /// Another alert of the same weight may be in its way: then it comes after that.
    void ShowRecoveryPopup(RecoveryPopupReason reason)
    {
        if (reason == RecoveryPopupReason.None)
        {
            if (!Panel.IsOpen) CloseRecoveryPopup(); // else he reads where to, and for how much
            return;
        }
        if (Alert.IsOpen) return;
        if (truck is { } vehicle) Offer(vehicle);
        if (Ui?.ShowAlert(RecoveryAlertUIKey, priority: AlertPriority.Critical) != true) return;
        Alert.Title.Words = IsDrowned ? D.UnderWater : truck is { Damage.Amount: >= 1 } ? D.Wreck : D.HelpAsks;
        Alert.Message.Words = CostNow() is > 0 and var cost ? (GoesToRoad ? D.HelpRoad : D.HelpWhy).With(MoneyFormatter.Format(cost)) : D.HelpFree;
        string why = reason switch { RecoveryPopupReason.Flipped => "vehicle flipped", RecoveryPopupReason.Stuck => "vehicle stuck", _ => "no ground under the truck" };
        Game.Log.Info($"[VehicleRecoveryManager] Recovery popup shown because {why}.");
    }

    public void CloseRecoveryPopup()
    {
        offered = null;
        DismissRoadService();
        if (Alert.IsOpen) Ui?.CloseAlert(RecoveryAlertUIKey);
    }

    public void ResetRecoveryConditionTimers()
    {
        watch.Reset();
        conditionCheckTimer = 0;
        CloseRecoveryPopup();
    }

    protected override void OnDestroyed() => VoidGuard.Reset();
}
