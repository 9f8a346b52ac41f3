using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Behind a post, or out of a yard, two lanes become one, and at a junction somebody turns into his. Whoever is ahead there goes first: a
/// truck that is led along its lane falls in behind him, and doesn't push him off the road.
public static class JoinKeeping
{
    const float near = 35, looks = 42, step = 3, apart = 2.6f; // metres
    const float behind = 5, brakes = 1.5f, slower = 1.5f;      // metres, m/s², m/s
    const float alike = .5f, turnsIn = -.2f, least = 1;        // cosines, m/s

    /// Metres a second that let everybody in who will be there before it.
    public static float Pace(VehicleController truck)
    {
        float pace = float.MaxValue;
        if (truck.SignedSpeed < least || TrafficSimulation.Instance is not { Flow: { } flow } traffic || RoadNavigator.Instance is not { } roads) return pace;
        var front = truck.Thing.ToWorld(new(0, 0, truck.Bounds.Max.Z));
        Vector2 nose = (front - traffic.Origin).Plan(), forward = Vector2.Normalize(truck.Thing.Forward.Plan()), right = new(forward.Y, -forward.X);
        foreach (var car in flow.Cars)
        {
            if (!car.Active || car.IsAdrift || car.Obstacle.Kind == ObstacleKind.Player || Vector2.DistanceSquared(car.Front, nose) > near * near) continue;
            var away = car.Front + Bearing.Forward(car.Heading) * car.Kind.Nose - nose;
            if (Vector2.Dot(Bearing.Forward(car.Heading), forward) < (flow.Graph.Links[car.Link].Area < 0 ? alike : turnsIn) || Vector2.Dot(away, forward) < 0 || MathF.Abs(Vector2.Dot(away, right)) < apart) continue;
            if (Join(flow, car, roads, front, nose, truck.Bounds.Max.Z) is not var (its, mine) || its > mine) continue;
            pace = MathF.Min(pace, MathF.Max(0, car.Speed - slower) + Braking.Pace(0, brakes, mine - its - car.Kind.Length - behind));
        }
        return pace;
    }

    /// Metres from its bumper and from his to where their ways meet.
    static (float Its, float Mine)? Join(TrafficFlow flow, TrafficVehicle car, RoadNavigator roads, Vector3 front, Vector2 nose, float length)
    {
        for (float mine = step; mine < looks; mine += step)
        {
            if (roads.Along(front, length + mine) is not { } there) return null;
            var way = there.Plan();
            var path = new PathAhead(flow.Graph.Links, car, looks);
            while (path.MoveOn())
                if (Vector2.DistanceSquared(path.Point, nose + way) < apart * apart && Vector2.Dot(Bearing.Forward(path.Heading), Vector2.Normalize(way)) > alike) return (path.Ahead, mine);
        }
        return null;
    }
}
