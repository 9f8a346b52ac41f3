using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A long rig turns left beside somebody who stands at the corner, or drives straight over a road.
[Collection(nameof(Valley))]
public sealed class CrossKeepingTests(Valley valley)
{
    const int before = 15, after = 30; // metres of his way before and after the bend
    const float radius = 11;

    /// Round a corner to the left, from a place and heading.
    static WayRound Round(Vector2 from, float heading)
    {
        var line = new List<Vector2> { from };
        int bend = (int)(radius * MathF.PI / 2);
        for (int i = 0; i < before + bend + after; i++)
        {
            if (i >= before && i < before + bend) heading -= 1 / radius;
            line.Add(line[^1] + Bearing.Forward(heading));
        }
        return new([.. line], 0, before, before + bend, 0);
    }

    /// His trailer touched who was still backing off.
    [Fact]
    public void He_waits_until_a_car_has_made_way_for_his_trailer()
    {
        const float inside = 3.5f, rolls = 1.5f; // metres from the middle of his way, where only his trailer comes; m/s
        valley.Traffic.Initialise();
        var car = valley.Traffic.Flow!.Cars.First(static one => one is { Active: true, HasTrailer: false });
        var truck = valley.Rig.Truck;
        var origin = valley.Traffic.Origin;
        float heading = car.Heading + MathF.PI / 4, axle = truck.Wheels[0].Axle.Z;
        var local = Round(default, heading);
        int corner = before + (int)(radius * MathF.PI / 4);
        var at = local.Line[corner] - Bearing.Right(heading - MathF.PI / 4) * inside;
        var start = car.Front - at; // of his front wheels
        var place = start - Bearing.Forward(heading) * axle;
        valley.Rig.Place(new Vector3(place.X, car.Position.Y, place.Y) + origin, Turns.Of(0, heading * 180 / MathF.PI));
        var way = Round(start, heading);

        Assert.True(Pace(makesWay: 1) < Pace(makesWay: 0) - 1);

        float Pace(float makesWay)
        {
            (car.Speed, car.MakesWay) = (rolls, makesWay);
            return new CrossKeeping().Pace(truck, way, origin, seconds: 1);
        }
    }

    /// He only rolled past his stop sign, into whoever was in the junction already.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Who_drives_straight_over_a_road_lets_those_pass_who_go_first(DrivingHelp help)
    {
        const float before = 3, away = 30, comes = 10, step = .02f; // metres of his bumper and of somebody's before the junction; m/s, seconds
        const int chances = 20;
        valley.Traffic.Initialise();
        var (flow, truck) = (valley.Traffic.Flow!, valley.Rig.Truck);
        var car = flow.Cars.First(static one => one is { Active: true, HasTrailer: false });
        var ways = (from area in flow.Graph.Areas where !area.HasLights from mine in area.Links from its in area.Links select (Mine: flow.Graph.Links[mine], Its: flow.Graph.Links[its], Area: area))
            .Where(static one => one.Mine.Turn == TurnWay.Straight && one.Area.Rank[one.Mine.Slot] >= SignKeeping.GivesWay && one.Area.Rank[one.Its.Slot] == 0 && one.Area.Conflicts(one.Mine.Slot, one.Its.Slot)).ToArray();
        int tried = 0;
        foreach (var (mine, its, _) in ways)
        {
            Link lane = flow.Graph.Links[mine.Previous[0]], other = flow.Graph.Links[its.Previous[0]];
            float at = lane.Length - before - truck.Bounds.Max.Z;
            valley.Rig.Place(new Vector3(lane.PointAt(at).X, lane.HeightAt(at) + .1f, lane.PointAt(at).Y) + valley.Traffic.Origin, Turns.Of(0, lane.HeadingAt(at) * 180 / MathF.PI));
            car.PutOn(other, other.Length - away);
            for (int i = 0; i == 0 || i < chances && car.Route[0] != its.Id; i++) flow.ReplacePath(car.Index, new(other.Id, car.Along)); // it may turn off before him
            if (car.Route[0] != its.Id) continue;
            car.Speed = comes;
            var (hand, waits) = (new LeadingHand(RoadNetwork.Whole) { Help = help }, false);
            var shift = Layout.Whole[0].Record.Placement.WorldPosition.At - valley.Traffic.Origin;
            for (float t = 0; t < 1.5f; t += step)
            {
                truck.Input.State = truck.Input.State with { Throttle = 1 };
                truck.Input.Steering = hand.Lead(truck, truck.Thing.WorldPosition + shift, 0, step, null);
                valley.Track.Step(step);
                waits |= truck.RollGuard.Slows == WaitFor.Gap;
            }
            Assert.True(waits, $"{lane.Road} over {other.Road}");
            tried++;
        }
        Assert.NotEqual(0, tried);
    }
}
