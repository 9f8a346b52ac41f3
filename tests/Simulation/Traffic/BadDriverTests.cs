/*
 * Puts a rig in the way of the valley's traffic, from behind, head on and across the road, and
 * checks how many cars are hit or leave their lane. Run steps the driver, if there is one, and
 * then the track, and has Watch look at the cars on the way; Watch gathers them in wrecks and
 * strays, which the tests check at the end. Queue and Stand prepare a scene. A test class is made
 * anew for each case, so both sets begin empty, while the valley, its rig and its traffic are
 * shared.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;
using Xunit.Abstractions;

namespace Roadmirth.Tests;

/// Real traffic on real ground around somebody who can't drive. Whatever he does, cars keep to the road; only who was really
/// hit leaves it.
[Collection(nameof(Valley))]
public sealed class BadDriverTests(Valley valley, ITestOutputHelper output)
{
    const float inLane = 2.5f; // metres: whoever is out further has left the road, overtaking aside

    readonly TrafficSimulation traffic = valley.Traffic;
    readonly LaneGraph lanes = valley.Lanes;
    readonly Rig rig = valley.Rig;
    /// <summary>
    /// Indices of cars, each counted once however long it stays adrift or off its lane.
    /// </summary>
    readonly HashSet<int> wrecks = [], strays = [];

    void Run(float seconds, RoadDriver? driver = null)
    {
        for (int i = 0; i < seconds * 50; i++)
        {
            driver?.Step();
            valley.Track.Step();
            // Ten looks a second are enough, at 50 steps.
            if (i % 5 == 0) foreach (var car in valley.Driving) Watch(car);
        }
    }

    void Watch(TrafficCar car)
    {
        // Add is false for a car that is known already, so it is written down only once. A wreck
        // is still checked for its lane below, and may count as both.
        if (car.IsAdrift && wrecks.Add(car.Index)) output.WriteLine($"{car.Vehicle.Template} was hit {Vector3.Distance(car.Position, rig.Position):0} m from the rig at {rig.Kmh:0} km/h");
        var at = car.Position.Plan();
        // The search reaches twice as far as the limit and takes lanes of any direction. A car 2 m
        // from the nearest lane is in order; one at 3 m is found but strays, and so does one with
        // no lane within 5 m.
        if (car.Vehicle.IsPassing || lanes.Nearest(at, default, out var place, true, car.Position.Y, inLane * 2) && Vector2.Distance(at, lanes.Links[place.Link].PointAt(place.Along)) < inLane) return;
        if (strays.Add(car.Index)) output.WriteLine($"{car.Vehicle.Template} has left its lane at {at}");
    }

    /// <summary>
    /// Sets the rig still at a point of the lane with its brakes on. The turn is in degrees from
    /// the lane's heading: 0 looks along it, 180 against it. The short run goes past Watch, so
    /// nothing is counted yet.
    /// </summary>
    void Stand(Link lane, int at, float turn)
    {
        rig.Place(new(lane.Points[at].X, lane.Heights[at] + .2f, lane.Points[at].Y), Turns.Of(0, lane.Headings[at] * 180 / MathF.PI + turn));
        (rig.Truck.Input.Throttle, rig.Truck.Input.Brakes) = (0, 1);
        valley.Track.Run(.1);
    }

    /// Shuts the wooden bridge, and waits until some stand before it.
    (Link Lane, float Rear) Queue(out Thing[] shut)
    {
        var bridge = lanes.Areas.First(area => area.Lights.TakesTurns);
        var lane = lanes.Links[lanes.Links[bridge.Links[0]].Previous[0]];
        // A block at the start of each of the bridge's links shuts it from every side. The caller
        // has to destroy them.
        shut = [.. bridge.Links.Select(id => lanes.Links[id]).Select(end => valley.Track.Game.Add(new Thing("End", new RoadBlock { BothWays = true }) { Position = new(end.Points[0].X, end.Heights[0], end.Points[0].Y) }))];
        Stand(lanes.Links[lanes.Links[bridge.Links[0]].Next[0]], 60, 0); // beyond it, where he is in nobody's way
        traffic.Initialise();
        TrafficCar[] waiting = [];
        // Waits up to 200 s for four standing cars; if fewer come, the check below fails here and
        // not later in the test.
        for (int i = 0; i < 200 && waiting.Length < 4; i++)
        {
            Run(1);
            waiting = [.. valley.Driving.Where(car => car.Vehicle.Link == lane.Id && car.Speed < .5f)];
        }
        Assert.InRange(waiting.Length, 4, 20);
        // The rear end of the last car, in metres along the lane: one at 120 with 3 m behind its
        // middle ends at 117.
        return (lane, waiting.Min(car => car.Vehicle.Along - car.Vehicle.Kind.Back));
    }

    [Theory]
    [InlineData(16, 0)]
    [InlineData(32, 1)]
    public void A_queue_that_is_hit_from_behind_stays_a_queue(float kmh, int mostWrecks)
    {
        var (lane, rear) = Queue(out var shut);
        // From km/h to m/s: 16 becomes 4.4 and 32 becomes 8.9.
        var driver = new RoadDriver(rig, Valley.Line(lane), 0) { Limit = kmh / 3.6f };
        // Begin takes the index of a point, and metres are used for it here: a queue that ends at
        // 117 puts the rig at point 62.
        driver.Begin((int)rear - 55);
        Run(12, driver);
        driver.Stop();
        // Time for the rig to stand, and for pushed cars to show whether they leave the lane.
        Run(5);
        Assert.InRange(rig.Kmh, -1, 1);
        Assert.InRange(wrecks.Count, 0, mostWrecks);
        Assert.InRange(strays.Count, 0, mostWrecks);
        foreach (var end in shut) end.DestroyNow();
    }

    /// Against the traffic and over every junction, at the speed of somebody who looks for his way.
    [Fact]
    public void Nobody_leaves_the_road_for_one_who_comes_on_the_wrong_side()
    {
        traffic.Initialise();
        // Only lanes with a twin have traffic coming the other way. In 30 s at 7 m/s he gets about
        // 210 m, so lanes up to 300 m are left out.
        foreach (var lane in lanes.Links.Where(link => link.Kind == LinkKind.Lane && link.Twin >= 0 && link.Length > 300).Take(5))
        {
            var driver = new RoadDriver(rig, Valley.Line(lane, -3.4f), 0) { Limit = 7 };
            driver.Begin(5);
            Run(30, driver);
        }
        Assert.Empty(strays);
        Assert.Empty(wrecks);
    }

    /// Nose to nose he keeps his foot down, and nudges the other again and again.
    [Fact]
    public void Who_presses_on_against_somebody_is_let_through()
    {
        var lane = lanes.Links.First(link => link.Kind == LinkKind.Lane && link.IsThroughRoad && link.Twin >= 0 && link.Length > 300);
        traffic.Initialise();
        Stand(lane, lane.Points.Length / 2, 180);
        TrafficCar? other = null;
        for (int i = 0; i < 60 && other == null; i++)
        {
            Run(1);
            // It must stand because of him: a car that waits for something else would prove
            // nothing.
            other = valley.Driving.FirstOrDefault(car => car.Vehicle.Link == lane.Id && car.Speed < .3f && car.Vehicle.Obstacle.Kind == ObstacleKind.Player);
        }
        var at = rig.Position;
        (rig.Truck.Input.Throttle, rig.Truck.Input.Brakes) = (.4f, 0);
        Run(25);
        rig.Truck.Input.Throttle = 0;
        // He has to get on by more than 15 m in 25 s with less than half throttle. If nobody ever
        // stopped before him, that fails as well.
        Assert.True(other != null && Vector3.Distance(at, rig.Position) > 15, $"{other?.Vehicle.Template} {Vector3.Distance(at, rig.Position):0.0} m");
    }

    [Fact]
    public void Nobody_leaves_the_road_for_one_who_stands_across_it()
    {
        traffic.Initialise();
        foreach (var lane in lanes.Links.Where(link => link.Kind == LinkKind.Lane && link.IsThroughRoad && link.Length > 200).Take(3))
        {
            // Turned by 75 degrees in the middle of the lane, the rig bars it almost squarely for
            // a whole minute.
            Stand(lane, lane.Points.Length / 2, 75);
            Run(60);
        }
        Assert.Empty(strays);
        Assert.Empty(wrecks);
    }
}
