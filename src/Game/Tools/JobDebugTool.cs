/*
 * Scores job offers for a made-up player. The settings are packed into a PlayerData at the start,
 * after an edit and on command, and both score commands hand that record to QuickJobRecommender.
 * One rates a fixed sample, the other the offers that the board returns for this player; the
 * results go to the log.
 */
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Tools;

/// Builds records of players who don't exist.
public sealed class DebugPlayerData
{
    public PlayerData ToPlayerData(int playerlevel, float avgPreferredMissionLength, float frustrationIndex, float engagementScore, int missionsCompleted, int missionsAbandoned)
    {
        var player = new PlayerData
        {
            avgPreferredMissionLengthSeconds = avgPreferredMissionLength, engagementScore = engagementScore, frustrationIndex = frustrationIndex,
            missionsCompleted = missionsCompleted, missionsAbandoned = missionsAbandoned,
        };
        // The level sits in the nested profile, so it is set after the record is made.
        player.profile.currentLevel = playerlevel;
        return player;
    }
}

/// Which jobs would be recommended to an imagined player. The real one and his board stay as they are.
public sealed class JobDebugTool : Component, IEdited
{
    readonly DebugPlayerData debugPlayer = new();
    /// <summary>
    /// Replaced as a whole by UpdateData. Until OnStart has run it is a blank record and doesn't
    /// follow the settings.
    /// </summary>
    public PlayerData simulatedPlayerData { get; private set; } = new();

    [Setting] public bool DebugModeEnabled { get; set; }
    [Setting(1, 100)] public int PlayerLevel { get; set; } = 1;
    /// Seconds.
    [Setting(0, 3600)] public float avgPreferredMissionLength { get; set; } = 300;
    [Setting(0, 100)] public float frustrationIndex { get; set; }
    /// <summary>
    /// This and the two counts below go into the record, but GetScore doesn't read them, so they
    /// leave a given offer's score unchanged.
    /// </summary>
    [Setting(0, 100)] public float engagementScore { get; set; } = 50;
    [Setting(0, 500)] public int missionsCompleted { get; set; }
    [Setting(0, 500)] public int missionsAbandoned { get; set; }

    protected override void OnStart() => UpdateData();
    public void OnEdited() => UpdateData();

    [Command(Label = "Update Data")]
    public void UpdateData() =>
        simulatedPlayerData = debugPlayer.ToPlayerData(PlayerLevel, avgPreferredMissionLength, frustrationIndex, engagementScore, missionsCompleted, missionsAbandoned);

    [Command]
    public float GetRecommendationScore()
    {
        // With the settings' first values the distance fits by .333, the weight by .571 (10
        // against an ideal 7) and the pay by .2, which makes .133 + .114 + .05, about .298.
        var sample = new QuickJobOffer
        {
            quickJobID = "random_01", originLocationID = "Area_01", destinationLocationID = "Area_02", cargoType = CargoType.Logs, cargoDisplayName = nameof(CargoType.Logs),
            cargoWeightTons = 10, estimatedMinutes = 12, payout = 100, totalDistanceKm = 100,
        };
        float score = QuickJobRecommender.GetScore(sample, simulatedPlayerData);
        Game.Log.Info(FormattableString.Invariant($"Job Offer recommendationScore {score}"));
        return score;
    }

    [Command(Label = "Get Jobs Recommendation Score")]
    public void GetJobsRecommendationScore()
    {
        // Without debug mode, a session or its board this ends silently.
        if (!DebugModeEnabled || GameSessionManager.Instance?.QuickJobsManager is not { } board) return;
        foreach (var job in board.GetRecommendedJob(simulatedPlayerData))
            Game.Log.Info(FormattableString.Invariant($"{job.cargoDisplayName} | {job.totalDistanceKm:F0}km | {job.cargoWeightTons:F1}t | ${job.payout} | Score: {QuickJobRecommender.GetScore(job, simulatedPlayerData):F2}\n"));
    }
}

/// A simple rule of its own: how far, how heavy and how well paid a player would like it, less when he is fed up.
public static class QuickJobRecommender
{
    public static float GetScore(QuickJobOffer job, PlayerData player)
    {
        // The least of 5 keeps the division below from meeting zero when the preferred length is
        // 0. The ideal weight grows with the level: 7 at level 1, 25 at level 10.
        float preferred = Math.Max(player.avgPreferredMissionLengthSeconds / 60 * 60, 5), idealWeight = 2 * player.profile.currentLevel + 5;
        // Each fit is 1 at the ideal and falls evenly to 0 at nothing or at twice the ideal;
        // beyond that Part cuts the negative values off.
        float distanceFit = Part(1 - Math.Abs(job.totalDistanceKm - preferred) / preferred), weightFit = Part(1 - Math.Abs(job.cargoWeightTons - idealWeight) / idealWeight);
        // The weights add up to .85, which is the highest score. Pay counts in full from 500 on,
        // and a frustration of 100 takes away 40 percent, leaving .51 at best.
        return (.4f * distanceFit + .2f * weightFit + .25f * Part(job.payout / 500f)) * (1 - .4f * Part(player.frustrationIndex / 100));
    }

    static float Part(float value) => Math.Clamp(value, 0, 1);
}
