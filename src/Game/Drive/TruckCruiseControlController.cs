using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Cruise control as its driver knows it: in steps that his dial shows, and off as soon as he brakes or leaves the road. Where the truck waits
/// by itself it drives on by itself, too. Speeds here are those of the dial, in km/h.
public sealed class TruckCruiseControlController : Component
{
    public const float minimumActivationSpeedKph = 25, minCruiseSpeedKph = 25, maxCruiseSpeedKph = 150, speedStepKph = 10, visualSpeedMultiplier = .75f;
    const float stoppedCancelSpeedKph = 5, pressed = .05f, toKph = 3.6f, refusalStays = 1.25f;

    double refusedUntil;
    /// The truck waits or slows down by itself, or gets up to speed after that: he hasn't asked it to stop.
    bool waits;
    float strays; // seconds

    public required VehicleHandler vehicleHandler { get => field; init; }

    VehicleController? Truck => vehicleHandler is { vc: { Cruise: not null } truck } ? truck : null;
    float Speed => Truck is { } truck ? truck.Speed * toKph * visualSpeedMultiplier : 0;
    public bool IsOn => Truck is { Cruise.IsActive: true };
    /// He asked for it too early: its sign is red for a moment.
    public bool IsRefused => Clock.RealNow < refusedUntil;
    /// 0 while it is off.
    public float targetSpeedKph => Truck is { Cruise: { IsActive: true } cruise } ? Clamp(cruise.Target * toKph * visualSpeedMultiplier) : 0;

    protected override void OnCreated()
    {
        On(Controls.Cruise, () => { if (IsOn) DisableCruiseControl(); else IncreaseCruiseSpeed(); });
        On(Controls.CruiseSlower, DecreaseCruiseSpeed);
        On(Controls.CruiseFaster, IncreaseCruiseSpeed);
    }

    void On(Control control, Action act) => Game.Input[control].Pressed.Listen(this, () => { if (!vehicleHandler.IsOnFoot && PlayerStatusManager.Instance is not { Panel.IsOpen: true }) act(); });

    /// Switches it on, too.
    public void IncreaseCruiseSpeed()
    {
        if (IsOn) Hold(targetSpeedKph + speedStepKph);
        else if (Speed < minimumActivationSpeedKph) refusedUntil = Clock.RealNow + refusalStays;
        else if (!IsBlocked) Hold(ActivationSpeed(Speed));
    }

    public void DecreaseCruiseSpeed() { if (IsOn) Hold(targetSpeedKph - speedStepKph); }

    public void DisableCruiseControl()
    {
        if (Truck is { Cruise: { } cruise }) (cruise.IsActive, cruise.Target) = (false, 0);
    }

    /// The next full step.
    public static float ActivationSpeed(float speed) => Clamp(MathF.Ceiling(MathF.Round(speed, 2) / speedStepKph) * speedStepKph);
    static float Clamp(float speed) => Math.Clamp(speed, minCruiseSpeedKph, maxCruiseSpeedKph);

    void Hold(float speed)
    {
        if (Truck is not { Cruise: { } cruise }) return;
        refusedUntil = 0;
        (cruise.IsActive, cruise.Target) = (true, Clamp(MathF.Round(speed)) / visualSpeedMultiplier / toKph);
    }

    bool IsBlocked => vehicleHandler.IsOnFoot || Truck is not { Powertrain: { } drive } truck || !drive.Engine.IsRunning || drive.Transmission.Gear <= 0
        || Math.Max(truck.Brakes.Handbrake, truck.Input.State.Handbrake) > pressed || truck.Input.Brakes > pressed;

    protected override void OnUpdate()
    {
        const float verge = .7f; // seconds: who only cuts a corner hasn't left the road
        waits = IsOn && (Truck!.RollGuard is { IsActive: true } or { Waits: not WaitFor.None } || waits && Speed < minimumActivationSpeedKph);
        strays = IsOn && Truck!.Ground.Surface == World.Surfaces.Terrain ? strays + Clock.Delta : 0;
        if (IsOn && (Speed <= stoppedCancelSpeedKph && !waits || IsBlocked || strays > verge)) DisableCruiseControl();
    }

    /// "60 KPH", or nothing.
    public static Words Shown(int kph)
    {
        if (kph <= 0) return "";
        return $"{SpeedGauage.Speed(kph, SpeedGauage.IsInMiles)} {SpeedGauage.Unit(SpeedGauage.IsInMiles)}";
    }

    /// No more than the truck can do: beside the speed it would contradict it.
    public int ShownSpeed => (int)MathF.Round(Math.Min(targetSpeedKph, Truck?.Powertrain?.Limiter.Limit * visualSpeedMultiplier ?? 0));
}
