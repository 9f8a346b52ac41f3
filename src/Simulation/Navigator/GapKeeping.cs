using Roadmirth.World;

namespace Roadmirth.Simulation;

/// From behind, a truck hides who drives before it, and players ran into one car after the other. So it slows down behind others,
/// as real ones do, to a walk: whoever wants to push somebody still can.
public static class GapKeeping
{
    const float wide = 1.1f, keeps = 6, farthest = 70; // metres: half of what has to be free, behind others, and how far it looks
    const float brakes = 2;                            // m/s²
    const float comes = -1;                            // m/s: that one is on the other lane

    /// Metres a second that end behind whoever drives or stands before it.
    public static float Pace(VehicleController truck)
    {
        float speed = truck.SignedSpeed, looks = Math.Min(farthest, keeps + speed * speed / (2 * brakes));
        var nose = truck.Thing.ToWorld(new(0, wide + .4f, truck.Bounds.Max.Z - wide));
        var way = Vector3.Transform(truck.Thing.Forward, Turns.Of(0, truck.Steering.Angle / 2)); // into the bend, or past them
        if (speed <= 0 || !truck.Game.Physics.Sweep(wide, nose, way, looks, out var hit, Layers.Traffic.Mask)) return float.MaxValue;
        float ahead = hit.Collider.Body is { } other ? Vector3.Dot(other.Velocity, truck.Thing.Forward) : 0;
        return ahead < comes ? float.MaxValue : MathF.Max(RollGuard.Walk, MathF.Sqrt(ahead * ahead + 2 * brakes * MathF.Max(0, hit.Distance - keeps)));
    }
}
