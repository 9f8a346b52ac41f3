namespace Roadmirth.Simulation;

/// What the driver reads, of whichever vehicle it was given last.
public sealed class Dashboard : Component
{
    public VehicleController? Vehicle { get => field.IfAlive; private set; }

    public void Initialise(VehicleController? vehicle) => Vehicle = vehicle;

    /// Kilometres per hour.
    public float Speed => (Vehicle?.Speed ?? 0) * 3.6f;
    /// "R", "N", or the number.
    public string Gear => Vehicle?.Powertrain?.Transmission.Gear switch
    {
        null or 0 => "N",
        < 0 => "R",
        { } gear => gear.ToString(System.Globalization.CultureInfo.InvariantCulture),
    };
}
