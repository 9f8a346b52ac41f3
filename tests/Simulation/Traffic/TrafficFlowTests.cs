using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What the game asks of traffic, on the plains around a driven rig.
public sealed class TrafficFlowTests
{
    readonly LaneGraph lanes = Lanes.Of("WorldRegion3");
    TrafficFlow traffic;
    DrivenRig rig;

    public TrafficFlowTests() => (traffic, rig) = Start(seed: 1);

    (TrafficFlow, DrivenRig) Start(ulong seed, int density = 50)
    {
        var flow = new TrafficFlow(lanes, SpawnProfile.Of("everyday"), size: 120, seed);
        var player = new DrivenRig(flow, seed + 5);
        flow.Player = player;
        flow.SetDensity(density);
        flow.Fill();
        return (flow, player);
    }

    void Run(float seconds)
    {
        for (int i = 0; i < seconds / TrafficFlow.StepSeconds; i++)
        {
            rig.Step(TrafficFlow.StepSeconds);
            traffic.Step();
        }
    }

    /// A car on a free lane, far from its ends.
    TrafficVehicle Cruiser() => traffic.Cars.First(car => car.Active && !car.HasTrailer && !car.IsPassing && car.Speed > 5 && car.Along > 60
        && lanes.Links[car.Link].Kind == LinkKind.Lane && lanes.Links[car.Link].Length - car.Along > 150);

    [Fact]
    public void A_held_car_stands_until_it_is_released()
    {
        Run(20);
        var car = Cruiser();
        traffic.StartBehaviour(car.Index, new HoldStill());
        Run(6);
        Assert.Equal(0, car.Speed);
        traffic.StopBehaviour<HoldStill>(car.Index);
        Run(4);
        Assert.True(car.Speed > 2);
    }

    [Fact]
    public void Who_is_sent_drives_on_from_there()
    {
        Run(20);
        var before = Cruiser();
        LanePlace place = new(before.Link, before.Along);
        traffic.Remove(before.Index);
        Assert.True(traffic.Send("tern with box", place));
        Run(3);
        Assert.Contains(traffic.Cars, car => car.Active && car.Template == "tern with box" && car.Link == place.Link && car.Along > place.Along + 10);
        Assert.False(traffic.Send("a sledge", place));
    }

    /// A player who stops a few lengths behind a junction holds up those who want past him, and nobody else.
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Nobody_waits_in_a_junction_behind_a_rig_that_stands(ulong seed)
    {
        var valley = Lanes.Of("WorldRegion1");
        var lane = valley.Links.First(link => link is { Kind: LinkKind.Lane, Road: "R1_MillRoad", Length: > 800, RoadFrom: < 800 });
        traffic = new(valley, SpawnProfile.Of("everyday"), size: 60, seed) { TidiesJams = false };
        traffic.Player = rig = new(traffic, 7, new(lane.Id, 45));
        rig.Stay(DrivenRig.Mood.Stop, 1000);
        traffic.SetDensity(50);
        traffic.Fill();
        Run(150);
        var inside = traffic.Cars.Where(car => car.Active && car.Idle > 30 && valley.Areas.Any(area => traffic.Rights.Holds(car.Index, area.Id)));
        Assert.Empty(inside.Select(car => $"{car.Template} at {car.Front:0}"));
    }

    [Fact]
    public void Trailers_stand_on_the_road_with_their_own_wheels()
    {
        var hills = Lanes.Of("WorldRegion1");
        traffic = new(hills, SpawnProfile.Of("everyday"), size: 60, seed: 3);
        traffic.Player = rig = new(traffic, 7);
        traffic.SetDensity(50);
        traffic.Fill();
        for (int i = 0; i < 20; i++)
        {
            Run(2);
            foreach (var car in traffic.Cars.Where(car => car is { Active: true, HasTrailer: true }))
            {
                var wheels = car.TrailerPosition - car.TrailerForward * car.Kind.Towed!.Axle;
                if (hills.Nearest(wheels.Plan(), car.TrailerForward.Plan(), out var under, height: wheels.Y, reach: 2))
                    Assert.InRange(wheels.Y - hills.Links[under.Link].HeightAt(under.Along), -.15f, .15f);
            }
        }
    }

    [Fact]
    public void A_removed_car_leaves_nothing_behind_for_the_next_one()
    {
        Run(20);
        var car = Cruiser();
        traffic.StartBehaviour(car.Index, new HoldStill());
        int uses = car.Uses;
        traffic.Remove(car.Index);
        Assert.False(car.Active);
        traffic.SetDensity(traffic.Cars.Length); // so that it is needed again
        for (int i = 0; i < 120 && car.Uses == uses; i++) Run(1);
        Run(8);
        Assert.True(car.Uses > uses && car.Speed > 1, "the next car with this index still obeys the old hold");
    }

