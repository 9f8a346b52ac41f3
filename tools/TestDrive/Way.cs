namespace Roadmirth.TestDrive;

/// A way through a region for a rig: the middle of its lanes, a point for each metre.
public sealed record Way(string Name, Vector3[] Line)
{
    const int runUp = 90, runOut = 50, yardOut = 15;

    /// Every road to its end, in both directions, through the trucks' lanes at posts.
    public static IEnumerable<Way> Roads(LaneGraph lanes)
    {
        foreach (var first in lanes.Links.Where(link => link.Kind == LinkKind.Lane && !link.Previous.Any(before => IsSame(lanes.Links[before], link))))
            yield return new($"{first.Road} from {first.RoadFrom:0} m", Join([first, .. Ahead(lanes, first, float.MaxValue)]));
    }

    /// From every road that meets another into that one.
    public static IEnumerable<Way> Turns(LaneGraph lanes) => TurnsOff(lanes).Where(static turn => !turn.IsGate).Select(static turn => turn.Way);

    /// Those through gates, too, and the metres between which each bends.
    public static IEnumerable<(Way Way, int From, int To, Link Turn, bool IsGate)> TurnsOff(LaneGraph lanes)
    {
        foreach (var turn in lanes.Links.Where(link => link.Kind == LinkKind.Turn))
        {
            var next = lanes.Links[turn.Next[0]];
            if (next.Road == turn.Road) continue;
            var behind = Behind(lanes, turn);
            bool isIn = next.Kind == LinkKind.Yard;
            Vector3[] before = [.. Join(behind).TakeLast(runUp)], way = Join([turn])[1..^1], after = Join([next, .. Ahead(lanes, next, runOut - next.Length)]);
            yield return (new($"{turn.Road} at {behind[^1].RoadTo:0} m into {next.Road}", [.. before, .. way, .. after.Take(isIn ? yardOut : runOut)]), before.Length, before.Length + way.Length, turn, isIn || behind[^1].Kind == LinkKind.Yard);
        }
    }

    /// In at the gate of every yard, along its lane and out again, from both sides.
    public static IEnumerable<Way> Yards(LaneGraph lanes)
    {
        foreach (var lane in lanes.Links.Where(link => link.Kind == LinkKind.Yard))
            foreach (int come in lane.Previous)
            {
                var entry = lanes.Links[come];
                var behind = Behind(lanes, entry);
                foreach (int go in lane.Next)
                {
                    var onto = lanes.Links[lanes.Links[go].Next[0]];
                    yield return new($"{lane.Road} from {behind[^1].RoadTo:0} m to {onto.RoadFrom:0} m of {onto.Road}",
                        [.. Join(behind).TakeLast(runUp), .. Join([entry, lane, lanes.Links[go]])[1..^1], .. Join([onto, .. Ahead(lanes, onto, runOut - onto.Length)]).Take(runOut)]);
                }
            }
    }

    static bool IsSame(Link one, Link other) => one.Road == other.Road && one.Kind != LinkKind.Scenery;

    static IEnumerable<Link> Ahead(LaneGraph lanes, Link from, float metres)
    {
        for (var link = from; metres > 0; metres -= link.Length)
        {
            var next = link.Next.Select(id => lanes.Links[id]).Where(next => IsSame(next, from) && (next.Kind != LinkKind.Turn || IsSame(lanes.Links[next.Next[0]], from))).ToArray();
            if (next.Length == 0) yield break;
            yield return link = next.FirstOrDefault(one => one.Kind == LinkKind.TruckPost) ?? next[0];
        }
    }

    static List<Link> Behind(LaneGraph lanes, Link from)
    {
        var behind = new List<Link>();
        for (var link = from; behind.Sum(one => one.Length) < runUp && link.Previous.Length > 0; behind.Insert(0, link))
        {
            var before = link.Previous.Select(id => lanes.Links[id]).Where(one => one.Kind != LinkKind.Scenery).ToArray();
            if (before.Length == 0) break;
            link = before.FirstOrDefault(one => one.Road == link.Road && one.Kind != LinkKind.Post) ?? before[0];
        }
        return behind;
    }

    internal static Vector3[] Join(List<Link> links)
    {
        var line = new List<Vector3>();
        foreach (var link in links)
            for (int i = line.Count == 0 ? 0 : 1; i < link.Points.Length; i++) line.Add(new(link.Points[i].X, link.Heights[i], link.Points[i].Y));
        return [.. line];
    }
}
