namespace Roadmirth.Simulation;

public enum VehicleType { Car, Truck }

/// Measures in metres from the kingpin.
public sealed record TowedKind(float Pin, float Nose, float Axle, float End, float Width);

/// What traffic knows of a kind of vehicle: its measures in metres from the front axle, and how it is driven.
public sealed record VehicleKind(string Name, VehicleType Type, float Nose, float Wheelbase, float End, float Width)
{
    public TowedKind? Towed { get; init; }
    /// Strongest acceleration, and braking that feels comfortable, in m/s².
    public float Strength { get; init; } = 1.7f;
    public float Comfort { get; init; } = 2;
    /// Seconds behind the one ahead, and metres when both stand.
    public float Headway { get; init; } = 1.3f;
    public float Gap { get; init; } = 2;
    /// Share of the allowed speed.
    public float Pace { get; init; } = 1;
    /// How much it keeps out in bends.
    public float Ease { get; init; }

    public float Back => Towed is { } towed ? towed.Pin + towed.End : End;
    public float Length => Nose + Back;
}
