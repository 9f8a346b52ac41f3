namespace Roadmirth.Game.Vehicle;

/// An engine that starts shakes the cab, and with it whatever follows the cab.
[Order(50)]
public sealed class EngineVibration : Component
{
    public required Thing target { get => field; init; }
    public Thing? targetOther { get => field.IfAlive; init; }
    /// These move with the cab as one piece, if they don't hang on it anyway.
    public Thing? steering { get => field.IfAlive; init; }
    public Thing? cabinAccessories { get => field.IfAlive; init; }

    public float shakeDuration { get; init; } = 2;
    /// Metres sideways, degrees, and how quickly it goes to and fro.
    public float positionAmplitude { get; init; } = .01f;
    public float rotationAmplitude { get; init; } = 1;
    public float frequency { get; init; } = 8;

    readonly List<Follower> followers = [];
    (Vector3 At, Quaternion Turn) rest, otherRest;
    float timer, noiseOffset;
    bool isShaking;

    public Signal<EngineVibration> StartShakeBegan { get; } = new();
    /// From 1 to 0 while it shakes.
    public float StartShakeStrength => isShaking ? Math.Clamp(1 - timer / Math.Max(shakeDuration, .01f), 0, 1) : 0;

    public void TriggerEngineStartShake()
    {
        (timer, isShaking) = (0, true);
        StartShakeBegan.Send(this);
    }

    protected override void OnStart()
    {
        rest = (target.Position, target.Rotation);
        if (targetOther is { } other) otherRest = (other.Position, other.Rotation);
        noiseOffset = Game.Random.Between(0, 10);
        foreach (var one in new[] { steering, cabinAccessories })
            if (one != null && !target.Holds(one) && targetOther?.Holds(one) != true) followers.Add(new(one));
    }

    protected override void OnLateUpdate()
    {
        (target.Position, target.Rotation) = rest;
        if (targetOther is { } still) (still.Position, still.Rotation) = otherRest;
        foreach (var one in followers) one.PutBack();
        if (!isShaking) return;
        timer += Clock.Delta;
        if (timer >= shakeDuration) { (isShaking, timer) = (false, 0); return; }

        float noise = 2 * Perlin.At((float)(Clock.Now * frequency % 4096) + noiseOffset, 0) - 1, strength = (1 - timer / shakeDuration) * noise;
        var (before, turned) = (target.WorldPosition, target.WorldRotation);
        var moves = new Vector3(strength * positionAmplitude, 0, strength * positionAmplitude * .5f);
        var turns = Turns.Of(strength * rotationAmplitude, 0, strength * rotationAmplitude * .4f);
        (target.Position, target.Rotation) = (rest.At + moves, rest.Turn * turns);
        var turn = target.WorldRotation * Quaternion.Conjugate(turned);
        foreach (var one in followers) one.Follow(before, target.WorldPosition, turn);
        if (targetOther is { } other) (other.Position, other.Rotation) = (otherRest.At + moves, otherRest.Turn * turns);
    }

    /// Moved rigidly with the cab. What others moved meanwhile stays moved.
    sealed class Follower(Thing thing)
    {
        Thing? thing { get => field.IfAlive; } = thing;
        (Vector3 At, Quaternion Turn) before, written;
        bool isShaken;

        public void PutBack()
        {
            if (!isShaken || thing is not { } one) return;
            isShaken = false;
            if (one.Position == written.At) one.Position = before.At;
            if (one.Rotation == written.Turn) one.Rotation = before.Turn;
        }

        public void Follow(Vector3 from, Vector3 to, Quaternion turn)
        {
            if (thing is not { } one) return;
            before = (one.Position, one.Rotation);
            one.WorldPosition = to + Vector3.Transform(one.WorldPosition - from, turn);
            one.WorldRotation = turn * one.WorldRotation;
            (written, isShaken) = ((one.Position, one.Rotation), true);
        }
    }
}
