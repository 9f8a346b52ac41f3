using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Tells when the engine starts and stops, and holds the switch of the engine brake. Stalling and sounds are still to come.
public sealed class VehicleEngine : Component
{
    const float strength = .8f;

    public required VehicleController vehicle { get; init; }
    /// The truck has an engine brake.
    public bool isJakeBrake { get; init; } = true;
    public bool isJakeBraking { get; private set; }
    /// Length of each half of what is seen when it starts.
    public float engineStartTime { get; init; } = 2;
    public Signal<bool> OnEngineStarted { get; } = new();

    protected override void OnStart() => vehicle.Powertrain?.Engine.Switched.Listen(this, OnEngineStarted.Send);

    public bool SetJakeBrake()
    {
        isJakeBraking = !isJakeBraking;
        vehicle.Brakes.OffThrottle = isJakeBraking ? strength : 0;
        return isJakeBraking;
    }

    public bool IsJakeBrakeActive() => isJakeBraking;
}
