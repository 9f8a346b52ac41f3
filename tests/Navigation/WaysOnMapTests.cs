/*
 * Tests ways that don't come from the navigator: lines between job sites over the whole route
 * graph, distances to areas by RouteDistanceTracker, stored routes from RouteDatabase, and paths
 * filled with points by GPSPathEditorGenerator. The area test needs a running drive, since
 * distances are measured over loaded roads; the others work on data or on a few things added to
 * the game.
 */
using Roadmirth.Game.Navigation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Ways beyond the navigator's own: from a waiting trailer on, to areas, and drawn by hand.
public sealed class WaysOnMapTests : DriveTest
{
    [Fact]
    public void From_every_job_site_a_line_leads_to_every_other()
    {
        // A site is placed by its first trailer spot, added to the region's position. A site
        // without spots would throw here.
        var sites = RegionRecord.All.SelectMany(static region => region.Yards.Select(site => (site.Id, At: region.Placement.WorldPosition.At.Plan() + new Vector2((float)site.TrailerSpots![0].X, (float)site.TrailerSpots[0].Z)))).ToArray();
        Assert.Equal(13, sites.Length);
        foreach (var (from, start) in sites)
            foreach (var (to, end) in sites)
            {
                if (from == to) continue;
                // Both directions of each pair are tried, 156 lines for 13 sites, because one-way
                // roads can make them differ.
                var line = OnwardRoute.Between(WorldRouteGraph.Whole, start, end, []);
                Assert.True(line.Length > 3 && line[0] == start && line[^1] == end, $"{from} to {to}");
                // A gap of 110 or more between neighbours would be drawn as a straight line across
                // open land.
                for (int i = 1; i < line.Length; i++) Assert.True(Vector2.Distance(line[i - 1], line[i]) < 110, $"{from} to {to} jumps at {line[i]}");
            }
    }

    [Fact]
    public void An_area_is_reached_by_its_nearest_gate()
    {
        Drive();
        var tracker = Game.Find<RouteDistanceTracker>()!;
        // Spaces around the id are ignored, but case counts, as the lower-case id below shows.
        Assert.True(tracker.TryGetAreaDistance(" Area_Larkwood_Forest ", out float near) && near > 0);
        Assert.True(tracker.TryGetAreaDistance("Area_Saltmere_Port", out float far) && far > near);
        Assert.False(tracker.TryGetAreaDistance("area_saltmere_port", out _));
        Assert.Equal("No loaded RoadAreaNode found for area ID 'area_saltmere_port'.", tracker.lastAreaRouteStatus);
        // Asking for a distance starts no tracking; only the command below does.
        Assert.False(tracker.canCalculateDistance);
        Commands.Of(Game).Run("gps.area Area_Saltmere_Port");
        Game.Run(.1);
        Assert.True(tracker.canCalculateDistance);
        // The truck may have moved a little since it was asked, hence the 2 percent.
        Assert.Equal(far, tracker.currentDistance, far * .02f);
        // A failed question must leave the tracked area alone; 1.5 seconds give it time to be
        // measured again.
        tracker.TryGetAreaDistance("nowhere", out _);
        Game.Run(1.5);
        Assert.Equal(far, tracker.currentDistance, far * .02f);
        Commands.Of(Game).Run("gps.area.stop");
        Assert.False(tracker.canCalculateDistance);
    }

    [Theory, InlineData(true, 1), InlineData(false, 0)]
    public void Whoever_tests_the_way_reads_why_there_is_none(bool isDebug, int told)
    {
        // It has neither player nor destination, so the calculation fails in both cases. The flag
        // decides only whether the log says why.
        var tracker = new RouteDistanceTracker { isDebug = isDebug };
        Game.Add(new Thing("Way", tracker));
        Assert.False(tracker.ForceRecalculateRoute());
        Assert.Equal(told, Game.Log.Warnings.Count(static text => text == "[RouteDistanceTracker] Cannot reroute because player or destination is missing."));
    }

    [Fact]
    public void A_route_drawn_backwards_is_read_forwards()
    {
        Vector2[] drawn = [new(3, 0), new(2, 0), new(1, 0)];
        var routes = Game.Add(new RouteDatabase { allRoutes = [new("A", "B", drawn, isReversedRoute: true)] });
        Assert.Equal([new(1, 0), new(2, 0), new(3, 0)], routes.GetRoute("A", "B")!);
        // The caller's array keeps its order, so the turning is done on a copy. Turned in place,
        // it would be backwards again at the next call.
        Assert.Equal(3, drawn[0].X);
        // A reversed route still leads from A to B only; the flag tells how it was drawn.
        Assert.Null(routes.GetRoute("B", "A"));
    }

    [Fact]
    public void A_path_is_filled_with_points_that_lead_both_ways()
    {
        var path = new GPSPathEditorGenerator();
        var parent = new Thing("Path", path);
        // Point_07 holds the highest number, so new names go on from 08; Point_x has none and is
        // passed over.
        foreach (var (name, x) in new[] { ("Start", 0), ("Point_07", 100), ("Point_x", 130) }) parent.Add(new Thing(name) { Position = new(x, 0, 0) });
        Game.Add(parent);
        path.Generate();
        var made = parent.Children.Skip(3).ToArray();
        Assert.Equal(["Point_08", "Point_09", "Point_10", "Point_11", "Point_12"], made.Select(point => point.Name));
        // The stretch of 100 is cut into three parts of 33.3, while the one of 30 stays whole. The
        // given places get points of their own.
        Assert.Equal([0, 33.3f, 66.7f, 100, 130], made.Select(point => MathF.Round(point.Position.X, 1)));
        // Neighbours link to each other: one link at both ends, two in between.
        Assert.Equal([1, 2, 2, 2, 1], made.Select(point => point.Get<RoadNode>()!.connectedNodes.Count));
    }
}
