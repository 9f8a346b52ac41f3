using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A long rig that turns out of a yard needs both lanes. Whoever comes there and finds it across the road makes room.
public sealed class YardExitTests
{
    const float room = 14, patience = 15; // metres, seconds
    static readonly LaneGraph graph = Lanes.Of("WorldRegion1");
    static readonly Link lane = graph.Links.Where(static link => link is { ForTraffic: true, Kind: LinkKind.Lane, Twin: >= 0 } && link.Road == "R1_MillRoad").MaxBy(static link => link.Length)!;

    /// A single car on the road before the yard.
    static (TrafficFlow Traffic, TrafficVehicle Car) One(float along)
    {
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(1);
        traffic.Fill();
        var car = traffic.Cars.First(static one => one.Active);
        car.PutOn(lane, along);
        traffic.ReplacePath(car.Index, new(lane.Id, along));
        return (traffic, car);
    }

    abstract class StandingRig(int bodies, float heading) : IPlayerRig
    {
        public int Bodies => bodies;
        public int Coupled => bodies;
        public float Speed => 0;
        public float TurnRate => 0;
        public Vector2 View => Bearing.Forward(heading);
        protected float Heading => heading;
        public abstract Footprint BodyAt(int index);
        public virtual IReadOnlyList<Footprint> Claims => [];
    }

    /// A truck that stands across a road, its trailer still in the yard beside it.
    sealed class TurningRig(Vector2 at, float height, float heading) : StandingRig(2, heading)
    {
        public override Footprint BodyAt(int index) => index == 0
            ? new(at, Heading, 3.2f, 1.28f, height)
            : new(at - Bearing.Forward(Heading) * 2 - Bearing.Forward(Heading - 1) * 6, Heading - 1, 6.5f, 1.28f, height);
    }

    /// Waits in the yard, a few metres beside the road, and needs both lanes.
    sealed class WaitingRig(Vector2 road, float height, float heading) : StandingRig(1, heading)
    {
        public override Footprint BodyAt(int index) => new(road - View * 11, Heading, 3.2f, 1.28f, height);
        public override IReadOnlyList<Footprint> Claims => [new(road, Heading, 6, 1.6f, height)];
    }

    [Theory, InlineData(45, true), InlineData(30, true), InlineData(12, false)]
    public void Whoever_comes_lets_him_out_if_he_can_still_stop(float before, bool halts)
    {
        float along = lane.Length / 2;
        var (traffic, car) = One(along - before);
        (car.Speed, traffic.Player) = (12, new WaitingRig(lane.PointAt(along), lane.HeightAt(along), lane.HeadingAt(along) - MathF.PI / 2));
        for (float seconds = 0; seconds < 7; seconds += TrafficFlow.StepSeconds) traffic.Step();
        Assert.Equal(halts, car.Speed < .5f);
        Assert.Equal(halts, car.Along < along);
        Assert.False(car.Retreats || car.GoesRound);
    }

    /// He hasn't left the yard yet, and can wait another moment.
    [Theory, InlineData(8), InlineData(5), InlineData(2), InlineData(-2)]
    public void Whoever_stands_before_the_yard_drives_on_and_not_back(float before)
    {
        float along = lane.Length / 2, least = along - before;
        var (traffic, car) = One(least);
        (car.Speed, traffic.Player) = (0, new WaitingRig(lane.PointAt(along), lane.HeightAt(along), lane.HeadingAt(along) - MathF.PI / 2));
        for (float seconds = 0; seconds < 2 * patience && car.Link == lane.Id; seconds += TrafficFlow.StepSeconds)
        {
            traffic.Step();
            Assert.InRange(car.Along, least - .1f, lane.Length);
        }
        Assert.True(car.Link != lane.Id || car.Along > along + room, $"it stands {car.Along - along:0.0} m past him");
    }

    [Fact]
    public void A_queue_backs_off_from_a_rig_that_turns_out_of_a_yard()
    {
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        float along = lane.Length / 2;
        // its nose points against those who come, a little to the right
        var rig = new TurningRig(lane.PointAt(along), lane.HeightAt(along), lane.HeadingAt(along) + MathF.PI - .5f);
        traffic.SetDensity(50);
        traffic.Fill();
        traffic.Player = rig;
        float seconds = 0, waited = 0;
        int met = 0;
        for (int i = 0; i < 240 / TrafficFlow.StepSeconds; i++, seconds += TrafficFlow.StepSeconds)
        {
            traffic.Step();
            var first = traffic.Cars.Where(car => car.Active && car.Link == lane.Id && car.PlayerGap < room).MinBy(car => car.PlayerGap);
            if (first != null && waited == 0) met++;
            waited = first is { Speed: < .3f } ? waited + TrafficFlow.StepSeconds : 0;
            Assert.True(waited < patience, $"{first?.Template} stands {first?.PlayerGap:0.0} m before him after {seconds:0} s");
        }
        Assert.True(met > 0, "nobody came");
    }

    /// He needs the road ahead of his bumper, whether the car there would scrape past him or not.
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whoever_stands_in_his_corner_backs_out_of_it(float aside)
    {
        const float needs = 4;
        float along = lane.Length / 2, heading = lane.HeadingAt(along) + MathF.PI - 1;
        var rig = new TurningRig(lane.PointAt(along) + Bearing.Right(lane.HeadingAt(along)) * aside, lane.HeightAt(along), heading);
        var cab = rig.BodyAt(0);
        var corner = cab with { Centre = cab.Centre + cab.Forward * (cab.HalfLength + needs / 2), HalfLength = needs / 2 };
        for (float before = 3; before < 12; before += 1.5f)
        {
            var (traffic, car) = One(along - before);
            (car.Speed, traffic.Player) = (0, rig);
            for (float seconds = 0; seconds < patience; seconds += TrafficFlow.StepSeconds) traffic.Step();
            Assert.False(car.Active && car.Touches(corner), $"{before} m before him it stays");
        }
    }
}
