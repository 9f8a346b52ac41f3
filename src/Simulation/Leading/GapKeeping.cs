using Roadmirth.World;

namespace Roadmirth.Simulation;

/// From behind, a truck hides who drives before it, and players ran into one car after the other. So it keeps its distance from
/// them, as real ones do, and stands behind who stands.
public static class GapKeeping
{
    const float wide = 1.1f, keeps = 6, farthest = 70; // metres: half of what has to be free, behind others, and how far it looks
    const float brakes = 2, late = .9f;                // m/s², s: cars brake harder than a truck
    const float comes = -1;                            // m/s: that one is on the other lane

    /// Metres a second that end behind whoever drives or stands before it. Who steers past them, or insists, may come closer.
    public static float Pace(VehicleController truck, bool passes)
    {
        const float backs = -.1f, hard = 2.5f, least = 3; // m/s, m/s², m
        float speed = truck.SignedSpeed, looks = Math.Min(farthest, keeps + late * speed + speed * speed / (2 * brakes));
        var nose = truck.Thing.ToWorld(new(0, wide + .4f, truck.Bounds.Max.Z - wide));
        var (far, forward) = (truck.Bounds.Max.Z + looks, truck.Thing.Forward);
        var way = RoadNavigator.Instance?.Along(nose, far) is { } along ? Vector3.Normalize(new(along.X, forward.Y * along.Length(), along.Y)) // who waits in a bend has his wheels straight
            : Vector3.Transform(forward, Turns.Of(0, truck.Steering.Angle / 2));
        if (speed < backs || truck.Input.IsReversing || !truck.Game.Physics.Sweep(wide, nose, way, looks, out var hit, Layers.Traffic.Mask)) return float.MaxValue;
        float ahead = hit.Collider.Body is { } other ? Vector3.Dot(other.Velocity, truck.Thing.Forward) : 0;
        if (!passes && ahead > comes && speed > ahead && speed > Braking.Pace(ahead, hard, hit.Distance - least)) return RollGuard.AtOnce;
        return ahead < comes ? float.MaxValue : MathF.Max(passes ? RollGuard.Walk : 0, Braking.Pace(ahead, brakes, hit.Distance - keeps - late * MathF.Max(0, ahead)));
    }
}
