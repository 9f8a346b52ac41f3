namespace Roadmirth.Game.Monetization;

/// Advertising. There are no films yet: who asks for a reward has it at once, and all others are told so and go on.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class AdMobManager : Component
{
    public static AdMobManager? Instance => GameHost.Single<AdMobManager>();
    public bool IsPrivacyOptionsRequired => false;
    public bool IsFullScreenAdShowing => false;

    public void Initialize() { }
    public void RegisterMenuVisit(Component menu) { }
    public void ShowPrivacyOptions() => Game.Log.Info("Privacy Options are not required for this user.");

    // ---- False: nothing is shown. The answer comes once in any case. ----

    public void LoadBanner() { }
    public bool ShowBanner() => false;
    public void HideBanner() { }
    public void DestroyBanner() { }
    public void LoadInterstitial() { }
    public bool IsBannerReady() => false;
    public bool IsInterstitialReady() => false;

    public bool ShowInterstitial(string placement, Action? onClosed) => Refuse(onClosed);
    public bool ShowInGameInterstitial(string placement, Action? onClosed) => Refuse(onClosed);

    static bool Refuse(Action? onClosed)
    {
        onClosed?.Invoke();
        return false;
    }

    // ---- Rewards ----

    /// The next one is at hand by itself when its time has come.
    public void LoadRewarded() { }
    public bool IsRewardedReady() => GlobalSettings.Instance.adsEnabled && RewardedFilms.IsAtHand;

    /// True when it is shown: then the reward comes at most once, and the close exactly once. Otherwise only the close.
    public bool ShowRewarded(string placement, Action? onRewardEarned, Action? onClosed)
    {
        if (!IsRewardedReady()) return Refuse(onClosed);
        try
        {
            using (SaveSystem.Batch())
            {
                RewardedFilms.Take();
                onRewardEarned?.Invoke();
                SaveSystem.SaveToDisk();
            }
        }
        finally { onClosed?.Invoke(); }
        return true;
    }

    // ---- Who is spared ----

    public int GetCurrentPlayerLevelForAds() => PlayerLevelManager.Instance?.GetPlayerLevel() ?? 1;
    public long GetGlobalForcedAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL);
    public long GetJobCompleteAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL_END);
    public long GetInGameAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL_INGAME);

    public bool CanShowBannerByLevel() => GetCurrentPlayerLevelForAds() >= GetGlobalForcedAdUnlockLevel();
    public bool CanShowDefaultInterstitialByLevel() => CanShowBannerByLevel();
    public bool CanShowJobCompleteInterstitialByLevel() => GetCurrentPlayerLevelForAds() >= Math.Max(GetGlobalForcedAdUnlockLevel(), GetJobCompleteAdUnlockLevel());
    public bool CanShowInGameInterstitialByLevel() => GetCurrentPlayerLevelForAds() >= Math.Max(GetGlobalForcedAdUnlockLevel(), GetInGameAdUnlockLevel());
}

/// An advertisement between menu and drive. There are none yet: the drive begins at once.
public static class MenuPlayInterstitial
{
    public static bool Enabled => true;
    public static void Run(Component menu, Action startGame) => startGame();
}
