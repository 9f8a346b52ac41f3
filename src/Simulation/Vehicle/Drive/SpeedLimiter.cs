namespace Roadmirth.Simulation;

/// Takes the throttle back at the top speed.
public sealed class SpeedLimiter
{
    public bool IsActive { get; set; } = true;
    /// Kilometres per hour; 0 and less: none.
    public float Limit { get; set; }
    /// Metres a second that who leads the truck allows, anew for each step.
    public float Allowed { private get; set; } = float.MaxValue;
    /// Brakes with the engine where the road falls.
    public bool IsHard { get; set; }

    internal float Throttle(float wanted, float speed) =>
        Over(speed) is { } over ? Math.Min(wanted, Math.Clamp((.3f - over) / .6f, 0, 1)) : wanted;

    internal float EngineBrake(float speed) => IsHard && Over(speed) is { } over ? Math.Clamp((over - .3f) * .8f, 0, 1) : 0;

    internal void Forget() => Allowed = float.MaxValue;

    const float gives = .3f; // m/s: no dial shows more than the truck is said to do

    float? Over(float speed) => MathF.Min(IsActive && Limit > 0 ? Limit / 3.6f - gives : float.MaxValue, Allowed) is < float.MaxValue and var most ? speed - most : null;
}
