using System.Globalization;
using System.Text;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// Measures the way by road between all job locations, for the route table. Whoever moves a road lets it measure again.
public static class RouteMeasure
{
    /// From each yard to each other, in the order of the regions.
    public static IEnumerable<RouteDistance> All()
    {
        var roads = RoadNetwork.Whole;
        var (search, way) = (new RouteSearch(roads, worth: 0), new List<int>()); // whichever way he takes, the shortest one is paid
        var sites = RegionRecord.All.SelectMany(region => region.Yards.Select(site => (site.Id, Place: PlaceOf(roads, region, site)))).ToArray();
        foreach (var (from, start) in sites)
            foreach (var (to, end) in sites)
            {
                if (from == to) continue;
                if (!search.Find(start, end, way, out float metres)) throw new InvalidOperationException($"No road leads from {from} to {to}.");
                yield return new(from, to, MathF.Round((metres - way.Sum(link => roads.Skipped(link))) * WorldScale.Factor / 100) / 10, 1);
            }
    }

    /// On the yard's own lane.
    static LanePlace PlaceOf(RoadNetwork roads, RegionRecord region, Place site)
    {
        var at = site.ArrivalVolume?.At ?? new Vector3((float)site.X, (float)site.Y, (float)site.Z);
        return roads.Nearest((region.Placement.WorldPosition.At + at).Plan(), Vector2.Zero, out var place) ? place : throw new InvalidOperationException($"{site.Id} lies at no road.");
    }

    public static void Write(string file)
    {
        var text = new StringBuilder("{\n  \"routes\": [\n");
        text.AppendJoin(",\n", All().Select(route => string.Create(CultureInfo.InvariantCulture,
            $"    {{ \"originLocationID\": \"{route.originLocationID}\", \"destinationLocationID\": \"{route.destinationLocationID}\", \"distanceKm\": {route.distanceKm:0.0}, \"routeFactor\": 1 }}")));
        File.WriteAllText(file, text.Append("\n  ]\n}\n").ToString());
    }
}
