namespace Roadmirth.World;

/// A point of the roads: crossroads, gates, and what lies between. Roads that meet are connected, one-way lanes only in their
/// direction.
public sealed class MapPoint(Vector3 place, string? site)
{
    /// On long straight stretches too, somebody always has one near.
    const double apart = 60;

    /// As the world root sees it.
    public Vector3 Place => place;
    /// The job site, in whose yard it lies.
    public string? Site => site;
    public List<MapPoint> Connected { get; } = [];

    internal static List<MapPoint> Of(Layout region)
    {
        var all = new List<MapPoint>();
        var crossroads = region.Record.Junctions.ToDictionary(one => one.Id, _ => new List<MapPoint>());
        var sites = region.Record.Yards.Select(site => site.Id).ToHashSet();
        foreach (var road in region.Record.Roads)
        {
            var curve = region.Roads[road.Id];
            var crossings = region.Record.Junctions.SelectMany(one => one.Roads.Where(end => end.Road == road.Id).Select(end => (one.Id, end.At))).ToArray();
            var site = road.Place is { } owner && sites.Contains(owner) ? owner : null;
            MapPoint? before = null;
            foreach (double s in Spread([.. MapPage.Stations(curve).Concat(crossings.Select(one => one.At)).Distinct().Order()]))
            {
                var point = new MapPoint(region.Record.Placement.WorldPosition.At + curve.At(s).Position, site);
                all.Add(point);
                before?.Connected.Add(point);
                if (before != null && !road.OneWay) point.Connected.Add(before);
                before = point;
                foreach (var (id, at) in crossings) if (at == s) crossroads[id].Add(point);
            }
        }
        foreach (var meeting in crossroads.Values)
            foreach (var point in meeting) point.Connected.AddRange(meeting.Where(other => other != point));
        return all;
    }

    static IEnumerable<double> Spread(double[] stations)
    {
        for (int i = 0; i < stations.Length; i++)
        {
            yield return stations[i];
            if (i + 1 == stations.Length) yield break;
            double gap = stations[i + 1] - stations[i];
            int parts = (int)Math.Ceiling(gap / apart);
            for (int part = 1; part < parts; part++) yield return stations[i] + gap * part / parts;
        }
    }
}
