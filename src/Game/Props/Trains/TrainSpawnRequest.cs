using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// One train that shall run.
public sealed class TrainSpawnRequest
{
    public TrainProfile? trainProfile { get; init; }
    public int routeIndex { get; init; }
    /// From 0 to 1.
    public float spawnChance { get; init; } = 1;
    /// The share of the route where it begins.
    public float spawnPositionAlongRoute { get; init; }
    public float routeCooldownSeconds { get; init; } = 120;
    public float maxLifetimeSeconds { get; init; } = 180;
    /// m/s below which it counts as standing at the end.
    public float endSpeedThreshold { get; init; } = .1f;
    public bool startEngineOn { get; init; } = true;
    /// −1 to 1.
    public float acceleration { get; init; } = 1;
    public string trainName { get; init; } = "Runtime Train";
    public bool debugLogs { get; init; }
    /// Shut until it has ended.
    public Group<TrainCrossingController> linkedCrossings { get; init; } = new();
}
