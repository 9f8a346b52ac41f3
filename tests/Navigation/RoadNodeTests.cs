/*
 * Tests the finding of ways over road nodes and the measuring of what is left of a route. Small
 * networks are built by Roads, whose links hold in one direction only; the whole country is walked
 * through RoadPoint.Whole, where points name each other by index. The last test needs no nodes,
 * only a line of four corners.
 */
using Roadmirth.Game.Navigation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Ways over road nodes, and where a truck is on them.
public sealed class RoadNodeTests : GameTest
{
    /// Nodes at places, each with the numbers of those that it leads to.
    RoadNode[] Roads(params (Vector2 At, int[] Next)[] plan)
    {
        // All nodes are made first, so that a link may point to one further on in the plan.
        RoadNode[] nodes = [.. plan.Select(_ => new RoadNode())];
        for (int i = 0; i < nodes.Length; i++)
        {
            foreach (int next in plan[i].Next) nodes[i].connectedNodes.Add(nodes[next]);
            Game.Add(new Thing("Road", nodes[i]) { Position = new(plan[i].At.X, 0, plan[i].At.Y) });
        }
        return nodes;
    }

    [Fact]
    public void The_target_that_is_nearest_by_road_is_found_and_one_way_streets_count()
    {
        // 0 - 1 - 2, and a detour 0 - 3 - 4 to what lies close by; 5 leads in only
        var nodes = Roads((new(0, 0), [1, 3, 0]), (new(100, 0), [0, 2]), (new(200, 0), [1]), (new(0, 400), [0, 4]), (new(10, 10), [3]), (new(5, 0), [0]));
        // Node 4 lies 14 from the start by air but about 790 by road, over node 3; node 2 is 200
        // away and wins. The null among the targets is passed over, and the link from node 0 to
        // itself does no harm.
        Assert.Equal([nodes[0], nodes[1], nodes[2]], RoadPathfinder.FindPathToAny(nodes[0], [nodes[4], null, nodes[2]], out var reached)!);
        Assert.Same(nodes[2], reached);
        Assert.Equal([nodes[0]], RoadPathfinder.FindPath(nodes[0], nodes[0])!);
        foreach (var (start, target) in (ReadOnlySpan<(RoadNode?, RoadNode?)>)[(nodes[0], nodes[5]), (null, nodes[1]), (nodes[0], null)]) Assert.Null(RoadPathfinder.FindPath(start, target));
        // Node 0 still had its link to this one, and it was the only way to node 2.
        nodes[1].Thing.Destroy();
        Assert.Null(RoadPathfinder.FindPath(nodes[0], nodes[2]));
    }

    [Fact]
    public void Every_job_site_is_reached_from_every_other()
    {
        // A site may have several points; the first stands for it. The count below fails if a yard
        // has no point or two share a name.
        var sites = RoadPoint.Whole.Select((point, i) => (point.Site, i)).Where(one => one.Site != null).DistinctBy(one => one.Site).ToArray();
        Assert.Equal(RegionRecord.All.Sum(region => region.Yards.Count()), sites.Length);
        Assert.InRange(RoadPoint.Whole.Count, 500, 4000);
        foreach (var (name, start) in sites)
        {
            var reached = new HashSet<int> { start };
            // Add refuses a point already known, so each is queued once and the search ends.
            // Starting from each site in turn also finds one-way traps.
            var open = new Queue<int>([start]);
            while (open.TryDequeue(out int at)) foreach (int next in RoadPoint.Whole[at].Next) if (reached.Add(next)) open.Enqueue(next);
            Assert.True(sites.All(site => reached.Contains(site.i)), name);
        }
    }

    /// <summary>
    /// Three stretches of 100 each, 300 in all.
    /// </summary>
    static readonly Vector3[] bend = [new(0, 0, 0), new(100, 0, 0), new(100, 0, 100), new(200, 0, 100)];

    [Theory]
    [InlineData(30, 0, 0, 3, 0, 0, 280)]
    [InlineData(30, 40, 0, 3, 0, 40, 320)]
    [InlineData(100, 60, 0, 3, 1, 0, 150)]
    [InlineData(10, 0, 1, 3, 1, 90, 300)]
    public void What_is_left_runs_along_the_route(float x, float z, int first, int last, int segment, float away, float left)
    {
        var at = new Vector3(x, 0, z);
        // Four corners make segments 0 to 2, so a last index of 3 is cut to 2.
        var here = RouteProjection.Of(at, bend, first, Math.Min(last, bend.Length - 2));
        Assert.Equal(segment, here.segmentIndex);
        Assert.Equal(away, here.distanceToRoute, .01f);
        // The goal lies 10 beyond the end. At (30, 40) that makes 40 to the route, 270 along it
        // and 10 more: 320. With segment 0 ruled out, (10, 0) is 90 from the start of segment 1:
        // 90 + 200 + 10 = 300.
        Assert.Equal(left, here.Remaining(at, bend, bend[^1] + Vector3.UnitX * 10), .01f);
    }
}
