using System.Diagnostics;
using Roadmirth.Simulation;
using Roadmirth.World;
using Xunit.Abstractions;

namespace Roadmirth.Tests;

/// Traffic as objects of a game, on the plains.
public sealed class TrafficSimulationTests : GameTest
{
    readonly ITestOutputHelper output;
    readonly Thing region;
    readonly TrafficSimulation traffic;

    public TrafficSimulationTests(ITestOutputHelper output)
    {
        this.output = output;
        Game.Assets.Background = static _ => { }; // nobody looks
        region = Game.Add(new Thing("Region", new RegionLanes(Lanes.Of("WorldRegion3"))) { Position = new(1200, 5, 0) });
        traffic = Game.Add(new TrafficSimulation { PoolSize = 60, InitialActive = 50, Seed = 2 });
    }

    List<TrafficCar> Driving()
    {
        var driving = new List<TrafficCar>();
        foreach (var (_, car) in traffic.Cars) if (car.Thing.Active) driving.Add(car);
        return driving;
    }

    TrafficCar Cruiser() => Driving().First(car => car.Trailer == null && car.Speed > 8 && car.Vehicle.Along > 80
        && traffic.ClosestWaypoint(car.Position, car.Forward) is { } place && Lanes.Of("WorldRegion3").Links[place.Link] is { Kind: LinkKind.Lane, Length: > 400 } link && place.Along < link.Length - 250);

    [Fact]
    public void Cars_drive_where_the_lanes_are_and_go_along_when_the_world_is_moved()
    {
        Assert.True(traffic.Initialise());
        Assert.InRange(traffic.ActiveCount, 45, 50);
        Game.Run(seconds: 3);
        var car = Cruiser();
        var (place, other) = (car.Thing.WorldPosition, region.WorldPosition);
        Game.Run(seconds: 1);
        Assert.InRange(Vector3.Distance(place, car.Thing.WorldPosition), car.Speed * .8f, car.Speed * 1.2f);
        Assert.Equal(Tags.Traffic, car.Thing.Tag);

        place = car.Thing.WorldPosition;
        region.Position = new(-40, 0, 300);
        traffic.MoveOrigin();
        Assert.Equal(0, Vector3.Distance(place + region.WorldPosition - other, car.Thing.WorldPosition), 1.5f);
        Game.Run(seconds: 1);
        Assert.True(car.Speed > 5);
    }

    [Fact]
    public void Nobody_drives_in_a_region_that_is_hidden()
    {
        traffic.Initialise();
        region.Active = false;
        Game.Run(seconds: 1);
        Assert.Empty(Driving());
        region.Active = true;
        Game.Run(seconds: 1);
        Assert.InRange(Driving().Count, 45, 50);
    }

    /// After a tow, or behind a border: whoever was on his way there ran into him before he had seen him.
    [Theory, InlineData(-2), InlineData(32)]
    public void Nobody_runs_into_a_player_who_is_set_down_before_him(float metres)
    {
        const float length = 28; // metres
        var truck = Game.Add(new Thing("Truck", new Body { Mass = 9000, IsKinematic = true }, new Box(2.5f, 3, length)) { Tag = VehicleFactory.Player, Layer = Layers.Player, Position = new(0, 500, 0) });
        traffic.Player = truck;
        traffic.Initialise();
        Game.Run(seconds: 3);
        var crashes = new List<TrafficCrash>();
        traffic.Crashed.Listen(Game, crashes.Add);
        var car = Driving().Where(static one => one.Vehicle.Along > 80).MaxBy(static one => one.Speed)!;
        (truck.WorldPosition, truck.WorldRotation) = (car.Position + car.Forward * (metres + length / 2) + Vector3.UnitY * 1.6f, car.Thing.WorldRotation);
        Game.Add(new Thing("Ground", new Box(60, 1, 60)) { Position = truck.WorldPosition - Vector3.UnitY * 2.1f });
        truck.Get<Body>()!.IsKinematic = false;
        Game.Physics.Sync();
        Game.Run(seconds: 8);
        Assert.Empty(crashes);
    }

