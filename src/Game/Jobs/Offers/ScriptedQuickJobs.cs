/*
 * Holds the starter jobs read from the content file, and the key and time by which a finished one
 * is remembered. QuickJobsManager asks the database for the jobs of a level, leaves out those
 * whose key is on cooldown and turns the rest into offers.
 */
using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

/// A job that somebody wrote for new players. Without a truck the company chooses one.
public sealed record ScriptedQuickJob(string jobID, string jobTitle, string originLocationID, string originLocationName, string destinationLocationID,
    string destinationLocationName, CargoType cargoType, string cargoDetailID, string cargoDisplayName, float cargoWeightTons, int payout, string truckID = "",
    bool useManualXP = false, int xpReward = 0, bool useStartWeather = false, WeatherType startWeather = WeatherType.Sunny, bool useStartTime = false,
    float startHour = 12, float estimatedMinutes = 0, int requiredLevel = 1, JobDifficulty jobDifficulty = JobDifficulty.Easy)
{
    /// <summary>
    /// Must not fall below the limit from which AddCooldown stores an end that never comes. With
    /// 99,999 minutes a job would return after about 69 days.
    /// </summary>
    public const int CompletedCooldownMinutes = 100_000;
    public const string CompletedCooldownKeyPrefix = "SCRIPTED_QUICK_JOB|";

    /// <summary>
    /// The id goes in as written, and the cooldown table tells capitals from small letters, so
    /// respelling an id makes a finished job new again.
    /// </summary>
    public static string GetCompletedCooldownKey(string? jobID) => CompletedCooldownKeyPrefix + jobID;
}

[Content("jobs/starters.json", IsOne = true)]
public sealed record ScriptedQuickJobListSO(ScriptedQuickJob[] quickJobs);

/// The starter jobs, in the order in which they are offered.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class ScriptedQuickJobDatabase : Component
{
    public static ScriptedQuickJobDatabase? Instance => GameHost.Single<ScriptedQuickJobDatabase>();
    public ScriptedQuickJobListSO scriptedJobs { get; init; } = Content.Only<ScriptedQuickJobListSO>();

    /// <summary>
    /// Jobs for lower levels stay included.
    /// </summary>
    public List<ScriptedQuickJob> GetJobsForLevel(int level) => [.. scriptedJobs.quickJobs.Where(job => job.requiredLevel <= level)];
    public bool HasJobID(string? jobID) =>
        !string.IsNullOrWhiteSpace(jobID) && scriptedJobs.quickJobs.Any(job => string.Equals(job.jobID, jobID, StringComparison.OrdinalIgnoreCase));
}
