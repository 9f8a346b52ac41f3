namespace Roadmirth.TestDrive;

/// Notes cars that stand in the rig's sight for long though nothing holds them that a driver would understand: a red light, a
/// shut bar, or a queue before one.
[Order(11)] // after its watch
public sealed class LongStands(VehicleController truck) : Component
{
    const float longest = 20, sight = 150; // seconds, metres

    readonly Dictionary<int, (int Uses, float Seconds)> standing = [];

    public List<string> Faults { get; } = [];

    static TrafficFlow Traffic => TrafficSimulation.Instance!.Flow!;

    protected override void OnPhysics()
    {
        var here = truck.Body.Position - TrafficSimulation.Instance!.Origin;
        foreach (var car in Traffic.Cars)
        {
            if (!car.Active || car.IsAdrift || car.Speed > .3f || Vector3.Distance(car.Position, here) > sight || IsUnderstood(car)) { standing.Remove(car.Index); continue; }
            var (uses, seconds) = standing.GetValueOrDefault(car.Index);
            if (uses != car.Uses) seconds = 0;
            standing[car.Index] = (car.Uses, seconds + Clock.PhysicsDelta);
            if (seconds <= longest && seconds + Clock.PhysicsDelta > longest) Faults.Add($"{Clock.Now:0} s, rig at {here.X:0}, {here.Z:0} driving {truck.Speed:0.0} m/s: stands for {longest} s: {Chain(car)}");
        }
    }

    /// At the head of its queue.
    static bool IsUnderstood(TrafficVehicle car)
    {
        var head = Head(car);
        if (head.Obstacle.Kind == ObstacleKind.Player && head.FacingPlayer == 0 && Vector2.Dot(head.Forward.Plan(), Traffic.Player!.BodyAt(0).Forward) > .7f) return true; // behind him
        return head.Obstacle.Kind == ObstacleKind.Boom || head.Obstacle.Kind == ObstacleKind.StopLine && head.Refused is Refusal.RedLight or Refusal.Closed;
    }

    static TrafficVehicle Head(TrafficVehicle car)
    {
        for (int i = 0; i < 30 && car.Obstacle.Kind == ObstacleKind.Vehicle; i++) car = Traffic.Cars[car.Obstacle.Vehicle];
        return car;
    }

    string Chain(TrafficVehicle car)
    {
        string all = Tell(car);
        for (int i = 0; i < 4 && car.Obstacle.Kind == ObstacleKind.Vehicle; i++) all += " behind " + Tell(car = Traffic.Cars[car.Obstacle.Vehicle]);
        return all;
    }

    static string Tell(TrafficVehicle car) =>
        $"[{car.Index} {car.Template} at {car.Front.X:0}, {car.Front.Y:0} {Traffic.Graph.Links[car.Link].Road} {Traffic.Graph.Links[car.Link].Kind} heading {car.Heading * 57.3f:0} side {car.Side:0.0} {car.Speed:0.0} m/s before {car.Obstacle.Kind} {car.Obstacle.Distance:0.0} m {car.Refused}{(car.GoesRound ? " round" : car.IsPassing ? " passing" : "")}{(car.AsksRound ? " asks" : "")}{(car.Retreats ? " retreats" : "")}]";
}
