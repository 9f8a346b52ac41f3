namespace Roadmirth.World;

/// This part leads over borders. Who stops at a post is set down farther on, behind the next region's own: nobody drives the road between.
public sealed partial class RoadNetwork
{
    /// That piece of a link, in metres along it.
    readonly Dictionary<int, (float From, float To)> skipped = [];

    /// The scenery behind a border post is the neighbour's road: both pieces are left out and the lanes joined.
    void JoinBorders()
    {
        for (int out_ = 0; out_ < links.Length; out_++)
        {
            if (!links[out_].LeavesRegion) continue;
            int last = Array.FindIndex(ways, next => next.Contains(out_));
            var end = PointAt(last, links[last].Length);
            for (int other = 0; other < links.Length; other++)
                if (regions[other] != regions[out_] && links[other].Kind != LinkKind.Scenery && Vector2.Distance(PointAt(other, 0), end) < 2) ways[last] = [other];
        }
    }

    void SkipPosts()
    {
        for (int region = 0; region < layouts.Count; region++)
            foreach (var border in layouts[region].Record.Borders)
                for (int next = 0; next < layouts.Count; next++)
                    if (layouts[next].Record is var its && its.Id == border.NextWorldID && its.SpawnPoints.FirstOrDefault(point => point.Id == border.NextWorldSpawnPointId) is { } point)
                        Skip(At(region, border.StopBox.X, border.StopBox.Z, border.StopBox.Heading), At(next, point.X, point.Z, point.Heading));

        LanePlace At(int region, double x, double z, double heading) =>
            Nearest(shifts[region] + new Vector2((float)x, (float)z), Bearing.Forward((float)heading * MathF.PI / 180), out var place) ? place : throw new InvalidOperationException($"No road at a border of {layouts[region].Record.Id}");
    }

    void Skip(LanePlace from, LanePlace to)
    {
        for (var (link, along) = from; link >= 0; (link, along) = (StraightOn(link), 0))
        {
            var piece = (along, link == to.Link ? to.Along : links[link].Length);
            skipped[link] = piece;
            if (links[link].Beside is >= 0 and var beside) skipped[beside + firsts[regions[link]]] = piece;
            if (link == to.Link) return;
        }
    }

    /// Metres that nobody drives between two places on a link.
    public float Skipped(int link, float from = 0, float to = float.MaxValue) =>
        skipped.TryGetValue(link, out var piece) ? MathF.Max(0, MathF.Min(piece.To, to) - MathF.Max(piece.From, from)) : 0;
}
