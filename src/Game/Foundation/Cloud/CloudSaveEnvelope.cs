using System.Text;
using System.Text.Json.Serialization;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Foundation;

/// What travels to the folder and back: the whole save, and enough about it to choose between two. Field names and their
/// order are part of the file.
public sealed class CloudSaveEnvelope
{
    public const string PlayerDataKey = PlayerDataManager.PP_DATA_KEY, GarageDataKey = "PLAYER_TRUCK_GARAGE", PropertyDataKey = "PROPERTY_SAVE";
    public const int LevelScoreValue = 300_000, TruckScoreValue = 300_000, GarageScoreValue = 200_000, PropertyScoreValue = 200_000, CompletedJobScoreValue = 25_000, MoneyScoreDivisor = 10;

    public int schemaVersion = 1;
    public long savedAtUtcTicks;
    public double playtimeSeconds;
    public long progressScore;
    public int playerLevel = 1, playerMoney, playerXP, jobsCompleted, ownedTruckCount, ownedGarageCount, ownedPropertyCount;
    /// A job stays on the computer where it was begun.
    public bool hasActiveJob;
    public string saveSystemFileName = "", saveSystemBytesBase64 = "";

    [JsonIgnore] public bool IsUsable => schemaVersion >= 1 && GetSaveSystemBytes() is { Length: > 0 };

    public static CloudSaveEnvelope Build(byte[]? saveSystemBytes)
    {
        var clock = GameHost.Current.Clock;
        var envelope = new CloudSaveEnvelope
        {
            savedAtUtcTicks = clock.Utc.Ticks, playtimeSeconds = clock.RealNow, saveSystemFileName = SaveSystem.SaveFileName,
            saveSystemBytesBase64 = saveSystemBytes is { Length: > 0 } ? Convert.ToBase64String(saveSystemBytes) : "",
        };
        envelope.FillSummaryFromLocalSave();
        envelope.progressScore = CalculateProgressScore(envelope.playerLevel, envelope.playerMoney, envelope.jobsCompleted, envelope.ownedTruckCount, envelope.ownedGarageCount, envelope.ownedPropertyCount);
        return envelope;
    }

    public void FillSummaryFromLocalSave()
    {
        if (GetPlayerData() is { profile: { } profile } player)
            (playerLevel, playerMoney, playerXP, jobsCompleted) = (Math.Max(profile.currentLevel, 1), Math.Max(profile.currentMoney, 0), Math.Max(profile.currentXP, 0),
                (int)Math.Clamp((long)profile.totalJobsCompleted + player.missionsCompleted, 0, int.MaxValue));
        if (GetGarageData() is { } garage) (ownedTruckCount, ownedGarageCount) = (garage.ownedTrucks?.Count ?? 0, garage.ownedGarages?.Count ?? 0);
        ownedPropertyCount = GetPropertySave()?.discoveryData?.Count(static property => property is { isOwned: true }) ?? 0;
        hasActiveJob = false;
    }

    static PlayerData? GetPlayerData() => PlayerDataManager.Instance?.PlayerData ?? Read<PlayerData>(PlayerDataKey);
    static PlayerGarageData? GetGarageData() => GarageDatabase.Instance?.GetData() ?? Read<PlayerGarageData>(GarageDataKey);
    static Properties? GetPropertySave() => Read<Properties>(PropertyDataKey);
    static T? Read<T>(string key) where T : class => RecordJson.TryRead<T>(SaveSystem.GetString(key), out var record, out _) ? record : null;

    /// As much of the properties' record as is counted here.
    sealed class Properties
    {
        public List<Property?>? discoveryData = [];
    }

    sealed class Property
    {
        public bool isOwned = false;
    }

    public static long CalculateProgressScore(int level, int money, int completedJobs, int trucks, int garages, int properties)
    {
        static long Least0(int value) => Math.Max(value, 0);
        return LevelScoreValue * (long)Math.Max(level, 1) + TruckScoreValue * Least0(trucks) + GarageScoreValue * Least0(garages) + PropertyScoreValue * Least0(properties)
            + Least0(money) / MoneyScoreDivisor + CompletedJobScoreValue * Least0(completedJobs);
    }

    public bool IsStrongerThan(CloudSaveEnvelope other) => (progressScore, savedAtUtcTicks).CompareTo((other.progressScore, other.savedAtUtcTicks)) > 0;

    public string ToJson(bool prettyPrint) => RecordJson.Write(this, prettyPrint);

    public static CloudSaveEnvelope? FromJson(string? json)
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        if (RecordJson.TryRead<CloudSaveEnvelope>(json, out var envelope, out var reason)) return envelope;
        GameHost.Current.Log.Warn($"[CloudSaveEnvelope] Failed to parse cloud save JSON: {reason}");
        return null;
    }

    /// On any thread: only one that can be loaded.
    public static CloudSaveEnvelope? Usable(ReadOnlySpan<byte> bytes) =>
        RecordJson.TryRead<CloudSaveEnvelope>(Encoding.UTF8.GetString(bytes), out var envelope, out _) && envelope is { schemaVersion: >= 1, saveSystemBytesBase64: { Length: > 0 } text }
        && Convert.TryFromBase64String(text, new byte[text.Length], out int length) && length > 0 ? envelope : null;

    public byte[]? GetSaveSystemBytes()
    {
        if (string.IsNullOrEmpty(saveSystemBytesBase64)) return null;
        try { return Convert.FromBase64String(saveSystemBytesBase64); }
        catch (FormatException mistake)
        {
            GameHost.Current.Log.Warn($"[CloudSaveEnvelope] Failed to decode save bytes: {mistake.Message}");
            return null;
        }
    }
}