    [Fact]
    public void Who_is_hit_is_left_to_the_forces_and_drives_on_when_he_can()
    {
        traffic.Initialise();
        Game.Run(seconds: 2);
        var car = Cruiser();
        traffic.StartBehaviour(car.Index, new HoldStill());
        Game.Run(seconds: 5);
        Game.Add(new Thing("Ground", new Box(60, 1, 60)) { Position = car.Thing.WorldPosition - new Vector3(0, .5f, 0) });
        var crashes = new List<TrafficCrash>();
        traffic.Crashed.Listen(Game, crashes.Add);
        var stone = Game.Add(new Thing("Stone", new Body { Mass = 6000, Velocity = car.Forward * 14 }, new Box(1.5f, 1, 1.5f)) { Tag = VehicleFactory.Player, Layer = Layers.Player });
        stone.WorldPosition = car.Thing.WorldPosition - car.Forward * 6 + new Vector3(0, .8f, 0);
        RunUntil(() => car.IsAdrift);
        Assert.True(car.IsAdrift);
        var crash = crashes.First(one => one.Index == car.Index);
        Assert.Equal(ObstacleKind.Player, crash.Kind);
        Assert.InRange(crash.Speed, 11, 15);
        RunUntil(() => car.Thing.Child("Horn")!.Get<SoundSource>()!.IsPlaying);
        Assert.True(car.Thing.Child("Horn")!.Get<SoundSource>()!.IsPlaying, "He says nothing");

        stone.Destroy();
        traffic.StopBehaviour<HoldStill>(car.Index);
        Assert.InRange(RunUntil(() => !car.IsAdrift), 4, 20);
        Game.Run(seconds: 8);
        Assert.True(car.Speed > 3);
    }

    [Fact]
    public void Who_is_leaned_on_gives_way_without_jumping_to_and_fro()
    {
        traffic.Initialise();
        Game.Run(seconds: 2);
        var car = Cruiser();
        traffic.StartBehaviour(car.Index, new HoldStill());
        Game.Run(seconds: 5);
        var body = new Body { Mass = 30_000, HasGravity = false };
        var truck = Game.Add(new Thing("Truck", body, new Box(2.5f, 3, 8)) { Tag = VehicleFactory.Player, Layer = Layers.Player });
        (truck.WorldPosition, truck.WorldRotation) = (car.Thing.WorldPosition - car.Thing.Right * 4 - car.Forward * 6, car.Thing.WorldRotation);
        var (way, at, farthest) = (Vector3.Normalize(car.Forward + car.Thing.Right * .4f) * 3, car.Thing.WorldPosition, 0f);
        for (int i = 0; i < 400; i++)
        {
            body.Velocity = way;
            Game.Frame(1 / 60d);
            farthest = Math.Max(farthest, Vector3.Distance(car.Thing.WorldPosition, at));
            at = car.Thing.WorldPosition;
        }
        Assert.False(car.IsAdrift);
        Assert.InRange(farthest, .01f, .25f); // metres from one picture to the next
    }

    [Fact]
    public void A_removed_car_is_hidden_at_once_and_comes_back_as_the_same_object()
    {
        traffic.PoolSize = 45; // all of them are needed
        traffic.Initialise();
        Game.Run(seconds: 1);
        var car = Driving()[0];
        var thing = car.Thing;
        traffic.Remove(car.Index);
        traffic.Remove(-1);
        Assert.False(thing.Active);
        traffic.SetDensity(45);
        RunUntil(() => thing.Active);
        Assert.True(thing.Active);
        traffic.ShutDown();
        Assert.Empty(Driving());
    }

    /// Both ends of the covered bridge are shut: nobody gets in. One opens: traffic flows again, from there only.
    [Fact]
    public void Traffic_stops_for_closed_ends_and_booms()
    {
        var lanes = Lanes.Of("WorldRegion3");
        var bridge = lanes.Areas.First(area => area.Lights.TakesTurns);
        var ends = bridge.Links.Select(link => lanes.Links[link]).Select(link => new Thing("End", new RoadBlock())
        {
            Position = new(link.Points[0].X, link.Heights[0], link.Points[0].Y), Angles = new(0, link.Headings[0] * 180 / MathF.PI, 0),
        }).ToArray();
        foreach (var end in ends) region.Add(end);
        traffic.Initialise();
        int[] Passed(float seconds)
        {
            var passed = new HashSet<int>[] { [], [] };
            for (float t = 0; t < seconds; t += .5f)
            {
                Game.Run(.5, 50);
                foreach (var car in Driving()) for (int i = 0; i < 2; i++) if (car.Vehicle.Link == bridge.Links[i]) passed[i].Add(car.Index);
            }
            return [passed[0].Count, passed[1].Count];
        }
        Game.Run(10, 50); // who couldn't stop any more
        Assert.Equal([0, 0], Passed(12));
        ends[1].Active = false;
        var open = Passed(35);
        Assert.Equal(0, open[0]);
        Assert.True(open[1] > 0);
    }

    [Fact]
    public void What_a_step_costs()
    {
        traffic.Initialise();
        Game.Run(seconds: 5, 50);
        long garbage = GC.GetAllocatedBytesForCurrentThread(), clock = Stopwatch.GetTimestamp();
        const int steps = 500;
        Game.Run(steps / 50d, 50);
        double each = Stopwatch.GetElapsedTime(clock).TotalMicroseconds / steps, bytes = (GC.GetAllocatedBytesForCurrentThread() - garbage) / (double)steps;
        output.WriteLine($"{traffic.ActiveCount} cars with bodies: {each:0} µs and {bytes:0} bytes a step");
        Assert.InRange(bytes, 0, 500);
    }
}
