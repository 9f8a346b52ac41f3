using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// How far the yards where loads wait are from the player's truck, as it stands now.
public sealed class YardWays
{
    /// Metres on the plan. Null: he has no truck.
    public Vector2? Truck { get; } = TruckLocationSave.OnPlan();

    /// The town with the yard next to his truck. Who has none begins where everybody does.
    public string Town
    {
        get
        {
            var yards = from region in RegionRecord.All from site in region.Sites select (site.Town, At: region.Placement.WorldPosition.At.Plan() + new Vector2((float)site.X, (float)site.Z));
            return Truck is { } place ? yards.MinBy(yard => Vector2.Distance(place, yard.At)).Town : yards.First().Town;
        }
    }

    /// Metres by road. Null where he stands there, and until the roads are known.
    public float? To(string? yard)
    {
        const float there = 100;
        if (Truck is not { } from || yard == null || !JobMapRoads.Whole.IsCompletedSuccessfully) return null;
        var roads = WorldRouteGraph.Whole;
        int to = Enumerable.Range(0, roads.NodeCount).FirstOrDefault(node => roads.Point(node).Site == yard, -1);
        return roads.TryFindRoute(roads.Nearest(from, out _, mainNetworkOnly: true), to, [], out float metres) && metres > there ? metres : null;
    }

    /// The way to a trailer earns nothing. What his truck can't pull comes last.
    public List<JobInstance> NearFirst(List<JobInstance> jobs)
    {
        var ways = jobs.Select(static job => job.originLocationID).Distinct().ToDictionary(static yard => yard, yard => To(yard) ?? 0);
        return [.. jobs.OrderByDescending(JobPanelUI.CanStartJobWithActiveTruck).ThenBy(job => ways[job.originLocationID])];
    }
}
