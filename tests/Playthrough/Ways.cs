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

    /// Backwards under a trailer that stands in its spot: where the truck's rear wheels go.
    public static List<Vector3> Under(Thing trailer, Vector3 pin, VehicleController truck, Thing world)
    {
        var (at, ahead) = (trailer.ToWorld(pin with { Y = 0 }), trailer.Forward);
        var spot = RegionRecord.All.SelectMany(region => region.Sites.SelectMany(site => site.TrailerSpots!.Select(one => (one, Region: region.Placement.WorldPosition.At))))
            .MinBy(one => Vector3.Distance(world.ToWorld(one.Region + new Vector3((float)one.one.X, (float)one.one.Y, (float)one.one.Z)), trailer.WorldPosition));
        var (curve, front) = (new Curve(spot.one.WayOut!, 0), new List<Vector3>());
        float wheelbase = truck.Wheels.Wheelbase, hitch = -truck.Hitch!.At.Z;
        for (float s = 0; s < curve.Length; s += step)
        {
            var place = world.ToWorld(spot.Region + curve.At(s).Position) with { Y = at.Y };
            if (Vector3.Dot(place - at, ahead) > wheelbase) front.Add(place);
        }
        var line = WayIn.Drawn(front, at, wheelbase);
        line.Reverse();
        line.RemoveAll(place => Vector3.Dot(place - at, ahead) < 1);
        for (float s = Vector3.Dot(line[^1] - at, ahead); s > -4; s -= step) line.Add(at + ahead * s);
        return Swing(truck.Thing.ToWorld(new(0, 0, -hitch)), -truck.Thing.Forward, line[0], Vector3.Normalize(line[2] - line[0]), 6).Concat(line).ToList();
    }
}
