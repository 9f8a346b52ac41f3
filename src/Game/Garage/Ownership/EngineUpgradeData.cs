namespace Roadmirth.Game.Garage;

/// One engine as it is built into a truck, and as screens speak of it.
public sealed record EngineUpgradeData
{
    const float footPoundsPerNewtonMetre = .7376f;

    public string upgradeId { get; init; } = "";
    public string fullEngineName { get; init; } = "";
    /// Kilowatts, whatever its name says: the physics takes them as they are.
    public float directPowerHP { get; init; }
    /// Share of the power over the share of the limiter's speed.
    public KeyCurve? powerCurve { get; init; }
    public int topSpeedKmh { get; init; }
    public int IdleRPM { get; init; }
    public int revLimiterRPM { get; init; }
    public float FuelConsumptionMultiplier { get; init; } = 8;
    /// Name of the sound set; empty: the truck's own.
    public string engineSoundTemplate { get; init; } = "";
    public float engineSoundPitchMultiplier { get; init; } = 1;

    // ---- As shown ----

    public int powerHP { get; init; }
    public int powerKW { get; init; }
    public int torqueLbFt { get; init; }
    public int torqueNm { get; init; }
    /// At which speed the torque is highest.
    public int ratedRpm { get; init; }
    /// Percent more than with the factory's engine: how fast it climbs with a heavy load, and what it burns on the same way.
    public int climbsMore { get; init; }
    public int burnsMore { get; init; }

    /// The engine with which a truck leaves the factory, or one with so many times its power: screens show what the physics does.
    public static EngineUpgradeData BuiltInto(string truckId, string name, Simulation.TruckData vehicle, float power = 1)
    {
        var engine = vehicle.Engine with { Kilowatts = vehicle.Engine.Kilowatts * power };
        var (torque, speed) = engine.Curve.Where(point => point.X > 0)
            .Select(point => (Torque: engine.Kilowatts * 1000 * point.Y / (point.X * engine.LimiterRpm * MathF.PI / 30), Speed: point.X * engine.LimiterRpm))
            .MaxBy(point => point.Torque);
        return new()
        {
            upgradeId = truckId + "_engine", fullEngineName = name, directPowerHP = engine.Kilowatts,
            powerCurve = KeyCurve.Straight([.. engine.Curve.Select(point => (point.X, point.Y))]),
            topSpeedKmh = Shown(MathF.Min(vehicle.TopSpeed * (1 + (power - 1) * faster), MathF.Max(vehicle.TopSpeed, Reach(vehicle)))), FuelConsumptionMultiplier = Shell.WorldScale.Factor, IdleRPM = (int)engine.IdleRpm, revLimiterRPM = (int)engine.LimiterRpm,
            powerKW = (int)engine.Kilowatts, powerHP = Rounded(TruckStatUtils.KwToHp(engine.Kilowatts), 5),
            torqueNm = Rounded(torque, 10), torqueLbFt = Rounded(torque * footPoundsPerNewtonMetre, 5), ratedRpm = Rounded(speed, 50),
            climbsMore = (int)MathF.Round((power - 1) * steeper * 100), burnsMore = (int)MathF.Round((power - 1) * thirstier * 100),
        };
    }

    /// What a stronger engine adds to the top speed, for each doubling of its power.
    const float faster = .3f;
    /// The same for its speed on a long slope with 18 t, where air takes a share, and for its fuel from yard to yard.
    const float steeper = .75f;
    const float thirstier = .3f;

    /// As the dials show it.
    static int Shown(float kilometresPerHour) => (int)(kilometresPerHour * Vehicle.TruckPerformanceModifier.DialShare);

    /// km/h at the limiter in the highest gear.
    static float Reach(Simulation.TruckData vehicle) =>
        vehicle.Engine.LimiterRpm / 60 / (vehicle.Gearbox.Forward[^1] * vehicle.Gearbox.Final) * MathF.Tau * vehicle.Chassis.Axles.First(static axle => axle.Driven).Radius * 3.6f;

    static int Rounded(float value, int to) => (int)MathF.Round(value / to) * to;
}
