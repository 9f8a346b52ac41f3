/*
 * Lists the values that can be tuned remotely: a key, a built-in default and a typed property for
 * each. A property calls GetLong, GetBool, GetFloat or GetString anew on each read, so nothing is
 * cached here and an answer can change during a run once remote values arrive. A new value needs
 * all three entries; without a default, the reader's own fallback of 0, false or empty text would
 * apply.
 */
namespace Roadmirth.Game.Foundation;

/// Every value that can be tuned after release, with what holds until then.
public static partial class FireRemoteConfig
{
    /// <summary>
    /// Nested so that a constant can bear the same name as the property that reads it, which one
    /// class would not allow. The text is the key the remote service is asked for, so changing it
    /// cuts the value off from whatever is published under the old key, and the default takes over.
    /// </summary>
    public static class Parameters
    {
        /// <summary>
        /// Each key but the last has an entry in defaultConfigValues and a property below.
        /// COMPANION_MIN_LEVEL_PREFIX is only the start of a key: CompanionMinLevel appends the
        /// pet's id as it stands, so an id "cat" is read from companion_min_level_cat. Those joined
        /// keys have no default entry, so without a usable remote number the caller's fallback
        /// decides.
        /// </summary>
        public const string
            AD_UNLOCK_LEVEL = "ad_unlock_level",
            AD_UNLOCK_LEVEL_END = "ad_unlock_level_end",
            AD_UNLOCK_LEVEL_INGAME = "ad_unlock_level_ingame",
            AD_ON_FIRST_START = "ad_on_first_start",
            MENU_VISIT_INTERSTITIAL_ENABLED = "menu_visit_interstitial_enabled",
            MENU_VISIT_INTERSTITIAL_INTERVAL = "menu_visit_interstitial_interval",
            MENU_PLAY_AD_ENABLED = "menu_play_ad_enabled",
            MENU_PLAY_AD_MIN_LEVEL = "menu_play_ad_min_level",
            MENU_PLAY_AD_MIN_PLAYS = "menu_play_ad_min_plays",
            MENU_PLAY_AD_PER_RUN = "menu_play_ad_per_run",
            MENU_PLAY_AD_COOLDOWN_SECONDS = "menu_play_ad_cooldown_seconds",
            ULTIMATE_DEAL_UNLOCK_LEVEL = "ultimate_deal_unlock_level",
            FREE_DEAL_UNLOCK_LEVEL = "free_deal_unlock_level",
            FREE_DEAL_GAP = "free_deal_gap",
            ENABLE_IAP_SALES = "enable_iap_sales",
            IAP_BONUS_PERCENT_MULTIPLIER = "iap_bonus_percent_multiplier",
            ACTIVE_JOB_NOTIFICATION_FREQUENCY = "active_job_notification_frequency",
            REMOTE_XP_MULTIPLIER = "remote_xp_multiplier",
            REMOTE_BASE_RATE_PER_KM = "remote_base_rate_per_km",
            DEBUG_CONSOLE_ENABLED = "debug_console_enabled",
            DEBUG_CONSOLE_DEVICE_IDS = "debug_console_device_ids",
            COMPANION_BOND_PER_PET = "companion_bond_per_pet",
            COMPANION_MONEY_COST = "companion_money_cost",
            COMPANION_MONEY_BOND = "companion_money_bond",
            COMPANION_AD_BOND = "companion_ad_bond",
            COMPANION_ADS_PER_WINDOW = "companion_ads_per_window",
            COMPANION_AD_COOLDOWN_HOURS = "companion_ad_cooldown_hours",
            COMPANION_SPAWN_CHANCE = "companion_spawn_chance",
            COMPANION_SPAWN_PITY = "companion_spawn_pity",
            CUSTOMIZATION_DISCOUNT_PERCENT = "customization_discount_percent",
            CUSTOMIZATION_DISCOUNT_MAX_ADS = "customization_discount_max_ads",
            STARTER_OFFER_ENABLED = "starter_offer_enabled",
            STARTER_OFFER_MIN_LEVEL = "starter_offer_min_level",
            STARTER_OFFER_COOLDOWN_HOURS = "starter_offer_cooldown_hours",
            SAVER_OFFER_ENABLED = "saver_offer_enabled",
            SAVER_OFFER_MIN_LEVEL = "saver_offer_min_level",
            SAVER_OFFER_COOLDOWN_HOURS = "saver_offer_cooldown_hours",
            SAVER_OFFER_SHARE_PERCENT = "saver_offer_share_percent",
            CROSS_PROMO_CONFIG = "cross_promo_config",
            COMPANION_MIN_LEVEL_PREFIX = "companion_min_level_";
    }

