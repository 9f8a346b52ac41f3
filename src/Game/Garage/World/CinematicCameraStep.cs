namespace Roadmirth.Game.Garage;

/// One move of a camera, from a place to another. Each is a thing of the world, or numbers.
public sealed record CinematicCameraStep
{
    public string stepName { get; init; } = "";
    /// Seconds.
    public float duration { get; init; } = 2;
    public bool useStartTransform { get; init; }
    public Thing? startTransform { get => field.IfAlive; init; }
    public Vector3 startPosition { get; init; }
    public Vector3 startRotationEuler { get; init; }
    public bool useEndTransform { get; init; }
    public Thing? endTransform { get => field.IfAlive; init; }
    public Vector3 endPosition { get; init; }
    public Vector3 endRotationEuler { get; init; }

    public (Vector3 At, Quaternion Turn) Start => Pose(useStartTransform, startTransform, startPosition, startRotationEuler);
    public (Vector3 At, Quaternion Turn) End => Pose(useEndTransform, endTransform, endPosition, endRotationEuler);

    static (Vector3, Quaternion) Pose(bool usesThing, Thing? thing, Vector3 at, Vector3 angles) =>
        usesThing && thing != null ? (thing.WorldPosition, thing.WorldRotation) : (at, Turns.Of(angles.X, angles.Y, angles.Z));
}
