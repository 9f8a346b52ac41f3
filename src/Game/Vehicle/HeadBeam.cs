using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The light that a head lamp throws on the road.
public sealed class HeadBeam : Component
{
    public required VehicleController vehicle { get; init; }
    public required Beam beam { get; init; }

    protected override void OnUpdate()
    {
        bool isHigh = vehicle.Lights.HighBeam;
        beam.Enabled = vehicle.Lights.LowBeam || isHigh;
        (beam.Strength, beam.Reach) = isHigh ? (1.05f, 150) : (.78f, 90);
        Thing.Angles = Thing.Angles with { X = isHigh ? .5f : 3.5f };
    }
}
