using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Who has green, who waits, and which bay is taken.
public sealed class RoadLightTests : GameTest
{
    static JunctionSignalCycler Junction(float offset, int groups = 2) => new()
    {
        junction = "Somewhere", offset = offset, groups = [.. Enumerable.Range(0, groups).Select(i => new JunctionSignalCycler.Group($"{i}", new()))],
    };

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
        var trailer = Game.Add(new Thing("Trailer", new Body { IsKinematic = true }, new Box(2, 3, 8)) { Tag = VehicleFactory.Trailer });
        Game.Run(1);
        Assert.Equal((false, true), (a.Active, b.Active));
        Game.Run(10);
        Assert.Equal((true, true, NarrowRoadController.TrafficState.Transition), (a.Active, b.Active, road.state));
        trailer.Position = new(0, 0, 60);
        Game.Run(1);
        Assert.Equal((true, false), (a.Active, b.Active));
        Game.Run(6);
        Assert.Equal((false, true), (a.Active, b.Active));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(30, false)] // on his way, and not there yet
    public void Who_waits_at_a_stretch_with_one_lane_shortens_the_others_green(float away, bool isSeen)
    {
        Thing a = new("A"), b = new("B");
        var road = new NarrowRoadController { stretch = "Bridge", entryA = a, entryB = b, poles = new() };
        Game.Add(new Thing("Bridge", road, a, b));
        Game.Add(new Thing("Wait", new WaitTrigger { controller = road, end = NarrowRoadController.TrafficState.B_Open }, new Box(4, 5, 20) { IsTrigger = true }));
        Game.Add(new Thing("Truck", new Body { IsKinematic = true }, new Box(2, 3, 6)) { Tag = VehicleFactory.Player, Position = new(0, 0, away) });
        Game.Run(9);
        Assert.Equal(isSeen, road.state == NarrowRoadController.TrafficState.B_Open);
        Game.Run(7);
        Assert.Equal(NarrowRoadController.TrafficState.B_Open, road.state); // his own green isn't shortened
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
        bay.t1 = false;
        Game.Run(.1);
        bay.t1 = true;
        Game.Run(1.8);
        Assert.Equal(0, parked);
        Game.Run(3);
        Assert.Equal((1, true), (parked, bay.isParked));
    }
}
