namespace Roadmirth.Simulation;

/// A diesel: power over its speed, its own friction and brake, a governor that keeps it idling, and a starter.
public sealed class Engine
{
    const float toRpm = 30 / MathF.PI, crankRpm = 190, crankSeconds = 1.1f, settles = 2, stallRpm = 130;

    public Engine(EngineData data)
    {
        Kilowatts = data.Kilowatts;
        IdleRpm = data.IdleRpm;
        LimiterRpm = data.LimiterRpm;
        BrakeKilowatts = data.BrakeKilowatts;
        Inertia = data.Inertia;
        Curve = new(data.Curve);
    }

    // An upgrade writes these.
    public float Kilowatts { get; set; }
    public float IdleRpm { get; set; }
    public float LimiterRpm { get; set; }
    public PowerCurve Curve { get; set; }
    public float BrakeKilowatts { get; set; }
    public float Inertia { get; }
    /// What a wreck has left of its power, 0 to 1.
    public float Health { get; set; } = 1;

    public bool IsRunning { get; private set; }
    public bool IsCranking => cranking > 0;
    /// Whoever reaches for the key now still means to start it.
    public bool HasJustStarted => IsRunning && settling > 0;
    public float Rpm => Speed * toRpm;
    /// 0 to 1 at the limiter.
    public float RpmFraction => Math.Clamp(Rpm / LimiterRpm, 0, 1);
    /// How hard it works, 0 to 1.
    public float Load { get; private set; }
    /// How hard it brakes, 0 to 1.
    public float Braking { get; private set; }
    /// It runs now, or stands still.
    public Signal<bool> Switched { get; } = new();

    /// Radians per second.
    internal float Speed { get; set; }
    /// Power that went into the crankshaft in the last sub-step, in kilowatts: what the fuel is burnt for.
    internal float Burning { get; private set; }
    float cranking, settling;

    /// Turns the starter until the engine runs. Without fuel it tries in vain.
    public void Start()
    {
        if (!IsRunning && !IsCranking) cranking = crankSeconds;
    }

    public void Stop()
    {
        cranking = 0;
        Switch(false);
    }

    /// Running at once, as a truck that was left so.
    public void Run()
    {
        cranking = 0;
        Speed = Math.Max(Speed, IdleRpm / toRpm);
        Switch(true);
    }

    void Switch(bool on)
    {
        if (IsRunning == on) return;
        IsRunning = on;
        Switched.Send(on);
    }

    /// Starter and stalling, once per step.
    internal void Advance(bool hasFuel, float seconds)
    {
        if (IsRunning && (!hasFuel || Rpm < stallRpm)) Switch(false);
        settling = Math.Max(0, settling - seconds);
        if (!IsCranking) return;
        cranking = Math.Max(0, cranking - seconds);
        if (cranking > 0 || !hasFuel) return;
        settling = settles;
        Switch(true);
    }

    /// Full power at a speed, in watts.
    internal float Power(float rpm) => Curve.At(rpm / LimiterRpm) * Kilowatts * Health * 1000;

    /// How far the throttle must be open for this torque at the flywheel.
    internal float ThrottleFor(float torque)
    {
        float friction = Friction;
        return (torque + friction) / (Power(Rpm) / Math.Max(Speed, 20) + friction);
    }

    float Friction => (90 + .06f * Rpm) * Kilowatts / 368;

    /// The torque at the flywheel, in newton metres.
    internal float Torque(float throttle, float brake, float seconds)
    {
        float friction = Friction;
        float most = Power(Rpm) / Math.Max(Speed, 20);
        float given = IsRunning ? Math.Max(Limited(throttle), Math.Clamp((IdleRpm - Rpm) / 60, 0, 1)) : 0;
        Braking = given < .02f && IsRunning ? brake : 0;
        Load += (given - Load) * Math.Min(1, seconds / .1f);
        Burning = given * (most + friction) * Speed / 1000;
        float holding = Braking * BrakeKilowatts * 1000 / 230 * Math.Clamp(Rpm / 2200, 0, 1.05f);
        float starter = IsCranking ? Math.Clamp((crankRpm - Rpm) / 40, 0, 1) * 4 * friction : 0;
        if (!IsRunning && !IsCranking && Speed < 1) return -Speed * Inertia / seconds;
        return given * (most + friction) + starter - friction - holding;
    }

    float Limited(float throttle) => throttle * Math.Clamp(1 - (Rpm - LimiterRpm) / 60, 0, 1);
}
