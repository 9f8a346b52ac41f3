/*
 * Tests junction lights, one-lane stretches and the parking bay, mostly on small objects built by
 * hand instead of the whole world. Junctions are moved on either by running the game or by calling
 * Advance, and their state is read from Now. One-lane roads count vehicles through a LaneTrigger
 * and show in entryA and entryB which end is shut: an active entry is a closed one. Expect tells
 * either kind of light that the player is coming, and is repeated at each step.
 */
using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who has green, who waits, and which bay is taken.
public sealed class RoadLightTests : GameTest
{
    static JunctionSignalCycler Junction(float offset, int groups = 2) => new()
    {
        junction = "Somewhere", offset = offset, groups = [.. Enumerable.Range(0, groups).Select(i => new JunctionSignalCycler.Group($"{i}", new()))],
    };

    /// <summary>
    /// A group has 13 seconds: green to 10, then yellow, then red, so two groups take 26. The
    /// offset is added to the time: 14 + 8.9 = 22.9, which is 9.9 into group 1 and still green. A
    /// negative one wraps around: -1 + .5 gives 25.5, the red at the end of group 1.
    /// </summary>
    [Theory]
    [InlineData(0, 9.9, 0, Light.Green)]
    [InlineData(0, 10.1, 0, Light.Yellow)]
    [InlineData(0, 12.5, 0, Light.Red)]
    [InlineData(0, 13.1, 1, Light.Green)]
    [InlineData(0, 26.1, 0, Light.Green)]
    [InlineData(14, 8.9, 1, Light.Green)]
    [InlineData(14, 9.1, 1, Light.Yellow)]
    [InlineData(-1, .5, 1, Light.Red)]
    [InlineData(-1, 1.1, 0, Light.Green)]
    public void Groups_have_their_green_in_turn(float offset, double seconds, int group, Light light)
    {
        var junction = Junction(offset);
        Game.Add(new Thing("Junction", junction));
        Game.Run(seconds);
        Assert.Equal((group, light), junction.Now);
    }

    [Fact]
    public void A_long_stall_skips_what_is_over()
    {
        var junction = Junction(0);
        Game.Add(new Thing("Junction", junction));
        // One step of 15 passes all of group 0 and lands 2 seconds into group 1; 8.1 more make
        // 10.1, just past its green.
        junction.Advance(15);
        Assert.Equal((1, Light.Green), junction.Now);
        junction.Advance(8.1f);
        Assert.Equal((1, Light.Yellow), junction.Now);
    }

    [Fact]
    public void One_lane_opens_at_the_other_end_once_the_trailer_is_through()
    {
        Thing a = new("A"), b = new("B");
        var road = new NarrowRoadController { stretch = "Bridge", entryA = a, entryB = b, poles = new(), greenTime = 5 };
        Game.Add(new Thing("Bridge", road, a, b));
        Game.Add(new Thing("Lane", new LaneTrigger { controller = road }, new Box(8, 5, 40) { IsTrigger = true }));
        // Stands in the lane from the start, and being kinematic it stays there until it is moved.
        var trailer = Game.Add(new Thing("Trailer", new Body { IsKinematic = true }, new Box(2, 3, 8)) { Tag = VehicleFactory.Trailer });
        Game.Run(1);
        Assert.Equal((false, true), (a.Active, b.Active));
        // The green of 5 seconds is long over, but with the trailer still inside neither end may
        // open.
        Game.Run(10);
        Assert.Equal((true, true, NarrowRoadController.TrafficState.Transition), (a.Active, b.Active, road.state));
        // The lane reaches 20 to either side of 0, so at 60 the trailer is well clear of it.
        trailer.Position = new(0, 0, 60);
        Game.Run(1);
        Assert.Equal((true, false), (a.Active, b.Active));
        Game.Run(6);
        Assert.Equal((false, true), (a.Active, b.Active));
    }

