namespace Roadmirth.Game.Foundation;

public enum LevelRewardType { Money, FuelDiscount, RepairDiscount, GarageUnlock, TruckUnlock, CustomizationUnlock, ContractUnlock }

/// What designers promise for a level.
public sealed record LevelRewardDefinition(int level, LevelRewardType rewardType, int amount = 0, string rewardId = "", string displayName = "")
{
    public LevelRewardGrant ToGrant() => new(rewardType, Math.Max(amount, 0), rewardId, displayName);
}

/// One reward of one level-up.
public sealed record LevelRewardGrant(LevelRewardType rewardType, int amount, string rewardId, string displayName)
{
    public string GetDisplayText()
    {
        var name = GameHost.Current.Texts.Get(string.IsNullOrWhiteSpace(displayName) ? rewardType.ToString() : displayName);
        return rewardType switch
        {
            LevelRewardType.Money => string.Create(GameHost.Current.Texts.Culture, $"{name}: + ${amount:N0}"),
            LevelRewardType.FuelDiscount or LevelRewardType.RepairDiscount => amount > 0 ? $"{name}: {amount}%" : name,
            _ => string.IsNullOrWhiteSpace(rewardId) ? name : $"{name}: {rewardId}",
        };
    }
}

/// A level that the player reached, with what it gave him.
public sealed record LevelUpResult(int level, string title, string badgeIcon)
{
    public List<LevelRewardGrant> rewards { get; } = [];

    public int TotalMoneyReward => rewards.Where(grant => grant.rewardType == LevelRewardType.Money).Sum(grant => grant.amount);
}
