using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody has got onto the other side of the road, and is led over to his own. He stood there for a minute, and all others with him.
public sealed class LetOverTests
{
    const float cab = 3.2f, trailer = 6.5f, wide = 1.28f, other = 3.6f; // metres: halves of a length and of a width; to the other lane

    /// A rig that stands so far along its lane and to the left of it. `leads`: it is led over.
    sealed class Astray(Link lane, float nose, float left, bool leads) : IPlayerRig
    {
        public int Bodies => 2;
        public int Coupled => 2;
        public float Speed => 0;
        public float TurnRate => 0;
        public Vector2 View => BodyAt(0).Forward;
        public Footprint BodyAt(int index) => index == 0 ? At(nose - cab, left, cab) : At(nose - 2 * cab + 1 - trailer, left, trailer);
        public IReadOnlyList<Footprint> Claims { get; } = leads ? [.. Enumerable.Range(1, 6).Select(i => At(lane, nose - cab + 4 * i, left * (1 - i / 6f), cab))] : [];
        Footprint At(float along, float left, float half) => At(lane, along, left, half);
        static Footprint At(Link lane, float along, float left, float half) => new(lane.PointAt(along) - Bearing.Right(lane.HeadingAt(along)) * left, lane.HeadingAt(along), half, wide, lane.HeightAt(along));
    }

    /// A long straight with a lane in both directions, and two cars on one of them, the second right behind the first.
    static (TrafficFlow Traffic, Link Lane, TrafficVehicle First, TrafficVehicle Second) Queue(float nose)
    {
        var graph = Lanes.Of("WorldRegion3");
        var lane = graph.Links.First(link => link is { ForTraffic: true, Kind: LinkKind.Lane, Twin: >= 0, Length: > 250 } && Enumerable.Range(4, 21).All(i => MathF.Abs(link.BendAt(10 * i)) < .002f));
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 3);
        traffic.SetDensity(12);
        traffic.Fill();
        var cars = traffic.Cars.Where(static car => car is { Active: true, Kind.IsLong: false }).Take(2).ToArray();
        foreach (var car in traffic.Cars.Where(car => car.Active && !cars.Contains(car))) traffic.Remove(car.Index);
        foreach (var car in cars)
        {
            car.PutOn(lane, nose - car.Kind.Nose);
            traffic.ReplacePath(car.Index, new(lane.Id, car.Along));
            car.Speed = 0;
            nose -= car.Kind.Length + 1.5f;
        }
        return (traffic, lane, cars[0], cars[1]);
    }

    static void Run(TrafficFlow traffic, float seconds) { for (; seconds > 0; seconds -= TrafficFlow.StepSeconds) traffic.Step(); }

    [Fact]
    public void Who_has_to_wait_beside_him_does_not_press_back_on_those_behind()
    {
        const float nose = 150, waits = 6, most = .5f; // metres, seconds
        var (traffic, lane, first, second) = Queue(nose + 8);
        foreach (var car in new[] { first, second }) traffic.StartBehaviour(car.Index, new HoldForPlayerRig());
        traffic.Player = new Astray(lane, nose, other, leads: true);
        float from = first.Along;
        Run(traffic, waits);
        Assert.InRange(first.Along, from - most, lane.Length);
    }

    [Fact]
    public void Who_was_on_his_way_round_him_backs_off_with_all_behind_and_goes_on_in_his_own_lane()
    {
        const float nose = 150, soon = 40, far = 30; // metres, seconds
        var (traffic, lane, first, second) = Queue(nose);
        var twin = traffic.Graph.Links[lane.Twin];
        foreach (var car in new[] { first, second })
        {
            (car.GoesRound, car.PassTarget, car.SideWished) = (car == first, car == first ? TrafficVehicle.PlayerTarget : TrafficVehicle.NoTarget, car == first ? other : 0);
            if (car == first) car.Shift(other);
        }
        float his = twin.Length * (1 - nose / lane.Length) - .2f;
        traffic.Player = new Astray(twin, his, 0, leads: false);
        float from = first.Along;
        Run(traffic, soon);
        Assert.True(first.Link != lane.Id || first.Along > from + far, $"{first.Along - from:0.0} m");
    }
}
