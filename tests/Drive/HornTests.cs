using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Nobody blows his horn for nothing.
public sealed class HornTests : GameTest
{
    [Theory, InlineData(50, true), InlineData(-30, false)]
    public void Who_comes_answers_with_horn_and_lamps(float ahead, bool answers)
    {
        DriveShowcases.Begin(Game, "WorldRegion1", 560, null, 10);
        while (Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) Game.Frame(1 / 60d);
        Game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, traffic) = (VehicleManager.Instance!.ActiveVehicle!.vc!, TrafficSimulation.Instance!);
        Game.Run(1);
        var graph = traffic.Flow!.Graph;
        var there = truck.Body.Position + truck.Thing.Forward * ahead - traffic.Origin;
        Assert.True(graph.Nearest(there.Plan(), -truck.Thing.Forward.Plan(), out var lane, true, there.Y, 8));
        var car = traffic.Cars[traffic.Flow.Cars.First(static one => one.Active && one.Template == "saloon").Index]!;
        foreach (var other in traffic.Flow.Cars) if (other.Active && other != car.Vehicle) traffic.Remove(other.Index);
        car.Vehicle.PutOn(graph.Links[lane.Link], lane.Along);
        traffic.ReplacePath(car.Index, lane);
        car.Vehicle.Speed = 5;
        Game.Frame(1 / 60d);
        truck.Input.ReadsPlayer = false;
        truck.Input.State = truck.Input.State with { Horn = true };
        bool flashed = false, honked = false;
        for (int i = 0; i < 90; i++)
        {
            Game.Frame(1 / 60d);
            (flashed, honked) = (flashed || car.Greets, honked || car.Thing.Child("Horn")!.Get<SoundSource>()!.IsPlaying);
        }
        Assert.Equal((answers, answers, false), (flashed, honked, car.Greets));
    }
}
