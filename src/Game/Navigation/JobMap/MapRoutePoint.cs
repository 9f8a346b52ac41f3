using System.Threading.Tasks;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// A point that routes on the job map lead over. A way that is listed at one end only is a one-way street.
public sealed record MapRoutePoint(string pointId, Vector2 Position, List<string> neighborPointIds);

/// Which point stands for a job location.
public sealed record JobMapLocationAnchor(string locationId, string nearestPointId);

/// The roads of all regions as route points, with the job sites next to them.
public sealed class JobMapRoads
{
    static readonly Lazy<Task<JobMapRoads>> whole = new(() => Task.Run(() => new JobMapRoads()));

    /// Takes a moment in the background when somebody first asks.
    public static Task<JobMapRoads> Whole => whole.Value;
    /// Asks for nothing: who can do without them doesn't slow the game's start.
    public static bool AreKnown => whole is { IsValueCreated: true, Value.IsCompletedSuccessfully: true };

    public IReadOnlyList<MapRoutePoint> Points { get; }
    public IReadOnlyList<JobMapLocationAnchor> Anchors { get; }

    JobMapRoads()
    {
        _ = RoadNetwork.Whole; // for the distances beside the map
        var roads = RoadPoint.Whole;
        Points = [.. roads.Select((point, i) => new MapRoutePoint(Id(i), point.Place.Plan(), [.. point.Next.Select(Id)]))];
        Anchors = [.. roads.Select((point, i) => (point, i)).Where(one => one.point.Site != null).Select(one => new JobMapLocationAnchor(one.point.Site!, Id(one.i)))];
    }

    static string Id(int point) => point.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
