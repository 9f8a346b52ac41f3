namespace Roadmirth.Game.Foundation;

/// Turns experience into levels, titles and rewards. The record is always its owner's present one.
[Order(-700), Single(Second.RemovesItsObject, Stays = true)]
public sealed class PlayerLevelManager : Component
{
    public const float BaseXP = 120, LinearXPPerLevel = 80, PowerScale = 18, LevelExponent = 1.45f;
    const int mostLevelUps = 100;

    public static PlayerLevelManager? Instance => GameHost.Single<PlayerLevelManager>();

    public PlayerLevelInfoSO? levelInfo { get; init; } = Content.Only<PlayerLevelInfoSO>();
    static PlayerData? Record => PlayerDataManager.Instance?.PlayerData;

    protected override void OnStart()
    {
        if (Record is not { profile: var profile }) return;
        (profile.currentTitle, profile.currentTitleIndex) = (GetTitleForLevel(profile.currentLevel), GetTitleIndexForLevel(profile.currentLevel));
    }

    // ---- Questions ----

    public int GetPlayerXP() => Record?.profile.currentXP ?? 0;
    public int GetPlayerLevel() => Record?.profile.currentLevel ?? 1;
    public int GetXPToNextLevel() => Record is { } record ? GetXPToNextLevelForLevel(record.profile.currentLevel) : 100;

    public static int GetXPToNextLevelForLevel(int level)
    {
        float from1 = Math.Max(level, 1);
        return (int)MathF.Round(from1 * LinearXPPerLevel + BaseXP + PowerScale * MathF.Pow(from1, LevelExponent));
    }

    public string GetTitleForLevel(int level) => levelInfo?.GetTitleForLevel(level) ?? GetFallbackTitle(level);
    public int GetTitleIndexForLevel(int level) => levelInfo?.GetTitleIndexForLevel(level) ?? Math.Max(0, Record?.profile.currentTitleIndex ?? 0);
    public string GetBadgeForLevel(int level) => levelInfo?.GetBadgeForLevel(level) ?? "";

    public static string GetFallbackTitle(int level) => level switch
    {
        <= 5 => "Rookie Trucker",
        <= 10 => "Skilled Driver",
        <= 25 => "Road Veteran",
        <= 40 => "Master Trucker",
        _ => "Logistics Legend",
    };

    /// Announces only what is really granted.
    public LevelUpResult GetLevelUpRewardPreview(int level)
    {
        var result = Promise(level);
        result.rewards.RemoveAll(grant => !CanGrant(grant));
        return result;
    }

    LevelUpResult Promise(int level) => levelInfo?.BuildLevelUpResult(level) ?? new(level, GetFallbackTitle(level), "");

    // ---- Experience ----

    public void AddXP(int amount) => AddXP(amount, null);

    /// One result for each level gained, in their order.
    public void AddXP(int amount, List<LevelUpResult>? levelUps)
    {
        if (amount <= 0 || Record is not { profile: var profile }) return;
        using var together = SaveSystem.Batch();
        profile.currentXP = PlayerMetrics.Sum(profile.currentXP, amount);
        int ups = 0;
        for (; ups < mostLevelUps && GetXPToNextLevel() is var needed && profile.currentXP >= needed; ups++)
        {
            if (needed <= 0)
            {
                Game.Log.Warn("[PlayerLevelManager] XP to next level is zero or negative. Stopping XP processing.");
                break;
            }
            profile.currentXP -= needed;
            LevelUp(profile, levelUps);
        }
        if (ups == mostLevelUps) Game.Log.Warn("[PlayerLevelManager] Stopped XP processing after 100 level-ups. Check XP curve/data.");
        Save();
    }

    void LevelUp(PlayerData.PlayerProfile profile, List<LevelUpResult>? levelUps)
    {
        int level = ++profile.currentLevel;
        var result = Promise(level);
        result.rewards.RemoveAll(grant => !TryGrant(grant, profile));
        profile.currentTitle = GetTitleForLevel(level);
        profile.currentTitleIndex = levelInfo?.GetTitleIndexForLevel(level) ?? profile.currentTitleIndex + 1;
        levelUps?.Add(result);
        Game.Log.Info($"[Level Up] Player reached Level {level}: {profile.currentTitleIndex} {profile.currentTitle}");
    }

    static bool CanGrant(LevelRewardGrant grant) => grant is { rewardType: LevelRewardType.Money, amount: > 0 };

    /// False for what designers promise before anything can give it.
    bool TryGrant(LevelRewardGrant grant, PlayerData.PlayerProfile profile)
    {
        if (!CanGrant(grant))
        {
            Game.Log.Info(grant.rewardType == LevelRewardType.GarageUnlock
                ? $"[PlayerLevelManager] Garage unlock reward '{grant.rewardId}' reached, but garage unlock application is not wired yet."
                : $"[PlayerLevelManager] Level reward type {grant.rewardType} is not wired yet.");
            return false;
        }
        if (PlayerEconomyManager.Instance is { } wallet) wallet.AddMoney(grant.amount, notify: false, playSound: false); // he reads it with the level
        else profile.currentMoney = PlayerMetrics.Sum(profile.currentMoney, grant.amount);
        return true;
    }

    // ---- Counters ----

    public void AddReputation(int amount) =>
        Count(profile => profile.currentReputation = Math.Clamp(PlayerMetrics.Sum(profile.currentReputation, amount), 0, 100));

    public void AddDistanceDriven(float meters) =>
        Count(profile => profile.totalDistanceDriven = PlayerMetrics.Sum(profile.totalDistanceDriven, (int)MathF.Round(meters)));

    public void IncrementJobsCompleted() => Count(profile => profile.totalJobsCompleted = PlayerMetrics.Sum(profile.totalJobsCompleted, 1));

    void Count(Action<PlayerData.PlayerProfile> change)
    {
        if (Record is not { profile: var profile }) return;
        change(profile);
        Save();
    }

    void Save()
    {
        if (PlayerDataManager.Instance is { } owner) owner.SaveData();
        else Game.Log.Warn("[PlayerLevelManager] PlayerDataManager not found while saving.");
    }
}
