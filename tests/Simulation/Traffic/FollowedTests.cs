using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On a narrow road nobody gets past who has a long rig.
public sealed class FollowedTests
{
    /// Stays close behind a car, or far.
    sealed class FollowingRig(LaneGraph graph, TrafficVehicle car, float behind) : IPlayerRig
    {
        public int Bodies => 1;
        public int Coupled => 1;
        public float Speed => car.Speed;
        public float TurnRate => 0;
        public Vector2 View => BodyAt(0).Forward;
        public bool Honks { get; init; }
        public float Left { get; init; }
        public bool WantsPast { get; init; }
        public bool GetsIn { get; init; }

        public Footprint BodyAt(int index)
        {
            var lane = graph.Links[car.Link];
            float along = car.Along - car.Kind.Back - behind - 4;
            return new(lane.PointAt(along) - Bearing.Right(lane.HeadingAt(along)) * Left, lane.HeadingAt(along), 4, 1.28f, lane.HeightAt(along));
        }
    }

    [Theory, InlineData(20, true), InlineData(70, false)]
    public void Who_has_him_at_his_tail_for_long_turns_off_where_he_can(float behind, bool turns)
    {
        int tried = 0;
        foreach (string region in (ReadOnlySpan<string>)["WorldRegion1", "WorldRegion3", "WorldRegion4"])
        {
            var graph = Lanes.Of(region);
            foreach (var lane in graph.Links.Where(static lane => lane is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 280 }))
            {
                var ways = lane.Next.Select(next => graph.Links[next]).Where(static way => way is { ForTraffic: true, Kind: LinkKind.Turn }).ToArray();
                if (Array.Find(ways, static way => way.Turn == TurnWay.Straight) is not { } on || ways.All(static way => way.Turn == TurnWay.Straight)) continue;
                var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
                traffic.SetDensity(6);
                traffic.Fill();
                var car = traffic.Cars.First(static one => one.Active && !one.Kind.IsLongest);
                foreach (var other in traffic.Cars.Where(other => other.Active && other != car)) traffic.Remove(other.Index);
                traffic.SetDensity(1);
                car.PutOn(lane, lane.Length - 250);
                traffic.ReplacePath(car.Index, new(lane.Id, car.Along));
                (car.Speed, car.Followed) = (10, 8);
                (car.Route[0], car.RouteCount) = (on.Id, 1);
                traffic.Player = new FollowingRig(graph, car, behind);
                while (car.Link == lane.Id && car.Along < lane.Length - 40) traffic.Step();
                tried++;
                Assert.True(turns == (graph.Links[car.Route[0]].Turn != TurnWay.Straight), $"{car.Template} on {lane.Road} {lane.Id}");
            }
        }
        Assert.True(tried > 1);
    }

    /// However long he waits for a gap, and also while he is beside it.
    [Theory, InlineData("tractor", 9, 6), InlineData("country bus", 8, 8)]
    public void Nobody_drives_faster_whom_he_wants_to_pass(string kind, float speed, float besideHim)
    {
        var graph = Lanes.Of("WorldRegion3");
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        var lane = graph.Links.First(static lane => lane is { ForTraffic: true, Kind: LinkKind.Lane, MayOvertake: true, Length: > 650 } && Enumerable.Range(60, 590).All(at => MathF.Abs(lane.BendAt(at)) < .005f));
        Assert.True(traffic.Send(kind, new(lane.Id, 60)));
        var slow = traffic.Cars.First(car => car.Active && car.Template == kind);
        slow.Speed = speed;
        if (kind == "tractor")
        {
            traffic.Player = new FollowingRig(graph, slow, 5);
            Drive(30, speed - 1, speed + .1f);
            Assert.InRange(slow.Side, -1.2f, -.5f);
            traffic.Player = new FollowingRig(graph, slow, 5) { WantsPast = true };
            Drive(15, 7, speed + .1f);
            Assert.Equal(7.5f, slow.Speed, .3f);
        }
        traffic.Player = new FollowingRig(graph, slow, -6) { Left = 3.5f };
        Drive(10, besideHim - 1, speed + .1f);
        Assert.Equal(besideHim, slow.Speed, .5f);

        void Drive(float seconds, float least, float most)
        {
            for (float t = 0; t < seconds; t += TrafficFlow.StepSeconds)
            {
                traffic.Step();
                Assert.InRange(slow.Speed, least, most);
            }
        }
    }

    /// Somebody met him beside a row of others, and all of them drove past him.
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_comes_from_behind_lets_him_in_who_has_to_get_back_to_his_lane(bool getsIn)
    {
        const float crawls = 3, ahead = 90; // m/s, metres
        var graph = Lanes.Of("WorldRegion3");
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        var lane = graph.Links.First(static lane => lane is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 500 });
        Assert.True(traffic.Send("saloon", new(lane.Id, 60)));
        var (car, his) = (traffic.Cars.First(static one => one.Active), new TrafficVehicle(0, "saloon"));
        traffic.Player = new FollowingRig(graph, his, 0) { Left = 3.5f, GetsIn = getsIn };
        for (float t = 0; t < 20; t += TrafficFlow.StepSeconds)
        {
            his.PutOn(lane, 60 + ahead + crawls * t);
            his.Speed = crawls;
            traffic.Step();
        }
        Assert.Equal(getsIn, car.Along < his.Along);
    }

    [Fact]
    public void Who_hears_his_horn_keeps_to_the_verge()
    {
        var graph = Lanes.Of("WorldRegion3");
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        var lane = graph.Links.First(static lane => lane is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 500 });
        Assert.True(traffic.Send("saloon", new(lane.Id, 60)));
        var car = traffic.Cars.First(static one => one.Active);
        foreach (bool honks in (ReadOnlySpan<bool>)[false, true])
        {
            traffic.Player = new FollowingRig(graph, car, 20) { Honks = honks };
            for (float t = 0; t < 3; t += TrafficFlow.StepSeconds) traffic.Step();
            Assert.Equal(honks, car.Side < -.5f);
        }
    }

    /// Everybody else drives as fast as he does.
    [Fact]
    public void Somebody_slow_sets_out_before_him_where_he_cannot_see_it()
    {
        var graph = Lanes.Of("WorldRegion3");
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        var (slow, ghost) = (traffic.Cars[^1], new TrafficVehicle(0, "saloon"));
        traffic.SetDensity(1);
        for (int i = 0; i < 8000; i++) traffic.Step(); // he has had his peace
        foreach (var lane in graph.Links.Where(static lane => lane is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 280 }))
        {
            ghost.PutOn(lane, 60);
            ghost.Speed = 12;
            traffic.Player = new FollowingRig(graph, ghost, 5);
            for (int i = 0; i < 10; i++) traffic.Step();
            if (slow.Active) break;
        }
        Assert.True(slow.Active);
        Assert.True(Vector2.Distance(slow.Front, ghost.Front) > 170);
    }
}
