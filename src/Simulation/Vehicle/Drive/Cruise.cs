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

    /// Learns what a steady speed needs, also while the driver gives it: throttle, or on a slope what holds the truck back.
    internal void Advance(float speed, float pedal, float seconds)
    {
        if (!IsActive)
        {
            (Throttle, EngineBrake, Brakes) = (0, 0, 0);
            steady = Math.Clamp(pedal, 0, 1);
            return;
        }
        if (pedal > 0 && speed > Target) // he wants to go faster
        {
            (Throttle, EngineBrake, Brakes) = (0, 0, 0);
            return;
        }
        const float rests = .1f; // of what the engine brake can do: it doesn't change with the throttle all the time
        float missing = Target - speed;
        float learns = missing * steady < 0 ? .3f : .08f; // where a slope ends it is soon forgotten
        steady = Math.Clamp(steady + missing * seconds * learns, -1.5f, 1);
        float wants = missing * .6f + steady;
        Throttle = Math.Clamp(wants, 0, 1);
        EngineBrake = Math.Clamp(-wants - rests, 0, 1);
        Brakes = Math.Clamp((-wants - rests - 1) * .25f, 0, .3f);
    }
}
