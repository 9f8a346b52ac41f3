/*
 * Watches one running train and ends it when its locomotive is gone, its time is up or it has
 * arrived unseen. Finish and OnDestroyed both go through Release, which hands back zones,
 * crossings and route just once.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// On a running train: takes it away when it has arrived, and gives back what it held.
public sealed class RuntimeTrainHandle(TrainManager owner, SplineLocomotive engine, TrainSpawnRequest request) : Component
{
    const float shortestLife = 5, almost = .98f;
    double spawnTime;
    bool cleanupStarted, isReleased;

    TrainRoutes? routes { get => field.IfAlive; } = TrainRoutes.Instance;
    TrainManager? manager { get => field.IfAlive; } = owner;
    public SplineLocomotive? Locomotive { get => field.IfAlive; } = engine;
    public int RouteIndex => request.routeIndex;
    public Thing TrainRoot => Thing;

    internal bool IsOf(TrainRoutes? other) => routes == other;

    protected override void OnCreated() => spawnTime = Clock.Now;

    protected override void OnUpdate()
    {
        if (cleanupStarted) return;
        // The order matters: time runs out even while the player is looking, whereas an arrived
        // train waits until the end of its route is out of sight. No train is timed out before
        // shortestLife.
        if (Locomotive is not { } train) Finish("missing locomotive");
        else if (Clock.Now - spawnTime >= MathF.Max(shortestLife, request.maxLifetimeSeconds)) Finish("max lifetime reached");
        else if (HasArrived(train) && !HiddenStart.IsEndSeen(Game, train.Splines)) Finish("route end reached");
    }

    bool HasArrived(SplineLocomotive train)
    {
        if (train.Splines.IsEmpty || train.SampledPoints.Length == 0) return false;
        int last = train.SampledPoints.Length - 1;
        // At the end means on the last segment in the direction of travel: with 50 points, index
        // 48 or later going forward, index 1 or lower going back.
        bool isAtEnd = train.IsGoingForward
            ? train.SplineIndex >= last && train.SampledPoints[last].Length >= 2 && train.PointIndex >= train.SampledPoints[last].Length - 2
            : train.SplineIndex <= 0 && train.SampledPoints[0].Length >= 2 && train.PointIndex <= 1;
        // A negative threshold counts as 0, which asks for a full stop.
        return isAtEnd && train.SegmentProgress >= almost && MathF.Abs(train.Speed) <= MathF.Max(0, request.endSpeedThreshold);
    }

    void Finish(string reason)
    {
        // Set first, so that no later update finishes the train again.
        cleanupStarted = true;
        if (request.debugLogs) Game.Log.Info($"[RuntimeTrainHandle] Releasing route {RouteIndex}: {reason}");
        Release();
        Thing.Destroy();
    }

    /// Also when its region goes with it.
    protected override void OnDestroyed() => Release();

    void Release()
    {
        // Finish releases and then destroys, which leads here again through OnDestroyed; only the
        // first call may pass.
        if (isReleased) return;
        isReleased = true;
        TrainCrossingZone.ReleaseTrainFromAllZones(Game, this);
        TrainManager.OpenCrossings(request.linkedCrossings);
        // The manager may be gone already, and then there is no route to give back.
        manager?.ReleaseRoute(RouteIndex, this, MathF.Max(0, request.routeCooldownSeconds));
    }
}
