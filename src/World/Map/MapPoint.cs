namespace Roadmirth.World;

/// A point of the roads as the map has them: crossroads, and what lies between. Roads that meet are connected.
public sealed class MapPoint(Vector2 position)
{
    /// In pixels of its page's picture, from the lower left corner.
    public Vector2 Position => position;
    public List<MapPoint> Connected { get; } = [];

    internal static List<MapPoint> Of(Layout region, MapPage page)
    {
        var all = new List<MapPoint>();
        var crossroads = region.Record.Junctions.Where(one => one.Kind != "gate").ToDictionary(one => one.Id, _ => new List<MapPoint>());
        var middle = region.Record.Placement.WorldPosition.At.Plan();
        foreach (var road in region.Record.Roads)
        {
            if (road.IsYard) continue;
            var curve = region.Roads[road.Id];
            var crossings = region.Record.Junctions.SelectMany(one => one.Roads.Where(end => end.Road == road.Id).Select(end => (one.Id, end.At))).ToArray();
            MapPoint? before = null;
            foreach (double s in MapPage.Stations(curve).Concat(crossings.Select(one => one.At)).Distinct().Order())
            {
                var point = new MapPoint(page.ToPixels(curve.At(s).Position.Plan() + middle));
                all.Add(point);
                before?.Connected.Add(point);
                if (before != null && !road.OneWay) point.Connected.Add(before);
                before = point;
                foreach (var (id, at) in crossings) if (at == s && crossroads.TryGetValue(id, out var meeting)) meeting.Add(point);
            }
        }
        foreach (var meeting in crossroads.Values)
            foreach (var point in meeting) point.Connected.AddRange(meeting.Where(other => other != point));
        return all;
    }
}
