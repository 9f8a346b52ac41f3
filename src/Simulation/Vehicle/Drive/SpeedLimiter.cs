namespace Roadmirth.Simulation;

/// Takes the throttle back at the top speed.
public sealed class SpeedLimiter
{
    public bool IsActive { get; set; } = true;
    /// Kilometres per hour; 0 and less: none.
    public float Limit { get; set; }
    /// Brakes with the engine where the road falls.
    public bool IsHard { get; set; }

    internal float Throttle(float wanted, float speed) =>
        Over(speed) is { } over ? Math.Min(wanted, Math.Clamp((.3f - over) / .6f, 0, 1)) : wanted;

    internal float EngineBrake(float speed) => IsHard && Over(speed) is { } over ? Math.Clamp((over - .3f) * .8f, 0, 1) : 0;

    float? Over(float speed) => IsActive && Limit > 0 ? speed - Limit / 3.6f : null;
}
