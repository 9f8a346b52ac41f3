using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A long rig needs more of a junction than its lane. Whoever is in the way there gives it room, and holds up nobody else.
public sealed class CornerTests
{
    static (TrafficFlow, TrafficVehicle) Alone(LaneGraph graph, Link link, float along)
    {
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        traffic.Fill();
        var car = traffic.Cars.First(static one => one.Active);
        along -= car.Kind.Nose;
        car.PutOn(link, along);
        traffic.ReplacePath(car.Index, new(link.Id, along));
        car.Speed = 0;
        return (traffic, car);
    }

    [Fact]
    public void Who_waits_behind_him_keeps_the_junction_free_for_others()
    {
        var graph = Lanes.Of("WorldRegion3");
        foreach (var lane in graph.Links.Where(link => link is { ForTraffic: true, Kind: LinkKind.Lane, Length: > 220 } && link.Next.Any(next => graph.Links[next].Kind == LinkKind.Turn)))
        {
            var (traffic, car) = Alone(graph, lane, lane.Length - 150);
            car.Speed = lane.SpeedAt(car.Along);
            var rig = new DrivenRig(traffic, 1, new(lane.Id, lane.Length - 8));
            rig.Stay(DrivenRig.Mood.Stop, 1000);
            traffic.Player = rig;
            for (float seconds = 0; seconds < 15; seconds += TrafficFlow.StepSeconds) traffic.Step();
            int area = graph.Links[lane.Next.First(next => graph.Links[next].Kind == LinkKind.Turn)].Area;
            Assert.False(car.Active && traffic.Rights.Holds(car.Index, area), $"{car.Template} on {lane.Road}");
        }
    }

    /// His cab is nearly round, and the trailer comes after it over the corner.
    sealed class TurningRig(Link turn, float along) : IPlayerRig
    {
        public int Bodies => 2;
        public int Coupled => 2;
        public float Speed => 5;
        public float TurnRate => 0;
        public Vector2 View => Bearing.Forward(turn.HeadingAt(along));
        public Footprint BodyAt(int index) => index == 0
            ? new(turn.PointAt(along), turn.HeadingAt(along), 3.2f, 1.28f, turn.HeightAt(along))
            : new(turn.PointAt(along) - View * 2 - Bearing.Forward(turn.HeadingAt(0) - .5f) * 6, turn.HeadingAt(0) - .5f, 6.8f, 1.28f, turn.HeightAt(along));
    }

    [Fact]
    public void Who_waits_where_his_trailer_cuts_the_corner_makes_room()
    {
        const float soon = 3, before = .5f, enough = .8f;
        var graph = Lanes.Of("WorldRegion2");
        int made = 0;
        foreach (var turn in graph.Links.Where(static link => link is { ForTraffic: true, Kind: LinkKind.Turn, Turn: TurnWay.Left, Length: > 25 }))
        {
            if (graph.Links[turn.Next[0]].Twin is not (>= 0 and var twin)) continue;
            var (traffic, car) = Alone(graph, graph.Links[twin], graph.Links[twin].Length - before);
            traffic.StartBehaviour(car.Index, new HoldForPlayerRig());
            traffic.Player = new TurningRig(turn, turn.Length * .8f);
            float start = car.Along;
            for (float seconds = 0; seconds < soon; seconds += TrafficFlow.StepSeconds) traffic.Step();
            if (start - car.Along > enough) made++;
        }
        Assert.True(made > 3, $"{made} made room");
    }
}
