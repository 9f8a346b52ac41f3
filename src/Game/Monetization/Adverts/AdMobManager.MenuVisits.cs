using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// An advert on every nth visit to the garage, for who wants it that way: it is switched off unless remote values say otherwise.
public sealed partial class AdMobManager
{
    const string MenuVisitInterstitialPlacement = "MenuVisitInterstitial";
    const float MenuVisitInterstitialDelaySeconds = 6, MenuVisitInterstitialCooldownSeconds = 120;
    Routine menuVisitInterstitialRoutine;

    /// Since the last one.
    public int MenuVisitCount { get; private set; }

    static int GetMenuVisitInterstitialInterval() => (int)Math.Clamp(FireRemoteConfig.MENU_VISIT_INTERSTITIAL_INTERVAL, 1, int.MaxValue);

    public void RegisterMenuVisit(Component menuOwner)
    {
        if (!FireRemoteConfig.MENU_VISIT_INTERSTITIAL_ENABLED) { CancelPendingMenuVisitInterstitial(); return; }
        int interval = GetMenuVisitInterstitialInterval();
        if (menuVisitInterstitialRoutine.IsRunning)
        {
            menuVisitInterstitialRoutine.Stop();
            PreserveMenuVisitInterstitialOpportunity(interval, "a newer menu visit replaced the pending timer");
        }
        MenuVisitCount++;
        Log($"Menu visit {MenuVisitCount}/{interval} registered.");
        if (MenuVisitCount >= interval) menuVisitInterstitialRoutine = ShowMenuVisitInterstitialAfterDelay(menuOwner, interval);
    }

    async Routine ShowMenuVisitInterstitialAfterDelay(Component menuOwner, int interval)
    {
        await RealSeconds(MenuVisitInterstitialDelaySeconds);
        if (menuOwner.IfAlive is { IsRunning: true } && !FireRemoteConfig.MENU_VISIT_INTERSTITIAL_ENABLED)
        {
            MenuVisitCount = 0;
            Log("Menu visit interstitial cancelled because Remote Config disabled it.");
        }
        else if (Obstacle(menuOwner) is { } reason) PreserveMenuVisitInterstitialOpportunity(interval, reason);
        else MenuVisitCount = 0;
    }

    /// Nothing once it is shown.
    string? Obstacle(Component menuOwner)
    {
        if (menuOwner.IfAlive is not { IsRunning: true }) return "the menu is no longer visible";
        if (IsFullScreenAdShowing) return "another full-screen ad is showing";
        if (GarageOpenings.Instance is { HasOffered: true }) return "a full-screen offer was shown on this visit";
        if (Clock.RealNow - LastInterstitialShownRealtime < MenuVisitInterstitialCooldownSeconds) return "another interstitial was shown recently";
        if (IsInterstitialReady()) return ShowInterstitial(MenuVisitInterstitialPlacement, null) ? null : "the show request was rejected";
        LoadInterstitial();
        return "the interstitial is not ready";
    }

    /// The next visit tries again.
    void PreserveMenuVisitInterstitialOpportunity(int interval, string reason)
    {
        MenuVisitCount = Math.Max(0, interval - 1);
        Log($"Menu visit interstitial skipped because {reason}. Next eligible menu visit will retry it.");
    }

    void CancelPendingMenuVisitInterstitial()
    {
        menuVisitInterstitialRoutine.Stop();
        MenuVisitCount = 0;
    }

    void HandleRemoteConfigUpdated()
    {
        if (GlobalSettings.Instance.adsEnabled) Initialize();
        if (!FireRemoteConfig.MENU_VISIT_INTERSTITIAL_ENABLED) CancelPendingMenuVisitInterstitial();
    }
}
