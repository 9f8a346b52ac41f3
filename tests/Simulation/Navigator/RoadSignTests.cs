using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What a driver reads of the road that he is on.
public sealed class RoadSignTests
{
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// Follows the advice, but drives straight on at the first turn after 1,500 m.
    [Fact]
    public void Roads_and_yards_have_names_that_a_driver_can_read()
    {
        var names = Enumerable.Range(0, roads.Count).Select(link => roads.SignsAt(new(link, 0)).Name).Distinct().ToList();
        Assert.Contains("Northfield Sawmill", names);
        Assert.DoesNotContain(names, name => name.Contains('_'));
    }

    /// They stand some way before a post or a one-lane bridge.
    [Fact]
    public void His_display_slows_down_where_the_signs_do()
    {
        var valley = Layout.Whole[0];
        var bridge = valley.Record.Controls.First(static one => one.Kind == ControlKind.OneLane);
        double at = valley.Roads[bridge.Road].Nearest(bridge.X, bridge.Z).S;
        int Limit(double metres)
        {
            var (link, along) = (from lane in Enumerable.Range(0, roads.Count) where roads.RegionOf(lane) == 0 && roads[lane] is { Kind: LinkKind.Lane } one && one.Road == bridge.Road && one.RoadFrom < one.RoadTo
                                 && one.RoadFrom <= at - metres && at - metres <= one.RoadTo select (lane, (float)((at - metres - roads[lane].RoadFrom) / (roads[lane].RoadTo - roads[lane].RoadFrom) * roads[lane].Length))).First();
            return roads.SignsAt(new(link, along)).Limit;
        }
        Assert.Equal(LaneSpeeds.Slow, Limit(85));
        Assert.True(Limit(105) > LaneSpeeds.Slow);
    }

    /// The ways in and out of a yard begin and end on the road.
    [Fact]
    public void Who_drives_past_a_yard_reads_the_signs_of_his_own_road()
    {
        foreach (int link in Enumerable.Range(0, roads.Count).Where(static link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight }))
            for (float along = 0; along < roads[link].Length; along++)
                foreach (float aside in (ReadOnlySpan<float>)[-1.5f, 0, 1.5f])
                {
                    float heading = roads[link].HeadingAt(along);
                    Assert.True(roads.Nearest(roads.PointAt(link, along) + Bearing.Right(heading) * aside, Bearing.Forward(heading), out var found, roads[link].HeightAt(along)));
                    Assert.InRange(roads.SignsAt(found).Limit, 25, 130);
                }
    }
}
