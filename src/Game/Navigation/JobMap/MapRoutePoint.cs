using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// A point that routes on the job map lead over. A way that is listed at one end only is a one-way street.
public sealed record MapRoutePoint(string pointId, Vector2 Position, List<string> neighborPointIds);

/// Which point stands for a job location.
public sealed record JobMapLocationAnchor(string locationId, string nearestPointId);

/// The roads of all regions as route points, with the job sites next to them. Takes a moment: ask on another thread.
public sealed class JobMapRoads
{
    const float sameBorder = 25;
    static readonly Lazy<JobMapRoads> whole = new(() => new());

    public static JobMapRoads Whole => whole.Value;

    public IReadOnlyList<MapRoutePoint> Points { get; }
    public IReadOnlyList<JobMapLocationAnchor> Anchors { get; }

    JobMapRoads()
    {
        var points = new List<MapRoutePoint>();
        foreach (var page in WorldMap.Pages)
        {
            float pixels = page.ToPixels(page.Corner + Vector2.One).X;
            var names = page.Points.Select((point, i) => (point, Name: $"{page.Record.Id} {i}")).ToDictionary(one => one.point, one => one.Name);
            var own = page.Points.Select(point => new MapRoutePoint(names[point], page.Corner + point.Position / pixels, [.. point.Connected.Select(next => names[next])])).ToList();
            // where the last region's road ended, this one's begins
            foreach (var here in own)
                foreach (var there in points)
                    if (Vector2.Distance(here.Position, there.Position) < sameBorder) { here.neighborPointIds.Add(there.pointId); there.neighborPointIds.Add(here.pointId); }
            points.AddRange(own);
        }
        Points = points;
        Anchors = [.. RegionRecord.All.SelectMany(region => region.Sites.Select(site =>
        {
            var at = region.Placement.WorldPosition.At.Plan() + new Vector2((float)site.X, (float)site.Z);
            return new JobMapLocationAnchor(site.Id, points.MinBy(point => Vector2.DistanceSquared(point.Position, at))!.pointId);
        }))];
    }
}
