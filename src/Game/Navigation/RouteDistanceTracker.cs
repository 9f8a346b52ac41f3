using System.Runtime.InteropServices;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// How far it still is, by road, to where a job's trailer is wanted. Looks once a second, and finds another way for whoever
/// has left the first one.
public sealed partial class RouteDistanceTracker : Component
{
    readonly Group<RoadNode> AllNodes = new();
    readonly Roster<int, RoadNode> currentPath = new();
    readonly List<Vector3> places = [];
    Routine looking;
    int pathLength;

    /// Job kilometres for each of the road's.
    public float distanceMultiplier { get; init; } = 1;
    /// Seconds.
    public float updateInterval { get; init; } = 1;
    public bool preferForwardStartNode { get; init; } = true;
    public float behindNodePenaltyMultiplier { get; init; } = 8;
    public int segmentSearchLookAhead { get; init; } = 5;
    public bool lockRouteProgressForward { get; init; } = true;
    public float offRouteDistance { get; init; } = 35;

    /// For the display, in the player's units. Empty before a first route is known.
    public Live<string> distanceText { get; } = new("");
    public bool canCalculateDistance => looking.IsRunning;
    /// Metres, with the multiplier.
    public float currentDistance { get; private set; }
    public int currentSegmentIndex { get; private set; }
    public bool isOffRoute { get; private set; }

    Thing? destination { get => field.IfAlive; set; }
    RoadNode? cachedDestinationNode { get => field.IfAlive; set; }
    static Thing? player => VehicleManager.Instance?.ActiveVehicle?.vehicle;

    protected override void OnStart() => LearnNodes();

    void LearnNodes()
    {
        AllNodes.Clear();
        var found = new List<RoadNode>();
        Game.All(found);
        foreach (var node in found) AllNodes.Add(node);
    }

    // ---- Beginning and end ----

    public void StartDistanceCalculation(Thing? to)
    {
        if (player == null) { Game.Log.Error("[RouteDistanceTracker] VehicleHandler or active vehicle is missing. Cannot track distance."); return; }
        if (to == null) { Game.Log.Error("[RouteDistanceTracker] Destination is missing. Cannot track distance."); return; }
        StopDistanceCalculation();
        (destination, destinationMode, cachedDestinationNode) = (to, RouteDestinationMode.Transform, GetClosestNode(to.WorldPosition));
        Forget();
        looking = Look();
    }

    void Forget()
    {
        Follow([]);
        isOffRoute = false;
        ForgetRerouting();
    }

    public void StopDistanceCalculation()
    {
        looking.Stop();
        distanceText.Now = "";
    }

    /// Nothing is left to drive.
    public void Arrive()
    {
        StopDistanceCalculation();
        currentDistance = 0;
        distanceText.Now = UnitFormatter.FormatDistanceFromKm(0, "0.0");
    }

    async Routine Look()
    {
        while (true)
        {
            CalculateDistance();
            await Seconds(updateInterval);
        }
    }

    // ---- Once a second ----

    void CalculateDistance()
    {
        if (player is not { } truck || Goal is not { } to) { Game.Log.Error("[RouteDistanceTracker] Player or destination is missing. Cannot track distance"); return; }
        if (AllNodes.IsEmpty) { Game.Log.Warn("No nodes cached!"); return; }
        if (!HasRoute)
        {
            if (FindRoute(out _) is not { } route) return;
            Follow(route);
        }
        float own = GetRemainingRouteDistance(truck.WorldPosition, to.WorldPosition);
        float? led = Led(to.WorldPosition);
        isLed = led != null;
        Tell(led ?? own);
        RerouteIfLost(truck.WorldPosition);
        if (isDebug) Game.Log.Info("Distance: " + distanceText.Now);
    }

    void Tell(float metres)
    {
        currentDistance = metres * distanceMultiplier;
        distanceText.Now = UnitFormatter.FormatDistanceFromKm(currentDistance / 1000, "0.0");
    }

