using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Everything that happens to the truck, in one place. Some of it the truck reports; engine, parking brake and fuel are
/// looked at several times a second.
public sealed class VehicleEvent : Component
{
    const float brakeIsSet = .1f, lowFuelPercent = .15f, lowFuelLitres = 20, fuelStep = .01f, isBroken = .5f;

    public required VehicleInitialzer vehicle { get; init; }
    public float statePollInterval { get; init; } = .15f;

    public bool isTrailerAttached { get; private set; }

    /// True: it started.
    public Signal<bool> OnEngineStart { get; } = new();
    public Signal OnEngineStop { get; } = new();
    public Signal<int> OnGearShift { get; } = new();
    public Signal<bool> OnGearUpShift { get; } = new();
    public Signal<Collision> onCollisionHappened { get; } = new();
    public Signal OnTrailerAttached { get; } = new();
    public Signal OnTrailerDetached { get; } = new();
    public Signal<float> OnVehicleDamageChanged { get; } = new();
    /// Above or below half of what it bears.
    public Signal<bool> OnDamageThreshold { get; } = new();
    public Signal<bool> OnLeftIndicatorChanged { get; } = new();
    public Signal<bool> OnRightIndicatorChanged { get; } = new();
    public Signal<bool> OnHeadlightsToggled { get; } = new();
    public Signal<bool> OnParkingBrakeChanged { get; } = new();
    /// From 0 to 1.
    public Signal<float> OnFuelPercentChanged { get; } = new();
    public Signal<bool> OnFuelLowChanged { get; } = new();

    float statePollTimer, lastFuelPercent;
    bool wasEngineRunning, wasParkingBrakeActive, wasFuelLow, wasVehicleDamageAboveThreshold, wasLit;

    VehicleController Truck => vehicle.vc;
    bool IsRunning_ => Truck.Powertrain?.Engine.IsRunning == true;
    bool IsBrakeSet => Truck.Brakes.Handbrake > brakeIsSet;
    float FuelPercent => Truck.Tank is { Capacity: > 0 } tank ? Math.Clamp(tank.Amount / tank.Capacity, 0, 1) : 1;
    bool IsFuelLow => Truck.Tank is { Capacity: > 0 } tank && (FuelPercent <= lowFuelPercent || tank.Amount <= lowFuelLitres);

    protected override void OnStart()
    {
        if (Truck.Powertrain is { Transmission: var gears })
        {
            gears.GearChanged.Listen(this, OnGearShift.Send);
            gears.Shifted.Listen(this, OnGearUpShift.Send);
        }
        Truck.Crashed.Listen(this, onCollisionHappened.Send);
        vehicle.vehicleEngine.OnEngineStarted.Listen(this, InvokeEngineStart);
        Truck.Damage.Changed.Listen(this, OnDamage);
        Truck.Lights.LeftChanged.Listen(this, OnLeftIndicatorChanged.Send);
        Truck.Lights.RightChanged.Listen(this, OnRightIndicatorChanged.Send);
        Truck.Hitch?.Attached.Listen(this, _ => InvokeTrailerAttached());
        Truck.Hitch?.Detached.Listen(this, _ => InvokeTrailerDetached());
        (wasEngineRunning, wasParkingBrakeActive, wasFuelLow, lastFuelPercent) = (IsRunning_, IsBrakeSet, IsFuelLow, FuelPercent);
        (wasVehicleDamageAboveThreshold, wasLit) = (Truck.Damage.Amount > isBroken, Truck.Lights.LowBeam);
    }

    protected override void OnUpdate()
    {
        statePollTimer += Clock.Delta;
        if (statePollTimer < statePollInterval) return;
        statePollTimer = 0;
        if (IsRunning_ != wasEngineRunning) InvokeEngineStart(IsRunning_);
        Tell(ref wasParkingBrakeActive, IsBrakeSet, OnParkingBrakeChanged);
        if (Math.Abs(FuelPercent - lastFuelPercent) >= fuelStep) OnFuelPercentChanged.Send(lastFuelPercent = FuelPercent);
        Tell(ref wasFuelLow, IsFuelLow, OnFuelLowChanged);
        Tell(ref wasLit, Truck.Lights.LowBeam, OnHeadlightsToggled);
    }

    static void Tell(ref bool was, bool now, Signal<bool> news)
    {
        if (was == now) return;
        was = now;
        news.Send(now);
    }

    /// Whoever sees it first tells it; nobody tells it twice.
    public void InvokeEngineStart(bool isStarted)
    {
        wasEngineRunning = isStarted;
        OnEngineStart.Send(isStarted);
        if (!isStarted) OnEngineStop.Send();
    }

    public void InvokeTrailerAttached()
    {
        isTrailerAttached = true;
        OnTrailerAttached.Send();
    }

    public void InvokeTrailerDetached()
    {
        isTrailerAttached = false;
        OnTrailerDetached.Send();
    }

    void OnDamage(float damage)
    {
        OnVehicleDamageChanged.Send(damage);
        Tell(ref wasVehicleDamageAboveThreshold, damage > isBroken, OnDamageThreshold);
    }
}
