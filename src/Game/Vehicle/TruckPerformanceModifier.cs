/*
 * Writes an engine's power, revs, curve, clutch strength, fuel use and speed limit into a truck's
 * powertrain. ApplyEngineUpgrade is the way in: it remembers the upgrade, lets Apply do the
 * writing and logs whether that worked. Apply needs the vehicle and its powertrain, and has
 * GetSpeedLimiterKmh turn the shown top speed into a true one.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Puts an engine into the physics of a truck.
public sealed class TruckPerformanceModifier : Component
{
    /// Dials show so much of the true speed.
    public const float DialShare = .75f;
    const float leastShare = .01f, usualIdle = 550, clutchReserve = 1.25f;

    public VehicleController? vehicle { get => field.IfAlive; set; }
    /// Top speeds are told as dials show them.
    public bool compensateVisualSpeedMultiplier { get; init; } = true;
    /// <summary>
    /// A shown 90 km/h gives a limit of 90 / .75 = 120; a multiplier below .01 counts as .01, so
    /// nothing is divided by zero.
    /// </summary>
    public float visualSpeedMultiplier { get; init; } = DialShare;
    public bool hardLockSpeedLimit { get; init; } = true;
    public EngineUpgradeData? CurrentEngineUpgrade { get; set; }

    protected override void OnCreated() => vehicle ??= Thing.Up<VehicleController>();

    public void ApplyEngineUpgrade(EngineUpgradeData? upgrade)
    {
        CurrentEngineUpgrade = upgrade;
        if (upgrade == null) { Game.Log.Warn("[TruckPerformanceModifier] Engine upgrade data is missing."); return; }
        bool isApplied = Apply(upgrade);
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[TruckPerformanceModifier] Applied engine upgrade: {upgrade.upgradeId} | Power={upgrade.directPowerHP:0.##}kW Torque={upgrade.torqueNm}Nm @ {upgrade.ratedRpm}rpm TopSpeed={upgrade.topSpeedKmh:0.#}km/h FuelMultiplier={upgrade.FuelConsumptionMultiplier:0.##} | Applied={isApplied}"));
    }

    /// <summary>
    /// Both checks stand before the first write, so false means an untouched truck, though
    /// CurrentEngineUpgrade already names the upgrade.
    /// </summary>
    bool Apply(EngineUpgradeData upgrade)
    {
        if (vehicle is not { } truck) { Game.Log.Warn("[TruckPerformanceModifier] The vehicle controller was not found."); return false; }
        if (truck.Powertrain is not { } drive) { Game.Log.Warn("[TruckPerformanceModifier] The vehicle has no powertrain."); return false; }
        // directPowerHP goes into Kilowatts unconverted, and an idle speed of 0 or less becomes
        // 550 rpm.
        var engine = drive.Engine;
        (engine.Kilowatts, engine.IdleRpm, engine.LimiterRpm) = (upgrade.directPowerHP, upgrade.IdleRPM > 0 ? upgrade.IdleRPM : usualIdle, upgrade.revLimiterRPM);
        // Without keys the engine's curve stays as it is.
        if (upgrade.powerCurve is { Keys: { Count: > 0 } keys }) engine.Curve = new([.. keys.Select(static key => new Vector2(key.At, key.Value))]);
        // 2000 Nm ask for a clutch of 2500.
        drive.Clutch.Strengthen(upgrade.torqueNm * clutchReserve);
        drive.Tank.Consumption = Math.Max(0, upgrade.FuelConsumptionMultiplier);
        (drive.Limiter.Limit, drive.Limiter.IsHard) = (GetSpeedLimiterKmh(upgrade.topSpeedKmh), hardLockSpeedLimit);
        return true;
    }

    /// The true limit for a top speed that the dials shall show.
    public float GetSpeedLimiterKmh(float displayedTopSpeedKmh) =>
        Math.Max(0, displayedTopSpeedKmh) / (compensateVisualSpeedMultiplier ? Math.Max(visualSpeedMultiplier, leastShare) : 1);
}