    /// Both ends stayed red for ever, also for him.
    [Theory, InlineData(0), InlineData(1)]
    public void Who_left_his_trailer_where_there_is_one_lane_may_fetch_it(int group)
    {
        const string stretch = "R3_BrookRoad one lane";
        Game.Assets.Background = static _ => { }; // nobody looks
        var lanes = Lanes.Of("WorldRegion3");
        Game.Add(new Thing("Region", new RegionLanes(lanes)));
        var area = lanes.Areas.First(static area => area.Name == stretch);
        // Links and Group run side by side: the place of the first entry with this group gives a
        // link in the lane that belongs to his direction. The truck waits on the link before it,
        // eight points from its end.
        var inside = lanes.Links[area.Links[Array.IndexOf(area.Group, group)]];
        var before = lanes.Links[inside.Previous[0]];
        var truck = Put(VehicleFactory.Player, before, before.Points.Length - 8);
        Put(VehicleFactory.Trailer, inside, inside.Points.Length / 2);
        // No traffic of its own, so that the trailer left behind is the one vehicle in the lane.
        var traffic = Game.Add(new TrafficSimulation { PoolSize = 0, InitialActive = 0, Player = truck });
        traffic.Initialise();
        Thing[] ends = [new("A"), new("B")];
        var road = new NarrowRoadController { stretch = stretch, entryA = ends[0], entryB = ends[1], poles = new(), greenTime = 5 };
        Game.Add(new Thing("Bridge", road, ends[0], ends[1]));
        Game.Add(new Thing("Lane", new LaneTrigger { controller = road }, new Box(20, 20, 20) { IsTrigger = true }) { Position = At(inside, inside.Points.Length / 2) });
        Game.Run(60); // his green waits for him first
        Assert.Equal((1, NarrowRoadController.TrafficState.Transition), (road.vehiclesInLane, road.state));
        // His end is open although the state stays in transition, while the traffic still sees red
        // on the same side.
        Assert.Equal((false, true), (ends[group].Active, ends[1 - group].Active));
        Assert.Equal(Light.Red, traffic.LightOf(stretch, group));

        // Headings are in radians and Turns.Of gets degrees; a point's Y is the world's Z.
        Thing Put(Tag tag, Link link, int point) => Game.Add(new Thing($"{tag}", new Body { IsKinematic = true }, new Box(2, 3, 8)) { Tag = tag, Position = At(link, point), Rotation = Turns.Of(0, link.Headings[point] * 180 / MathF.PI) });
        static Vector3 At(Link link, int point) => new(link.Points[point].X, link.Heights[point] + 1.6f, link.Points[point].Y);
    }

    /// <summary>
    /// Left alone, group 1 would have its turn from 13 to 26 and group 0 would be green again at
    /// 54. So group 0 at 24 shows a green held longer, group 1 at 12 one that came early, and group
    /// 1 at 54 that the holding ends.
    /// </summary>
    [Theory]
    [InlineData(0, 24, 0)] // his green waits for him,
    [InlineData(1, 12, 1)] // and that of others gets short,
    [InlineData(0, 54, 1)] // but not for ever
    public void Lights_feel_the_player_come(int his, int seconds, int group)
    {
        // Not added to the game, so that only the Advance calls below move it.
        var junction = Junction(0);
        for (float at = 0; at < seconds; at += .1f)
        {
            junction.Expect(his, .1f);
            junction.Advance(.1f);
        }
        Assert.Equal((group, Light.Green), junction.Now);
    }

    [Theory]
    [InlineData(NarrowRoadController.TrafficState.A_Open, 20)]
    [InlineData(NarrowRoadController.TrafficState.B_Open, 9)]
    public void One_lane_opens_where_the_player_comes(NarrowRoadController.TrafficState end, int seconds)
    {
        var road = new NarrowRoadController { stretch = "Bridge", entryA = new("A"), entryB = new("B"), poles = new() };
        Game.Add(new Thing("Bridge", road));
        // No trigger is laid here, so the lane counts as empty and only the player's coming bears
        // on which end is open.
        for (int step = 0; step < seconds * 10; step++)
        {
            road.Expect(end, .1f);
            Game.Run(.1);
        }
        Assert.Equal(end, road.state);
    }

    [Fact]
    public void A_bay_is_taken_after_two_seconds_at_both_ends()
    {
        var bay = new ParkingManager { ParkingRenderer = new(Works.Get("cone")) };
        Game.Add(new Thing("Bay", bay));
        int parked = 0;
        bay.OnTrailerParked.Listen(bay, () => parked++);
        bay.t1 = true;
        Game.Run(3);
        Assert.False(bay.isParkTriggered);
        bay.t2 = true;
        Game.Run(1.8);
        // The break at 1.8 seconds must start the count anew: 1.8 and 1.8 would be more than two
        // together, yet nothing is parked. The three seconds after it complete one unbroken stay,
        // which is told once.
        bay.t1 = false;
        Game.Run(.1);
        bay.t1 = true;
        Game.Run(1.8);
        Assert.Equal(0, parked);
        Game.Run(3);
        Assert.Equal((1, true), (parked, bay.isParked));
    }
}
