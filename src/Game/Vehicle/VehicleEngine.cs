using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// What the game adds to a truck's engine: it tells when that starts and stops, lets a damaged one die, and holds the
/// switch of the engine brake. Now and then the compressor blows off.
public sealed class VehicleEngine : Component
{
    public const string freeRepairAlertKey = "VehicleFreeRepairStalledAlert";
    const float looksEvery = 2, freeRepairPopupAutoCloseTime = 8, toKmh = 3.6f;

    public required VehicleController vehicle { get; init; }
    public VehicleSound? vehicleSound { get => field.IfAlive; init; }
    /// Length of each half of what is seen when it starts.
    public float engineStartTime { get; init; } = 2;
    public Signal<bool> OnEngineStarted { get; } = new();

    protected override void OnStart()
    {
        vehicle.Powertrain?.Engine.Switched.Listen(this, runs =>
        {
            if (runs) GameUiManager.Instance?.CloseAlert(freeRepairAlertKey); // its key would stop it now
            OnEngineStarted.Send(runs);
        });
        vehicle.Damage.Changed.Listen(this, SetDamage);
        SetDamage(vehicle.Damage.Amount);
        StallWhenDamaged();
        Purge();
    }

    // ---- A damaged engine dies, the sooner the worse it is ----

    public float lowDamageStallThreshold { get; init; } = 50;
    public float highDamageStallThreshold { get; init; } = 75;
    public float fullDamageStallThreshold { get; init; } = 100;
    public Vector2 lowDamageStallDelayRange { get; init; } = new(90, 120);
    public Vector2 highDamageStallDelayRange { get; init; } = new(45, 60);
    public float fullDamageStallDelay { get; init; } = 2;
    /// Seconds before it can die again.
    public Vector2 engineRestartDelay { get; init; } = new(2, 5);

    public float currentDamagePercent { get; private set; }
    public bool engineStalled { get; private set; }

    /// A share up to 1, or percent above it.
    public void SetDamage(float damage)
    {
        const float limps = .08f;
        currentDamagePercent = Math.Clamp(damage is >= 0 and <= 1 ? damage * 100 : damage, 0, 100);
        vehicle.Powertrain?.Engine.Health = IsWreck ? limps : 1;
    }

    bool CanStall => currentDamagePercent > lowDamageStallThreshold && vehicle.Powertrain is { Engine.IsRunning: true } && !engineStalled;

    async Routine StallWhenDamaged()
    {
        while (true)
        {
            if (!CanStall) { await Seconds(looksEvery); continue; }
            await Seconds(Math.Max(.1f, StallDelay()));
            if (!CanStall) continue;
            Stall();
            if (!IsWreck) await Seconds(Between(engineRestartDelay));
            engineStalled = false;
        }
    }

    bool IsWreck => currentDamagePercent >= fullDamageStallThreshold;

    float StallDelay() => IsWreck ? fullDamageStallDelay
        : Between(currentDamagePercent > highDamageStallThreshold ? highDamageStallDelayRange : lowDamageStallDelayRange);

    float Between(Vector2 range) => Math.Max(0, Game.Random.Between(Math.Min(range.X, range.Y), Math.Max(range.X, range.Y)));

    void Stall()
    {
        engineStalled = true;
        vehicle.Powertrain!.Engine.Stop();
        GameUiManager.Instance?.ShowAlert(freeRepairAlertKey, freeRepairPopupAutoCloseTime, freeRepairPopupAutoCloseTime * 2, AlertPriority.High, replaceCurrent: true);
        Game.Log.Info(FormattableString.Invariant($"Engine stalled! Damage: {currentDamagePercent:0.#}%"));
    }

    // ---- The compressor ----

    public bool playAirCompressorPurge { get; init; } = true;
    public bool airCompressorPurgeIs3DSpace { get; init; } = true;
    public Vector2 airCompressorPurgeIntervalRange { get; init; } = new(45, 90);

    async Routine Purge()
    {
        while (true)
        {
            await Seconds(Math.Max(1, Between(airCompressorPurgeIntervalRange)));
            if (playAirCompressorPurge && vehicle.Powertrain is { Engine.IsRunning: true }) DebugPlayAirCompressorPurge();
        }
    }

    public void DebugPlayAirCompressorPurge() => vehicleSound?.PlayAirCompressorPurge(airCompressorPurgeIs3DSpace);

    // ---- The engine brake. Its sound belongs to the engine's ----

    /// The truck has one.
    public bool isJakeBrake { get; init; } = true;
    public bool isJakeBraking { get; private set; }
    public float jakeBrakeStrength { get; init; } = .2f;
    public float jakeBrakeMinSpeedKmh { get; init; } = 8;
    public float jakeBrakeFullVolumeSpeedKmh { get; init; } = 55;
    public float jakeBrakeFadeInSpeed { get; init; } = 4;
    public float jakeBrakeFadeOutSpeed { get; init; } = 6;
    /// How hard it works now, for whatever trembles with it.
    public float JakeBrakeIntensity01 { get; private set; }

    public bool SetJakeBrake()
    {
        if (!isJakeBrake) return isJakeBraking;
        isJakeBraking = vehicle.Brakes.OffThrottle == 0;
        vehicle.Brakes.OffThrottle = isJakeBraking ? jakeBrakeStrength : 0;
        return isJakeBraking;
    }

    public bool IsJakeBrakeActive() => isJakeBrake && isJakeBraking;

    protected override void OnUpdate()
    {
        float speed = vehicle.Speed * toKmh;
        bool isActive = IsJakeBrakeActive() && vehicle.Brakes.IsBraking && speed > jakeBrakeMinSpeedKmh;
        float span = jakeBrakeFullVolumeSpeedKmh - jakeBrakeMinSpeedKmh, goal = isActive && span != 0 ? Math.Clamp((speed - jakeBrakeMinSpeedKmh) / span, 0, 1) : 0;
        JakeBrakeIntensity01 = Approach.Steadily(JakeBrakeIntensity01, goal, (goal > JakeBrakeIntensity01 ? jakeBrakeFadeInSpeed : jakeBrakeFadeOutSpeed) * Clock.Delta);
    }

    protected override void OnDisabled() => JakeBrakeIntensity01 = 0;
}
