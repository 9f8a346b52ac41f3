namespace Roadmirth.Simulation;

public enum VehicleType { Car, Truck }

/// Measures in metres from the kingpin; the pin's own is from the tractor's front axle.
public sealed record TowedKind(string Model, float Pin, float Nose, float Axle, float End, float Width);

/// What traffic knows of a kind of vehicle: its measures in metres from the front axle, and how it is driven.
[Content("traffic/vehicles.json")]
public sealed record VehicleKind(VehicleType Type, float Nose, float Wheelbase, float End, float Width) : IChecked
{
    /// By their names.
    public static IReadOnlyDictionary<string, VehicleKind> All => Content.All<VehicleKind>();

    /// Where it differs from the kind's own name.
    public string? Model { get; init; }
    public TowedKind? Towed { get; init; }
    /// Strongest acceleration, and braking that feels comfortable, in m/s².
    public float Strength { get; init; } = 2.2f;
    public float Comfort { get; init; } = 2;
    /// Seconds behind the one ahead, and metres when both stand.
    public float Headway { get; init; } = 1.3f;
    public float Gap { get; init; } = 2;
    /// Share of the allowed speed.
    public float Pace { get; init; } = 1;

    /// Metres that it needs ahead to pull out past something that stands, and those that it therefore leaves.
    public float PullsOut => Type == VehicleType.Car ? 6.5f : 13;
    public float LeavesFree => Type == VehicleType.Car ? 8.5f : 18;
    public float Back => Towed is { } towed ? towed.Pin + towed.End : End;
    public float Length => Nose + Back;

    /// Keeps to through roads.
    public bool IsLongest => Length > 15;
    /// So long that two of them need a junction one after the other when either turns.
    public bool IsLong => Length > 9;

    /// How far left of its lane it drives. Its rear cuts bends, and must not do so towards those who come: in left bends the
    /// front keeps to the edge, in right bends the rear may take it.
    public float Aside(Link lane, float along)
    {
        const float toMiddle = .25f, toEdge = 1, inJunction = 1.6f;
        float cut = (Wheelbase * Wheelbase + (Towed?.Axle * Towed?.Axle ?? 0)) / 2 * lane.BendAt(along);
        return lane.Kind == LinkKind.Turn ? Math.Clamp(cut / 2, -inJunction, 0) : Math.Clamp(cut, -toEdge, toMiddle);
    }

    IEnumerable<string> IChecked.Faults()
    {
        if (Wheelbase <= 0 || Nose < 0 || End < Wheelbase || Width <= 0) yield return "its axles lie outside of it";
        if (Strength <= 0 || Comfort <= 0 || Headway <= 0 || Gap <= 0 || Pace <= 0) yield return "strength, comfort, headway, gap and pace must be above 0";
        if (Towed is { } towed && (towed.Axle <= 0 || towed.End < towed.Axle)) yield return "its trailer's axle lies outside of the trailer";
    }
}
