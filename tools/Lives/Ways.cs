using System.Collections.Concurrent;

namespace Roadmirth.Lives;

/// A stretch of a way that lies in one region, in kilometres of road, with the tolls on it.
sealed record Stretch(string Region, double Km, int Toll);

/// A place where a pet may wait: how far along the way it comes into sight, if at all, and how near one gets to it.
sealed record Passed(PetSpot Spot, string Region, int Seen, float Away);

/// The way between two job sites, and what lies along it.
sealed record Way(Stretch[] Stretches, Passed[] Pets)
{
    public double Km => Stretches.Sum(static stretch => stretch.Km);
}

static class Ways
{
    const float step = 10, tollLane = 12, petsAreSeen = 300; // metres
    static readonly ConcurrentDictionary<(string, string), Way> known = [];
    static readonly Dictionary<string, (RegionRecord Region, Vector3 At)> sites = RegionRecord.All
        .SelectMany(static region => region.Yards.Select(site => (site.Id, region, region.Placement.WorldPosition.At + (site.ArrivalVolume?.At ?? site.Middle))))
        .ToDictionary(static one => one.Id, static one => (one.region, one.Item3));

    public static IEnumerable<string> Sites => sites.Keys;
    public static string RegionOf(string site) => sites[site].Region.Id;
    public static Way Of(string from, string to) => known.GetOrAdd((from, to), static ends => Find(ends.Item1, ends.Item2));

    static Way Find(string from, string to)
    {
        var (roads, links) = (RoadNetwork.Whole, new List<int>());
        if (from == to || !new RouteSearch(roads).Find(PlaceOf(from), PlaceOf(to), links, out _)) return new([new(RegionOf(from), 0, 0)], []);
        RegionRecord[] regions = [.. Layout.Whole.Select(static layout => layout.Record)];
        var passed = links.Select(link => (Region: regions[roads.RegionOf(link)], Points: Points(roads, link), roads[link].Length)).ToArray();
        Vector2[] line = [.. passed.SelectMany(static link => link.Points)];
        static Vector2 Plan(RegionRecord region, double x, double z) => region.Placement.WorldPosition.At.Plan() + new Vector2((float)x, (float)z);
        float Away(RegionRecord region, double x, double z) => line.Min(at => Vector2.Distance(at, Plan(region, x, z)));
        int Seen(RegionRecord region, PetSpot spot) => Array.FindIndex(line, at => Vector2.Distance(at, Plan(region, spot.X, spot.Z)) < petsAreSeen);
        RegionRecord[] crossed = [.. passed.Select(static link => link.Region).Distinct()];
        return new(
            [.. crossed.Select(region => new Stretch(region.Id, passed.Where(link => link.Region == region).Sum(static link => link.Length) / 1000,
                region.Controls.Where(control => control.Kind == ControlKind.Toll && Away(region, control.X, control.Z) < tollLane).Sum(WorldPriceConfig.TollOf)))],
            [.. crossed.SelectMany(region => region.PetSpots.Select(spot => new Passed(spot, region.Id, Seen(region, spot), Away(region, spot.X, spot.Z))))]);
    }

    static IEnumerable<Vector2> Points(RoadNetwork roads, int link)
    {
        for (float along = 0; along < roads[link].Length; along += step) yield return roads.PointAt(link, along);
    }

    static LanePlace PlaceOf(string site) =>
        RoadNetwork.Whole.Nearest(sites[site].At.Plan(), Vector2.Zero, out var place) ? place : throw new InvalidOperationException($"{site} lies at no road");
}
