using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// A job that somebody wrote: one way, one load, good pay, now and then. A special job is offered on the board where it
/// begins, to players of its levels.
public sealed record SpecialJobDefinitionSO(string jobID = "", string jobTitle = "", string originLocationID = "", string destinationLocationID = "", string cargoDetailID = "",
    float minWeight = 1, float maxWeight = 10, int minPlayerLevel = 1, int maxPlayerLevel = 999, float rarityWeight = 1, int cooldownMinutes = 120,
    bool hasBoardExpiry = true, int minExpiryMinutes = 30, int maxExpiryMinutes = 120, bool showExpiryCountdown = true, float payoutMultiplier = 1, float xpMultiplier = 1);

[Content("jobs/special.json", IsOne = true)]
public sealed record SpecialJobDefinitionListSO(SpecialJobDefinitionSO[] specialJobDefinitionList) : IChecked
{
    public IEnumerable<string> Faults()
    {
        var places = RegionRecord.All.SelectMany(region => region.Yards).ToDictionary(site => site.Id);
        var seen = new HashSet<string>();
        foreach (var job in specialJobDefinitionList)
        {
            if (job.jobID == "" || !seen.Add(job.jobID)) yield return $"'{job.jobID}' is empty or there twice";
            if (!places.TryGetValue(job.originLocationID, out var from) || !places.TryGetValue(job.destinationLocationID, out var to)) yield return $"'{job.jobID}': unknown place";
            else if (from.Town == to.Town) yield return $"'{job.jobID}': begins and ends in {from.Town}";
            if (Content.Only<CargoTables>().CargoDetails.FirstOrDefault(one => one.cargoID == job.cargoDetailID) is not { } cargo) yield return $"'{job.jobID}': unknown load {job.cargoDetailID}";
            else if (!Content.Only<TrailerTables>().Trailers.Any(trailer => cargo.GetCompatibleTrailerTypes().Contains(trailer.trailerType) && trailer.maxWeightTons >= Math.Max(job.minWeight, job.maxWeight)))
                yield return $"'{job.jobID}': no trailer carries that much {job.cargoDetailID}";
        }
    }
}

/// All special jobs.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class SpecialJobDatabase : Component
{
    public static SpecialJobDatabase? Instance => GameHost.Single<SpecialJobDatabase>();
    public SpecialJobDefinitionListSO? SpecialJobDefinitions { get; init; } = Content.Only<SpecialJobDefinitionListSO>();
    public IReadOnlyList<SpecialJobDefinitionSO> GetDefinitionList() => SpecialJobDefinitions?.specialJobDefinitionList ?? [];
}
