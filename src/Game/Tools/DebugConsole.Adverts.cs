/*
 * Drives the adverts by typed command: they can be initialised, loaded, shown, hidden or
 * destroyed, and their state printed. Each command fetches the manager through `Ads`, and ends
 * there with a warning if none is found. Plain requests go through `Ask`, which logs a fixed line,
 * while the commands that show something log the result they get back. Interstitial and rewarded
 * ads have the panel and log closed first by `MakeWay`, and report later through callbacks.
 */
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Tools;

/// Adverts on demand.
public sealed partial class DebugConsole
{
    const string interstitialPlacement = "DebugConsoleInterstitial", rewardedPlacement = "DebugConsoleRewarded";

    /// <summary>
    /// Each read searches again and warns again on a miss, so a command reads it once and keeps
    /// what it got.
    /// </summary>
    AdMobManager? Ads
    {
        get
        {
            var ads = AdMobManager.Instance ?? Game.Find<AdMobManager>();
            if (ads == null) Warn("AdMobManager is missing. Add it to the bootstrap/menu scene.");
            return ads;
        }
    }

    [Command("ads.init", "Initialize AdMob manager")]
    public void DebugInitializeAds() => Ask(static ads => ads.Initialize(), "AdMob initialize requested.");

    [Command("ads.status", "Print AdMob readiness state")]
    public void DebugAdsStatus()
    {
        if (Ads is not { } ads) return;
        // Readiness stands beside the level rules, so an ad that is loaded but held back can be
        // told apart: InterstitialReady=True with CanInGameInterstitial=False, say.
        Say($"Ads status | BannerReady={ads.IsBannerReady()} | "
            + $"InterstitialReady={ads.IsInterstitialReady()} | RewardedReady={ads.IsRewardedReady()} | "
            + $"GlobalAdsEnabled={GlobalSettings.Instance.adsEnabled} | "
            + $"PlayerLevel={ads.GetCurrentPlayerLevelForAds()} | "
            + $"AD_UNLOCK_LEVEL={ads.GetGlobalForcedAdUnlockLevel()} | AD_UNLOCK_LEVEL_END={ads.GetJobCompleteAdUnlockLevel()} | AD_UNLOCK_LEVEL_INGAME={ads.GetInGameAdUnlockLevel()} | "
            + $"CanBanner={ads.CanShowBannerByLevel()} | CanDefaultInterstitial={ads.CanShowDefaultInterstitialByLevel()} | "
            + $"CanJobCompleteInterstitial={ads.CanShowJobCompleteInterstitialByLevel()} | CanInGameInterstitial={ads.CanShowInGameInterstitialByLevel()}");
    }

    [Command("ads.banner.load", "Load banner ad")]
    public void DebugLoadBannerAd() => Ask(static ads => ads.LoadBanner(), "Banner load requested.");

    /// <summary>
    /// `Ask` has no way to pass on a result, so this one does its own check and logs what
    /// `ShowBanner` returned.
    /// </summary>
    [Command("ads.banner.show", "Show banner ad")]
    public void DebugShowBannerAd() { if (Ads is { } ads) Say($"Banner show requested. Result={ads.ShowBanner()}"); }

    [Command("ads.banner.hide", "Hide banner ad")]
    public void DebugHideBannerAd() => Ask(static ads => ads.HideBanner(), "Banner hide requested.");

    [Command("ads.banner.destroy", "Destroy banner ad")]
    public void DebugDestroyBannerAd() => Ask(static ads => ads.DestroyBanner(), "Banner destroy requested.");

    [Command("ads.inter.load", "Load interstitial ad")]
    public void DebugLoadInterstitialAd() => Ask(static ads => ads.LoadInterstitial(), "Interstitial load requested.");

    [Command("ads.inter.show", "Show interstitial ad")]
    public void DebugShowInterstitialAd()
    {
        if (Ads is not { } ads) return;
        MakeWay();
        // The ad is requested while this text is being put together, so a callback that came at
        // once would be logged before the line itself.
        Say($"Interstitial show requested. Result={ads.ShowInterstitial(interstitialPlacement, () => Say("Interstitial closed callback."))}");
    }

    [Command("ads.reward.load", "Load rewarded ad")]
    public void DebugLoadRewardedAd() => Ask(static ads => ads.LoadRewarded(), "Rewarded load requested.");

    [Command("ads.reward.show", "Show rewarded ad")]
    public void DebugShowRewardedAd()
    {
        if (Ads is not { } ads) return;
        MakeWay();
        Say($"Rewarded show requested. Result={ads.ShowRewarded(rewardedPlacement, Earn, () => Say("Rewarded ad closed callback."))}");
    }

    /// <summary>
    /// Handed to the manager as the reward callback. Without player data the reward is only logged.
    /// </summary>
    void Earn()
    {
        PlayerDataManager.Instance?.OnRewardedAdWatched();
        Say("Rewarded ad reward earned callback.");
    }

    /// <summary>
    /// The news is logged once the call has returned, and says that something was asked for, not
    /// that it worked.
    /// </summary>
    void Ask(Action<AdMobManager> what, string news)
    {
        if (Ads is not { } ads) return;
        what(ads);
        Say(news);
    }
}
