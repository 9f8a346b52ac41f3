using System.Globalization;

namespace Roadmirth.TestDrive;

/// How long a player follows somebody who drives at less than half of what is allowed, and why that one does.
public sealed class HeldUp(VehicleController truck, TrafficFlow traffic, Thing region) : Component
{
    const float sees = 45, beside = 2, same = .7f; // metres ahead, and beside his way; cosine
    const int queue = 20;
    readonly SortedDictionary<string, float> seconds = [];

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { IsInYard: false } roads || roads.Signs().Limit is not (> 0 and var limit)) return;
        if (Leader() is not { } car || car.Speed >= limit / Dashboard.Shown / 2) return;
        string why = Why(car);
        seconds[why] = seconds.GetValueOrDefault(why) + Clock.Delta;
    }

    TrafficVehicle? Leader()
    {
        var (here, ahead) = ((truck.Body.Position - region.WorldPosition).Plan(), truck.Thing.Forward.Plan());
        var right = Bearing.Right(Bearing.Of(ahead));
        return traffic.Cars.Where(car => car.Active && Vector2.Dot(car.Forward.Plan(), ahead) > same && car.Position.Plan() - here is var way
            && Vector2.Dot(way, ahead) is > 0 and < sees && MathF.Abs(Vector2.Dot(way, right)) < beside).MinBy(car => Vector2.DistanceSquared(car.Position.Plan(), here));
    }

    /// What the first of his queue waits for.
    string Why(TrafficVehicle car)
    {
        for (int i = 0; i < queue && car.Obstacle is { Kind: ObstacleKind.Vehicle, Vehicle: >= 0 and var next, Distance: < sees }; i++) car = traffic.Cars[next];
        return car.Obstacle is { Kind: ObstacleKind.StopLine or ObstacleKind.Boom, Distance: < sees } ? "behind lights, bars and junctions" : car.Fastest < float.MaxValue ? $"behind a slow {car.Template}" : "behind others";
    }

    public override string ToString() => "held up " + string.Join(", ", seconds.Select(static one => string.Create(CultureInfo.InvariantCulture, $"{one.Value:0} s {one.Key}")));
}
