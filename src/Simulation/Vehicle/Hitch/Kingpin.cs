namespace Roadmirth.Simulation;

/// A trailer's side of the coupling, with the feet it stands on while no truck carries it.
public sealed class Kingpin : Component
{
    /// From the trailer's object.
    public required Vector3 At { get; init; }
    public required VehicleController Vehicle { get; init; }
    /// The object with the feet's colliders.
    public Thing? Stand { get => field.IfAlive; set; }

    /// Who holds it.
    public Hitch? Hitch { get => field.IfAlive; internal set; }
    public bool IsAttached => Hitch != null;
    /// It hung on a truck when it was left: that one has it again, however folded and askew both were set down.
    public bool IsExpected { get; set; }
    public Signal<Hitch> Attached { get; } = new();
    public Signal<Hitch> Detached { get; } = new();

    /// Feet down: the trailer carries itself, and they are in the way. Up: they touch nothing.
    internal void Lower(bool down)
    {
        Vehicle.Wheels.FeetDown = down;
        Stand?.Active = down;
    }

    internal Vector3 Place => Vehicle.Body.Position + Vector3.Transform(At, Vehicle.Body.Rotation);

    protected override void OnEnabled() => Game.Of<Kingpins>().All.Add(this);

    protected override void OnDisabled()
    {
        Hitch?.Lose(this);
        Game.Of<Kingpins>().All.Remove(this);
    }
}

/// All kingpins in one game: a hitch looks among them for one in reach.
sealed class Kingpins
{
    public Group<Kingpin> All { get; } = new();
}
