namespace Roadmirth.Simulation;

/// How heavy a vehicle is and where its weight lies: its own, and a load that makes it taller and slower to turn.
public sealed class Weight
{
    readonly ChassisData chassis;
    readonly Vector3 loadCentre, loadSize;

    internal Weight(ChassisData chassis, Vector3 loadCentre = default, Vector3 loadSize = default)
    {
        (this.chassis, this.loadCentre, this.loadSize) = (chassis, loadCentre, loadSize);
        Total = chassis.Mass;
    }

    public float Empty => chassis.Mass;
    /// Kilograms. What is more than the empty vehicle counts as load; nobody can take it below a tenth of that.
    public float Total
    {
        get;
        set
        {
            if (!float.IsFinite(value) || value <= 0) return;
            field = Math.Max(value, chassis.Mass / 10);
            Changed?.Invoke();
        }
    }
    internal Action? Changed { get; set; }

    float Load => Math.Max(0, Total - Empty);
    float Own => Total - Load;

    /// The centre of mass, from the vehicle's origin.
    public Vector3 Centre => (chassis.Centre * Own + loadCentre * Load) / Total;

    /// Moments of inertia about that centre, in kg m².
    public Vector3 Inertia
    {
        get
        {
            var centre = Centre;
            var gyration = chassis.Gyration * chassis.Gyration;
            var size = loadSize * loadSize / 12;
            var load = new Vector3(size.Y + size.Z, size.X + size.Z, size.X + size.Y);
            return Own * (gyration + Away(chassis.Centre - centre)) + Load * (load + Away(loadCentre - centre));
        }
    }

    static Vector3 Away(Vector3 from)
    {
        var square = from * from;
        return new(square.Y + square.Z, square.X + square.Z, square.X + square.Y);
    }
}
