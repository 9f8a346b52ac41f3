using Roadmirth.World;

namespace Roadmirth.Simulation;

/// From behind, a truck hides who drives before it, and players ran into one car after the other. So it keeps its distance from
/// them, as real ones do, and stands behind who stands.
public static class GapKeeping
{
    const float wide = 1.1f, keeps = 6, farthest = 220; // metres: half of what has to be free, behind others, and how far it looks
    const float brakes = 2, late = .9f;                // m/s², s: cars brake harder than a truck
    const float comes = -1;                            // m/s: that one is on the other lane

    /// Metres a second that end behind whoever drives or stands before it. Who steers past them, or insists, may come closer. `isLate` is for who brakes himself,
    /// and has forgotten to: he steers all the time, so what counts is whether that takes him past.
    public static float Pace(VehicleController truck, bool passes, bool steers = false, bool isLate = false)
    {
        const float backs = -.1f, hard = 2.5f, least = 3; // m/s, m/s², m
        float speed = truck.SignedSpeed, looks = Math.Min(farthest, keeps + late * speed + speed * speed / (2 * brakes));
        if (speed < backs || truck.Input.IsReversing || isLate && passes || Find(truck, looks) is not var (metres, ahead, place)) return float.MaxValue;
        if (isLate) return steers && SteersPast(truck, place) ? float.MaxValue : Braking.Late(speed, MathF.Max(0, ahead), metres - least);
        passes |= steers;
        if (!passes && speed > ahead && speed > Braking.Pace(ahead, hard, metres - least)) return RollGuard.AtOnce;
        return MathF.Max(passes ? RollGuard.Walk : 0, Braking.Pace(ahead, brakes, metres - keeps - late * MathF.Max(0, ahead)));
    }

    /// Somebody stands nose to nose with it: who only waits there waits for long.
    public static bool IsFaced(VehicleController truck)
    {
        const float near = 20, askew = 1.7f, opposite = -.5f; // metres, cosine
        return truck.Game.Physics.Sweep(askew, Nose(truck, askew), truck.Thing.Forward, near, out var hit, Layers.Traffic.Mask) && hit.Collider.Body is { } other
            && Vector3.Dot(other.Thing.Forward, truck.Thing.Forward) < opposite && other.Velocity.Length() < -comes;
    }

    static Vector3 Nose(VehicleController truck, float wide = wide) => truck.Thing.ToWorld(new(0, wide + .4f, truck.Bounds.Max.Z - wide));

    /// On the bend that he drives now he doesn't touch it.
    static bool SteersPast(VehicleController truck, Vector3 place)
    {
        const float room = .5f, walks = 2; // metres, m/s
        var way = truck.Thing.ToLocal(place);
        float bend = truck.Body.AngularVelocity.Y / MathF.Max(walks, truck.Speed);
        return MathF.Abs(way.X - bend * way.Z * way.Z / 2) > truck.Bounds.Max.X + room;
    }

    /// The first one in his lane, where it is, and its m/s. The way is looked at piece by piece: a straight line would leave a bend, and miss a queue there.
    static (float Metres, float Speed, Vector3 Place)? Find(VehicleController truck, float looks)
    {
        const float piece = 18; // metres
        var (from, forward) = (Nose(truck), truck.Thing.Forward);
        float high = from.Y;
        for (float gone = 0; gone < looks; gone += piece)
        {
            float length = MathF.Min(piece, looks - gone);
            var way = RoadNavigator.Instance?.Along(from, truck.Bounds.Max.Z + gone + length) is { } along ? Vector3.Normalize(along with { Y = high + along.Y - from.Y }) // who waits in a bend has his wheels straight
                : Vector3.Transform(forward, Turns.Of(0, truck.Steering.Angle / 2));
            if (truck.Game.Physics.Sweep(wide, from, way, length, out var hit, Layers.Traffic.Mask))
            {
                float metres = gone + hit.Distance;
                if (hit.Collider.Body is not { } other) return (metres, 0, hit.Point);
                if (!Leaves(other, way, metres / MathF.Max(1, truck.Speed))) return (metres, MathF.Max(0, Vector3.Dot(other.Velocity, way)), hit.Point);
            }
            from += way * length;
        }
        return null;
    }

    /// That one drives on the other lane, or will have crossed his in so many seconds.
    static bool Leaves(Body other, Vector3 way, float seconds)
    {
        const float opposite = -.8f, room = 8, spare = 1; // cosine, metres, seconds: who turns off before him is still in his lane
        float along = Vector3.Dot(other.Velocity, way);
        if (along > -comes) return false;
        if (along < comes && Vector3.Dot(other.Thing.Forward, way) < opposite) return true;
        return room / (other.Velocity - along * way).Length() + spare < seconds;
    }
}
