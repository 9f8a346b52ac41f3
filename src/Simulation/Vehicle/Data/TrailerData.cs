namespace Roadmirth.Simulation;

/// A trailer as its file describes it. The load's place and size say how high and how far apart the cargo's weight lies.
[Content("vehicles/trailers")]
public sealed record TrailerData(
    string Name,
    ChassisData Chassis,
    [Within(-15, 15)] Vector3 Kingpin,
    [Within(-20, 20)] Vector3[] Feet,
    [Within(-20, 20)] Vector3 LoadCentre,
    [Within(.1, 25)] Vector3 LoadSize,
    [Within(100, 100_000)] float MostLoad,
    [Within(-25, 15)] Vector3? FifthWheel = null) : IChecked
{
    public IEnumerable<string> Faults()
    {
        foreach (var fault in Chassis.Faults()) yield return fault;
        if (Feet.Length != 2) yield return "needs two feet to stand on";
        if (Chassis.Axles.Any(axle => axle.Z >= Kingpin.Z)) yield return "has an axle ahead of its kingpin";
    }
}
