/*
 * Turns the two location ids of a job into a line on the map. Await hands over the roads once they
 * are worked out, and Learn indexes them and repeats a question that came too early. ShowRoute
 * goes from location to anchor to route point, lets FindPath search the graph between the two,
 * then passes the places to the zoom and the drawer. Because the last question is kept, roads and
 * question may come in either order.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Shows the road from a job's start to its end on the menu's map.
public sealed class JobMapUIController(MiniMapRouteDrawer routeDrawer, MiniMapZoomPan? miniMapZoomPan)
{
    IReadOnlyList<MapRoutePoint> points = [];
    IReadOnlyList<JobMapLocationAnchor> anchors = [];
    (string From, string To)? asked;
    readonly Dictionary<string, MapRoutePoint> pointById = [];
    readonly Dictionary<string, JobMapLocationAnchor> anchorByLocationId = [];

    public bool autoFocusOnSelect { get; init; } = true;
    public bool debugLogs { get; init; }

    /// Roads and ground are worked out in the background: whatever lists the jobs is there at once.
    public void Await(MapView map)
    {
        // The map is asked again and again until the task is done, so nothing here blocks; Result
        // is read only after that.
        map.Poll(static () => JobMapRoads.Whole.IsCompletedSuccessfully, (map, isThere) =>
        {
            if (!isThere) return;
            map.Pages = WorldMap.Pages;
            Learn(JobMapRoads.Whole.Result.Points, JobMapRoads.Whole.Result.Anchors);
        });
        map.Poll(static () => MapSurroundings.Ground.IsCompletedSuccessfully, static (map, isPainted) => map.ShowsGround = isPainted);
    }

    /// They may come later than the first question.
    public void Learn(IReadOnlyList<MapRoutePoint> routePoints, IReadOnlyList<JobMapLocationAnchor> locationAnchors)
    {
        (points, anchors) = (routePoints, locationAnchors);
        // Has to come before the repeated question, which looks its ids up in these dictionaries.
        RebuildCache();
        // The pattern copies both ids out first, as ShowRoute clears the field on its way.
        if (asked is var (from, to)) ShowRoute(from, to);
    }

    /// The first of an id counts.
    public void RebuildCache()
    {
        pointById.Clear();
        anchorByLocationId.Clear();
        foreach (var point in points) if (!string.IsNullOrWhiteSpace(point.pointId) && !pointById.TryAdd(point.pointId, point)) Warn($"Duplicate pointId '{point.pointId}'.");
        foreach (var anchor in anchors)
            if (!string.IsNullOrWhiteSpace(anchor.locationId) && !anchorByLocationId.TryAdd(anchor.locationId, anchor)) Warn($"Duplicate locationId '{anchor.locationId}'.");
    }

    public void ShowRoute(string originLocationId, string destinationLocationId)
    {
        // Comes before the new question is noted, since clearing forgets the old one. With a blank
        // id the map therefore stays empty and nothing is repeated later.
        ClearRoute(resetView: false);
        if (string.IsNullOrWhiteSpace(originLocationId) || string.IsNullOrWhiteSpace(destinationLocationId)) return;
        // Noted before any lookup: if the ids are still unknown, Learn can try again.
        asked = (originLocationId, destinationLocationId);
        if (pointById.Count == 0 || anchorByLocationId.Count == 0) RebuildCache();
        if (!anchorByLocationId.TryGetValue(originLocationId, out var origin)) { Warn($"Origin locationId '{originLocationId}' not found."); return; }
        if (!anchorByLocationId.TryGetValue(destinationLocationId, out var destination)) { Warn($"Destination locationId '{destinationLocationId}' not found."); return; }
        if (string.IsNullOrWhiteSpace(origin.nearestPointId) || string.IsNullOrWhiteSpace(destination.nearestPointId))
        {
            Warn($"Missing nearestPointId on anchors '{originLocationId}' or '{destinationLocationId}'.");
            return;
        }
        var path = FindPath(origin.nearestPointId, destination.nearestPointId);
        if (path.Count == 0) { Warn($"No path found from '{origin.nearestPointId}' to '{destination.nearestPointId}'."); return; }
        // Happens when both locations share a nearest point: the path is that one point, and a
        // line needs two.
        if (path.Count < 2) { Warn("Path has less than 2 valid UI points."); return; }
        if (autoFocusOnSelect) miniMapZoomPan?.FocusOnPoints(path);
        routeDrawer.DrawUILine(path);
    }

    public void ClearRoute(bool resetView)
    {
        asked = null;
        routeDrawer.ClearRoute();
        if (resetView) miniMapZoomPan?.ResetView();
    }

    public void ResetMap() => ClearRoute(resetView: true);

    /// The shortest way, from start to end. Among equal ones the point that was reached first leads on.
    public List<Vector2> FindPath(string start, string end)
    {
        if (pointById.Count == 0) RebuildCache();
        if (!pointById.ContainsKey(start) || !pointById.ContainsKey(end)) return [];
        // Dijkstra's search: the shortest distance known so far for each point, and the point it
        // was reached from.
        var (distance, before) = (new Dictionary<string, float> { [start] = 0 }, new Dictionary<string, string>());
        // Ranked by distance, then by a running number, so that of two points equally far the one
        // queued first comes out first.
        var open = new PriorityQueue<string, (float, int)>([(start, (0, 0))]);
        int order = 0;
        // Once the end comes out of the queue its distance is final, and the rest needn't be
        // searched.
        while (open.TryDequeue(out string? at, out var rank) && at != end)
        {
            // A point is queued anew when a shorter way turns up. If it was queued at 10 and then
            // at 7, the entry with 10 comes out later and is skipped here.
            if (rank.Item1 > distance[at]) continue;
            foreach (string next in pointById[at].neighborPointIds)
            {
                // Neighbours that no point stands for are passed over; ValidateGraph counts them.
                if (!pointById.TryGetValue(next, out var neighbour)) continue;
                float there = distance[at] + Vector2.Distance(pointById[at].Position, neighbour.Position);
                // An equally long way doesn't replace the known one, so the first to reach a point
                // keeps it.
                if (distance.TryGetValue(next, out float known) && known <= there) continue;
                (distance[next], before[next]) = (there, at);
                open.Enqueue(next, (there, ++order));
            }
        }
        // A start that is also the end has no predecessor and still gives a path of one point.
        if (start != end && !before.ContainsKey(end)) return [];
        var path = new List<Vector2> { pointById[end].Position };
        // Walks back from the end. With A to B to C it collects C, B, A, which is then turned
        // round.
        for (string at = end; at != start;) path.Add(pointById[at = before[at]].Position);
        path.Reverse();
        return path;
    }

    /// For whoever changes roads: how many ways lead nowhere.
    public int ValidateGraph()
    {
        RebuildCache();
        int missing = 0;
        // Counts links, not ids: one missing id that two points name counts twice.
        foreach (var point in pointById.Values)
            foreach (string next in point.neighborPointIds)
                if (!pointById.ContainsKey(next)) { missing++; GameHost.Current.Log.Warn($"[JobMapUIController] Point '{point.pointId}' has missing neighbor '{next}'."); }
        GameHost.Current.Log.Info($"[JobMapUIController] ValidateGraph done. Points={pointById.Count}, Anchors={anchorByLocationId.Count}, MissingNeighbors={missing}");
        return missing;
    }

    void Warn(string text) { if (debugLogs) GameHost.Current.Log.Warn($"[JobMapUIController] {text}"); }
}
