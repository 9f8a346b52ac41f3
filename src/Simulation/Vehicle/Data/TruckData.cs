namespace Roadmirth.Simulation;

/// The curve gives the share of the full power over the share of the limiter's speed.
public sealed record EngineData(
    [Within(20, 1500)] float Kilowatts,
    [Within(300, 1500)] float IdleRpm,
    [Within(1000, 8000)] float LimiterRpm,
    [Within(0, 1.5)] Vector2[] Curve,
    [Within(.05, 20)] float Inertia,
    [Within(0, 1000)] float BrakeKilowatts);

public sealed record GearboxData(
    [Within(.3, 40)] float[] Forward,
    [Within(.3, 40)] float[] Reverse,
    [Within(1, 12)] float Final,
    [Within(.05, 3)] float ShiftSeconds,
    [Within(50, 20_000)] float ClutchTorque);

/// A truck as its file describes it.
[Content("vehicles/trucks")]
public sealed record TruckData(
    string Name,
    ChassisData Chassis,
    EngineData Engine,
    GearboxData Gearbox,
    [Within(15, 60)] float SteeringDegrees,
    [Within(20, 3000)] float TankLitres,
    [Within(30, 250)] float TopSpeed,
    [Within(-15, 15)] Vector3 FifthWheel) : IChecked
{
    public IEnumerable<string> Faults()
    {
        foreach (var fault in Chassis.Faults()) yield return fault;
        if (!Chassis.Axles.Any(axle => axle.Driven)) yield return "has no driven axle";
        if (!Chassis.Axles.Any(axle => axle.Steered)) yield return "has no steered axle";
        if (Gearbox.Forward.Length == 0 || Gearbox.Reverse.Length == 0) yield return "has no gears forward or back";
        if (Engine.Curve.Length < 2) yield return "has no power curve";
        if (Engine.IdleRpm >= Engine.LimiterRpm) yield return "idles above its limiter";
    }
}
