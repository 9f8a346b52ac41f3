/*
 * Matches placement names to the rewards they bring, for analytics and for the words over a film.
 * A name has to match to the letter; otherwise the reward type is "unknown" and the words are the
 * general "ad.reward", with no error. Both report methods add the player's level and current
 * segment to their event.
 */
namespace Roadmirth.Game.Monetization;

/// For what adverts are shown, and how that is reported.
static class AdPlacements
{
    /// By its exact name.
    public static string GetRewardTypeForPlacement(string placement) => placement switch
    {
        "FreeRewardMoney" or "JobCompleteDoubleReward" => "money",
        "CustomizationDiscount" => "discount",
        "FreeFuelFullTank" => "fuel",
        "DebugConsoleRewarded" => "debug",
        "SkipSleepFatigueReset" => "fatigue",
        "FreeVehicleRepair" => "repair",
        _ => "unknown",
    };

    /// What he would give up by closing it now.
    public static Words RewardOf(string placement) => placement switch
    {
        "FreeRewardMoney" or "JobCompleteDoubleReward" or "CustomizationDiscount" or "FreeFuelFullTank" or "SkipSleepFatigueReset" or "FreeVehicleRepair" or "TruckWashFree" or "companion_bond"
            => Words.Of($"ad.reward.{placement}"),
        _ => Words.Of("ad.reward"),
    };

    /// <summary>
    /// The reward type is worked out from the placement, not handed in: "FreeFuelFullTank" goes out
    /// as "fuel".
    /// </summary>
    public static void ReportReward(string placement, int level) => FirebaseAnalyticsManager.LogEvent("rewarded_ad_success", new Dictionary<string, object?>
    {
        ["placement"] = placement, ["reward_type"] = GetRewardTypeForPlacement(placement),
        ["player_level"] = level, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
    });

    public static void ReportInterstitial(string placement, int level) => FirebaseAnalyticsManager.LogEvent("interstitial_shown", new Dictionary<string, object?>
    {
        ["placement"] = placement, ["player_level"] = level, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
    });
}
