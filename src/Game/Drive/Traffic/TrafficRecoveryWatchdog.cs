using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Helps cars that stand without a reason: a new way, another lane, backwards, and in the end it takes them away, but never
/// before the player's eyes. Who was hit is seen to by others.
public sealed class TrafficRecoveryWatchdog : Component
{
    const float seenFrom = 220, inView = .4f; // metres, cosine
    readonly Dictionary<int, (float Stuck, int Stage, double Next)> known = [];

    public bool enableWatchdog { get; set; } = true;
    public bool debugLogs { get; init; }
    public float checkIntervalSeconds { get; init; } = 1;
    public float stuckSpeedThresholdMS { get; init; } = .15f;
    public float stuckTimeBeforeRepath { get; init; } = 6;
    public float noObstacleDistance { get; init; } = 3;
    public float stuckTimeBeforeLaneChange { get; init; } = 10;
    public float stuckTimeBeforeReverse { get; init; } = 16;
    public float stuckTimeBeforeRespawn { get; init; } = 30;
    public float stepCooldownSeconds { get; init; } = 4;
    public bool skipTrucks { get; init; }
    public bool runWhenPlayerNearby { get; init; }
    public float playerSafetyRadius { get; init; } = 20;

    protected override void OnStart() => Watch();

    async Routine Watch()
    {
        for (; ; await Seconds(MathF.Max(.1f, checkIntervalSeconds)))
            if (enableWatchdog && TrafficSimulation.Instance is { IsInitialised: true } traffic)
                foreach (var (index, car) in traffic.Cars)
                    if (IsStuck(traffic, car)) Help(traffic, index, car);
                    else known.Remove(index);
    }

    bool IsStuck(TrafficSimulation traffic, TrafficCar car) => car.Thing.ActiveInScene && !car.IsAdrift && !(skipTrucks && car.Type == VehicleType.Truck)
        && (runWhenPlayerNearby || traffic.Player is not { } player || Vector3.DistanceSquared(player.WorldPosition, car.Thing.WorldPosition) > playerSafetyRadius * playerSafetyRadius)
        && !car.StopAhead && !car.GiveWayAhead && car.Speed < stuckSpeedThresholdMS
        && !(car.ClosestObstacle is { Collider: not null } ahead && Vector3.DistanceSquared(ahead.Point, car.Position) <= noObstacleDistance * noObstacleDistance);

    void Help(TrafficSimulation traffic, int index, TrafficCar car)
    {
        var (stuck, stage, next) = known.GetValueOrDefault(index);
        stuck += MathF.Max(.01f, checkIntervalSeconds);
        known[index] = (stuck, stage, next);
        if (Clock.Now < next) return;
        int before = stage;
        if (stage <= 0 && stuck >= stuckTimeBeforeRepath && traffic.ClosestWaypoint(car.Position, car.Forward) is { } way && traffic.ReplacePath(index, way)) Take(1, "repath applied");
        if (before <= 1 && stuck >= stuckTimeBeforeLaneChange) { traffic.ChangeLane(index, right: true); Take(2, "lane-change fallback"); }
        if (before <= 2 && stuck >= stuckTimeBeforeReverse) { traffic.Reverse(index); Take(3, "reverse fallback"); }
        if (before > 3 || stuck < stuckTimeBeforeRespawn || IsSeen(car)) return;
        traffic.Remove(index);
        Take(4, "removed for respawn");
        known[index] = known[index] with { Stuck = 0 };

        void Take(int step, string what)
        {
            known[index] = (stuck, stage = step, Clock.Now + stepCooldownSeconds);
            if (debugLogs) Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[TrafficRecovery] V{index} {what} at t={stuck:F1}s"));
        }
    }

    bool IsSeen(TrafficCar car)
    {
        if (Game.Stage.Eye?.Thing is not { } eye) return false;
        var way = car.Thing.WorldPosition - eye.WorldPosition;
        float far = way.Length();
        return far < playerSafetyRadius || far < seenFrom && Vector3.Dot(way / far, eye.Forward) > inView;
    }
}
