using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Foundation;

/// Who the player is and how he plays. Saved as it stands here: field names and their order are part of the save.
public sealed class PlayerData
{
    public string defaultLanguage = "English", selectedLanguage = "English", playerName = "Player";
    public PlayerProfile profile = new();

    public int storeVisits, iapPurchases;
    public int failedMissions, missionsCompleted, missionsAbandoned;
    /// Seconds, as the lengths below.
    public float totalMissionLength, avgMissionLength;
    public int shortMissionsCompleted, longMissionsCompleted;
    public float avgPreferredMissionLengthSeconds;
    public int coinsEarned, coinsSpent, rewardedAdsWatched, freeRewardsClaimed;

    public int totalPlaySessions;
    public float avgSessionLengthSeconds;
    /// Minutes.
    public float lastSessionLength;
    public double hoursSinceLastLogin;
    /// When the player last left the game: as text, and in ticks since the year 1. 0 means never.
    public string lastLoginDate = "";
    public long lastLoginUtcTicks;

    /// 0 to 100.
    public float engagementScore, frustrationIndex;
    public WorldData worldData = new();

    public bool HasMadePurchase => iapPurchases > 0;
    public bool IsReturningUser => hoursSinceLastLogin > 48;

    public sealed class PlayerProfile
    {
        public int currentLevel = 1, currentMoney, currentXP;
        /// 0 to 100.
        public int currentReputation;
        public int currentTitleIndex;
        public string currentTitle = "Rookie Trucker";
        public int avatarIndex, totalJobsCompleted;
        /// Metres.
        public int totalDistanceDriven;
    }
}

/// How the world stood when the player left it.
public sealed class WorldData
{
    public string currentWorldRegionID = "", quickJobWorldRegionID = "";
    /// Minutes on the game's clock.
    public float currentGameTime;
    public int currentDay;
    public WeatherType currentWeather;
    public float playerFatigue, weatherTransitionTime;
    public int weatherSeed;
    /// For which it has lasted.
    public int weatherHours;
    public float trafficDensity;
    public int worldEventSeed;
}
