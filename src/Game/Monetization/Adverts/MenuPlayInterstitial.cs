/*
 * Decides at each press of play whether an interstitial comes before the drive. Run asks
 * SkipReason: with a reason the drive starts at once, without one Proceed goes to AdMobManager and
 * starts it when called back. The counts and the running flag share one State kept by GameHost,
 * and the limits come from FireRemoteConfig.
 */
namespace Roadmirth.Game.Monetization;

/// An advert between menu and drive, once an evening at most and never before the first drive. Whatever becomes of it, the
/// drive begins, and begins once.
public static class MenuPlayInterstitial
{
    public const string Placement = "MenuPlayInterstitial";

    sealed class State
    {
        public int Plays, Shown;
        public bool IsRunning;
    }

    static State Now => GameHost.State<State>();

    public static bool Enabled => FireRemoteConfig.MENU_PLAY_AD_ENABLED;
    public static int PlaysThisRun => Now.Plays;
    public static int ShownThisRun => Now.Shown;

    /// A second press while the ad is up does nothing.
    public static void Run(Action startGame)
    {
        var now = Now;
        if (now.IsRunning) return;
        var reason = SkipReason();
        // Counted after the check, which so sees earlier presses only: with MENU_PLAY_AD_MIN_PLAYS
        // at 1 the first press finds 0 and is skipped, the second finds 1 and passes. Skipped
        // presses count as well.
        now.Plays++;
        if (reason != null)
        {
            if (reason != "disabled") LogSkip(reason);
            startGame();
            return;
        }
        // Set before the call, as Proceed may come back within it. Set afterwards, the flag would
        // then stay true and later presses would be ignored.
        now.IsRunning = true;
        if (AdMobManager.Instance!.ShowInterstitial(Placement, Proceed)) now.Shown++;
        else LogSkip("show_failed");

        void Proceed()
        {
            now.IsRunning = false;
            startGame();
        }
    }

    /// The first reason not to show one, or none.
    public static string? SkipReason()
    {
        if (!Enabled) return "disabled";
        if (AdMobManager.Instance is not { } ads) return "no_ad_manager";
        if (Now.Plays < Math.Max(0, FireRemoteConfig.MENU_PLAY_AD_MIN_PLAYS)) return "first_play";
        if (Now.Shown >= Math.Max(0, FireRemoteConfig.MENU_PLAY_AD_PER_RUN)) return "already_shown";
        if (ads.GetCurrentPlayerLevelForAds() < FireRemoteConfig.MENU_PLAY_AD_MIN_LEVEL) return "level";
        if (ads.IsFullScreenAdShowing) return "ad_showing";
        if (GameHost.Current.Clock.RealNow - ads.LastInterstitialShownRealtime < FireRemoteConfig.MENU_PLAY_AD_COOLDOWN_SECONDS) return "cooldown";
        if (ads.IsInterstitialReady()) return null;
        // For a later press; this one doesn't wait for it.
        ads.LoadInterstitial();
        return "not_ready";
    }

    static void LogSkip(string reason)
    {
        GameHost.Current.Log.Info($"[MenuPlayAd] skipped: {reason} (play {PlaysThisRun}, shown {ShownThisRun})");
        FirebaseAnalyticsManager.LogEvent("menu_play_ad_skipped", new Dictionary<string, object?>
        {
            ["reason"] = reason, ["plays_this_run"] = PlaysThisRun, ["player_level"] = AdMobManager.Instance?.GetCurrentPlayerLevelForAds() ?? 0,
            ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
        });
    }

    /// <summary>
    /// The cooldown stays as it is, because AdMobManager holds the time of the last ad.
    /// </summary>
    [Command("ads.run.reset", "As if the game had just started: counts drives and ads between menu and drive from 0")]
    public static void DebugResetRun() => (Now.IsRunning, Now.Plays, Now.Shown) = (false, 0, 0);
}