    /// <summary>
    /// A remote value replaces this text as a whole and is not merged with it: remote JSON that
    /// leaves out "levels" does not get the levels from here.
    /// </summary>
    const string crossPromo = """{"enabled":true,"levels":[5,10,15,25],"min_hours_between":24,"android_package":"com.Quorvane.Pelliwag","ios_app_id":"","utm_source":"haulvenna"}""";

    /// <summary>
    /// Values are boxed, and the GetDefault methods convert them to the type asked for, so an int
    /// such as 3 serves a long property. Keep the kind in line with the reader all the same: a 1.5f
    /// read as long would be rounded to 2, and text that can't be converted is logged and gives the
    /// fallback. Setting entries by index means a key listed twice keeps the later value without an
    /// error.
    /// </summary>
    static readonly Dictionary<string, object> defaultConfigValues = new()
    {
        [Parameters.AD_UNLOCK_LEVEL] = 1,
        [Parameters.AD_UNLOCK_LEVEL_END] = 1,
        [Parameters.AD_UNLOCK_LEVEL_INGAME] = 1,
        [Parameters.AD_ON_FIRST_START] = true,
        [Parameters.MENU_VISIT_INTERSTITIAL_ENABLED] = false,
        [Parameters.MENU_VISIT_INTERSTITIAL_INTERVAL] = 5,
        [Parameters.MENU_PLAY_AD_ENABLED] = true,
        [Parameters.MENU_PLAY_AD_MIN_LEVEL] = 3,
        [Parameters.MENU_PLAY_AD_MIN_PLAYS] = 1,
        [Parameters.MENU_PLAY_AD_PER_RUN] = 1,
        [Parameters.MENU_PLAY_AD_COOLDOWN_SECONDS] = 120f,
        [Parameters.ULTIMATE_DEAL_UNLOCK_LEVEL] = 3,
        [Parameters.FREE_DEAL_UNLOCK_LEVEL] = 2,
        [Parameters.FREE_DEAL_GAP] = 2,
        [Parameters.ENABLE_IAP_SALES] = true,
        [Parameters.IAP_BONUS_PERCENT_MULTIPLIER] = 1f,
        [Parameters.ACTIVE_JOB_NOTIFICATION_FREQUENCY] = 1f,
        [Parameters.REMOTE_XP_MULTIPLIER] = 1f,
        [Parameters.REMOTE_BASE_RATE_PER_KM] = 35f,
        [Parameters.DEBUG_CONSOLE_ENABLED] = false,
        [Parameters.DEBUG_CONSOLE_DEVICE_IDS] = "",
        [Parameters.COMPANION_BOND_PER_PET] = 20,
        [Parameters.COMPANION_MONEY_COST] = 10000,
        [Parameters.COMPANION_MONEY_BOND] = 20,
        [Parameters.COMPANION_AD_BOND] = 15,
        [Parameters.COMPANION_ADS_PER_WINDOW] = 2,
        [Parameters.COMPANION_AD_COOLDOWN_HOURS] = 1f,
        [Parameters.COMPANION_SPAWN_CHANCE] = .2f,
        [Parameters.COMPANION_SPAWN_PITY] = 4,
        [Parameters.CUSTOMIZATION_DISCOUNT_PERCENT] = 10,
        [Parameters.CUSTOMIZATION_DISCOUNT_MAX_ADS] = 2,
        [Parameters.STARTER_OFFER_ENABLED] = true,
        [Parameters.STARTER_OFFER_MIN_LEVEL] = 2,
        [Parameters.STARTER_OFFER_COOLDOWN_HOURS] = 4f,
        [Parameters.SAVER_OFFER_ENABLED] = true,
        [Parameters.SAVER_OFFER_MIN_LEVEL] = 2,
        [Parameters.SAVER_OFFER_COOLDOWN_HOURS] = 8f,
        [Parameters.SAVER_OFFER_SHARE_PERCENT] = 30,
        [Parameters.CROSS_PROMO_CONFIG] = crossPromo,
    };

