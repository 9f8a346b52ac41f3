namespace Roadmirth.Game.Jobs;

/// How well a job suits a player, from 0 to 1: the weighted mean of six answers.
public static class JobGenerationScorer
{
    public const float FALLBACK_PREFERRED_MIN_KM = 20, FALLBACK_PREFERRED_MAX_KM = 120, FALLBACK_MAX_CARGO_WEIGHT_TONS = 30;
    static readonly JobGenerationProfileSO usual = new();

    public static float ScoreQuickJob(QuickJobOffer? job, PlayerData? player, JobGenerationProfileSO? profile, int sameCargoCount, int sameRouteCargoCount) => job == null || player == null ? 0
        : Score(job.originLocationID, job.destinationLocationID, job.totalDistanceKm, job.cargoWeightTons, job.payout, player, profile, sameCargoCount, sameRouteCargoCount);

    public static float ScoreWorldJob(JobInstance? job, PlayerData? player, JobGenerationProfileSO? profile, int sameCargoCount, int sameRouteCargoCount) => job == null || player == null ? 0
        : Score(job.originLocationID, job.destinationLocationID, job.totalDistanceKm, job.cargoWeightTons, job.payout, player, profile, sameCargoCount, sameRouteCargoCount);

    public static float Score(string originLocationID, string destinationLocationID, float distanceKm, float cargoWeightTons, int payout, PlayerData player,
        JobGenerationProfileSO? profile, int sameCargoCount, int sameRouteCargoCount)
    {
        var weights = profile ?? usual;
        float sum = Math.Max(0, weights.distancePreferenceScoreWeight) * GetDistanceScore(distanceKm, player, profile)
            + Math.Max(0, weights.frustrationScoreWeight) * GetFrustrationRecoveryScore(distanceKm, cargoWeightTons, player, profile)
            + Math.Max(0, weights.varietyScoreWeight) * GetVarietyScore(sameCargoCount, sameRouteCargoCount)
            + Math.Max(0, weights.progressionRelevanceScoreWeight) * GetProgressionRelevanceScore(originLocationID, destinationLocationID, profile)
            + Math.Max(0, weights.payoutScoreWeight) * GetPayoutScore(distanceKm, payout)
            + Math.Max(0, weights.difficultyFitScoreWeight) * GetDifficultyFitScore(cargoWeightTons, player, profile);
        return Clamp(sum / weights.GetTotalScoreWeight());
    }

    /// A job is kept more often the better it suits; the worst still in one of three cases.
    public static bool Accepts(float score) => GameHost.Current.Random.Between(0, 1) <= .35f + .65f * Clamp(score);

    // ---- The six answers ----

    public static float GetDistanceScore(float distanceKm, PlayerData? player, JobGenerationProfileSO? profile)
    {
        var (low, high) = Window(profile);
        float outside = Math.Max(0, Math.Max(low - distanceKm, distanceKm - high)), liked = GetPlayerPreferredDistanceKm(player, low, high);
        return Clamp(.65f * Clamp(1 - outside / Math.Max(1, high - low)) + .35f * Clamp(1 - Math.Abs(distanceKm - liked) / Math.Max(1, liked)));
    }

    /// The more frustrated a player is, the more short and light jobs count.
    public static float GetFrustrationRecoveryScore(float distanceKm, float cargoWeightTons, PlayerData? player, JobGenerationProfileSO? profile)
    {
        float frustration = Clamp((player?.frustrationIndex ?? 0) / 100);
        if (frustration <= 0) return .5f;
        var (low, high) = Window(profile);
        float shortness = 1 - Clamp((distanceKm - low) / (high - low));
        return .5f + frustration * (.45f * GetDifficultyFitScore(cargoWeightTons, player, profile) + .55f * shortness - .5f);
    }

    public static float GetVarietyScore(int sameCargoCount, int sameRouteCargoCount) =>
        1 / (1 + .15f * Math.Max(0, sameCargoCount) + .35f * Math.Max(0, sameRouteCargoCount));

    public static float GetProgressionRelevanceScore(string originLocationID, string destinationLocationID, JobGenerationProfileSO? profile)
    {
        if (LocationDatabase.Instance is not { } table || table.GetByID(originLocationID) is not { } origin || table.GetByID(destinationLocationID) is not { } destination) return .5f;
        bool isNew = profile is { preferNewRegions: true } && !origin.SharesRegionWith(destination)
            && !string.IsNullOrWhiteSpace(origin.regionID) && !string.IsNullOrWhiteSpace(destination.regionID);
        return Math.Min(1, (isNew ? .8f : .5f) + (profile?.preferNearbyProgressionLocations != false ? .2f : 0));
    }

    public static float GetPayoutScore(float distanceKm, int payout) => payout <= 0 ? 0 : Clamp(payout / Math.Max(1, distanceKm) / 120);

    /// A player may carry two tonnes more with every level.
    public static float GetDifficultyFitScore(float cargoWeightTons, PlayerData? player, JobGenerationProfileSO? profile)
    {
        float light = Math.Min(2 * Math.Max(1, player?.profile?.currentLevel ?? 1) + 5, Math.Max(.1f, profile?.maxCargoWeightBiasTons ?? FALLBACK_MAX_CARGO_WEIGHT_TONS));
        return cargoWeightTons <= light ? 1 : Clamp(1 - (cargoWeightTons - light) / Math.Max(1, light));
    }

    /// From how long his jobs usually take: the same speed and handling as for their minutes. No quick job counts more than 50,
    /// however far it leads: who is near that likes it as far as his profile goes.
    public static float GetPlayerPreferredDistanceKm(PlayerData? player, float fallbackMin, float fallbackMax)
    {
        const float capped = JobRewardCalculator.QuickJobMaxMinutes, rises = capped - 5;
        if (player is not { avgPreferredMissionLengthSeconds: > 0 and var seconds }) return (fallbackMin + fallbackMax) / 2;
        float minutes = seconds / 60, km = Math.Max(5, (Math.Min(minutes, rises) - JobRewardCalculator.QuickJobHandlingMinutes) * JobRewardCalculator.QuickJobAverageSpeedKmh / 60);
        return float.Lerp(km, Math.Max(km, fallbackMax), Clamp((minutes - rises) / (capped - rises)));
    }

    static (float Low, float High) Window(JobGenerationProfileSO? profile)
    {
        if (profile == null) return (FALLBACK_PREFERRED_MIN_KM, FALLBACK_PREFERRED_MAX_KM);
        float low = Math.Max(0, profile.preferredMinDistanceKm);
        return (low, Math.Max(low + 1, profile.preferredMaxDistanceKm));
    }

    static float Clamp(float value) => Math.Clamp(value, 0, 1);
}
