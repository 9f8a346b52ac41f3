namespace Roadmirth.Simulation;

/// The player's truck and trailers, as traffic sees them: in the region's own frame.
public interface IPlayerRig
{
    /// The truck first, then what hangs on it, then trailers that stand around.
    int Bodies { get; }
    /// How many of them hold together.
    int Coupled { get; }
    Footprint BodyAt(int index);
    /// m/s along the truck, negative backwards.
    float Speed { get; }
    /// Radians a second, right is positive.
    float TurnRate { get; }
    Vector2 View { get; }
    /// Where he will be while he turns off, if somebody knows his way.
    IReadOnlyList<Footprint> Claims => [];
    /// He blows his horn.
    bool Honks => false;
    /// He holds his key to pass somebody, and has to wait.
    bool WantsPast => false;
    /// He is on the other side, and has to get back.
    bool GetsIn => false;
}