    /// <summary>
    /// Levels and counts have to be whole numbers: a remote "7" gives 7, while "2.5" doesn't parse
    /// and leaves the default. No range is imposed here, so zero and negative numbers reach the
    /// caller.
    /// </summary>
    public static long AD_UNLOCK_LEVEL => GetLong(Parameters.AD_UNLOCK_LEVEL);
    public static long AD_UNLOCK_LEVEL_END => GetLong(Parameters.AD_UNLOCK_LEVEL_END);
    public static long AD_UNLOCK_LEVEL_INGAME => GetLong(Parameters.AD_UNLOCK_LEVEL_INGAME);
    public static bool AD_ON_FIRST_START => GetBool(Parameters.AD_ON_FIRST_START);
    public static bool MENU_VISIT_INTERSTITIAL_ENABLED => GetBool(Parameters.MENU_VISIT_INTERSTITIAL_ENABLED);
    public static long MENU_VISIT_INTERSTITIAL_INTERVAL => GetLong(Parameters.MENU_VISIT_INTERSTITIAL_INTERVAL);
    public static bool MENU_PLAY_AD_ENABLED => GetBool(Parameters.MENU_PLAY_AD_ENABLED);
    public static long MENU_PLAY_AD_MIN_LEVEL => GetLong(Parameters.MENU_PLAY_AD_MIN_LEVEL);
    public static long MENU_PLAY_AD_MIN_PLAYS => GetLong(Parameters.MENU_PLAY_AD_MIN_PLAYS);
    public static long MENU_PLAY_AD_PER_RUN => GetLong(Parameters.MENU_PLAY_AD_PER_RUN);
    /// <summary>
    /// Read as float, so fractions of a second are allowed; the built-in 120 is two minutes.
    /// </summary>
    public static float MENU_PLAY_AD_COOLDOWN_SECONDS => GetFloat(Parameters.MENU_PLAY_AD_COOLDOWN_SECONDS);
    public static long ULTIMATE_DEAL_UNLOCK_LEVEL => GetLong(Parameters.ULTIMATE_DEAL_UNLOCK_LEVEL);
    public static long FREE_DEAL_UNLOCK_LEVEL => GetLong(Parameters.FREE_DEAL_UNLOCK_LEVEL);
    public static long FREE_DEAL_GAP => GetLong(Parameters.FREE_DEAL_GAP);
    public static bool ENABLE_IAP_SALES => GetBool(Parameters.ENABLE_IAP_SALES);
    public static float IAP_BONUS_PERCENT_MULTIPLIER => GetFloat(Parameters.IAP_BONUS_PERCENT_MULTIPLIER);
    public static float ACTIVE_JOB_NOTIFICATION_FREQUENCY => GetFloat(Parameters.ACTIVE_JOB_NOTIFICATION_FREQUENCY);
    /// <summary>
    /// Negative remote values are raised to 0, so -2 gives 0 and XP multiplied by it can't change
    /// sign. Zero itself is let through.
    /// </summary>
    public static float REMOTE_XP_MULTIPLIER => Math.Max(0, GetFloat(Parameters.REMOTE_XP_MULTIPLIER));
    /// <summary>
    /// Kept above zero, unlike the XP multiplier: a remote 0 or -5 gives .01, while the built-in 35
    /// passes unchanged.
    /// </summary>
    public static float REMOTE_BASE_RATE_PER_KM => Math.Max(.01f, GetFloat(Parameters.REMOTE_BASE_RATE_PER_KM));
    public static bool DEBUG_CONSOLE_ENABLED => GetBool(Parameters.DEBUG_CONSOLE_ENABLED);
    public static string DEBUG_CONSOLE_DEVICE_IDS => GetString(Parameters.DEBUG_CONSOLE_DEVICE_IDS);
    public static long COMPANION_BOND_PER_PET => GetLong(Parameters.COMPANION_BOND_PER_PET);
    public static long COMPANION_MONEY_COST => GetLong(Parameters.COMPANION_MONEY_COST);
    public static long COMPANION_MONEY_BOND => GetLong(Parameters.COMPANION_MONEY_BOND);
    public static long COMPANION_AD_BOND => GetLong(Parameters.COMPANION_AD_BOND);
    public static long COMPANION_ADS_PER_WINDOW => GetLong(Parameters.COMPANION_ADS_PER_WINDOW);
    /// <summary>
    /// Hours may be fractions, so a remote "0.5" means thirty minutes.
    /// </summary>
    public static float COMPANION_AD_COOLDOWN_HOURS => GetFloat(Parameters.COMPANION_AD_COOLDOWN_HOURS);
    /// <summary>
    /// A fraction and not a percentage: the built-in .2 is one fifth. A remote "20%" doesn't parse
    /// and leaves .2 in force.
    /// </summary>
    public static float COMPANION_SPAWN_CHANCE => GetFloat(Parameters.COMPANION_SPAWN_CHANCE);
    public static long COMPANION_SPAWN_PITY => GetLong(Parameters.COMPANION_SPAWN_PITY);
    /// <summary>
    /// A whole percentage, 10 for ten percent. A remote "0.1" is not an integer and so gives the
    /// built-in 10.
    /// </summary>
    public static long CUSTOMIZATION_DISCOUNT_PERCENT => GetLong(Parameters.CUSTOMIZATION_DISCOUNT_PERCENT);
    public static long CUSTOMIZATION_DISCOUNT_MAX_ADS => GetLong(Parameters.CUSTOMIZATION_DISCOUNT_MAX_ADS);
    /// <summary>
    /// Switching this off remotely takes an explicit "false", "0", "no" or "off". An empty or
    /// unknown word leaves the built-in true.
    /// </summary>
    public static bool STARTER_OFFER_ENABLED => GetBool(Parameters.STARTER_OFFER_ENABLED);
    public static long STARTER_OFFER_MIN_LEVEL => GetLong(Parameters.STARTER_OFFER_MIN_LEVEL);
    public static float STARTER_OFFER_COOLDOWN_HOURS => GetFloat(Parameters.STARTER_OFFER_COOLDOWN_HOURS);
    public static bool SAVER_OFFER_ENABLED => GetBool(Parameters.SAVER_OFFER_ENABLED);
    public static long SAVER_OFFER_MIN_LEVEL => GetLong(Parameters.SAVER_OFFER_MIN_LEVEL);
    public static float SAVER_OFFER_COOLDOWN_HOURS => GetFloat(Parameters.SAVER_OFFER_COOLDOWN_HOURS);
    public static long SAVER_OFFER_SHARE_PERCENT => GetLong(Parameters.SAVER_OFFER_SHARE_PERCENT);
    /// <summary>
    /// Returned as unparsed text. An empty remote value or "None" brings back the built-in JSON,
    /// whose "enabled" is true, so turning it off takes remote JSON that says so.
    /// </summary>
    public static string CROSS_PROMO_CONFIG => GetString(Parameters.CROSS_PROMO_CONFIG);
    /// The level from which this pet can be met.
    public static long CompanionMinLevel(string petId, long fallback) => GetLong(Parameters.COMPANION_MIN_LEVEL_PREFIX + petId, fallback);
}
