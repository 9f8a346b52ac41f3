namespace Roadmirth.World;

/// Which of the lanes lead traffic anywhere.
static class TrafficWays
{
    /// Traffic keeps out of lanes without an exit, such as the stub before a shut tunnel, and of those that can't be reached.
    public static void CloseDeadEnds(List<Link> links, Layout region, List<string> remarks)
    {
        for (bool changed = true; changed;)
        {
            changed = false;
            foreach (var link in links)
            {
                if (!link.ForTraffic || link.Kind == LinkKind.Scenery) continue;
                if (link.Next.Any(next => links[next].ForTraffic) && link.Previous.Any(before => links[before].ForTraffic)) continue;
                link.ForTraffic = false;
                changed = true;
            }
        }
        foreach (var road in links.Where(link => !link.ForTraffic && link.Kind == LinkKind.Lane).GroupBy(link => link.Road))
            if (!region.Record.Borders.Any(border => border.Road == road.Key && border.Closed != null)) remarks.Add($"{road.Key}: {road.Sum(link => link.Length):0} m of lane lead nowhere and stay without traffic");
    }

    public static void MarkThroughRoads(List<Link> links)
    {
        const float tight = 1 / 70f;
        var open = new Queue<Link>(links.Where(link => link.LeavesRegion));
        while (open.TryDequeue(out var link))
        {
            if (link.IsThroughRoad || !link.ForTraffic || link.Turn != TurnWay.Straight || link.Bend.Any(bend => MathF.Abs(bend) > tight)) continue;
            link.IsThroughRoad = true;
            foreach (int before in link.Previous) open.Enqueue(links[before]);
        }
    }
}