    /// Another way is told at once.
    protected override void OnUpdate()
    {
        const float leap = 50; // metres: more than anybody drives in a second
        if (!looking.IsRunning || Goal is not { } to || Led(to.WorldPosition) is not { } metres || isLed && Math.Abs(metres - currentDistance / distanceMultiplier) < leap) return;
        isLed = true;
        Tell(metres);
    }

    bool isLed;

    /// While the navigator leads there, its way counts: the driver reads of its next turn beside it.
    static float? Led(Vector3 to)
    {
        const float same = 1; // metres
        return RoadNavigator.Instance is { HasRoute: true, Target.Now: { } target } map && Vector2.Distance(target, map.ToPlan(to)) < same ? map.Metres.Now : null;
    }

    float GetRemainingRouteDistance(Vector3 truck, Vector3 target)
    {
        places.Clear();
        for (int i = 0; i < pathLength; i++) places.Add(currentPath[i]!.Thing.WorldPosition);
        var path = CollectionsMarshal.AsSpan(places);
        if (path.Length == 1)
        {
            isOffRoute = Vector3.Distance(truck, path[0]) > offRouteDistance;
            return Vector3.Distance(truck, path[0]) + Vector3.Distance(path[0], target);
        }
        // what he has passed he doesn't come back to
        int last = path.Length - 2, first = lockRouteProgressForward ? Math.Clamp(currentSegmentIndex, 0, last) : 0;
        var here = RouteProjection.Of(truck, path, first, lockRouteProgressForward ? Math.Min(last, first + Math.Max(1, segmentSearchLookAhead)) : last);
        (currentSegmentIndex, isOffRoute) = (here.segmentIndex, here.distanceToRoute > offRouteDistance);
        return here.Remaining(truck, path, target);
    }

    // ---- The way ----

    Thing? Goal => destinationMode == RouteDestinationMode.AreaId ? cachedDestinationAreaNode?.Thing : destination;

    /// All its nodes are still there.
    bool HasRoute => pathLength > 0 && currentPath.Count == pathLength;

    void Follow(IReadOnlyList<RoadNode> path)
    {
        currentPath.Clear();
        for (int i = 0; i < path.Count; i++) currentPath[i] = path[i];
        (pathLength, currentSegmentIndex) = (path.Count, 0);
        if (path.Count > 0 && destinationMode == RouteDestinationMode.AreaId) cachedDestinationAreaNode = path[^1] as RoadAreaNode;
    }

    List<RoadNode>? FindRoute(out float startDistance)
    {
        startDistance = float.MaxValue;
        if (player is not { } truck || Goal is not { } to || GetBestStartNode(truck.WorldPosition, truck.Forward) is not { } start) return null;
        startDistance = Vector3.Distance(truck.WorldPosition, start.Thing.WorldPosition);
        if (destinationMode == RouteDestinationMode.AreaId) return TryBuildBestAreaRoute(start, destinationAreaId, out var nearest, out _) ? nearest : null;
        var path = RoadPathfinder.FindPath(start, cachedDestinationNode ?? GetClosestNode(to.WorldPosition));
        if (path == null) Complain("No path found from current position.");
        return path;
    }

    RoadNode? GetClosestNode(Vector3 position) => Best(node => Vector3.DistanceSquared(node, position));

    /// One behind the truck has to be much nearer.
    RoadNode? GetBestStartNode(Vector3 position, Vector3 forward)
    {
        var ahead = forward.Plan();
        if (!preferForwardStartNode || ahead.LengthSquared() < .001f) return GetClosestNode(position);
        return Best(node =>
        {
            var way = (node - position).Plan();
            return way.LengthSquared() * (way.LengthSquared() > .001f && Vector2.Dot(way, ahead) < 0 ? Math.Max(1, behindNodePenaltyMultiplier) : 1);
        });
    }

    RoadNode? Best(Func<Vector3, float> score)
    {
        var (best, least) = ((RoadNode?)null, float.MaxValue);
        foreach (var node in AllNodes)
            if (score(node.Thing.WorldPosition) is var scored && scored < least) (best, least) = (node, scored);
        return best;
    }
}
