namespace Roadmirth.Game.Monetization;

/// A sale that runs, or will. Saved as it stands here.
public sealed class DailySaleInfo
{
    /// `IN_APP_BONUS` puts more into the store's money packs, `SPECIAL_ITEM` shows one pack for a while; the others are only announced.
    public enum Type { NONE, BONUS_MULTIPLIER, IN_APP_BONUS, SPECIAL_ITEM, REDUCED_PRICE }

    public string saleId = "", saleName = "", targetProductId = "";
    /// Percent.
    public float sale;
    public Type saleType;
    public long startUnix, endUnix;

    static long Now => GameHost.Current.Clock.Unix;

    public bool IsValid() => saleType != Type.NONE && sale > 0;
    public bool IsActive() => IsValid() && startUnix <= Now && !IsExpired();
    public bool IsExpired() => endUnix < Now;
    public TimeSpan TimeRemaining() => TimeSpan.FromSeconds(SecondsLeft);
    public long SecondsLeft => IsActive() ? endUnix - Now : 0;
    public int Percent => (int)MathF.Round(sale);

    public bool IsFor(string productId) => saleType == Type.SPECIAL_ITEM && string.Equals(targetProductId, productId, StringComparison.OrdinalIgnoreCase);

    /// For the analytics.
    public Dictionary<string, object?> Report(string source) => new()
    {
        ["sale_id"] = saleId, ["sale_type"] = saleType.ToString(), ["target_product_id"] = targetProductId == "" ? "none" : targetProductId,
        ["sale_percent"] = sale, ["source"] = source, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
    };
}
