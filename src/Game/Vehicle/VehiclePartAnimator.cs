namespace Roadmirth.Game.Vehicle;

/// Moves a part of a truck or a trailer, a door, a ramp, a lid, between its open and its closed pose, by steps, or back to where
/// it was. Buttons and events call it; it tells when it begins and when it has arrived.
public sealed class VehiclePartAnimator : Component
{
    public Thing? target { get => field.IfAlive; set; }
    /// Else places and angles are the world's. Sizes always are its own.
    public bool useLocalSpace { get; init; } = true;
    public float duration { get; init; } = .35f;
    public Func<float, float> ease { get; init; } = Ease.OutSine;
    /// A new move ends the one before.
    public bool killRunningTween { get; init; } = true;

    public Vector3 openLocalPosition { get; init; }
    public Vector3 closedLocalPosition { get; init; }
    /// Degrees.
    public Vector3 openLocalRotation { get; init; }
    public Vector3 closedLocalRotation { get; init; }
    public Vector3 openScale { get; init; } = Vector3.One;
    public Vector3 closedScale { get; init; } = Vector3.One;
    public Vector3 positionStep { get; init; }
    public Vector3 rotationStep { get; init; }
    public Vector3 scaleStep { get; init; }

    public Signal OnAnimationStarted { get; } = new();
    public Signal OnAnimationCompleted { get; } = new();

    public bool IsMoving => Array.Exists(activeTween, static move => move.IsRunning);

    /// One move, or three that run together.
    Tween[] activeTween = [];
    Vector3 initialLocalPosition, initialWorldPosition, initialLocalRotation, initialWorldRotation, initialScale;

    protected override void OnCreated()
    {
        target ??= Thing;
        CaptureInitialState();
    }

    protected override void OnDisabled() => KillTween();

    public void CaptureInitialState()
    {
        if (target is not { } part) return;
        (initialLocalPosition, initialWorldPosition) = (part.Position, part.WorldPosition);
        (initialLocalRotation, initialWorldRotation, initialScale) = (part.Angles, Turns.Angles(part.WorldRotation), part.Scale);
    }

    public void MoveToOpenPosition() => MoveTo(openLocalPosition);
    public void MoveToClosedPosition() => MoveTo(closedLocalPosition);
    public void MoveTo(Vector3 position) => Play(position, null, null);
    public void RotateToOpenRotation() => RotateTo(openLocalRotation);
    public void RotateToClosedRotation() => RotateTo(closedLocalRotation);
    public void RotateTo(Vector3 eulerAngles) => Play(null, eulerAngles, null);
    public void ScaleToOpenScale() => ScaleTo(openScale);
    public void ScaleToClosedScale() => ScaleTo(closedScale);
    public void ScaleTo(Vector3 scale) => Play(null, null, scale);

    public void PlayOpen() => Play(openLocalPosition, openLocalRotation, openScale);
    public void PlayClose() => Play(closedLocalPosition, closedLocalRotation, closedScale);

    public void ResetPosition() => MoveTo(useLocalSpace ? initialLocalPosition : initialWorldPosition);
    public void ResetRotation() => RotateTo(useLocalSpace ? initialLocalRotation : initialWorldRotation);
    public void ResetScale() => ScaleTo(initialScale);
    public void ResetTransform() => Play(useLocalSpace ? initialLocalPosition : initialWorldPosition, useLocalSpace ? initialLocalRotation : initialWorldRotation, initialScale);

    /// From where it is now.
    public void AddLocalPosition(Vector3 positionDelta) => MoveTo(Now.Position + positionDelta);
    public void AddPositionStep() => AddLocalPosition(positionStep);
    public void AddReversePositionStep() => AddLocalPosition(-positionStep);
    public void AddLocalRotation(Vector3 eulerDelta) => RotateTo(Now.Angles + eulerDelta);
    public void AddRotationStep() => AddLocalRotation(rotationStep);
    public void AddReverseRotationStep() => AddLocalRotation(-rotationStep);
    public void AddScaleStep() => ScaleTo((target?.Scale ?? default) + scaleStep);
    public void AddReverseScaleStep() => ScaleTo((target?.Scale ?? default) - scaleStep);

    /// In the space in which it moves.
    (Vector3 Position, Vector3 Angles) Now => target is not { } part ? default : useLocalSpace ? (part.Position, part.Angles) : (part.WorldPosition, Turns.Angles(part.WorldRotation));

    /// Where it is; nobody hears that it arrived.
    public void KillTween()
    {
        foreach (var move in activeTween) move.Stop();
        activeTween = [];
    }

    void Play(Vector3? position, Vector3? angles, Vector3? scale)
    {
        if (target is not { } part) return;
        if (killRunningTween) KillTween();
        OnAnimationStarted.Send();
        var moves = new List<Tween>();
        if (position is { } to) moves.Add(useLocalSpace ? part.Move(to, duration, ease) : Lead(part.WorldPosition, (from, t) => part.WorldPosition = Vector3.Lerp(from, to, t)));
        if (angles is { } turn) moves.Add(useLocalSpace ? part.Turn(turn, duration, ease) : Lead(part.WorldRotation, (from, t) => part.WorldRotation = Quaternion.Slerp(from, Turns.Of(turn), t)));
        if (scale is { } size) moves.Add(part.Grow(size, duration, ease));
        var mine = activeTween = [.. moves];
        moves[^1].Then(() =>
        {
            if (activeTween == mine) activeTween = [];
            OnAnimationCompleted.Send();
        });
    }

    Tween Lead<T>(T from, Action<T, float> show) => Animate(duration, t => show(from, t), ease);
}
