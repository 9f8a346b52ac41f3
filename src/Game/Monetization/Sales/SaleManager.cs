using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Holds the sales that run, and remembers when the last of each type ended. Whoever shows one asks here; this part answers
/// and keeps them, the other one chooses new ones.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class SaleManager : Component
{
    public const string PP_SALE_KEY = "SaleManagerSales";
    const float saleStateRefreshInterval = 5; // real seconds

    static readonly DailySaleInfo.Type[] shineSaleTypes = [DailySaleInfo.Type.BONUS_MULTIPLIER, DailySaleInfo.Type.IN_APP_BONUS, DailySaleInfo.Type.SPECIAL_ITEM, DailySaleInfo.Type.REDUCED_PRICE];

    sealed class SaleCooldownSaveData
    {
        public DailySaleInfo.Type saleType;
        public long lastEndUnix;
    }

    sealed class SalesWrapper
    {
        public List<DailySaleInfo> sales = [];
        public List<SaleCooldownSaveData> cooldowns = [];
    }

    SalesWrapper saved = new();
    double nextSaleStateRefreshTime;

    public static SaleManager? Instance => GameHost.Single<SaleManager>();

    /// After every change.
    public Signal OnActiveSaleUpdated { get; } = new();
    /// In the order in which they were scheduled; some may only begin later.
    public IReadOnlyList<DailySaleInfo> ActiveSales => saved.sales;

    protected override void OnCreated()
    {
        LoadActiveSales();
        SaveSystem.Replaced.Listen(this, LoadActiveSales);
    }

    protected override void OnUpdate()
    {
        if (Clock.RealNow < nextSaleStateRefreshTime) return;
        nextSaleStateRefreshTime = Clock.RealNow + saleStateRefreshInterval;
        CleanupExpiredSales();
        PublishSaleSignals();
    }

    // ---- Questions ----

    DailySaleInfo? Find(Predicate<DailySaleInfo> fits)
    {
        foreach (var sale in saved.sales) if (sale.IsActive() && fits(sale)) return sale;
        return null;
    }

    public DailySaleInfo? GetActiveSale(DailySaleInfo.Type type)
    {
        foreach (var sale in saved.sales) if (sale.saleType == type && sale.IsActive()) return sale;
        return null;
    }

    public bool IsSaleActive(DailySaleInfo.Type type) => GetActiveSale(type) != null;
    public bool HasAnyActiveSale() => Find(static _ => true) != null;
    public DailySaleInfo? GetActiveIAPSale() => GetActiveSale(DailySaleInfo.Type.IN_APP_BONUS);
    public int GetIAPBonusPercent() => GetActiveIAPSale()?.Percent ?? 0;

    /// What a money pack brings now.
    public int GetSaleFinalAmount(int baseAmount) => GetActiveIAPSale() is { } bonus ? (int)MathF.Round((bonus.sale / 100 + 1) * baseAmount) : baseAmount;

    /// The one for this product, or the first for any.
    public DailySaleInfo? GetActiveSpecialItemSale(string targetProductId = "") => targetProductId != "" ? Find(sale => sale.IsFor(targetProductId))
        : Find(static sale => sale.saleType == DailySaleInfo.Type.SPECIAL_ITEM && sale.targetProductId != "");

    /// What matters most in the store.
    public DailySaleInfo? GetActiveStoreSale() => GetActiveIAPSale() ?? GetActiveSpecialItemSale() ?? Find(static _ => true);

    // ---- Endings ----

    public void EndSpecialItemSaleForProduct(string targetProductId) => End(sale => sale.IsFor(targetProductId), static _ => GameHost.Current.Clock.Unix);

    void CleanupExpiredSales() => End(static sale => sale.IsExpired(), static sale => sale.endUnix);

    void End(Predicate<DailySaleInfo> which, Func<DailySaleInfo, long> when)
    {
        if (!saved.sales.Exists(which)) return;
        foreach (var sale in saved.sales.FindAll(which)) RecordSaleEnd(sale.saleType, when(sale));
        saved.sales.RemoveAll(which);
        SaveSales();
        NotifyActiveSalesUpdated();
    }

    void RecordSaleEnd(DailySaleInfo.Type type, long endUnix)
    {
        if (saved.cooldowns.Find(one => one.saleType == type) is not { } cooldown) saved.cooldowns.Add(cooldown = new() { saleType = type });
        cooldown.lastEndUnix = Math.Max(cooldown.lastEndUnix, endUnix);
    }

    // ---- The save ----

    void LoadActiveSales()
    {
        saved = SaveSystem.GetRecord<SalesWrapper>(PP_SALE_KEY) ?? new();
        saved.sales.RemoveAll(static sale => sale is not { } known || !known.IsValid());
        saved.cooldowns = [.. saved.cooldowns.Where(static one => one is { saleType: not DailySaleInfo.Type.NONE }).GroupBy(static one => one.saleType).Select(static twice => twice.MaxBy(static one => one.lastEndUnix)!)];
        CleanupExpiredSales();
        NotifyActiveSalesUpdated();
    }

    void SaveSales()
    {
        SaveSystem.SetRecord(PP_SALE_KEY, saved);
        SaveSystem.SaveToDisk();
    }

    // ---- Whoever wants to know ----

    public static string GetSaleShineSignalKey(DailySaleInfo.Type type) => $"{UIShineSignalBus.Sale}_{type}";

    void NotifyActiveSalesUpdated()
    {
        PublishSaleSignals();
        OnActiveSaleUpdated.Send();
    }

    void PublishSaleSignals()
    {
        UIShineSignalBus.SetActive(UIShineSignalBus.Sale, HasAnyActiveSale());
        foreach (var type in shineSaleTypes) UIShineSignalBus.SetActive(GetSaleShineSignalKey(type), IsSaleActive(type));
    }
}
