namespace Roadmirth.Simulation;

/// What a truck does by itself for a driver who lets go of the wheel. The numbers are stored.
public enum DrivingHelp
{
    None,
    /// It follows the GPS, finds its way in yards, and backs up to trailers and into bays.
    Full,
    /// The same, but where the way turns off it waits for the driver: he holds the key until it turns.
    ButTurns,
    /// He steers, brakes and parks himself: his keys turn the truck as hands would, and it only brakes where he has forgotten to.
    Light,
    /// He really steers, and the truck only steadies: it turns along the road when he lets go, and takes a part of each bend.
    Steady,
}
