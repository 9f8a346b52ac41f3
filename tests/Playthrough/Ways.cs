using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The lines that a player follows with his eyes: the lane to his goal, the swing in front of a bay. On the ground of the
/// world root.
static class Ways
{
    const float step = 1;

    /// Along the lanes, from a truck that looks ahead to a place on a lane.
    public static List<Vector3> Lanes(RoadNetwork roads, Vector3 from, Vector3 ahead, Vector3 to, Vector3 arriving)
    {
        var links = new List<int>();
        if (!roads.Nearest(from.Plan(), ahead.Plan(), out var start) || !roads.Nearest(to.Plan(), arriving.Plan(), out var end) || !new RouteSearch(roads).Find(start, end, links, out _))
            throw new InvalidOperationException($"No way from {from} to {to}");
        var line = new List<Vector3>();
        for (int i = 0; i < links.Count; i++)
        {
            float last = i == links.Count - 1 ? end.Along : roads[links[i]].Length;
            for (float s = i == 0 ? start.Along : 0; s < last; s += step)
            {
                var at = roads.PointAt(links[i], s);
                line.Add(new(at.X, roads[links[i]].HeightAt(s), at.Y));
            }
        }
        return line;
    }

    /// From a pose into another one, both with their directions.
    public static List<Vector3> Swing(Vector3 from, Vector3 leaving, Vector3 to, Vector3 arriving, float straight)
    {
        var (last, line) = (to - arriving * straight, new List<Vector3>());
        float far = Vector3.Distance(from, last), reach = far * .4f;
        Vector3 a = from, b = a + leaving * reach, d = last, c = d - arriving * reach;
        for (float s = 0; s < far; s += step)
        {
            float t = s / far, u = 1 - t;
            line.Add(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
        }
        for (float s = 0; s <= straight; s += step) line.Add(last + arriving * s);
        return line;
    }

    /// Where a rig's front axle and its trailer's wheels go when it leaves a bay for a lane: backwards, the way in.
    public static (List<Vector3> Front, List<Vector3> Wheels) Out(Vector3 kingpin, Vector3 ahead, Vector3 laneAt, Vector3 lane, float truckLong, float trailerLong)
    {
        var front = Swing(kingpin + ahead * truckLong, ahead, laneAt + lane * 34, lane, 10);
        for (int i = 0; i < 30; i++) front.Add(front[^1] + lane);
        var (hitch, wheels, trace) = (kingpin, kingpin - ahead * trailerLong, new List<Vector3>());
        foreach (var at in front)
        {
            hitch = at + Vector3.Normalize(hitch - at) * truckLong;
            wheels = hitch + Vector3.Normalize(wheels - hitch) * trailerLong;
            trace.Add(wheels);
        }
        return (front, trace);
    }
}
