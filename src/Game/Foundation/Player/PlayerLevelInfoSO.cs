namespace Roadmirth.Game.Foundation;

/// Titles, badges and rewards by level, as designers set them.
[Content("levels.json", IsOne = true)]
public sealed record PlayerLevelInfoSO(PlayerLevelTitleRange[] titleRanges, LevelRewardDefinition[] explicitLevelRewards,
    int baseMoneyReward = 750, int moneyRewardPerLevel = 300, string fallbackTitle = "Rookie Trucker", string fallbackBadgeIcon = "") : IChecked
{
    public const int LevelMoneyRewardCap = 60_000;
    public const float LevelMoneyRewardPower = 60, LevelMoneyRewardExponent = 1.35f;

    /// In full hundreds.
    public int CalculateFormulaMoneyReward(int level)
    {
        int from1 = Math.Max(level, 1);
        float reward = LevelMoneyRewardPower * MathF.Pow(from1, LevelMoneyRewardExponent) + (baseMoneyReward + (float)from1 * moneyRewardPerLevel);
        return (int)MathF.Round(MathF.Min(reward, LevelMoneyRewardCap) / 100) * 100;
    }

    /// Everything that the level promises.
    public LevelUpResult BuildLevelUpResult(int level)
    {
        var result = new LevelUpResult(level, GetTitleForLevel(level), GetBadgeForLevel(level));
        if (CalculateFormulaMoneyReward(level) is > 0 and var money) result.rewards.Add(new(LevelRewardType.Money, money, "", "Level Bonus"));
        result.rewards.AddRange(explicitLevelRewards.Where(reward => reward.level == level).Select(reward => reward.ToGrant()));
        return result;
    }

    public PlayerLevelTitleRange? GetTitleRangeForLevel(int level) => titleRanges.FirstOrDefault(range => range.Contains(level));
    public int GetTitleIndexForLevel(int level) => Math.Max(0, Array.FindIndex(titleRanges, range => range.Contains(level)));
    public string GetTitleForLevel(int level) => GetTitleRangeForLevel(level)?.title is { } title && !string.IsNullOrWhiteSpace(title) ? title : fallbackTitle;
    public string GetBadgeForLevel(int level) => GetTitleRangeForLevel(level)?.badgeIcon is { Length: > 0 } badge ? badge : fallbackBadgeIcon;

    public IEnumerable<string> Faults() =>
        titleRanges.Where(range => range.minLevel > range.maxLevel).Select(range => $"the title '{range.title}' covers no level");
}

public sealed record PlayerLevelTitleRange(int minLevel = 1, int maxLevel = 5, string title = "Rookie Trucker", string badgeIcon = "")
{
    public bool Contains(int level) => minLevel <= level && level <= maxLevel;
}
