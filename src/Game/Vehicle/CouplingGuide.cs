using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// A mark on truck or trailer that shows, while the other is near, where the two meet.
public abstract class CouplingGuide(Tag other) : Component
{
    readonly Tag other = other;
    readonly Group<Collider> near = new();

    /// The mark itself.
    public required Thing Guide { get; init; }
    public bool isAttached { get; private set; }

    protected override void OnCreated() => Guide.Active = false;

    protected void OnAttach() => Set(true);
    protected void OnDeAttach() => Set(false);

    void Set(bool attached)
    {
        isAttached = attached;
        Guide.Active = false;
    }

    protected override void OnEnter(Collider part)
    {
        if (part.Tag != other) return;
        near.Add(part);
        if (!isAttached) Guide.Active = true;
    }

    /// The other is gone when the last of its parts is.
    protected override void OnExit(Collider part)
    {
        near.Remove(part);
        if (near.IsEmpty) Guide.Active = false;
    }
}

/// On the trailer.
public sealed class TrailerHitch() : CouplingGuide(VehicleFactory.Player)
{
    public required TrailerEvents trailerEvents { get; init; }

    protected override void OnStart()
    {
        trailerEvents.OnTrailerAttached.Listen(this, OnAttach);
        trailerEvents.OnTrailerDetached.Listen(this, OnDeAttach);
    }
}

/// On the truck's fifth wheel.
public sealed class VehicleHitch() : CouplingGuide(VehicleFactory.Trailer)
{
    public required VehicleEvent vehicleEvents { get; init; }

    protected override void OnStart()
    {
        vehicleEvents.OnTrailerAttached.Listen(this, OnAttach);
        vehicleEvents.OnTrailerDetached.Listen(this, OnDeAttach);
    }
}
