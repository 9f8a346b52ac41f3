using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

public enum TrailerSize { Short, Medium, Long }

/// What happens at a trailer's kingpin. The trailer tells it, everybody hears it.
public sealed class TrailerEvents : Component
{
    public Signal OnTrailerAttached { get; } = new();
    public Signal OnTrailerDetached { get; } = new();
    public void InvokeTrailerAttached() => OnTrailerAttached.Send();
    public void InvokeTrailerDetached() => OnTrailerDetached.Send();

    protected override void OnStart()
    {
        if (Thing.Get<Kingpin>() is not { } pin) return;
        pin.Attached.Listen(this, _ => InvokeTrailerAttached());
        pin.Detached.Listen(this, _ => InvokeTrailerDetached());
    }
}

/// A trailer, as the game knows it.
public sealed class Trailer : Component
{
    public required TrailerEvents trailerEvents { get; init; }
    /// Set while it is the job's.
    public TrailerHandler? trailerHandler { get => field.IfAlive; private set; }
    /// Its coupling point.
    public required Thing trailerHitchPoint { get; init; }
    /// On the ground, so far ahead of its rear edge on every trailer: what a parking bay measures.
    public required Thing parkingPivot { get; init; }
    public bool IsOfTheJob => trailerHandler != null;
    public TrailerSize trailerSize { get; init; } = TrailerSize.Medium;
    public bool IsDoubleTrailer { get; init; }

    readonly Roster<Thing, (Vector3 Position, Quaternion Rotation)> doubleParts = new();

    protected override void OnCreated()
    {
        if (IsDoubleTrailer) foreach (var part in GetAdditionalRecoveryRigidbodies()) doubleParts[part.Thing] = (part.Thing.Position, part.Thing.Rotation);
    }

    protected override void OnStart()
    {
        trailerEvents.OnTrailerAttached.Listen(this, () => trailerHandler?.SetOnTrailerAttach());
        trailerEvents.OnTrailerDetached.Listen(this, () => trailerHandler?.SetOnTrailerDeattach());
    }

    public void SetTrailereHandlerReference(TrailerHandler? handler) => trailerHandler = handler;

    /// The second half of a double trailer.
    public IReadOnlyList<Body> GetAdditionalRecoveryRigidbodies() => IsDoubleTrailer ? Thing.All<Body>().FindAll(body => body.Thing != Thing) : [];

    /// After a recovery it stands straight behind the first again.
    public void StraightenDoubleParts()
    {
        foreach (var (part, pose) in doubleParts) (part.Position, part.Rotation) = pose;
    }
}
