namespace Roadmirth.Game.Monetization;

/// The one way to adverts. Whoever asks for one gets exactly one answer, whatever the service does: nobody stays locked out
/// of his game, no button stays dead, and no reward is paid twice. Here: how it begins, and who is spared.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class AdMobManager : Component
{
    const float startupDelaySeconds = 3, rewardedLoadDelaySeconds = 3;

    /// From the game's start until the service has said that it is there.
    enum Step { Waits, MayAsk, AsksConsent, HasAsked, Starts, Runs }

    Step step;
    bool bannerLoaded, hasBanner;

    public static AdMobManager? Instance => GameHost.Single<AdMobManager>();

    /// The game's own films, unless somebody brings a network.
    public IAds Service { get => field ??= Thing.Add(new LocalAds()); init; } = null!;
    public AdMobSettingsSO? settings { get; set; }

    public bool IsConsentFlowComplete => step >= Step.HasAsked;
    public bool CanRequestAds => IsConsentFlowComplete && Service.CanRequestAds;
    public bool IsPrivacyOptionsRequired => IsConsentFlowComplete && Service.IsPrivacyOptionsRequired;

    /// With the placement, and why.
    public Signal<(string Placement, string Message)> OnAdFailed { get; } = new();

    protected override void OnCreated()
    {
        try { settings ??= Content.Only<AdMobSettingsSO>(); }
        catch (ContentException) { } // told below
        FirebaseManager.OnRemoteConfigUpdated.Listen(this, HandleRemoteConfigUpdated);
        Game.Minimised.Listen(this, away => isAway = away);
    }

    protected override void OnStart() => Begin();

    async Routine Begin()
    {
        await RealSeconds(startupDelaySeconds);
        step = Step.MayAsk;
        Initialize();
    }

    /// As far as it gets now. Whoever finds no adverts asks again.
    public void Initialize()
    {
        if (step is not (Step.MayAsk or Step.HasAsked)) return;
        if (settings == null)
        {
            settings = AdMobSettingsSO.CreateDefaultTestSettings();
            Game.Log.Warn("[AdMobManager] AdMobSettings asset missing. Using temporary test settings. It belongs into the content folder, as AdMobSettings.json.");
        }
        if (!GlobalSettings.Instance.adsEnabled) { Log("Ads are disabled by GlobalSettings."); return; }
        if (!IsConsentFlowComplete) { RequestConsent(); return; }
        if (!Service.CanRequestAds) { Log("Ads stay off: consent doesn't allow them."); return; }
        StartService();
    }

    async Routine RequestConsent()
    {
        step = Step.AsksConsent;
        if (await Service.UpdateConsent() is { } failure) Game.Log.Warn($"[AdMobManager] The consent update failed: {failure}");
        else if (await Service.ShowConsentForm() is { } mistake) Game.Log.Warn($"[AdMobManager] The consent form failed: {mistake}");
        step = Step.HasAsked;
        Initialize();
    }

    async Routine StartService()
    {
        step = Step.Starts;
        await Service.Start();
        step = Step.Runs;
        Log("The ads service has started.");
        if (settings is not { autoLoadOnStart: true }) return;
        if (settings.bannerEnabled && CanShowBannerByLevel()) LoadBanner();
        if (settings.interstitialEnabled && CanShowDefaultInterstitialByLevel()) LoadInterstitial();
        if (!settings.rewardedEnabled) return;
        await RealSeconds(rewardedLoadDelaySeconds);
        if (rewarded.Loaded == null) LoadRewarded();
    }

    public void ShowPrivacyOptions()
    {
        if (IsPrivacyOptionsRequired) AskForPrivacy();
        else Game.Log.Info("Privacy Options are not required for this user.");
    }

    async Routine AskForPrivacy()
    {
        if (await Service.ShowPrivacyOptions() is { } mistake) Game.Log.Warn($"[AdMobManager] The privacy options failed: {mistake}");
    }

    bool CanUse(AdKind kind, string placement)
    {
        if (settings == null) return false;
        if (!settings.Has(kind)) { Log($"{placement} blocked because this ad type is disabled."); return false; }
        if (!GlobalSettings.Instance.adsEnabled) { Log($"{placement} blocked because ads are disabled globally."); return false; }
        if (!CanRequestAds)
        {
            Initialize();
            Log($"{placement} blocked until consent and the start of the service are complete.");
            return false;
        }
        if (step == Step.Runs) return true;
        Log($"{placement} blocked while the service is starting.");
        return false;
    }

    // ---- The banner: only the console shows it ----

    public void LoadBanner()
    {
        const string name = "Banner";
        if (!CanShowBannerByLevel()) { Log("Banner blocked by Remote Config unlock level."); return; }
        if (!CanUse(AdKind.Banner, name)) return;
        DestroyBanner();
        hasBanner = true;
        FetchBanner(name);
    }

    async Routine FetchBanner(string name)
    {
        if (await Service.LoadBanner(settings!.UnitOf(AdKind.Banner), settings.bannerPosition) is { } mistake) { Fail(name, mistake); return; }
        bannerLoaded = hasBanner;
        Log("Banner loaded.");
    }

    public bool ShowBanner()
    {
        if (!CanShowBannerByLevel() || !CanUse(AdKind.Banner, "Banner")) return false;
        if (!hasBanner) LoadBanner();
        Service.ShowBanner(true);
        return true;
    }

    public void HideBanner() => Service.ShowBanner(false);

    public void DestroyBanner()
    {
        if (hasBanner) Service.DestroyBanner();
        hasBanner = bannerLoaded = false;
    }

    public bool IsBannerReady() => step == Step.Runs && bannerLoaded && GlobalSettings.Instance.adsEnabled && CanShowBannerByLevel();

    // ---- Who is spared ----

    public int GetCurrentPlayerLevelForAds() => PlayerDataManager.Level;
    public long GetGlobalForcedAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL);
    public long GetJobCompleteAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL_END);
    public long GetInGameAdUnlockLevel() => Math.Max(0, FireRemoteConfig.AD_UNLOCK_LEVEL_INGAME);

    public bool CanShowBannerByLevel() => GetCurrentPlayerLevelForAds() >= GetGlobalForcedAdUnlockLevel();
    public bool CanShowDefaultInterstitialByLevel() => CanShowBannerByLevel();
    public bool CanShowJobCompleteInterstitialByLevel() => GetCurrentPlayerLevelForAds() >= Math.Max(GetGlobalForcedAdUnlockLevel(), GetJobCompleteAdUnlockLevel());
    public bool CanShowInGameInterstitialByLevel() => GetCurrentPlayerLevelForAds() >= Math.Max(GetGlobalForcedAdUnlockLevel(), GetInGameAdUnlockLevel());

    // ---- Reports ----

    void Fail(string placement, string message)
    {
        OnAdFailed.Send((placement, message));
        Log($"{placement} failed: {message}");
    }

    void Log(string text)
    {
        if (settings is { enableDebugLogs: true } || GlobalSettings.Instance.debugMode) Game.Log.Info($"[AdMobManager] {text}");
    }
}
