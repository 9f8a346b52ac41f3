namespace Roadmirth.Simulation;

/// The hand that rests on the wheel of a truck whose driver has only keys: it keeps his lane, and leads him round where he turns off.
public sealed class LeadingHand(RoadNetwork roads)
{
    const float sharpest = 1.2f; // radians
    readonly LaneKeeping keeping = new(roads);
    readonly TurningOff turning = new(roads);

    /// Leads a truck at a place on the plan through this step, no faster than the bends bear. `route` says whether its GPS leads over
    /// a link, if it leads at all. What is left of the driver's wish is his own.
    public float Lead(VehicleController truck, Vector3 place, float wish, float seconds, Func<int, bool>? route)
    {
        var forward = truck.Thing.Forward.Plan();
        float points = turning.Steer(truck, place.Plan() + forward * truck.Wheels[0].Axle.Z, Bearing.Of(forward), place.Y, wish, seconds, route), most = truck.Steering.Sideways;
        truck.Steering.Follows = turning.IsLeading ? MathF.Tan(Math.Clamp(points, -sharpest, sharpest)) / truck.Wheels.Wheelbase
            : keeping.Bend(place.Plan(), forward, place.Y, truck.SignedSpeed, wish != 0, seconds);
        truck.RollGuard.Pace = turning.IsLeading ? turning.Pace(most) : keeping.Pace(truck.Speed, most);
        return turning.TakesKey ? 0 : wish;
    }
}
