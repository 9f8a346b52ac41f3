namespace Roadmirth.Simulation;

/// An axle with a wheel on each side; z along the vehicle, from the model's origin. The springs are given by how fast the
/// body swings on them, so they stay right under any load.
public sealed record AxleData(
    [Within(-25, 15)] float Z,
    [Within(.4, 1.4)] float HalfTrack,
    [Within(.2, 1)] float Radius,
    bool Steered = false,
    bool Driven = false,
    bool Twin = false,
    bool Parks = true,
    [Within(.8, 4)] float Hertz = 1.4f,
    [Within(.05, 1)] float Damping = .26f,
    [Within(0, 1e6)] float AntiRoll = 230_000,
    [Within(1000, 1e5)] float RatedLoad = 36_000);

/// A solid part of the body. With its four upright edges cut off so far it slides off corners instead of catching them.
public sealed record BoxData([Within(-30, 30)] Vector3 At, [Within(.02, 30)] Vector3 Size, [Within(0, 1)] float Cut = 0);

/// What every vehicle has: weight, wheels, shape. Radii of gyration are about x (pitch), y (yaw) and z (roll).
public sealed record ChassisData(
    [Within(300, 60_000)] float Mass,
    [Within(-15, 15)] Vector3 Centre,
    [Within(.2, 8)] Vector3 Gyration,
    AxleData[] Axles,
    BoxData[] Boxes,
    [Within(0, 15)] float Drag,
    [Within(0, 5)] float DragHeight = 1.9f)
{
    internal IEnumerable<string> Faults()
    {
        if (Axles.Length == 0) yield return "has no axles";
        if (Boxes.Length == 0) yield return "has no boxes";
        if (Axles.Length > 0 && (Centre.Z > Axles.Max(axle => axle.Z) + 12 || Centre.Z < Axles.Min(axle => axle.Z)))
            yield return "would fall over: its centre of mass is not between its supports";
    }
}
