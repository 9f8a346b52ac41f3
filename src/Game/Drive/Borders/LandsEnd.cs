using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Where a region's land ends and no road leads on, a rig is slowed down softly and comes to a stop: nobody falls off the world.
public sealed class LandsEnd : Component
{
    const float reach = 40, rim = 6, softly = 4, creeps = .8f; // metres, m/s², m/s
    const float thick = 4, high = 800;

    /// Metres from the region's middle.
    public required float half { get; init; }

    /// For the region's object.
    public static Thing New(float half)
    {
        var all = new Thing("Land's end", new LandsEnd { half = half });
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            all.Add(new Thing("Rim", new Box(x == 0 ? 2 * half : thick, high, z == 0 ? 2 * half : thick)) { Position = new Vector3(x, 0, z) * (half - rim + thick / 2), Layer = Layers.BoundaryStopper });
        return all;
    }

    protected override void OnPhysics()
    {
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { Body.IsKinematic: false } truck) return;
        for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle) part.Body.Velocity = Slowed(part);
    }

    Vector3 Slowed(VehicleController part)
    {
        var (at, speed) = (part.Thing.WorldPosition - Thing.WorldPosition, part.Body.Velocity);
        float nose = part.Bounds.Max.Z;
        return new(Along(at.X, speed.X), speed.Y, Along(at.Z, speed.Z));

        float Along(float place, float outwards)
        {
            float left = half - rim - nose - MathF.Abs(place);
            if (left > reach || place * outwards <= 0) return outwards;
            float allowed = creeps + MathF.Sqrt(2 * softly * MathF.Max(0, left));
            return Math.Clamp(outwards, -allowed, allowed);
        }
    }
}
