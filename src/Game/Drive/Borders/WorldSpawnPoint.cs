namespace Roadmirth.Game.Drive;

/// Where a truck stands after it has crossed a border.
public sealed class WorldSpawnPoint : Component
{
    public string spawnPointId { get; init; } = "";
}
