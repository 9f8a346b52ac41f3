using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The view from outside. The player turns it around the truck and zooms; it keeps out of walls, makes room for a trailer
/// and looks back while it reverses. Other views stay on the truck.
[Order(100)]
public sealed partial class CameraFollow : Component
{
    /// The truck. The camera is part of it, so that it goes wherever the truck is put.
    public required Thing target { get; init; }
    public required VehicleEvent vehicleEvent { get; init; }
    public required VehicleController engineController { get; init; }

    public IReadOnlyList<DrivingCameraModePreset> modePresets { get; init; } = Presets(1.1f);

    /// Over the bonnet one looks from the windscreen's upper edge, so many metres ahead of the truck's origin.
    public static DrivingCameraModePreset[] Presets(float windscreen) =>
    [
        new(DrivingCameraMode.TireView, new(-2.15f, .95f, -2.2f)) { lookAtOffset = new(-1.1f, .75f, 2.4f) },
        new(DrivingCameraMode.TopDown, new(0, 34, 0)) { useTargetSpaceOffset = false, fixedRotationEuler = new(90, 0, 0), useTargetYawOnly = true, damping = 8 },
        new(DrivingCameraMode.HoodView, new(0, 2.9f, windscreen)) { fixedRotationEuler = new(7, 0, 0) },
    ];

    readonly Thing lens = new("Lens", new Camera { FieldOfView = wide });
    readonly Orbit orbit = new();
    bool isTrailerAttached, isReversing, hasStarted;

    public DrivingCameraMode CurrentMode { get; private set; }
    DrivingCameraMode previousMode;
    public Camera Camera => lens.Get<Camera>()!;
    /// Where the camera is on its way around the truck.
    public Vector2 OrbitAngles => new(orbit.Yaw, orbit.Pitch);
    public float Distance => orbit.Distance;

    protected override void OnCreated()
    {
        Thing.Add(lens);
        shake = new(lens);
        vehicleEvent.OnTrailerAttached.Listen(this, () => isTrailerAttached = true);
        vehicleEvent.OnTrailerDetached.Listen(this, ClearAttachedTrailer);
        Game.Input[Controls.LookAhead].Pressed.Listen(this, LookAhead);
    }

    protected override void OnEnabled()
    {
        isTrailerAttached = vehicleEvent.isTrailerAttached;
        if (!hasStarted) (orbit.Yaw, orbit.Pitch) = BestSide();
        Begin();
        against = turns; // he may have gone the other way inside
        Reverse(0);
        against = 0;
        Snap();
    }

    public void SetTrailerAttached(bool attached)
    {
        if (attached) isTrailerAttached = true;
        else ClearAttachedTrailer();
    }

    public void ClearAttachedTrailer()
    {
        isTrailerAttached = false;
        orbit.TrailerRoom = 0;
        (isShunting, sinceBack) = (false, remembers); // he has parked it
    }

    protected override void OnLateUpdate()
    {
        float seconds = Clock.Delta;
        shake.Advance(Clock);
        Widen(seconds);
        Begin();
        Shunt(seconds);
        Reverse(seconds);
        if (isReversing) Follow(seconds, mayTurn: false);
        else if (isShunting) Follow(seconds, mayTurn: true);
        else if (transition < 1) Pass(seconds);
        else if (CurrentMode == DrivingCameraMode.FreeOrbit) Follow(seconds, mayTurn: true);
        else Stay(seconds);
        Remember();
    }

    /// Until the engine first runs one sees the truck from its best side; then from where it is driven.
    void Begin()
    {
        if (hasStarted || engineController.Powertrain?.Engine.IsRunning != true) return;
        hasStarted = true;
        (orbit.Yaw, orbit.Pitch) = Orbit.Driving;
    }

    const float turns = 3, rolls = .15f; // metres; m/s
    /// Metres that he has gone the other way than he looks.
    float against;

    /// Backwards along a road one looks from ahead of the truck at what lies behind it, over a trailer if there is one; then the
    /// view is as it was. It turns once he has gone some way. From high above one sees it all anyway.
    void Reverse(float seconds)
    {
        const float waits = 1.2f; // m/s; who stands sees the road again as soon as if he rolled so fast
        bool isAbove = CurrentMode == DrivingCameraMode.TopDown, isBack = !isAbove && !isShunting && engineController.Powertrain?.Transmission.Gear < 0;
        float speed = engineController.SignedSpeed;
        isBack = isBack && (speed < -rolls || engineController.Input.Throttle > 0); // the box stays in reverse for a while
        against = Math.Clamp(against + seconds * (!isReversing ? -speed : isBack ? speed : Math.Max(speed, waits)), 0, turns);
        if (isBack == isReversing || !isAbove && !isShunting && against < turns) return;
        isReversing = !isReversing;
        against = 0;
        if (isReversing) (beforeReverse, (orbit.Yaw, orbit.Pitch)) = (OrbitAngles, isTrailerAttached ? Orbit.ReversingWithTrailer : Orbit.Reversing);
        else (orbit.Yaw, orbit.Pitch) = (beforeReverse.X, beforeReverse.Y);
    }

    Vector2 beforeReverse;

    /// Whether the player's hand turns it.
    bool Turn()
    {
        var turned = LookInput.Read(Game) + LookInput.Glance(Game);
        orbit.Yaw += turned.X;
        orbit.Pitch += turned.Y;
        orbit.Zoom /= LookInput.Pinch(Game);
        return turned != Vector2.Zero;
    }

    /// Straight again, however it was turned.
    void LookAhead()
    {
        if (hasStarted && !isReversing) (orbit.Yaw, orbit.Pitch) = Orbit.Driving;
    }

    float untouched; // seconds

    /// Who drives on looks ahead again by himself. From how high above he looks is his own choice, unless he had turned to a side.
    void ReturnAhead(bool isTurned, float seconds)
    {
        const float waits = 3, drives = 2; // seconds; m/s
        untouched = isTurned ? 0 : untouched + seconds;
        if (untouched < waits || engineController.SignedSpeed < drives) return;
        if (Math.Abs(orbit.Yaw) > straight || orbit.Pitch < Orbit.Driving.Pitch) LookAhead();
        else orbit.Yaw = 0;
    }

    bool IsLookingBack => Game.Input[Controls.LookBack].IsHeld;

    // ---- Blows ----

    ImpactShake shake = null!;

    /// How fast the two met, and from where.
    public void TriggerImpactShake(float impactMagnitude, Vector3 impactDir) => shake.Trigger(Clock, impactMagnitude, impactDir);

    // ---- For testers ----

    [Command, OnPanel("Tools", "Shake camera")]
    void TryShake() => TriggerImpactShake(8, Vector3.UnitZ);

    [Command, OnPanel("Tools", "Camera angles")]
    string TellAngles() => FormattableString.Invariant($"[CameraFollow] Current orbit angle: X={orbit.Yaw:F2}, Y={orbit.Pitch:F2}. Set startupOrbitAngles to ({orbit.Yaw:F2}, {orbit.Pitch:F2})");
}
