using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Backwards a touch of a key too much folds the rig. Who backs up with his hands off the wheel, roughly on the way, is led under the
/// trailer that waits there or, loaded, into his bay, and halts in it.
public sealed class BackKeeping(RoadNetwork roads)
{
    const float beside = 3, across = .45f;        // metres, radians: so far beside the way he is led
    const float looksAhead = 3, folding = 7;      // metres
    const float mostFolded = .65f, turns = 1.6f;  // radians; how hard he works against a wrong fold
    const float beyond = 12, straight = 25;       // metres
    const float brakes = .5f;                     // m/s²
    const float couples = .8f;                    // m/s
    readonly List<Vector2> way = [];
    bool isUnder;

    public bool IsLeading { get; private set; }

    /// How far the front wheels have to point to the right, in radians, once it leads. `shift` leads from the world into the plan.
    public float Steer(VehicleController truck, Vector3 shift, Vector2? goal, bool steers)
    {
        (IsLeading, Pace) = (false, float.MaxValue);
        if (truck.Hitch is not { } hitch) return 0;
        isUnder &= truck.Input.Throttle > 0;
        if (isUnder && hitch.IsAttached) Pace = 0; // he has his trailer, and doesn't want to push it
        if (steers) return 0;
        return hitch is { Trailer: { } pin, Joint: { } joint } ? IntoBay(truck, pin, joint, shift, goal) : hitch.Nearest is { } next ? Under(truck, hitch, next, shift) : 0;
    }

    /// Metres a second that end at the trailer, or where the load belongs.
    public float Pace { get; private set; }

    float Under(VehicleController truck, Hitch hitch, (Vector3 Way, float Yaw) pin, Vector3 shift)
    {
        var saddle = (truck.Thing.ToWorld(hitch.At) + shift).Plan();
        float heading = Bearing.Of(truck.Thing.Forward.Plan()), its = heading + pin.Yaw * MathF.PI / 180;
        var at = saddle + Bearing.Right(heading) * pin.Way.X + Bearing.Forward(heading) * pin.Way.Z;
        if (!Fits(Spot(at) is var (spot, yard) ? WayIn.Under(spot).Select(one => one.Plan() + yard.Shift) : [], at, its, saddle, heading)
            && !Fits([at + Bearing.Forward(its) * straight], at, its, saddle, heading)) return 0;
        (isUnder, Pace) = (true, Braking.Pace(couples, brakes, Vector2.Distance(at, saddle)));
        var aim = Aim(saddle, looksAhead) - saddle;
        return MathF.Atan(2 * Vector2.Dot(aim, Bearing.Right(heading)) / aim.LengthSquared() * truck.Wheels.Wheelbase);
    }

    float IntoBay(VehicleController truck, Kingpin pin, HitchJoint joint, Vector3 shift, Vector2? goal)
    {
        if (goal is not { } bay || Spot(bay) is not var (spot, yard)) return 0;
        var trailer = pin.Vehicle;
        float axle = trailer.Wheels.Where(static wheel => !wheel.IsFoot).Average(static wheel => wheel.Axle.Z), length = pin.At.Z - axle;
        float heading = Bearing.Of(trailer.Thing.Forward.Plan()), its = (float)spot.Heading * MathF.PI / 180;
        var wheels = (trailer.Thing.ToWorld(new(0, 0, axle)) + shift).Plan();
        var middle = (trailer.Thing.ToWorld(new(0, 0, (trailer.Bounds.Min.Z + trailer.Bounds.Max.Z) / 2)) + shift).Plan();
        var line = WayIn.Of(spot).Select(one => one.Plan() + yard.Shift).ToList();
        if (line.Count == 0 || !Fits(line, line[^1], its, wheels, heading)) return 0;
        Pace = Braking.Pace(0, brakes, Vector2.Dot(middle - (spot.Middle.Plan() + yard.Shift), Bearing.Forward(its)));
        var aim = Aim(wheels, folding) - wheels;
        float wanted = Math.Clamp(MathF.Atan(2 * Vector2.Dot(aim, Bearing.Right(heading)) / aim.LengthSquared() * length), -mostFolded, mostFolded);
        float folded = -joint.Yaw * MathF.PI / 180, steady = MathF.Atan(truck.Wheels.Wheelbase * MathF.Sin(folded) / length);
        return steady - turns * (wanted - folded);
    }

    (TrailerSpot Spot, Yard Yard)? Spot(Vector2 at) => roads.YardAt(at) is { } yard && yard.SpotAt(at) is { } spot ? (spot, yard) : null;

    /// Takes a way, and straight on beyond its end, if he is on it.
    bool Fits(IEnumerable<Vector2> line, Vector2 end, float its, Vector2 here, float heading)
    {
        way.Clear();
        way.AddRange(line);
        way.Add(end);
        way.Add(end - Bearing.Forward(its) * beyond);
        var (at, along) = Nearest(here);
        return IsLeading = Vector2.Distance(at, here) < beside && MathF.Abs(Bearing.Turn(heading, Bearing.Of(way[along] - way[along + 1]))) < across;
    }

    /// So many metres on.
    Vector2 Aim(Vector2 here, float metres)
    {
        var (at, i) = Nearest(here);
        for (; i < way.Count - 1; at = way[++i])
        {
            float far = Vector2.Distance(at, way[i + 1]);
            if (far >= metres) return Vector2.Lerp(at, way[i + 1], metres / far);
            metres -= far;
        }
        return at;
    }

    /// The place on the way, and the point before it.
    (Vector2 At, int Along) Nearest(Vector2 here)
    {
        var (best, along) = (way[0], 0);
        for (int i = 0; i + 1 < way.Count; i++)
        {
            var piece = way[i + 1] - way[i];
            if (piece == Vector2.Zero) continue;
            var at = way[i] + piece * Math.Clamp(Vector2.Dot(here - way[i], piece) / piece.LengthSquared(), 0, 1);
            if (Vector2.DistanceSquared(at, here) < Vector2.DistanceSquared(best, here)) (best, along) = (at, i);
        }
        return (best, along);
    }
}
