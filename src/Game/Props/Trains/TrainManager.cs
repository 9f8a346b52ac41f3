/*
 * Decides whether a train may run on a route, has the spawner build it, and keeps the route taken
 * until the train's handle gives it back. A caller may ask CanSpawnTrain first and TrySpawnTrain
 * later; the second asks the first again, so a route taken in the meantime is refused.
 * ReleaseRoute frees the route and starts its rest. Both CanSpawnTrain and ReleaseRoute begin with
 * LearnRoutes, which empties the two tables when the routes are no longer the known ones.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Puts trains on the rails: one at a time on each route, which then rests a while. It outlives regions, whose routes all
/// begin with 0: in a new one, none is taken or resting.
[Single(Second.RemovesItsObject)]
public sealed class TrainManager : Component
{
    /// Seconds after a train in which nobody meets another one by chance, in any region and on any drive: he would take it for a trick.
    const double rare = 600;

    readonly Roster<int, RuntimeTrainHandle> activeTrainsByRoute = new();
    readonly Dictionary<int, double> routeCooldownEndTimes = [];
    Quiet quiet => Game.Of<Quiet>();
    TrainRoutes? known { get => field.IfAlive; set; }

    public static TrainManager? Instance => GameHost.Single<TrainManager>();

    public TrainSpawner? trainSpawner => TrainSpawner.Instance;
    public TrainRoutes? routeManager => TrainRoutes.Instance;
    public string defaultTrainName { get; init; } = "Runtime Train";
    public bool debugLogs { get; init; }

    void LearnRoutes()
    {
        if (routeManager == known) return;
        known = routeManager;
        activeTrainsByRoute.Clear();
        routeCooldownEndTimes.Clear();
    }

    /// Why it can't run now, or nothing when it can.
    public bool CanSpawnTrain(TrainSpawnRequest? request, bool evaluateChance, out string reason)
    {
        LearnRoutes();
        // The chance is drawn last, once Obstacle has found nothing, so the request can't be null
        // there and a blocked one uses up no random number.
        return (reason = Obstacle(request) ?? (evaluateChance && !Happens(request!.spawnChance) ? "spawn chance failed" : "")) == "";
    }

    internal sealed class Quiet { public double Until; }

    /// <summary>
    /// A chance of 1 or more passes even in the quiet time. One of .5 fails until that is over and
    /// then needs a draw of .5 or less; 0 fails even on a draw of 0.
    /// </summary>
    bool Happens(float chance) => chance >= 1 || Clock.Now >= quiet.Until && chance > 0 && Game.Random.Between(0, 1) <= chance;

    string? Obstacle(TrainSpawnRequest? request)
    {
        if (request == null) return "request is null";
        if (trainSpawner == null) return "train spawner is missing";
        if (routeManager is not { } routes) return "route manager or its routes are missing";
        if (request.trainProfile is not { } profile) return "train profile is null";
        if (profile.Locomotive == null) return "the profile's locomotive template is missing";
        if (!profile.IsSplineBased) return "train profile is not spline-based";
        int index = request.routeIndex;
        if (index < 0 || index >= routes.Routes.Count) return $"route index {index} is invalid";
        if (!routes.Routes[index].IsValid) return $"route {index} is missing splines";
        if (FaultOf(routes.Routes[index], request.spawnPositionAlongRoute) is { } fault) return $"route {index} is invalid: {fault}";
        if (IsRouteOccupied(index)) return $"route {index} already has an active train";
        // A route that has no entry yields 0 here and so counts as rested.
        return Clock.Now < routeCooldownEndTimes.GetValueOrDefault(index) ? $"route {index} is on cooldown" : null;
    }

    /// <summary>
    /// Reads a point and a direction only to learn whether the first spline can give them, and
    /// turns an InvalidOperationException into text. Other exceptions pass through to the caller.
    /// </summary>
    static string? FaultOf(TrainRoute route, float share)
    {
        try
        {
            var (first, at) = (route.Splines.First(), Math.Clamp(share, 0, 1));
            _ = (first.PointAt(at), first.DirectionAt(at));
            return null;
        }
        catch (InvalidOperationException mistake) { return "first spline could not calculate spawn point: " + mistake.Message; }
    }

    /// <summary>
    /// The handle stays null on a refusal. With evaluateChance false a caller who has drawn already
    /// doesn't draw twice, which would turn a chance of .5 into .25.
    /// </summary>
    public bool TrySpawnTrain(TrainSpawnRequest? request, out RuntimeTrainHandle? handle, bool evaluateChance = true)
    {
        handle = null;
        if (!CanSpawnTrain(request, evaluateChance, out var reason)) return Refuse(request, reason);
        var route = routeManager!.Routes[request!.routeIndex];
        Thing? root;
        try { root = trainSpawner!.Spawn(request.trainProfile!, route.Splines, Math.Clamp(request.spawnPositionAlongRoute, 0, 1), string.IsNullOrWhiteSpace(request.trainName) ? defaultTrainName : request.trainName); }
        catch (InvalidOperationException mistake) { return Refuse(request, "the spawner failed: " + mistake.Message); }
        if (root == null) return Refuse(request, "the spawner returned nothing");
        if (root.Down<SplineLocomotive>() is not { } locomotive)
        {
            // Otherwise the train would stay on the rails without a handle that could release its
            // route.
            root.Destroy();
            return Refuse(request, "the spawned train has no spline-driven locomotive");
        }
        (locomotive.Follow, locomotive.EmergencyBrakes, locomotive.Brake) = (RailFollow.StopAtEnd, false, 0);
        (locomotive.IsEngineOn, locomotive.Throttle) = (request.startEngineOn, Math.Clamp(request.acceleration, -1, 1));
        // A train whose chance was 1 begins the quiet time too: after a spawn at 1000, chances
        // below 1 fail until 1600.
        quiet.Until = Clock.Now + rare;
        activeTrainsByRoute[request.routeIndex] = handle = root.Add(new RuntimeTrainHandle(this, locomotive, request));
        if (debugLogs || request.debugLogs) Game.Log.Info($"[TrainManager] Spawned train '{root.Name}' on route {request.routeIndex}.");
        return true;
    }

    bool Refuse(TrainSpawnRequest? request, string reason)
    {
        if (debugLogs || request is { debugLogs: true }) Game.Log.Warn("[TrainManager] Train spawn rejected: " + reason);
        return false;
    }

    public bool IsRouteOccupied(int routeIndex) => activeTrainsByRoute.TryGet(routeIndex, out _);

    /// Its train has ended. Whoever belonged to a region that is gone frees nothing.
    public void ReleaseRoute(int routeIndex, RuntimeTrainHandle handle, float cooldownSeconds)
    {
        LearnRoutes();
        if (routeIndex < 0 || !handle.IsOf(known)) return;
        // A late handle must not free a route on which another train runs, so the entry goes only
        // if it holds nothing or this very handle. The rest below is set in either case: released
        // at 100 with 120 seconds, the route is refused until 220.
        if (activeTrainsByRoute[routeIndex] is not { } active || active == handle) activeTrainsByRoute.Remove(routeIndex);
        if (cooldownSeconds > 0) routeCooldownEndTimes[routeIndex] = Clock.Now + cooldownSeconds;
    }

    /// Once for each, however often it is named.
    public static void CloseCrossings(Group<TrainCrossingController> crossings) { foreach (var crossing in crossings) crossing.CloseCrossing(); }
    /// <summary>
    /// Takes one hold off each crossing, as the counterpart of one CloseCrossings. A crossing whose
    /// count is still above 0 stays shut.
    /// </summary>
    public static void OpenCrossings(Group<TrainCrossingController> crossings) { foreach (var crossing in crossings) crossing.OpenCrossing(); }
}
