using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// What the statistics hear of jobs.
public sealed partial class JobRuntimeHandler
{
    static void Report(string eventName, JobRuntimeData job) => FirebaseAnalyticsManager.LogEvent(eventName, new Dictionary<string, object?>
    {
        ["job_type"] = job.jobType.ToString(),
        ["route"] = $"{Known(job.originLocationID)}|{Known(job.destinationLocationID)}",
        ["payout"] = job.payout,
        ["xp"] = ExpectedXP(job),
        ["distance"] = job.totalDistanceKm,
        ["active_truck_id"] = Known(job.activeTruckID is { Length: > 0 } lent ? lent : OwnTruck),
    });

    static string Known(string? id) => string.IsNullOrEmpty(id) ? "unknown" : id;

    /// The chosen one, or else the one that the garage remembers.
    static string? OwnTruck => GameSessionManager.Instance?.ActiveTruck?.Id is { Length: > 0 } id ? id : GarageDatabase.Instance?.GetData().activeTruckId;

    static int ExpectedXP(JobRuntimeData job) => job is { jobType: ActiveJobType.QuickJob, useManualXP: true } ? Math.Max(0, job.xpReward)
        : JobRewardCalculator.CalculateExpectedXP(job.jobType, job.totalDistanceKm, job.estimatedMinutes, job.jobDifficulty, job.isSpecialJob, job.xpMultiplier);
}
