using Roadmirth.Game.Environment;
using static Roadmirth.Game.Foundation.PlayerSegmentDefinition;

namespace Roadmirth.Game.Foundation;

/// What others report about the player, and what follows from it.
public sealed partial class PlayerDataManager
{
    /// A job of this length or more is a long one.
    const float longMission = 300;
    SegmentType currentSegmentType;

    public void OnStoreVisited() => PlayerData.storeVisits++;
    public void OnIAPPurchased() { PlayerData.iapPurchases++; SaveData(); }
    public void OnMissionFailed() { PlayerData.failedMissions++; SaveData(); }

    public void OnMissionCompleted(float missionLengthSeconds)
    {
        var data = PlayerData;
        data.missionsCompleted++;
        data.totalMissionLength += missionLengthSeconds;
        data.avgMissionLength = data.totalMissionLength / data.missionsCompleted;
        if (missionLengthSeconds < longMission) data.shortMissionsCompleted++;
        else data.longMissionsCompleted++;
        data.avgPreferredMissionLengthSeconds += (missionLengthSeconds - data.avgPreferredMissionLengthSeconds) * .2f;
        data.frustrationIndex = Frustration;
        data.engagementScore = PlayerMetrics.Engagement(data);
        data.frustrationIndex *= .85f; // success soothes
        SaveData();
    }

    public void OnMissionAbandoned()
    {
        PlayerData.missionsAbandoned++;
        PlayerData.frustrationIndex = Frustration;
        SaveData();
    }

    float Frustration => PlayerMetrics.Frustration(PlayerData.failedMissions, PlayerData.missionsCompleted, PlayerData.missionsAbandoned);

    public void OnCoinsEarned(int amount, bool save) => Count(ref PlayerData.coinsEarned, Math.Max(amount, 0), save);
    public void OnCoinsSpent(int amount, bool save) => Count(ref PlayerData.coinsSpent, Math.Max(amount, 0), save);
    public void OnRewardedAdWatched() => Count(ref PlayerData.rewardedAdsWatched, 1, save: true);
    public void OnFreeRewardClaimed() => Count(ref PlayerData.freeRewardsClaimed, 1, save: true);

    void Count(ref int counter, int more, bool save)
    {
        counter = PlayerMetrics.Sum(counter, more);
        PlayerData.engagementScore = PlayerMetrics.Engagement(PlayerData);
        if (save) SaveData();
    }

    public void OnLevelChanged(int newLevel)
    {
        if (newLevel <= PlayerData.profile.currentLevel) return;
        PlayerData.profile.currentLevel = newLevel;
        SaveData();
    }

    public void OnGameHourChange(float totalGameMinutes, int currentDay, WeatherType weather)
    {
        (PlayerData.worldData.currentGameTime, PlayerData.worldData.currentDay, PlayerData.worldData.currentWeather) = (totalGameMinutes, currentDay, weather);
        SaveData();
    }

    public SegmentType GetCurrentSegment() => currentSegmentType;

    public SegmentType EvaluatePlayerSegment(PlayerData data)
    {
        if (Options.Segments.FirstOrDefault(segment => segment.Matches(data)) is not { } found) return SegmentType.Newbie;
        return currentSegmentType = found.segmentType;
    }
}
