namespace Roadmirth.Simulation;

/// Finds the shortest way over the roads with A*. Keeps its notes, so that a search makes no garbage.
public sealed class RouteSearch(RoadNetwork roads)
{
    readonly float[] cost = new float[roads.Count];
    /// The search that reached a link last; negative when it is done with it.
    readonly int[] from = new int[roads.Count], stamp = new int[roads.Count];
    readonly PriorityQueue<int, float> open = new(256);
    int search;
    Vector2 goal;

    /// Fills the list with the links from start to target. Metres are those of the road.
    public bool Find(LanePlace start, LanePlace target, List<int> route, out float metres)
    {
        route.Clear();
        metres = target.Along - start.Along;
        if (start.Link == target.Link && metres >= 0) { route.Add(start.Link); return true; }
        search++;
        open.Clear();
        goal = roads.PointAt(target.Link, target.Along);
        foreach (int way in roads.Ways(start.Link)) Reach(way, roads[start.Link].Length - start.Along, -1);
        while (open.TryDequeue(out int link, out _))
        {
            if (stamp[link] == -search) continue;
            stamp[link] = -search;
            if (link == target.Link)
            {
                metres = cost[link] + target.Along;
                for (int at = link; at >= 0; at = from[at]) route.Add(at);
                route.Add(start.Link);
                route.Reverse();
                return true;
            }
            foreach (int way in roads.Ways(link)) Reach(way, cost[link] + roads[link].Length, link);
        }
        metres = 0;
        return false;
    }

    void Reach(int link, float metres, int before)
    {
        if (stamp[link] == -search || stamp[link] == search && cost[link] <= metres) return;
        (stamp[link], cost[link], from[link]) = (search, metres, before);
        open.Enqueue(link, metres + Vector2.Distance(roads.PointAt(link, 0), goal) * .999f);
    }
}
