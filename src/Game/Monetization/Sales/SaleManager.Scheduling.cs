namespace Roadmirth.Game.Monetization;

/// Chooses at most one sale each time somebody comes into the garage or the store: what a rule wants for him, or else chance.
public sealed partial class SaleManager
{
    static SaleDatabase Sales => Content.Only<SaleDatabase>();

    public void ScheduleSale(PlayerData data)
    {
        var rule = Content.Only<BehaviorRuleDatabase>().EvaluateRules(data);
        if (rule != null && Sales.Get(rule.saleToTrigger) is { } wanted && IsPossible(wanted, data)) TryScheduleSale(wanted, "behavior_rule");
        else if (GetWeightedRandomSale(data) is { } drawn) TryScheduleSale(drawn, "weighted_random");
    }

    /// What he has already isn't on sale.
    static bool IsPossible(SaleDefinition sale, PlayerData data) => IsSaleAllowedByRemoteConfig(sale) && sale.IsEligible(data)
        && !(sale.saleType == DailySaleInfo.Type.SPECIAL_ITEM && StoreItems.Get(sale.targetProductId) is not { IsTaken: false });

    static bool IsSaleAllowedByRemoteConfig(SaleDefinition sale) =>
        sale.saleType is not (DailySaleInfo.Type.IN_APP_BONUS or DailySaleInfo.Type.SPECIAL_ITEM) || FireRemoteConfig.ENABLE_IAP_SALES;

    SaleDefinition? GetWeightedRandomSale(PlayerData data)
    {
        var segment = PlayerDataManager.Instance?.EvaluatePlayerSegment(data) ?? default;
        var fit = Sales.sales.Where(sale => !IsSaleActive(sale.saleType) && !IsSaleInCooldown(sale.saleType) && IsPossible(sale, data)
            && sale.IsAllowedForSegment(segment) && sale.GetWeightForSegment(segment) > 0).ToArray();
        float drawn = Game.Random.Between(0, fit.Sum(sale => sale.GetWeightForSegment(segment)));
        return Array.Find(fit, sale => (drawn -= sale.GetWeightForSegment(segment)) <= 0) ?? fit.LastOrDefault();
    }

    /// An end in the future was written by a wrong clock.
    bool IsSaleInCooldown(DailySaleInfo.Type type) => saved.cooldowns.Find(one => one.saleType == type) is { lastEndUnix: > 0 and var end }
        && Clock.Unix - end is >= 0 and var since && since / 3600d < Sales.GetGapHours(type);

    void TryScheduleSale(SaleDefinition sale, string source)
    {
        if (IsSaleActive(sale.saleType)) Game.Log.Info($"Sale '{sale.saleName}' is already active. Skipping scheduling.");
        else if (IsSaleInCooldown(sale.saleType)) Game.Log.Info($"Sale '{sale.saleName}' is in cooldown period. Will not reschedule yet.");
        else ActivateSale(sale, source);
    }

    internal void ActivateSale(SaleDefinition sale, string source)
    {
        long start = Clock.Unix + (long)(sale.startDelayHours * 3600);
        float share = sale.saleType == DailySaleInfo.Type.IN_APP_BONUS ? Math.Clamp(FireRemoteConfig.IAP_BONUS_PERCENT_MULTIPLIER, .1f, 3) : 1;
        var info = new DailySaleInfo
        {
            saleId = sale.targetProductId != "" ? sale.targetProductId : sale.saleName, saleName = sale.saleName, targetProductId = sale.targetProductId,
            sale = Math.Max(0, sale.salePercent * share), saleType = sale.saleType, startUnix = start, endUnix = start + sale.durationHours * 3600L,
        };
        saved.sales.Add(info);
        SaveSales();
        FirebaseAnalyticsManager.LogEvent("sale_started", info.Report(source));
        NotifyActiveSalesUpdated();
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Activated sale: {info.saleName} ({info.sale}% for {sale.durationHours}h)"));
    }
}
