using System.Numerics;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A driver has touched a car and waits. He doesn't have to back off: it does.
public sealed class NudgeTests : GameTest
{
    [Fact]
    public void Whose_nose_is_touched_makes_room_after_a_moment()
    {
        const float moment = 6.5f, pace = 1; // seconds, m/s
        DriveShowcases.Begin(Game, "WorldRegion1", 560, null, 10);
        while (Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) Game.Frame(1 / 60d);
        Game.Find<RoadPilot>()?.Thing.Destroy();
        var (traffic, truck) = (TrafficSimulation.Instance!, VehicleManager.Instance!.ActiveVehicle!.vc!);
        Game.Run(1);
        var graph = traffic.Flow!.Graph;
        var here = truck.Body.Position - traffic.Origin;
        Assert.True(graph.Nearest(here.Plan(), truck.Thing.Forward.Plan(), out var lane, true, here.Y, 5));
        var link = graph.Links[lane.Link];
        var way = Turns.Of(0, link.HeadingAt(lane.Along) * 180 / MathF.PI);
        var place = new Vector3(link.PointAt(lane.Along).X, link.HeightAt(lane.Along), link.PointAt(lane.Along).Y) + traffic.Origin;
        VehicleRecoveryManager.Instance!.ResetPositionToPose(place + Vector3.Transform(new(3.2f, 0, -2), way), way * Turns.Of(0, -22));
        Game.Run(.5);

        TrafficCar car = null!;
        foreach (var (_, one) in traffic.Cars) if (one.Thing.Active && one.Vehicle.Template == "saloon") car = one;
        traffic.StartBehaviour(car.Index, new HoldStill());
        car.Vehicle.PutOn(link, lane.Along);
        traffic.ReplacePath(car.Index, lane);
        car.Vehicle.Speed = 0;
        bool touched = false;
        traffic.Crashed.Listen(truck, _ => touched = true);
        for (int i = 0; i < 600 && !touched; i++)
        {
            truck.Launch(pace);
            Game.Frame(1 / 60d);
        }
        Assert.True(touched);
        traffic.StopBehaviour<HoldStill>(car.Index);

        var before = car.Position;
        for (float t = 0; t < moment; t += .1f)
        {
            truck.Launch(0);
            Game.Run(.1);
        }
        Assert.True(Vector3.Dot(car.Position - before, car.Forward) < -.8f, $"moved by {car.Position - before}");
    }
}
