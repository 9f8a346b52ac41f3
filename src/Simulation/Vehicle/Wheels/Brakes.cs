namespace Roadmirth.Simulation;

/// Air brakes: the pedal fills cylinders, which takes a moment. The parking brake holds by springs.
public sealed class Brakes
{
    const float fills = .25f, vents = .15f; // seconds
    const float parks = .65f;                // share of the load that the parking brake holds
    bool wasPulled;

    /// The retardation they are made for, in g.
    public float Strength { get; set; } = .70f;
    /// How far the parking brake is on, 0 to 1.
    public float Handbrake { get; set => field = Math.Clamp(value, 0, 1); }
    /// The parking brake stays where it is: one pull sets it, the next one releases it.
    public bool IsLatching { get; set; } = true;
    /// How hard the truck slows down by itself when the throttle is left; .25 is the engine brake in full.
    public float OffThrottle { get; set => field = Math.Clamp(value, 0, 1); }
    internal float EngineBrake => Math.Min(OffThrottle * 4, 1);
    /// Something slows the truck down: pedal or engine brake.
    public bool IsBraking { get; private set; }
    /// 0 to 1, a moment behind the pedal.
    public float Pressure { get; private set; }

    internal void Advance(float pedal, float handbrake, float engineBrake, float seconds)
    {
        Pressure += Math.Clamp(Math.Clamp(pedal, 0, 1) - Pressure, -seconds / vents, seconds / fills);
        bool isPulled = handbrake > .5f;
        if (!IsLatching) Handbrake = handbrake;
        else if (isPulled && !wasPulled) Handbrake = Handbrake > .5f ? 0 : 1;
        wasPulled = isPulled;
        IsBraking = Pressure > .02f || engineBrake > .05f;
    }

    /// The torque on a wheel follows the load it carries at rest.
    internal float Torque(Wheel wheel)
    {
        float grip = Pressure * Strength * wheel.BrakeShare;
        if (wheel.Axle.Parks) grip = Math.Max(grip, Handbrake * parks);
        return grip * wheel.Spring.Rest * wheel.Radius;
    }

    /// A trailer's brakes hang on its truck's air.
    internal void Follow(Brakes truck) => (Pressure, Handbrake, IsBraking) = (truck.Pressure, truck.Handbrake, truck.IsBraking);
}
