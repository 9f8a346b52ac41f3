using Roadmirth.Game.Drive;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// One picture of a film, from cut to cut. The truck is at a place on its region's main loop and drives on; the eye stands
/// beside the loop, or moves along it. All lengths are metres, and metres a second.
public sealed record Shot(float Seconds, double Truck, float Pace, double Eye, float Aside, float Up, float EyePace = 0)
{
    /// Degrees at its beginning and at its end.
    public (float From, float To) Lens { get; init; } = (34, 34);
    /// What it looks at, seen from the truck: up, and ahead.
    public (float Up, float Ahead) Middle { get; init; } = (2.2f, -3);
    /// Metres by which the eye rises.
    public float Rise { get; init; }
    /// Looks at this place on the loop, and lets the truck pass.
    public double? LooksAt { get; init; }

    public double TruckAt(float time) => Truck + Pace * time;

    public (Vector3 At, Quaternion Turn, float Lens) EyeAt(Layout layout, float time)
    {
        float share = Math.Clamp(time / Seconds, 0, 1);
        var (foot, along) = RoadPilot.Place(layout, Eye + EyePace * time);
        var right = Vector3.Normalize(Vector3.Transform(Vector3.UnitX, along) with { Y = 0 });
        var eye = foot + right * Aside + Vector3.UnitY * (Up + Rise * share);
        var (target, way) = RoadPilot.Place(layout, LooksAt ?? TruckAt(time));
        return (eye, Turns.Looking(target + Vector3.Transform(new(0, 0, Middle.Ahead), way) + Vector3.UnitY * Middle.Up - eye), float.Lerp(Lens.From, Lens.To, share));
    }
}
