using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Tells players of the maker's other game, once at each of a few levels. Remote values hold the campaign; without an address
/// there is none.
public static class CrossPromo
{
    public const string PromoId = "pelliwag", HandledLevelKey = "xpromo_handled_level";

    public sealed class Config
    {
        public bool enabled = true;
        public int[] levels = [5, 10, 15, 25];
        public float min_hours_between = 24;
        public string utm_source = "haulvenna";
    }

    sealed class State
    {
        public string? Json;
        public Config Config = new();
    }

    public static OfferRecord Record { get; } = new("xpromo_", static () => Current.min_hours_between);

    /// Read again only when it changes. One that can't be read counts as the usual one.
    public static Config Current
    {
        get
        {
            var (now, json) = (GameHost.State<State>(), FireRemoteConfig.CROSS_PROMO_CONFIG);
            if (now.Json == json) return now.Config;
            now.Json = json;
            if (!RecordJson.TryRead(json, out now.Config, out var reason))
            {
                GameHost.Current.Log.Warn($"[CrossPromo] cross_promo_config is not valid JSON, using the defaults: {reason}");
                now.Config = new();
            }
            return now.Config;
        }
    }

    static string Page => GlobalSettings.Instance.siblingPage;

    /// The highest level that he has reached and wasn't told at; 0 for none.
    public static int PendingLevel(int playerLevel) => Reached(playerLevel) is var level && level > SaveSystem.GetInt(HandledLevelKey) ? level : 0;

    static int Reached(int playerLevel) => Current.levels.Where(level => level <= playerLevel).DefaultIfEmpty().Max();

    /// Why it stays away; nothing when it may come.
    public static string? Obstacle => !Current.enabled ? "off in Remote Config" : Page == "" ? "no address" : !OnboardingManager.IsMenuPartOver ? "onboarding not done"
        : PendingLevel(PlayerDataManager.Level) == 0 ? "no promo level pending" : Record.IsCooldownOver() ? null : "cooldown";

    public static void MarkShown(int playerLevel)
    {
        using var together = SaveSystem.Batch();
        SaveSystem.SetInt(HandledLevelKey, Math.Max(SaveSystem.GetInt(HandledLevelKey), Reached(playerLevel)));
        Record.MarkShown();
    }

    public static Routine<bool> OpenStore(int promoLevel) => GarageUIHandler.OpenPage(AddressFor(promoLevel), Page);

    internal static string AddressFor(int promoLevel) =>
        $"{Page}{(Page.Contains('?') ? '&' : '?')}referrer={Uri.EscapeDataString($"utm_source={Current.utm_source}&utm_medium=cross_promo&utm_campaign=level_{promoLevel}")}";

    public static Dictionary<string, object?> EventParams(int promoLevel) => new()
    {
        ["promo"] = PromoId, ["promo_level"] = promoLevel, ["player_level"] = PlayerDataManager.Level, ["show_count"] = Record.ShowCount, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
    };
}
