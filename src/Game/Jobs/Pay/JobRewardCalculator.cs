/*
 * Derives the time of a job from its distance, and the experience from that time. The two
 * CalculateFor methods gather the result for a finished job and take the money from it unchanged.
 * Quick jobs may bring their own minutes or their own experience, while world jobs are always
 * reckoned from the distance. Both kinds end in RoundXP, after the remote multiplier.
 */
namespace Roadmirth.Game.Jobs;

/// What a job brings when it is done.
public readonly record struct JobRewardContext(ActiveJobType jobType, JobLengthBand lengthBand, float distanceKm, bool isSpecial, float difficulty, int money, int xp);

/// How long a job takes, and the experience that follows from it.
public static class JobRewardCalculator
{
    public const float QuickJobAverageSpeedKmh = 65, WorldJobAverageSpeedKmh = 65, QuickJobHandlingMinutes = 5, WorldJobHandlingMinutes = 5,
        QuickJobMinMinutes = 8, QuickJobMaxMinutes = 50, WorldJobMinMinutes = 10, WorldJobMaxMinutes = 80,
        QuickJobXPPerMinute = 8, WorldJobXPPerMinute = 10, QuickJobTypeMultiplier = 1, WorldJobTypeMultiplier = 1.1f;

    /// <summary>
    /// The band is Medium whatever the distance, and the 0 minutes are ignored, as world jobs are
    /// timed by distance alone.
    /// </summary>
    public static JobRewardContext CalculateForWorldJob(JobTerms job) =>
        new(ActiveJobType.WorldJob, JobLengthBand.Medium, job.totalDistanceKm, job.isSpecialJob, GetDifficultyMultiplier(job.jobDifficulty), job.payout,
            CalculateExpectedXP(ActiveJobType.WorldJob, job.totalDistanceKm, 0, job.jobDifficulty, job.isSpecialJob, job.xpMultiplier));

    /// <summary>
    /// Experience written by hand skips time and difficulty, but is still scaled by the remote
    /// multiplier and rounded.
    /// </summary>
    public static JobRewardContext CalculateForQuickJob(QuickJobOffer job) =>
        new(ActiveJobType.QuickJob, job.lengthBand, job.totalDistanceKm, false, GetDifficultyMultiplier(job.jobDifficulty), job.payout,
            job.useManualXP ? ApplyRemoteXPMultiplier(job.xpReward) : CalculateExpectedXP(ActiveJobType.QuickJob, job.totalDistanceKm, job.estimatedMinutes, job.jobDifficulty, false, 1));

    public static int CalculateExpectedXP(ActiveJobType jobType, float distanceKm, float estimatedMinutes, JobDifficulty difficulty, bool isSpecial, float specialMultiplier) => jobType switch
    {
        ActiveJobType.WorldJob => CalculateTimeBasedXP(EstimateWorldJobMinutes(distanceKm), WorldJobXPPerMinute, difficulty, WorldJobTypeMultiplier, isSpecial ? specialMultiplier : 1),
        ActiveJobType.QuickJob => CalculateTimeBasedXP(ResolveQuickJobMinutes(distanceKm, estimatedMinutes), QuickJobXPPerMinute, difficulty, QuickJobTypeMultiplier, 1),
        _ => 0,
    };

    /// <summary>
    /// A special multiplier below 1 counts as 1, so it can't lower the reward. With a remote
    /// multiplier of 1, a medium quick job of 50 minutes brings 50 * 8 * 1.1 = 440.
    /// </summary>
    public static int CalculateTimeBasedXP(float estimatedMinutes, float xpPerMinute, JobDifficulty difficulty, float jobTypeMultiplier, float specialMultiplier) =>
        RoundXP(Math.Max(1, specialMultiplier) * (GetDifficultyMultiplier(difficulty) * (estimatedMinutes * xpPerMinute * GetRemoteXPMultiplier()) * jobTypeMultiplier));

    /// <summary>
    /// A quick job of 13 km takes 12 minutes of driving and 5 of handling, so 17. One of 2 km would
    /// come to about 7 and is raised to 8; from 48.75 km on it stays at 50.
    /// </summary>
    public static float EstimateMinutes(float distanceKm, float averageSpeedKmh, float handlingMinutes, float minMinutes, float maxMinutes) =>
        Math.Clamp(Math.Max(distanceKm, 0) / Math.Max(averageSpeedKmh, 1) * 60 + handlingMinutes, minMinutes, maxMinutes);

    public static float EstimateWorldJobMinutes(float distanceKm) =>
        EstimateMinutes(distanceKm, WorldJobAverageSpeedKmh, WorldJobHandlingMinutes, WorldJobMinMinutes, WorldJobMaxMinutes);

    public static float EstimateQuickJobMinutes(float distanceKm) =>
        EstimateMinutes(distanceKm, QuickJobAverageSpeedKmh, QuickJobHandlingMinutes, QuickJobMinMinutes, QuickJobMaxMinutes);

    /// <summary>
    /// Minutes given by the job are taken as they are, without the lower and upper limits; 0 or
    /// less means none were given.
    /// </summary>
    public static float ResolveQuickJobMinutes(float distanceKm, float authoredEstimatedMinutes) =>
        authoredEstimatedMinutes > 0 ? authoredEstimatedMinutes : EstimateQuickJobMinutes(distanceKm);

    /// <summary>
    /// These factors are for experience only. Pay uses the smaller ones in JobDifficultyResolver.
    /// </summary>
    public static float GetDifficultyMultiplier(JobDifficulty difficulty) => difficulty switch { JobDifficulty.Hard => 1.2f, JobDifficulty.Medium => 1.1f, _ => 1 };
    public static float GetRemoteXPMultiplier() => Math.Max(0, FireRemoteConfig.REMOTE_XP_MULTIPLIER);
    public static int ApplyRemoteXPMultiplier(int xp) => RoundXP(GetRemoteXPMultiplier() * Math.Max(0, xp));

    /// To steps that are easy to read.
    public static int RoundXP(float xp)
    {
        // The step is chosen before rounding: 530 goes by fifties to 550, and 1480 to 1500. Halves
        // go to the even multiple, so 525 becomes 500, and anything up to 5 becomes 0.
        int step = xp >= 1500 ? 100 : xp >= 500 ? 50 : 10;
        return Math.Max(0, step * (int)MathF.Round(xp / step));
    }
}
