namespace Roadmirth.Game.Jobs;

/// A job that somebody wrote for the world's boards.
public sealed record JobDefinitionSO(string jobID = "", string jobTitle = "", string originLocationID = "", string originLocationName = "",
    string destinationLocationID = "", string destinationLocationName = "", string cargoDetailID = "", float minWeight = 0, float maxWeight = 0,
    float basePayPerKm = 0, int cooldownMinutes = 60, int minPlayerLevel = 1, int maxPlayerLevel = 999, float rarityWeight = 1);

/// The written jobs.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class JobDatabase : Component
{
    public static JobDatabase? Instance => GameHost.Single<JobDatabase>();
    public IReadOnlyList<JobDefinitionSO> JobDefinitions { get; init; } = [];
    public IReadOnlyList<JobDefinitionSO> GetDefinitionList() => JobDefinitions;
}
