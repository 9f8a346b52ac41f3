using Roadmirth.Game.Tools;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

public sealed class TrafficTestTests : GameTest
{
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void A_hundred_cars_find_room(int region)
    {
        var test = TrafficTest.Build(Game, region, 100, 12);
        RunUntil(() => test.IsReady.Now);
        RunUntil(() => TrafficSimulation.Instance!.ActiveCount >= 100);
        Assert.Equal(100, TrafficSimulation.Instance!.ActiveCount);
    }

    [Fact]
    public void The_mix_of_cars_stays_and_the_game_s_own_profile_too()
    {
        var profile = new SpawnProfile([new("cars", 30, [new("a", 12), new("b")]), new("lorries", 10, [new("c", 3)]), new("none", 0, [])]) { Name = "everyday" };
        var more = TrafficTestBootstrap.Stretch(profile, 100);
        Assert.Equal([75, 25, 0], more.Groups.Select(group => group.MaxActive));
        Assert.Equal([30, 0, 8], more.Groups.SelectMany(group => group.Options).Select(option => option.MaxPool));
        Assert.Equal(("everyday (stress x100)", 30), (more.Name, profile.Groups[0].MaxActive));
        Assert.Equal([30, 10, 0], TrafficTestBootstrap.Stretch(profile, 20).Groups.Select(group => group.MaxActive));
    }
}
