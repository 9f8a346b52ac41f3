/*
 * Tests how WorldRouteGraph joins the points of several maps into one network and searches it. Map
 * makes a set of points with its image's corner and size, Build turns the sets into numbered
 * nodes, and Nearest and TryFindRoute work with those numbers. No game is needed. Nodes are
 * numbered through all sets in order, so a test can name them by counting.
 */
using Roadmirth.Game.Navigation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The network that lines on the map lead over.
public sealed class WorldRouteGraphTests
{
    static WorldRouteGraph.PointSet Map(float west, params (float X, float Z, int[] Next)[] plan)
    {
        // Points come before links, since a link needs the finished point and may lead forwards.
        MapPoint[] points = [.. plan.Select(one => new MapPoint(new(one.X, 0, one.Z), null))];
        for (int i = 0; i < points.Length; i++) points[i].Connected.AddRange(plan[i].Next.Select(next => points[next]));
        return new(points, new(west, 0), 100);
    }

    [Theory]
    [InlineData(14.9f, 1)]
    [InlineData(15f, 0)]
    public void Roads_of_two_maps_join_where_they_meet(float apart, int joins)
    {
        // The missing map in the middle is skipped. At 14.9 the ends at 90 and 104.9 are joined;
        // at exactly 15 they no longer are. Joins aren't counted as links, which stay at 4.
        var graph = WorldRouteGraph.Build([Map(0, (10, 50, [1]), (90, 50, [0]), (84, 50, [])), null, Map(100, (90 + apart, 50, [1]), (180, 50, [0]))], keepPointsOutsideTheirImage: true);
        Assert.Equal((5, 4, 0), (graph.NodeCount, graph.LinkCount, graph.OneWayLinkCount));
        Assert.Equal(joins, graph.JoinCount);
        var route = new List<Vector2>();
        Assert.Equal(joins == 1, graph.TryFindRoute(0, 4, route, out float length));
        // 80 to the edge, 14.9 across and 75.1 on make 170, over four points. Without a join,
        // length and route stay empty.
        Assert.Equal(joins == 1 ? 170 : 0, length, .01f);
        Assert.Equal(joins == 1 ? 4 : 0, route.Count);
    }

    [Fact]
    public void Points_beyond_their_picture_are_counted_and_may_go()
    {
        // All three points lie on the image's border, yet only two count as outside. Dropping them
        // takes both directions of the link along.
        var map = Map(0, (0, 0, [1]), (100, 50, [0]), (50, 100, []));
        foreach (bool keeps in (ReadOnlySpan<bool>)[true, false])
        {
            var graph = WorldRouteGraph.Build([map], keeps);
            Assert.Equal((2, keeps ? 3 : 1, keeps ? 2 : 0), (graph.OutsideImageCount, graph.NodeCount, graph.LinkCount));
        }
    }

    [Fact]
    public void One_way_streets_out_of_the_network_are_no_way_to_be_led()
    {
        // 0 and 1 lead to each other, 1 leads to 2, from where nothing comes back
        var graph = WorldRouteGraph.Build([Map(0, (10, 10, [1]), (50, 10, [0, 2]), (90, 10, []))], false);
        Assert.Equal((2, 2, 1), (graph.ComponentCount, graph.MainNetworkSize, graph.OneWayLinkCount));
        // Node 2 is only 5 away, but it belongs to no main network, so a search limited to that
        // one gives node 1, 35 away.
        Assert.Equal(2, graph.Nearest(new(85, 10), out float metres, mainNetworkOnly: false));
        Assert.Equal(5, metres, .01f);
        Assert.Equal(1, graph.Nearest(new(85, 10), out _, mainNetworkOnly: true));
        // Starts with a point in it, to show that a failed search empties the list.
        var route = new List<Vector2> { default };
        Assert.False(graph.TryFindRoute(2, 0, route, out float length));
        Assert.Equal((0, 0f), (route.Count, length));
        Assert.Equal(-1, WorldRouteGraph.Build([], false).Nearest(default, out _, true));
    }
}
