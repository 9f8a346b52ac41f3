using System.Numerics;
using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Arms over the road: at tolls, checkposts and level crossings.
[Collection(nameof(Valley))]
public sealed class BarrierTests(Valley valley)
{
    readonly Track track = valley.Track;

    [Fact]
    public void A_crossing_closes_before_the_train_and_opens_behind_it()
    {
        var region = RegionRecord.Get("WorldRegion1")!;
        RegionTrains.AddTo(valley.Land, region);
        var trains = track.Game.Add(new TrainManager());
        var crossing = track.Game.Find<LevelCrossing>()!;
        var record = region.Rails.Crossings.First(one => one.Id == crossing.Thing.Name);
        BarrierArm[] arms = [.. crossing.Barriers.Select(barrier => barrier.Thing.Get<BarrierArm>()!)];
        Assert.Equal(2, arms.Length);
        track.Run(3);
        Assert.False(crossing.IsClosed);
        Assert.All(arms, arm => Assert.Equal(1, arm.Lift));

        Assert.True(trains.TrySpawnTrain(new() { trainProfile = TrainProfile.Get("goods") }, out var handle));
        var train = handle!.TrainRoot;
        double closed = 0, down = 0, first = 0, last = 0, open = 0;
        for (int i = 0; i < 90 * 50 && open == 0; i++)
        {
            track.Step();
            double now = track.Game.Clock.Now;
            if (closed == 0 && crossing.IsClosed) closed = now;
            if (down == 0 && closed > 0 && arms.All(arm => arm.Lift == 0)) down = now;
            bool isOver = train.All<RailVehicle>().Any(wagon => Vector3.Distance(wagon.Thing.WorldPosition, crossing.Thing.WorldPosition) < 9);
            if (isOver) (first, last) = (first == 0 ? now : first, now);
            if (closed > 0 && !crossing.IsClosed) open = now;
        }
        train.Destroy();
        Assert.True(record.At > 0 && first > 0, "no train came");
        Assert.InRange(first - down, 6, 16);
        Assert.InRange(open - last, 0, 3);
    }

    /// Whoever drives through a shut one knocks it aside, and his truck hardly notices.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_arm_rises_for_a_truck_or_is_knocked_aside(bool isShut)
    {
        var post = valley.Land.Named("R1_TimberCheck_Forward")!;
        var lane = valley.Lanes.Links.Where(link => link.Kind == LinkKind.TruckPost).MinBy(link => link.Points.Min(point => Vector2.Distance(point, post.WorldPosition.Plan())))!;
        var before = valley.Lanes.Links[lane.Previous[0]];
        Vector3[] line = [.. Valley.Line(before).TakeLast(60).SkipLast(1), .. Valley.Line(lane)];
        var driver = new RoadDriver(valley.Rig, line, 0) { Limit = 6 };
        valley.Traffic.ShutDown();
        driver.Begin(5, rolls: false);
        track.Run(3);
        var arms = post.All<BarrierArm>();
        Assert.NotEmpty(arms);
        Assert.All(arms, arm => Assert.Equal(0, arm.Lift));
        valley.Rig.Truck.Damage.Repair();
        foreach (var arm in arms) arm.IsShut = isShut ? true : null;
        driver.Begin(5);
        bool wasKnocked = false, wasUp = false;
        for (int i = 0; i < 60 * 50 && !driver.IsThere; i++)
        {
            driver.Step();
            track.Step();
            wasKnocked |= arms.Any(arm => arm.IsKnockedAside);
            wasUp |= arms.Any(arm => arm.Lift == 1);
        }
        Assert.True(driver.IsThere);
        Assert.Equal(isShut, wasKnocked);
        Assert.Equal(!isShut, wasUp);
        Assert.Equal(0, valley.Rig.Truck.Damage.Amount, .01f);
        foreach (var arm in arms) arm.IsShut = null;
    }
}
