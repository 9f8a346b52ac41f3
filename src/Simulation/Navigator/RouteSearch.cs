namespace Roadmirth.Simulation;

/// Finds the way over the roads that a driver would take, with A*: he goes `worth` metres farther to save a second, and at 0 the shortest one.
/// Keeps its notes, so that a search makes no garbage.
public sealed class RouteSearch(RoadNetwork roads, float worth = 10)
{
    const float quickest = 25; // m/s, on any road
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
        foreach (int way in roads.Ways(start.Link)) Reach(way, 0, -1); // they all begin at the end of his
        while (open.TryDequeue(out int link, out _))
        {
            if (stamp[link] == -search) continue;
            stamp[link] = -search;
            if (link == target.Link)
            {
                metres = roads[start.Link].Length - start.Along + target.Along;
                for (int at = link; at >= 0; at = from[at])
                {
                    route.Add(at);
                    if (at != link) metres += roads[at].Length;
                }
                route.Add(start.Link);
                route.Reverse();
                return true;
            }
            foreach (int way in roads.Ways(link)) Reach(way, cost[link] + roads[link].Length + worth * roads[link].Seconds, link);
        }
        metres = 0;
        return false;
    }

    void Reach(int link, float spent, int before)
    {
        if (stamp[link] == -search || stamp[link] == search && cost[link] <= spent) return;
        (stamp[link], cost[link], from[link]) = (search, spent, before);
        open.Enqueue(link, spent + Vector2.Distance(roads.PointAt(link, 0), goal) * (.999f + worth / quickest));
    }
}
