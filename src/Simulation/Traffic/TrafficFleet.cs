namespace Roadmirth.Simulation;

/// The vehicles that drive on the roads besides the player, and their usual mix.
public static class TrafficFleet
{
    public static readonly VehicleKind[] Kinds =
    [
        new("saloon", VehicleType.Car, .85f, 2.65f, 3.5f, 1.8f),
        new("van", VehicleType.Car, .95f, 3.4f, 4.8f, 2) { Strength = 1.4f, Headway = 1.4f, Gap = 2.2f, Pace = .97f, Ease = .2f },
        new("rigid", VehicleType.Truck, 1.3f, 4.4f, 7.2f, 2.5f) { Strength = 1, Comfort = 1.7f, Headway = 1.6f, Gap = 2.5f, Pace = .92f, Ease = .8f },
        new("articulated", VehicleType.Truck, 1.3f, 3.4f, 4.6f, 2.5f)
            { Towed = new(3, 1, 6.4f, 9.2f, 2.5f), Strength = .9f, Comfort = 1.6f, Headway = 1.8f, Gap = 2.5f, Pace = .9f, Ease = 1.3f },
    ];

    public static readonly SpawnProfile Everyday = new("Everyday",
    [
        new("Cars", 68, [new("saloon")]),
        new("Vans", 14, [new("van")]),
        new("Lorries", 9, [new("rigid")]),
        new("Articulated", 9, [new("articulated")]),
    ]);
}
