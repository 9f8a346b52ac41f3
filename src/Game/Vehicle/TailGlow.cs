using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// At night a trailer's lamps redden the road behind it, most of all when it brakes.
public sealed class TailGlow : Component
{
    const float dusk = .05f, reach = 90, driving = .05f, braking = .14f;
    readonly Decal glow = new(3.6f, 3) { IsLight = true, Reach = reach, Colour = new(1, .26f, .12f) };

    public required VehicleController vehicle { get; init; }
    /// Where its body ends.
    public required float rear { get; init; }

    protected override void OnCreated() => Thing.Add(new Thing("Tail glow", glow) { Position = new(0, .05f, rear - .4f) });

    protected override void OnLateUpdate()
    {
        float strength = vehicle.Lights.IsLit(Lamps.Brake) ? braking : vehicle.Lights.IsLit(Lamps.Tail) ? driving : 0;
        glow.Enabled = strength > 0 && Game.Stage.Air.Dark > dusk && Game.Stage.Settings.Preset != PicturePreset.Low;
        glow.Strength = strength * Game.Stage.Air.Dark;
    }
}
