/*
 * Leads the navigator of a single parked truck to each yard of all regions by way of the GPS test
 * controller. The job's own target is noted first, must survive a refused attempt, and must be
 * back once the test is cleared.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Tools;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class GpsTests : DriveTest
{
    protected override void Bring(GameHost game) => DriveAssets.Register(game, RegionUse.Driven);

    [Fact]
    public void From_one_parked_truck_it_leads_to_every_site_of_the_world_and_back_to_the_job()
    {
        Menu();
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
        var (gps, navigator) = (Game.Add(new GpsDestinationTestController()), RoadNavigator.Instance!);
        var (usual, metres) = (navigator.Target.Now, navigator.Metres.Now);
        Assert.True(usual != null && metres > 0);

        Assert.False(gps.ApplySelectedLocation());
        Assert.StartsWith("A real job is active.", gps.LastStatus);
        Assert.Equal(usual, navigator.Target.Now);

        gps.allowActiveJobOverride = true;
        var ways = new List<(string Site, int Metres)>();
        // The counters only limit the loops; the selection itself moves inside the controller, and
        // the region goes on only after its sites are done.
        for (int region = 0; region < gps.RegionCount; region++, gps.SelectNextRegion())
            for (int site = 0; site < gps.LocationCount; site++, gps.SelectNextLocation())
            {
                Assert.True(gps.ApplySelectedLocation(), gps.LastStatus);
                // The route is read only after a second of game time, in which it can be found.
                Game.Run(1);
                Assert.True(navigator.HasRoute, gps.LastStatus);
                ways.Add((gps.ActiveLocationId, navigator.Metres.Now));
            }
        int all = RegionRecord.All.Sum(region => region.Yards.Count());
        // Both counts are needed: the first shows that no yard was left out, the second that none
        // came twice.
        Assert.Equal((all, all), (ways.Count, ways.DistinctBy(way => way.Site).Count()));
        Assert.All(ways, way => Assert.True(way.Metres > 0, way.Site));
        Assert.Equal(0, gps.SelectedRegionIndex); // once around

        gps.ClearGpsTest();
        Game.Run(1);
        Assert.InRange(Vector2.Distance(usual!.Value, navigator.Target.Now!.Value), 0, .01);
        // The truck has not moved, so the distance must be exactly the former one.
        Assert.Equal(metres, navigator.Metres.Now);
    }
}
