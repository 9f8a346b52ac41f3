using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody has shoved cars where only one fits through. Nobody else may have to wait there for good.
[Collection(nameof(Valley))]
public sealed class KnotTests(Valley valley)
{
    readonly TrafficSimulation traffic = valley.Traffic;
    readonly LaneGraph lanes = valley.Lanes;
    readonly Rig rig = valley.Rig;

    void Run(float seconds, RoadDriver? driver = null)
    {
        for (int i = 0; i < seconds * 50; i++)
        {
            driver?.Step();
            valley.Track.Step();
        }
    }

    float Until(Func<bool> isOver, float most)
    {
        float seconds = 0;
        for (; seconds < most && !isOver(); seconds++) Run(1);
        return seconds;
    }

    /// A way through a conflict area that begins on a road long enough for the rig.
    bool Fits(int way) => lanes.Links[way].ForTraffic && lanes.Links[lanes.Links[way].Previous[0]] is { Kind: LinkKind.Lane, ForTraffic: true, Length: > 70 };

    /// It lies there, and its driver sees how he gets on.
    TrafficCar Wreck(string kind, Link way, float along, float askew)
    {
        Assert.True(traffic.Send(kind, new(way.Id, along)));
        Run(.04f);
        var car = valley.Driving.First(car => car.Vehicle.Template == kind && car.Vehicle.Link == way.Id);
        car.Cab.Release();
        car.Cab.Body.Velocity = default;
        car.Thing.WorldPosition = new(way.PointAt(along).X, way.HeightAt(along) + .1f, way.PointAt(along).Y);
        car.Thing.WorldRotation = Turns.Of(0, way.HeadingAt(along) * 180 / MathF.PI + askew);
        valley.Track.Game.Physics.Sync();
        return car;
    }

    /// The truck that did it stands behind them.
    [Theory]
    [InlineData("bridge", 80, 30), InlineData("bridge", -75, 100), InlineData("lights", 70, 20), InlineData("junction", -80, 100), InlineData("rails", 90, -70)]
    public void Cars_that_lie_across_the_only_way_soon_drive_on(string place, float first, float second)
    {
        const float most = 30, gone = 45; // seconds, metres
        var area = lanes.Areas.First(area => area.Links.Any(Fits) && place == lanes.Links[area.Links[0]].Kind switch
        {
            LinkKind.OneLane => "bridge", LinkKind.RailCrossing => "rails", _ => area.HasLights ? "lights" : "junction",
        });
        var way = lanes.Links[area.Links.First(Fits)];
        var lane = lanes.Links[way.Previous[0]];
        var driver = new RoadDriver(rig, Valley.Line(lane), 0);
        driver.Begin(lane.Points.Length - 5, rolls: false);
        driver.Stop();
        traffic.Initialise();
        Run(1);
        (TrafficCar Car, int Uses)[] wrecks = [.. new[] { Wreck("saloon", way, 7, first), Wreck("estate", way, 13, second) }.Select(static car => (car, car.Uses))];
        bool IsThere((TrafficCar Car, int Uses) one) => one.Car.Thing.Active && one.Car.Uses == one.Uses && Vector3.Distance(one.Car.Position, rig.Position) < gone;
        Assert.InRange(Until(() => !wrecks.Any(IsThere), 90), 3, most);
    }

    /// They went back and forth before him until he gave up.
    [Fact]
    public void Whoever_meets_him_on_a_narrow_bridge_leaves_it()
    {
        var bridge = lanes.Areas.First(static area => area.Lights.TakesTurns);
        var (way, its) = (lanes.Links[bridge.Links[0]], lanes.Links[bridge.Links[1]]);
        var (lane, comes) = (lanes.Links[way.Previous[0]], lanes.Links[its.Previous[0]]);
        var driver = new RoadDriver(rig, [.. Valley.Line(lane), .. Valley.Line(way).Skip(1)], 0) { Limit = 5 };
        driver.Begin(lane.Points.Length - 8, rolls: false);
        driver.Stop();
        traffic.Initialise();
        bool Comes(TrafficCar car) => car.Vehicle.Link == its.Id;
        int waited = 0;
        Until(() =>
        {
            if (waited++ % 15 == 0) traffic.Send("van", new(comes.Id, comes.Length - 45));
            return valley.Driving.Any(car => Comes(car) && car.Vehicle.Along is > 5 and < 25);
        }, 90);
        Run(8, driver);
        driver.Stop();
        Assert.Contains(valley.Driving, Comes);
        Assert.InRange(Until(() => !valley.Driving.Any(Comes), 90), 1, 60);
        Run(15);
        Assert.DoesNotContain(valley.Driving, Comes);
    }
}
