using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// Sweeps the two wiper arms: off, slow, fast.
public sealed class WiperController : Component
{
    const float returns = .5f;

    /// Angles at rest and at the top of its sweep.
    public sealed class Wiper
    {
        public Thing? arm { get => field.IfAlive; init; }
        public Vector3 startRotation { get; init; }
        public Vector3 endRotation { get; init; } = new(0, 20, 60);

        /// Strokes done so far; odd ones lead down.
        internal float Strokes, Carried, Waits;
    }

    public Wiper leftWiper { get; init; } = new();
    public Wiper rightWiper { get; init; } = new();
    /// Seconds from rest to top, or back.
    public float slowSweepTime { get; init; } = .6f;
    public float fastSweepTime { get; init; } = .4f;
    /// The right arm starts this much later.
    public float mirrorDelay { get; init; } = .15f;
    public VehicleSound? vehicleSound { get => field.IfAlive; init; }

    int currentState;
    bool isRunning;
    float activeSweepTime;

    /// 0 off, 1 slow, 2 fast.
    public int CurrentState => currentState;
    public Signal<Wiper> OnWiperReachedTop { get; } = new();
    public Signal<Wiper> OnWiperReturnedBottom { get; } = new();

    public void ToggleSpeed() => Set((currentState + 1) % 3);

    void Set(int state)
    {
        int before = currentState;
        currentState = state;
        float time = state == 1 ? slowSweepTime : fastSweepTime;
        if (state == 0) StopWipers();
        else if (isRunning && before > 0) activeSweepTime = time; // they go on from where they are
        else StartWipers(time);
    }

    public void StartWipers(float sweepTime)
    {
        (isRunning, activeSweepTime) = (true, Math.Max(sweepTime, .01f));
        foreach (var wiper in (ReadOnlySpan<Wiper>)[leftWiper, rightWiper])
        {
            (wiper.Strokes, wiper.Carried, wiper.Waits) = (0, 0, wiper == rightWiper ? mirrorDelay : 0);
            wiper.arm?.Angles = wiper.startRotation;
        }
    }

    public void StopWipers()
    {
        if (!isRunning) return;
        isRunning = false;
        Return(leftWiper);
        Return(rightWiper);
    }

    void Return(Wiper wiper)
    {
        if (wiper.arm is not { } arm) return;
        var (from, to) = (arm.Rotation, Turns.Of(wiper.startRotation));
        Animate(returns, share => { if (!isRunning) wiper.arm?.Rotation = Quaternion.Slerp(from, to, share); }, Ease.OutSine);
    }

    protected override void OnUpdate()
    {
        if (!isRunning) return;
        Sweep(leftWiper);
        Sweep(rightWiper);
    }

    void Sweep(Wiper wiper)
    {
        if (wiper.arm is not { } arm || (wiper.Waits -= Clock.RealDelta) > 0) return;
        float before = wiper.Strokes, now = before + Clock.Delta / activeSweepTime + wiper.Carried, end = MathF.Floor(before) + 1;
        // however long a frame, each stroke is seen to reach its end
        (wiper.Strokes, wiper.Carried) = now < end ? (now, 0) : (end, Math.Min(now - end, .9f));
        float way = wiper.Strokes % 2, share = .5f - .5f * MathF.Cos(MathF.PI * way);
        arm.Rotation = Quaternion.Normalize(Quaternion.Lerp(Turns.Of(wiper.startRotation), Turns.Of(wiper.endRotation), share));
        if (now < end) return;
        vehicleSound?.PlayOneShot(VehicleSoundType.Wiper, true);
        (way == 1 ? OnWiperReachedTop : OnWiperReturnedBottom).Send(wiper);
    }
}
