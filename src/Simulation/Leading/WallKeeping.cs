using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Where no lane leads him, who only keeps his foot on the throttle comes to rest before a fence, a wall or a parked trailer.
public static class WallKeeping
{
    const float wide = 1.2f, low = .5f, keeps = 1.5f, brakes = 1.2f, farthest = 20; // metres, m/s²

    /// Metres a second that end there. Who turns where there is room may come closer.
    public static float Pace(VehicleController truck, float keeps = keeps) => RoomOnWay(truck) is < farthest and var room ? Braking.Pace(0, brakes, room - keeps) : float.MaxValue;

    /// The same for who brakes himself, and has forgotten to. At a walk he may touch what he likes.
    public static float Late(VehicleController truck)
    {
        const float walks = 1.5f, least = .5f; // m/s, metres
        return RoomOnWay(truck) is < farthest and var room ? Braking.Late(truck.Speed, walks, MathF.Max(0, room - least)) : float.MaxValue;
    }

    static float RoomOnWay(VehicleController truck) => truck.Input.IsReversing ? float.MaxValue : RoomBefore(truck, Vector3.Transform(truck.Thing.Forward, Turns.Of(0, truck.Steering.Angle / 2)));

    /// Something stands so near before him that he can't get round it: there he has to back up.
    public static bool StandsBefore(VehicleController truck)
    {
        const float round = 8; // metres
        return RoomBefore(truck, truck.Thing.Forward) < round;
    }

    /// Metres that are left before his nose. It looks from a little behind that, or wouldn't see what he touches.
    static float RoomBefore(VehicleController truck, Vector3 way)
    {
        const float behind = 1; // metres
        var nose = truck.Thing.ToWorld(new(0, wide + low, truck.Bounds.Max.Z - wide));
        return truck.Game.Physics.Sweep(wide, nose - way * behind, way, farthest + behind, out var hit, Layers.Ground | Layers.Trailer.Mask, Stops) ? hit.Distance - behind : float.MaxValue;
    }

    /// Before the rim of a yard: nobody is led out of it but along its lanes. Front: between the front wheels.
    public static float PaceInside(Yard yard, Vector2 front, Vector2 forward)
    {
        const float nose = 2; // metres
        for (float metres = 0; metres < farthest; metres++)
            if (!yard.Contains(front + forward * metres)) return Braking.Pace(0, brakes, metres - nose - keeps);
        return float.MaxValue;
    }

    /// Backwards that ends where the last of his rig would break a fence, too.
    public static float PaceBehind(VehicleController truck) => RoomBehind(truck) is < farthest and var room ? Braking.Pace(0, brakes, room) : float.MaxValue;

    /// Metres that he can back up straight.
    public static float RoomBehind(VehicleController truck)
    {
        const float least = .6f; // metres
        var last = truck;
        while (last.Hitch?.Trailer is { } pin) last = pin.Vehicle;
        var tail = last.Thing.ToWorld(new(0, wide + low, last.Bounds.Min.Z + wide));
        return truck.Game.Physics.Sweep(wide, tail, -last.Thing.Forward, farthest, out var hit, Layers.Ground | Layers.Triggers.Mask, Breaks, triggersToo: true) ? hit.Distance - least : farthest;
    }

    internal static bool Stops(Collider one) => one.Tag == Tags.Wall || one.Body != null;

    /// Or it stops him.
    internal static bool Breaks(Collider one) => one.Tag == Tags.Breaks || !one.IsTrigger && Stops(one);
}
