using System.Globalization;

namespace Roadmirth.Game.Navigation;

public enum RouteDestinationMode { Transform = 0, AreaId = 1 }

/// Towards a named place with several gates: the one that is nearest by road counts. Testers start this.
public sealed partial class RouteDistanceTracker
{
    public RouteDestinationMode destinationMode { get; private set; }
    public string destinationAreaId { get; private set; } = "";
    RoadAreaNode? cachedDestinationAreaNode { get => field.IfAlive; set; }

    /// What became of the last search for an area: its nodes, whether one was reached, and that in words.
    [Reading] public int lastAreaMatchCount { get; private set; }
    [Reading] public int lastAreaReachableCount { get; private set; }
    [Reading] public string lastAreaRouteStatus { get; private set; } = "";
    [Setting] public string debugAreaId { get; set; } = "";
    /// Tells in the log what it measures, and why a way can't be found.
    [Setting] public bool isDebug { get; set; }

    [Command("gps.area", "Measures the way to a job location", Example = "Area_Saltmere_Port")]
    public void StartDistanceCalculationToArea(string areaId)
    {
        if (player == null) { Game.Log.Error("[RouteDistanceTracker] VehicleHandler or active vehicle is missing. Cannot track distance."); return; }
        if (string.IsNullOrWhiteSpace(areaId)) { Game.Log.Error("[RouteDistanceTracker] Area ID is missing. Cannot track distance."); return; }
        StopDistanceCalculation();
        areaId = areaId.Trim();
        (destination, cachedDestinationAreaNode, destinationMode, destinationAreaId) = (null, null, RouteDestinationMode.AreaId, areaId);
        Forget();
        if (TryBuildRouteToArea(areaId)) looking = Look();
        else Game.Log.Warn($"[RouteDistanceTracker] Could not start area route for '{areaId}'. Status: {lastAreaRouteStatus}");
    }

    [Command(Label = "Track the area")] public void StartDistanceCalculationToDebugArea() => StartDistanceCalculationToArea(debugAreaId);

    [Command("gps.area.stop", "Ends what gps.area began")]
    public void StopArea() { if (destinationMode == RouteDestinationMode.AreaId) StopDistanceCalculation(); }

    /// From the truck. Nothing changes when there is no way.
    public bool TryBuildRouteToArea(string areaId)
    {
        if (StartFor(areaId) is not { } start || !TryBuildBestAreaRoute(start, areaId.Trim(), out var path, out var node)) return false;
        (destination, destinationMode, destinationAreaId) = (null, RouteDestinationMode.AreaId, areaId.Trim());
        Follow(path);
        lastAreaRouteStatus = string.Create(CultureInfo.InvariantCulture, $"Area route ready. Target node: {node.Thing.Name}, path nodes: {path.Count}.");
        return true;
    }

    /// Metres by road, with the multiplier. What is tracked now goes on.
    public bool TryGetAreaDistance(string areaId, out float distanceMeters)
    {
        distanceMeters = 0;
        if (StartFor(areaId) is not { } start || !TryBuildBestAreaRoute(start, areaId.Trim(), out var path, out _)) return false;
        var at = player!.WorldPosition;
        foreach (var node in path)
        {
            distanceMeters += Vector3.Distance(at, node.Thing.WorldPosition);
            at = node.Thing.WorldPosition;
        }
        distanceMeters *= distanceMultiplier;
        return true;
    }

    RoadNode? StartFor(string areaId)
    {
        if (player is not { } truck || string.IsNullOrWhiteSpace(areaId)) return null;
        if (AllNodes.IsEmpty) LearnNodes();
        var start = GetBestStartNode(truck.WorldPosition, truck.Forward);
        if (start == null) lastAreaRouteStatus = "No start RoadNode found near player.";
        return start;
    }

    public bool TryBuildBestAreaRoute(RoadNode? start, string areaId, out List<RoadNode> path, out RoadAreaNode areaNode)
    {
        (path, areaNode, lastAreaMatchCount, lastAreaReachableCount) = ([], null!, 0, 0);
        if (start == null || string.IsNullOrWhiteSpace(areaId)) return Fail("Start node or area ID is missing.", isQuiet: true);
        var matches = FindAreaNodes(areaId);
        lastAreaMatchCount = matches.Length;
        if (matches.Length == 0) return Fail($"No loaded RoadAreaNode found for area ID '{areaId}'.");
        if (RoadPathfinder.FindPathToAny(start, matches, out var reached) is not { } way || reached is not RoadAreaNode found)
            return Fail($"Area ID '{areaId}' found {matches.Length} node(s), but none are reachable. Check RoadAreaNode links.");
        (path, areaNode, lastAreaReachableCount) = (way, found, 1);
        lastAreaRouteStatus = $"Area ID '{areaId}' matched {matches.Length} node(s). Nearest by route: {found.Thing.Name}.";
        return true;
    }

    bool Fail(string why, bool isQuiet = false)
    {
        lastAreaRouteStatus = why;
        if (!isQuiet) Complain(why);
        return false;
    }

    /// Blanks around an id don't count, capitals do.
    public RoadAreaNode[] FindAreaNodes(string areaId) => [.. AllNodes.OfType<RoadAreaNode>().Where(node => !string.IsNullOrWhiteSpace(node.areaId) && node.areaId.Trim() == areaId)];

    [Command("gps.nodes", "Lists the road nodes of the area that is set or tracked")]
    public void DebugLogAreaNodeLookup()
    {
        var id = string.IsNullOrWhiteSpace(debugAreaId) ? destinationAreaId : debugAreaId.Trim();
        LearnNodes();
        var nodes = FindAreaNodes(id);
        Game.Log.Info($"[RouteDistanceTracker] Area lookup '{id}' found {nodes.Length} RoadAreaNode(s). Cached nodes: {AllNodes.Count}");
        for (int i = 0; i < nodes.Length; i++)
            Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"[RouteDistanceTracker] Area node {i}: {nodes[i].Thing.Name}, links={nodes[i].connectedNodes.Count}, pos={nodes[i].Thing.WorldPosition}"));
    }
}
