using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// Tells a tarp whose waves are its own how fast its vehicle goes, and how it is pushed.
public sealed class TarpWaveSpeedDriver : PushedAround
{
    public required ModelView Shown { get => field; init; }
    /// Where they lie, along it.
    public required IReadOnlyList<float> Belts { get; init; }
    public BeltedTarp? targetRenderer { get; private set; }
    public VehicleController? truckController { get => field.IfAlive; private set; }
    /// m/s at which the waves are full.
    public float speedForMaxWave { get; init; } = 25;
    public float maxSpeed01 { get; init; } = 1;
    /// Per second; 0 is at once.
    public float responseSpeed { get; init; } = 6;
    public bool passAccelerationPush { get; init; } = true;
    /// m/s² for a full push.
    public float forwardAccelerationForFullPush { get; init; } = 12;
    public float sideAccelerationForFullPush { get; init; } = 10;

    float speed;
    bool warnedMissingRenderer;

    public TarpWaveSpeedDriver() => (accelerationSmoothing, maxTrackedAcceleration) = (8, float.MaxValue);

    protected override bool IsSeen => targetRenderer is { IsSeen: true };

    protected override void OnCreated()
    {
        if (SoftPart.Of(Shown, Models.Tarps.Part) is { } cloth) targetRenderer = new(cloth, Belts);
        truckController ??= Thing.Up<VehicleController>();
        if (targetRenderer == null && !warnedMissingRenderer) Game.Log.Warn("[TarpWaveSpeedDriver] Missing target renderer.");
        warnedMissingRenderer |= targetRenderer == null;
    }

    protected override void OnDisabled() => ResetTarpWave();

    public void SetTruckController(VehicleController? controller)
    {
        truckController = controller;
        if (controller != null) SetMovementRigidbody(controller.Body);
    }

    public void SetTargetRenderer(BeltedTarp? tarp) => (targetRenderer, warnedMissingRenderer) = (tarp, false);

    protected override void Sway(float seconds)
    {
        float goal = maxSpeed01 * Math.Clamp((truckController?.Speed ?? Motion.Velocity.Length()) / speedForMaxWave, 0, 1);
        speed = responseSpeed > 0 ? speed + (goal - speed) * Approach.Share(responseSpeed, seconds) : goal;
        var push = passAccelerationPush ? new Vector2(Motion.Push.Z / forwardAccelerationForFullPush, Motion.Push.X / sideAccelerationForFullPush) : default;
        targetRenderer?.Wave(speed, Vector2.Clamp(push, -Vector2.One, Vector2.One), seconds);
    }

    protected override void Rest() => ResetTarpWave();

    public void ResetTarpWave()
    {
        speed = 0;
        targetRenderer?.Wave(0, default, 0);
    }
}

/// A tarp under belts. Between them wind fills it and lets it sink again; where one lies, it is held.
public sealed class BeltedTarp
{
    const float full = .075f, quiet = .004f, leans = .03f, reach = .75f;
    readonly SoftPart cloth;
    readonly float[] free;
    /// Where wind drives each corner: those of a crease stay together.
    readonly Vector3[] ways;
    float time;

    public BeltedTarp(SoftPart cloth, IReadOnlyList<float> belts)
    {
        this.cloth = cloth;
        free = [.. Enumerable.Range(0, cloth.Count).Select(i => Ease.Smooth(Math.Min(1, belts.Min(belt => Math.Abs(cloth.At(i).Z - belt)) / reach)))];
        var sums = new Dictionary<Vector3, Vector3>();
        for (int i = 0; i < cloth.Count; i++) sums[cloth.At(i)] = sums.GetValueOrDefault(cloth.At(i)) + cloth.Normal(i);
        ways = [.. Enumerable.Range(0, cloth.Count).Select(i => Turns.Unit(sums[cloth.At(i)]))];
    }

    public bool IsSeen => cloth.IsSeen;

    /// Speed from 0 to 1, and the push forward and to the right, from −1 to 1.
    public void Wave(float speed, Vector2 push, float seconds)
    {
        time = (time + seconds * (1 + 9 * speed)) % 1000;
        for (int i = 0; i < free.Length; i++)
        {
            Vector3 at = cloth.At(i), away = ways[i];
            float wave = MathF.Sin(at.Z * 2.1f + time) * .6f + MathF.Sin(at.Z * 5.3f + at.X * 2.4f + time * 1.7f) * .4f;
            float by = (quiet + full * speed) * (.35f + .65f * wave) - leans * (push.X * Math.Sign(away.Z) + push.Y * away.X);
            cloth.Move(i, at + away * (free[i] * Math.Max(-.012f, by)));
        }
        cloth.Smooth();
        cloth.Done();
    }
}
