using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A rig stands half beside the road before a railway crossing or a junction, its nose over the edge.
public sealed class VergeTests
{
    const float longest = 60; // seconds

    static readonly LaneGraph graph = Lanes.Of("WorldRegion1");

    sealed class StandingRig(Link lane, float nose, float aside) : IPlayerRig
    {
        const float cab = 3.2f, trailer = 6.5f, wide = 1.28f, inwards = .08f;

        float heading => lane.HeadingAt(nose) - inwards;
        public int Bodies => 2;
        public int Coupled => 2;
        public float Speed => 0;
        public float TurnRate => 0;
        public Vector2 View => Bearing.Forward(heading);

        public Footprint BodyAt(int index)
        {
            var tip = lane.PointAt(nose) + Bearing.Right(lane.HeadingAt(nose)) * aside;
            return index == 0 ? new(tip - View * cab, heading, cab, wide, lane.HeightAt(nose)) : new(tip - View * (2 * cab - 1 + trailer), heading, trailer, wide, lane.HeightAt(nose));
        }
    }

    static (TrafficFlow Traffic, TrafficVehicle Car, Link Lane) Meet(string kind, LinkKind end, float before, float aside)
    {
        var lane = graph.Links.First(link => link is { ForTraffic: true, Kind: LinkKind.Lane, Twin: >= 0, Length: > 150, Next.Length: > 0 } && link.Next.All(next => graph.Links[next].Kind == end));
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        traffic.Send(kind, new(lane.Id, lane.Length - before - 70));
        traffic.Player = new StandingRig(lane, lane.Length - before, aside);
        return (traffic, traffic.Cars.First(one => one.Active), lane);
    }

    [Theory]
    [InlineData("saloon", LinkKind.RailCrossing)]
    [InlineData("country bus", LinkKind.RailCrossing)]
    [InlineData("tern with box", LinkKind.RailCrossing)]
    [InlineData("saloon", LinkKind.Turn)]
    [InlineData("country bus", LinkKind.Turn)]
    [InlineData("tern with box", LinkKind.Turn)]
    public void Whoever_comes_drives_past_it(string kind, LinkKind end)
    {
        foreach (float before in (float[])[0, 10, 70])
            foreach (float aside in (float[])[2, 2.5f])
            {
                var (traffic, car, lane) = Meet(kind, end, before, aside);
                for (float seconds = 0; seconds < longest && car.Active && car.Link == lane.Id; seconds += TrafficFlow.StepSeconds) traffic.Step();
                Assert.True(car.Link != lane.Id, $"{before} m before the end, {aside} m aside: it stands {car.PlayerGap:0.0} m before him");
            }
    }

    [Fact]
    public void Before_a_shut_bar_and_when_it_opens_everybody_keeps_his_place()
    {
        var (traffic, car, lane) = Meet("saloon", LinkKind.RailCrossing, before: 2, aside: 0);
        var way = graph.Links[lane.Next[0]];
        for (float seconds = 0; seconds < longest; seconds += TrafficFlow.StepSeconds)
        {
            traffic.Rights.Shut(way.Area, seconds < longest - 5 ? ~0ul : 0);
            traffic.Step();
            Assert.False(car.GoesRound, $"it pulls out after {seconds:0} s");
        }
    }
}
