namespace Roadmirth.Simulation;

/// How broken a vehicle is, from 0 to 1. A blow counts by how much it changes the vehicle's speed.
public sealed class Damage
{
    const float harmless = .6f, wrecks = 22; // metres per second

    public bool IsEnabled { get; set; } = true;
    public float Amount
    {
        get;
        set
        {
            float next = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : field;
            if (next == field) return;
            field = next;
            Changed.Send(next);
        }
    }
    public Signal<float> Changed { get; } = new();

    public void Repair() => Amount = 0;

    /// Impulse in newton seconds, mass in kilograms.
    internal void Hit(float impulse, float mass)
    {
        float blow = impulse / mass - harmless;
        if (IsEnabled && blow > 0) Amount += blow / wrecks;
    }
}
