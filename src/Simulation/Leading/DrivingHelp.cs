namespace Roadmirth.Simulation;

/// What a truck does by itself for a driver who lets go of the wheel. The numbers are stored.
public enum DrivingHelp
{
    None,
    /// It follows the GPS, finds its way in yards, and backs up to trailers and into bays.
    Full,
    /// It holds its lane, in yards, too, and waits where it has to. Turns, where to halt, and parking are the driver's own.
    Lane,
}
