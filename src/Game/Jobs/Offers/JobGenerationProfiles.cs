namespace Roadmirth.Game.Jobs;

public enum JobGenerationSegmentType { Balanced, EarlyPlayer, ShortHaulFocused, LongHaulReady, Frustrated, ReturningPlayer, AdvancedHauler }

/// Which jobs suit a kind of player: how long, how far, how heavy, and what counts most.
public sealed record JobGenerationProfileSO(JobGenerationSegmentType segmentType = JobGenerationSegmentType.Balanced,
    float shortJobWeight = 3, float mediumJobWeight = 1, float longJobWeight = .25f, bool allowSpecialJobs = true, int maxSpecialJobs = 1,
    float distancePreferenceScoreWeight = .35f, float frustrationScoreWeight = .2f, float varietyScoreWeight = .1f,
    float progressionRelevanceScoreWeight = .1f, float payoutScoreWeight = .15f, float difficultyFitScoreWeight = .1f,
    float preferredMinDistanceKm = 20, float preferredMaxDistanceKm = 120, float maxCargoWeightBiasTons = 30,
    bool preferNearbyProgressionLocations = true, bool preferNewRegions = true)
{
    public JobLengthBand PickLengthBand()
    {
        var (brief, medium, wide) = (Math.Max(0, shortJobWeight), Math.Max(0, mediumJobWeight), Math.Max(0, longJobWeight));
        float drawn = GameHost.Current.Random.Between(0, brief + medium + wide);
        return drawn <= brief ? JobLengthBand.Short : drawn <= brief + medium ? JobLengthBand.Medium : JobLengthBand.Long;
    }

    public float GetTotalScoreWeight() => Math.Max(.0001f, Math.Max(0, distancePreferenceScoreWeight) + Math.Max(0, frustrationScoreWeight) + Math.Max(0, varietyScoreWeight)
        + Math.Max(0, progressionRelevanceScoreWeight) + Math.Max(0, payoutScoreWeight) + Math.Max(0, difficultyFitScoreWeight));
}

[Content("jobs/profiles.json", IsOne = true)]
public sealed record JobGenerationProfileList(JobGenerationProfileSO[] Profiles, JobGenerationProfileSO? DefaultProfile = null);

/// Finds the profile for a player by how he plays.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class JobGenerationProfileDatabase : Component
{
    public static JobGenerationProfileDatabase? Instance => GameHost.Single<JobGenerationProfileDatabase>();

    public bool useJobGenerationProfiles { get; set; } = true;
    public JobGenerationProfileSO? defaultProfile { get; init; } = Content.Only<JobGenerationProfileList>().DefaultProfile;
    public IReadOnlyList<JobGenerationProfileSO> profiles { get; init; } = Content.Only<JobGenerationProfileList>().Profiles;
    public int earlyPlayerMaxLevel { get; init; } = 3;
    public float frustratedMinIndex { get; init; } = 45;
    public float returningMinHoursSinceLastLogin { get; init; } = 48;
    public float shortHaulPreferredMinutes { get; init; } = 30;
    public float longHaulPreferredMinutes { get; init; } = 45;
    public int advancedHaulerMinLevel { get; init; } = 10;
    public int advancedHaulerMinCompletedJobs { get; init; } = 12;

    public bool UseJobGenerationProfiles() => useJobGenerationProfiles;

    public static JobGenerationProfileSO? GetProfileForPlayer(PlayerData? player) =>
        player != null && Instance is { useJobGenerationProfiles: true } table ? table.GetProfile(table.EvaluateJobSegment(player)) : null;

    public JobGenerationProfileSO? GetProfile(JobGenerationSegmentType segment) =>
        useJobGenerationProfiles ? profiles.FirstOrDefault(profile => profile.segmentType == segment) ?? defaultProfile : null;

    /// The first rule that holds.
    public JobGenerationSegmentType EvaluateJobSegment(PlayerData? player)
    {
        if (player?.profile is not { } profile) return JobGenerationSegmentType.Balanced;
        if (player.frustrationIndex >= frustratedMinIndex) return JobGenerationSegmentType.Frustrated;
        if (player.hoursSinceLastLogin >= returningMinHoursSinceLastLogin) return JobGenerationSegmentType.ReturningPlayer;
        if (profile.currentLevel <= earlyPlayerMaxLevel) return JobGenerationSegmentType.EarlyPlayer;
        if (profile.currentLevel >= advancedHaulerMinLevel || player.missionsCompleted >= advancedHaulerMinCompletedJobs) return JobGenerationSegmentType.AdvancedHauler;
        float minutes = player.avgPreferredMissionLengthSeconds / 60;
        if (minutes > 0 && minutes <= shortHaulPreferredMinutes) return JobGenerationSegmentType.ShortHaulFocused;
        return minutes >= longHaulPreferredMinutes ? JobGenerationSegmentType.LongHaulReady : JobGenerationSegmentType.Balanced;
    }
}
