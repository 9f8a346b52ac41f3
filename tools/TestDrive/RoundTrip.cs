namespace Roadmirth.TestDrive;

/// A rig's way over a region's roads: by chance at junctions, in the trucks' lane at posts, never out of the region.
public sealed class RoundTrip(LaneGraph graph, Chance chance)
{
    readonly Link[] links = graph.Links;

    /// Its line over so many metres, a point each, in the region's frame, and the link of each point.
    public (List<Vector3> Way, List<Link> Links) From(Vector3 at, Vector3 forward, double metres)
    {
        var (way, on) = (new List<Vector3>(), new List<Link>());
        graph.Nearest(at.Plan(), forward.Plan(), out var start, true, at.Y);
        for (int next = start.Link; next >= 0 && way.Count < metres; next = After(on[^1]))
            for (int i = way.Count == 0 ? (int)start.Along : 1; i < links[next].Points.Length; i++)
            {
                way.Add(new(links[next].Points[i].X, links[next].Heights[i], links[next].Points[i].Y));
                on.Add(links[next]);
            }
        return (way, on);
    }

    /// Where it goes on from a link, or −1.
    public int After(Link from)
    {
        int best = -1;
        float most = -1;
        foreach (int way in from.Next)
        {
            bool forTrucks = links[way].Kind == LinkKind.TruckPost;
            if (!links[way].ForTraffic && !forTrucks || links[way].Next.Length == 0 || LeadsOut(links[way])) continue;
            float pick = chance.Between(0, 1) + (forTrucks ? 2 : 0);
            if (pick > most) (most, best) = (pick, way);
        }
        return best;
    }

    bool LeadsOut(Link way)
    {
        for (int i = 0; i < 14 && !way.LeavesRegion; i++)
        {
            var open = way.Next.Where(next => links[next].ForTraffic).ToArray();
            if (open.Length != 1) return open.Length == 0;
            way = links[open[0]];
        }
        return way.LeavesRegion;
    }
}
