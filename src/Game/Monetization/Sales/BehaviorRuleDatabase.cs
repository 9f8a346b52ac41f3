namespace Roadmirth.Game.Monetization;

public enum ComparisonType { LessThan, GreaterThan, EqualTo, NotEqualTo, LessOrEqual, GreaterOrEqual }

/// Something that holds for some players: `new(PlayerMetric.FailedMissions, ComparisonType.GreaterOrEqual, 3)`.
public sealed record BehaviorCondition(BehaviorCondition.PlayerMetric metric, ComparisonType comparison = ComparisonType.GreaterOrEqual, float value = 1)
{
    public enum PlayerMetric { PlayerLevel, StoreVisits, IAPPurchases, FailedMissions, TotalPlaySessions, HoursSinceLastLogin }

    public float GetMetricValue(PlayerData data) => metric switch
    {
        PlayerMetric.PlayerLevel => data.profile.currentLevel,
        PlayerMetric.StoreVisits => data.storeVisits,
        PlayerMetric.IAPPurchases => data.iapPurchases,
        PlayerMetric.FailedMissions => data.failedMissions,
        PlayerMetric.TotalPlaySessions => data.totalPlaySessions,
        PlayerMetric.HoursSinceLastLogin => (float)data.hoursSinceLastLogin,
        _ => 0,
    };

    public bool Evaluate(PlayerData data)
    {
        float now = GetMetricValue(data);
        bool isEqual = Math.Abs(value - now) < Math.Max(1e-6f * Math.Max(Math.Abs(now), Math.Abs(value)), 8 * float.Epsilon);
        return comparison switch
        {
            ComparisonType.LessThan => now < value,
            ComparisonType.GreaterThan => now > value,
            ComparisonType.EqualTo => isEqual,
            ComparisonType.NotEqualTo => !isEqual,
            ComparisonType.LessOrEqual => now <= value,
            ComparisonType.GreaterOrEqual => now >= value,
            _ => false,
        };
    }
}

/// When all conditions hold, this sale comes before any that chance would choose. Without conditions it always does.
public sealed record BehaviorSaleRule(string saleToTrigger, int priority = 0)
{
    public BehaviorCondition[] conditions { get; init; } = [];

    public bool Evaluate(PlayerData data) => Array.TrueForAll(conditions, condition => condition.Evaluate(data));
}

/// All rules, as content/sale-rules.json lists them.
[Content("sale-rules.json", IsOne = true)]
public sealed record BehaviorRuleDatabase(BehaviorSaleRule[] rules) : IChecked
{
    /// The one that counts most; of equals the first.
    public BehaviorSaleRule? EvaluateRules(PlayerData data) => rules.Where(rule => rule.Evaluate(data)).MaxBy(static rule => rule.priority);

    public IEnumerable<string> Faults() =>
        rules.Where(static rule => Content.Only<SaleDatabase>().Get(rule.saleToTrigger) == null).Select(static rule => $"no sale '{rule.saleToTrigger}'");
}
