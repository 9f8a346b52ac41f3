namespace Roadmirth.Simulation;

/// Between engine and gearbox. It works by itself, as in every modern truck: opens before the engine dies, closes as it
/// speeds up. Whoever has a pedal may open it further.
public sealed class Clutch(float torque)
{
    readonly float built = torque;
    public float MostTorque { get; private set; } = torque;
    /// For an engine that the usual one would slip behind.
    public void Strengthen(float to) => MostTorque = Math.Max(built, to);
    /// 0 closed, 1 pressed down.
    public float Pedal { get; set => field = Math.Clamp(value, 0, 1); }
    /// Off: only the pedal opens it, and the engine can be stalled.
    public bool IsAutomatic { get; set; } = true;
    /// 0 open, 1 closed.
    public float Closed { get; private set; }
    /// Newton metres that go through it.
    public float Torque { get; internal set; }

    /// How much it can carry at this moment.
    internal float Carries(Engine engine, float gearboxRpm, float throttle, float sinceShift)
    {
        float idle = engine.IdleRpm;
        Closed = 1;
        if (IsAutomatic)
        {
            float from = idle * .97f, until = idle + 80 + 330 * throttle;
            Closed = throttle > .01f || gearboxRpm > idle * 1.02f ? Math.Clamp((engine.Rpm - from) / (until - from), 0, 1) : 0;
            if (gearboxRpm > idle * 1.15f) Closed = Math.Max(Closed, Math.Min(1, sinceShift / .15f));
        }
        Closed *= 1 - Pedal;
        return Closed * Closed * MostTorque;
    }
}
