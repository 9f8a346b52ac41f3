namespace Roadmirth.Game.Props;

public enum RouteType { Loop, PingPong }

/// A line that people walk, round and round or to and fro. Its points are relative to the region, which moves at a border.
public sealed class PedestrianRoute : Component
{
    /// The first and the last lie on the footpath.
    public Vector3[] waypoints { get; init; } = [];
    public RouteType routeType { get; init; }
    /// On which side of it the street lies: 1 right, -1 left, 0 none.
    public int street { get; init; }
    /// How many are asked for when the player comes.
    public int spawnCount { get; init; } = 3;
    public float baseSpeed { get; init; } = 1.4f;
    /// Shares of the speed, up and down.
    public float speedVariancePercent { get; init; } = .15f;
    public float avgIdleTime { get; init; } = .8f;
    public float idleVariance { get; init; } = .7f;
    public float idleChance { get; init; } = .25f;

    public bool IsValidRoute() => waypoints.Length > 1;
    public float SampleSpeed() => Math.Max(.1f, baseSpeed * (1 + Game.Random.Between(-speedVariancePercent, speedVariancePercent)));
    public float SampleIdleTime() => Math.Max(0, avgIdleTime + Game.Random.Between(-idleVariance, idleVariance));
}
