using static Roadmirth.Game.Foundation.PlayerSegmentDefinition;

namespace Roadmirth.Game.Monetization;

/// How much more, or less, often players of one kind see a sale.
public sealed record SaleSegmentWeight(SegmentType segmentType, float weightMultiplier = 1);

/// How long a type rests after its last sale.
public sealed record SaleGapSetting(DailySaleInfo.Type saleType, float gapHours = 12);

/// A sale that can be held, and for whom.
public sealed record SaleDefinition(string saleName, DailySaleInfo.Type saleType)
{
    /// What a SPECIAL_ITEM sale is about.
    public string targetProductId { get; init; } = "";
    public float weight { get; init; } = 10;
    public float salePercent { get; init; } = 50;
    public int durationHours { get; init; } = 6;
    public float startDelayHours { get; init; }

    public int minPlayerLevel { get; init; }
    public int minStoreVisits { get; init; }
    public int minPlaySessions { get; init; }
    public int minFailedMissions { get; init; }
    public int minIAPPurchases { get; init; }
    public int maxIAPPurchases { get; init; } = 999;
    public bool requireReturningPlayer { get; init; }
    public float returningPlayerThresholdHours { get; init; } = 48;

    public bool restrictToSegments { get; init; }
    public SegmentType[] allowedSegments { get; init; } = [];
    public SaleSegmentWeight[] segmentWeights { get; init; } = [];

    public bool IsEligible(PlayerData data) =>
        data.profile.currentLevel >= minPlayerLevel && data.storeVisits >= minStoreVisits && data.totalPlaySessions >= minPlaySessions
        && data.failedMissions >= minFailedMissions && data.iapPurchases >= minIAPPurchases && data.iapPurchases <= maxIAPPurchases
        && (!requireReturningPlayer || data.hoursSinceLastLogin >= returningPlayerThresholdHours);

    public bool IsAllowedForSegment(SegmentType segment) => !restrictToSegments || allowedSegments.Contains(segment);

    public float GetWeightForSegment(SegmentType segment) =>
        Math.Max(0, weight) * Math.Max(0, Array.Find(segmentWeights, one => one.segmentType == segment)?.weightMultiplier ?? 1);
}

/// All sales, as content/sales.json lists them.
[Content("sales.json", IsOne = true)]
public sealed record SaleDatabase(SaleDefinition[] sales) : IChecked
{
    public SaleGapSetting[] saleGaps { get; init; } = [];
    public float defaultSaleGapHours { get; init; } = 48;

    public SaleDefinition? Get(string saleName) => Array.Find(sales, sale => sale.saleName == saleName);
    public float GetGapHours(DailySaleInfo.Type type) => Array.Find(saleGaps, gap => gap.saleType == type)?.gapHours ?? defaultSaleGapHours;

    public IEnumerable<string> Faults()
    {
        foreach (var twice in sales.GroupBy(static sale => sale.saleName).Where(static group => group.Count() > 1)) yield return $"two sales '{twice.Key}'";
        foreach (var sale in sales)
        {
            if (sale.saleType != DailySaleInfo.Type.SPECIAL_ITEM) continue;
            if (!Localisation.Languages[0].Texts.ContainsKey(sale.saleName)) yield return $"no words for '{sale.saleName}'";
            if (StoreItems.Get(sale.targetProductId) == null) yield return $"{sale.saleName}: no product '{sale.targetProductId}' in the store";
        }
    }
}
