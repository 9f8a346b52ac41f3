using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The low beams go on by themselves when it gets dark, and off when day breaks. In between the driver has his way.
public sealed class DuskLights : Component
{
    const float dusk = .4f, dawn = .25f; // how dark it is, from 0 to 1
    bool isNight;

    public required VehicleController vehicle { get; init; }

    protected override void OnUpdate()
    {
        float dark = Game.Stage.Air.Dark;
        bool isOn = vehicle is { Powertrain.Engine.IsRunning: true }, isDark = isOn && dark > (isNight ? dawn : dusk);
        if (isDark == isNight) return;
        isNight = isDark;
        if (isOn) vehicle.Lights.LowBeam = isDark;
    }
}
