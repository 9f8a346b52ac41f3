using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// The roads of all regions as one graph of points: the ground for the distance to a job's end, and for routes on the job
/// map. Takes a moment at first: ask on another thread.
public sealed record RoadPoint(Vector3 Place, string? Site, int[] Next)
{
    const float sameBorder = 25;
    static readonly Lazy<RoadPoint[]> whole = new(Join);

    public static IReadOnlyList<RoadPoint> Whole => whole.Value;

    static RoadPoint[] Join()
    {
        var all = WorldMap.Pages.SelectMany(page => page.Points.Select(point => (Point: point, Page: page))).ToArray();
        var numbers = all.Select((one, i) => (one.Point, i)).ToDictionary(one => one.Point, one => one.i);
        var rim = all.Where(one => IsAtRim(one.Page, one.Point.Place.Plan())).ToArray();
        return [.. all.Select(one =>
        {
            // where one region's road ends, the next one's begins
            var beyond = rim.Where(other => other.Page != one.Page && Vector3.Distance(other.Point.Place, one.Point.Place) < sameBorder);
            return new RoadPoint(one.Point.Place, one.Point.Site, [.. one.Point.Connected.Concat(beyond.Select(other => other.Point)).Select(next => numbers[next])]);
        })];
    }

    static bool IsAtRim(MapPage page, Vector2 place)
    {
        var fromMiddle = Vector2.Abs(place - page.Corner - new Vector2(page.Metres / 2));
        return Math.Max(fromMiddle.X, fromMiddle.Y) > page.Metres / 2 - sameBorder;
    }
}