    [Fact]
    public void A_car_backs_off_and_stops_again()
    {
        Run(20);
        var car = Cruiser();
        traffic.StartBehaviour(car.Index, new HoldStill());
        Run(5);
        traffic.StopBehaviour<HoldStill>(car.Index);
        foreach (var other in traffic.Cars)
            if (other != car && Vector2.Distance(other.Front, car.Front) < 60) traffic.Remove(other.Index);
        var (place, forward) = (car.Front, Bearing.Forward(car.Heading));
        traffic.StartBehaviour(car.Index, new Reverse(4));
        Run(3);
        Assert.InRange(Vector2.Dot(car.Front - place, forward), -5, -1.5f);
        Run(6);
        Assert.Empty(car.Behaviours);
        Assert.True(car.Speed > 1);
    }

    [Fact]
    public void A_car_takes_a_new_path_and_makes_room()
    {
        Run(20);
        var car = Cruiser();
        Assert.True(traffic.ClosestWaypoint(car.Position, car.Forward, out var ahead));
        Assert.True(traffic.ReplacePath(car.Index, ahead));
        Assert.False(traffic.ChangeLane(car.Index, right: false));
        Assert.True(traffic.ChangeLane(car.Index, right: true));
        Run(5);
        Assert.True(car.Side < -.5f);
    }

    [Fact]
    public void Density_follows_the_wish_out_of_sight_only()
    {
        traffic.RemoveWithin(rig.Truck.Position, 500);
        Assert.DoesNotContain(traffic.Cars, car => car.Active && Vector3.Distance(car.Position, rig.Truck.Position) <= 500);
        traffic.SetDensity(100);
        Run(60);
        Assert.True(traffic.ActiveCount > 80);
        traffic.SetDensity(0);
        Run(.2f);
        Assert.All(traffic.Cars.Where(car => car.Active), car => Assert.False(traffic.Population.IsHidden(car.Front)));
    }

    /// With no more cars than else, and without a jam.
    [Theory, InlineData("WorldRegion1"), InlineData("WorldRegion2"), InlineData("WorldRegion3"), InlineData("WorldRegion4")]
    public void A_player_on_his_way_nearly_always_meets_somebody(string region)
    {
        traffic = new(Lanes.Of(region), SpawnProfile.Of("everyday"), size: 50, seed: 2) { MeetsPlayer = true };
        traffic.Player = rig = new(traffic, 7);
        rig.Stay(DrivenRig.Mood.Drive, 1000);
        traffic.SetDensity(30);
        traffic.Fill();
        var referee = new Referee(traffic);
        int drives = 0, meets = 0;
        for (int i = 0; i < 300 / TrafficFlow.StepSeconds; i++)
        {
            rig.Step(TrafficFlow.StepSeconds);
            traffic.Step();
            referee.AfterStep();
            if (i % 50 != 0 || rig.Speed < 8) continue;
            drives++;
            if (traffic.Cars.Any(car => car.Active && car.Front - rig.Truck.Front is var way && way.Length() is > 40 and < 250 && Vector2.Dot(Vector2.Normalize(way), rig.View) > .85f)) meets++;
        }
        Assert.Empty(referee.Faults);
        Assert.InRange(traffic.ActiveCount, 20, 30);
        Assert.True(meets > .7f * drives, $"{meets} of {drives} seconds");
    }

    [Fact]
    public void The_same_seed_gives_the_same_traffic()
    {
        Assert.Equal(Trace(4), Trace(4));
        Assert.NotEqual(Trace(4), Trace(5));

        double Trace(ulong seed)
        {
            (traffic, rig) = Start(seed);
            Run(60);
            return traffic.Cars.Where(car => car.Active).Sum(car => (double)car.Front.X * 3 + car.Front.Y + car.Speed);
        }
    }

    [Fact]
    public void A_step_makes_no_garbage()
    {
        Run(60);
        long before = GC.GetAllocatedBytesForCurrentThread(), own = 0;
        for (int i = 0; i < 5000; i++)
        {
            long start = GC.GetAllocatedBytesForCurrentThread();
            rig.Step(TrafficFlow.StepSeconds);
            own += GC.GetAllocatedBytesForCurrentThread() - start;
            traffic.Step();
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before - own, 0, 5000 * 8);
    }
}
