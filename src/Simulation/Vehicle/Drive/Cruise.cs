namespace Roadmirth.Simulation;

/// Holds a speed: with the throttle, then with the engine brake, at last with the brakes.
public sealed class Cruise
{
    public bool IsActive { get; set; }
    /// Metres per second.
    public float Target { get; set; }

    internal float Throttle { get; private set; }
    internal float EngineBrake { get; private set; }
    internal float Brakes { get; private set; }
    float steady;

    /// Learns the throttle that a steady speed needs, also while the driver gives it.
    internal void Advance(float speed, float pedal, float seconds)
    {
        if (!IsActive)
        {
            (Throttle, EngineBrake, Brakes) = (0, 0, 0);
            steady = Math.Clamp(pedal, 0, 1);
            return;
        }
        float missing = Target - speed;
        steady = Math.Clamp(steady + missing * seconds * .08f, 0, 1);
        Throttle = Math.Clamp(missing * .6f + steady, 0, 1);
        EngineBrake = Math.Clamp((-missing - .8f) * .6f, 0, 1);
        Brakes = Math.Clamp((-missing - 1.2f) * .15f, 0, .3f);
    }
}
