namespace Roadmirth.Simulation;

/// What the driver reads, of whichever vehicle it was given last.
public sealed class Dashboard : Component
{
    public VehicleController? Vehicle { get => field.IfAlive; private set; }

    public void Initialise(VehicleController? vehicle) => Vehicle = vehicle;

    /// The world is smaller than it seems, and so is the speed that one reads: every limit counts on this one.
    public const float Shown = .75f * 3.6f;

    /// Kilometres per hour, as the driver reads them.
    public float Speed => (Vehicle?.Speed ?? 0) * Shown;
    /// "R", "N", or the number.
    public string Gear => Vehicle?.Powertrain?.Transmission.Gear switch
    {
        null or 0 => "N",
        < 0 => "R",
        { } gear => gear.ToString(System.Globalization.CultureInfo.InvariantCulture),
    };
}
