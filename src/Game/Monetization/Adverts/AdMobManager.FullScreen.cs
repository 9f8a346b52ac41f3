namespace Roadmirth.Game.Monetization;

/// Adverts that fill the screen: one of each kind is loaded ahead, and who asked for a show hears of its end exactly once.
public sealed partial class AdMobManager
{
    public const string JobCompleteInterstitialPlacement = "JobCompleteInterstitial";
    /// Seconds after which an interstitial counts as closed, whatever it says; a rewarded one so long after its end.
    const float patience = 30;
    /// Seconds until a load that failed is tried again.
    const float pause = 20;

    readonly AdSlot interstitial = new(AdKind.Interstitial, "Interstitial"), rewarded = new(AdKind.Rewarded, "Video");
    bool isAway;

    public bool IsFullScreenAdShowing => interstitial.Showing != null || rewarded.Showing != null;
    /// In real seconds since the start.
    public double LastInterstitialShownRealtime { get; private set; } = double.NegativeInfinity;

    // ---- All with the placement ----

    public Signal<string> OnInterstitialShown { get; } = new();
    public Signal<string> OnInterstitialClosed { get; } = new();
    public Signal<string> OnRewardedShown { get; } = new();
    public Signal<string> OnRewardEarned { get; } = new();
    public Signal<string> OnRewardedClosed { get; } = new();

    /// One kind: what is at hand, and what is on the screen.
    sealed class AdSlot(AdKind kind, string usual)
    {
        public AdKind Kind => kind;
        public IFullScreenAd? Loaded { get; set; }
        public AdShow? Showing { get; set; }
        public bool IsLoading { get; set; }
        public double NextTry { get; set; }
        public string Named(string? placement) => string.IsNullOrWhiteSpace(placement) ? usual : placement;
        public string Usual => usual;
    }

    /// One show. The service may say what it likes and when: the reward is paid once, and the end told once.
    sealed class AdShow(AdMobManager ads, AdSlot slot, IFullScreenAd ad, string placement, Action? earned, Action? closed) : IAdReports
    {
        float left = patience + (slot.Kind == AdKind.Rewarded ? ad.Seconds : 0);
        bool isPaid, isOver;

        public string Placement => placement;

        public void Opened()
        {
            if (slot.Kind != AdKind.Interstitial) return;
            ads.LastInterstitialShownRealtime = ads.Clock.RealNow;
            AdPlacements.ReportInterstitial(placement, ads.GetCurrentPlayerLevelForAds());
            ads.OnInterstitialShown.Send(placement);
        }

        /// Also after the close: he has watched it.
        public void Earned()
        {
            if (isPaid || slot.Kind != AdKind.Rewarded) return;
            isPaid = true;
            using var together = SaveSystem.Batch();
            AdPlacements.ReportReward(placement, ads.GetCurrentPlayerLevelForAds());
            ads.OnRewardEarned.Send(placement);
            ads.Tell(earned);
            SaveSystem.SaveToDisk();
        }

        public void Closed() => End(null);

        public void FailedToOpen(string? error) => End(string.IsNullOrEmpty(error) ? $"{slot.Kind} show failed." : error);

        /// What is over is over before anybody hears of it: whoever then asks for the next advert gets it.
        void End(string? error)
        {
            if (isOver) return;
            isOver = true;
            slot.Showing = null;
            ad.Destroy();
            if (error != null) ads.Fail(placement, error);
            else (slot.Kind == AdKind.Interstitial ? ads.OnInterstitialClosed : ads.OnRewardedClosed).Send(placement);
            if (error != null && placement == MenuVisitInterstitialPlacement) ads.PreserveMenuVisitInterstitialOpportunity(GetMenuVisitInterstitialInterval(), "the SDK could not open the ad");
            ads.Tell(closed);
            ads.LoadAgain(slot);
        }

        public void Wait(float seconds) { if ((left -= seconds) <= 0) End(null); }
    }

    protected override void OnUpdate()
    {
        if (!isAway)
        {
            interstitial.Showing?.Wait(Clock.RealDelta);
            rewarded.Showing?.Wait(Clock.RealDelta);
        }
        // the next reward comes without anybody's asking
        if (step == Step.Runs && rewarded is { Loaded: null, IsLoading: false, NextTry: > 0 } && Clock.RealNow >= rewarded.NextTry) LoadRewarded();
    }

    /// A caller that throws keeps nothing from going on.
    void Tell(Action? act)
    {
        try { act?.Invoke(); }
        catch (Exception mistake) { Game.Log.Error(this, "after an ad", mistake); }
    }

    // ---- Loading ----

    public void LoadInterstitial()
    {
        if (!CanShowDefaultInterstitialByLevel()) Log("Interstitial blocked by Remote Config unlock level.");
        else Load(interstitial);
    }

    public void LoadRewarded() => Load(rewarded);

    void LoadAgain(AdSlot slot)
    {
        if (slot == rewarded) LoadRewarded();
        else if (CanShowDefaultInterstitialByLevel()) LoadInterstitial();
    }

    async Routine Load(AdSlot slot)
    {
        if (slot.IsLoading) return;
        slot.NextTry = Clock.RealNow + pause;
        if (!CanUse(slot.Kind, slot.Usual)) return;
        slot.Loaded?.Destroy();
        (slot.Loaded, slot.IsLoading) = (null, true);
        var answer = await Service.Load(slot.Kind, settings!.UnitOf(slot.Kind));
        slot.IsLoading = false;
        if (answer is { Error: null, Ad: { } ad })
        {
            slot.Loaded = ad;
            Log($"{slot.Kind} loaded.");
            return;
        }
        slot.NextTry = Clock.RealNow + pause;
        Fail(slot.Usual, answer?.Error ?? $"{slot.Kind} load failed.");
    }

    bool IsReady(AdSlot slot) => step == Step.Runs && slot is { Showing: null, Loaded.CanShow: true } && GlobalSettings.Instance.adsEnabled;
    public bool IsInterstitialReady() => IsReady(interstitial) && CanShowDefaultInterstitialByLevel();
    public bool IsRewardedReady() => IsReady(rewarded);

    /// Until a reward can be earned again; nothing when one is at hand, or when nobody knows.
    public TimeSpan UntilRewarded => step == Step.Runs ? Service.UntilNext : default;

    // ---- Showing. False: nothing is shown, and the close was told already. True: it will be told, once. ----

    public bool ShowInterstitial(string? placement, Action? onClosed) => ShowInterstitialWithGate(placement, CanShowDefaultInterstitialByLevel, onClosed);
    public bool ShowJobCompleteInterstitial(Action? onClosed) => ShowInterstitialWithGate(JobCompleteInterstitialPlacement, CanShowJobCompleteInterstitialByLevel, onClosed);
    public bool ShowInGameInterstitial(string? placement, Action? onClosed) => ShowInterstitialWithGate(placement, CanShowInGameInterstitialByLevel, onClosed);

    bool ShowInterstitialWithGate(string? wish, Func<bool> gate, Action? onClosed)
    {
        var placement = interstitial.Named(wish);
        if (IsFullScreenAdShowing) Log($"{placement} blocked because another full-screen ad is already showing.");
        else if (!gate()) Log($"{placement} blocked by Remote Config unlock level.");
        else if (CanUse(AdKind.Interstitial, placement))
        {
            if (IsInterstitialReady()) return Show(interstitial, placement, null, onClosed);
            Fail(placement, "Interstitial not ready.");
            LoadInterstitial();
        }
        Tell(onClosed);
        return false;
    }

    /// The reward comes at most once.
    public bool ShowRewarded(string? wish, Action? onRewardEarned, Action? onClosed)
    {
        var placement = rewarded.Named(wish);
        if (CanUse(AdKind.Rewarded, placement))
        {
            if (IsRewardedReady() && !IsFullScreenAdShowing) return Show(rewarded, placement, onRewardEarned, onClosed);
            Fail(placement, "Rewarded ad not ready.");
            if (rewarded is { Loaded: null, Showing: null }) LoadRewarded();
        }
        Tell(onClosed);
        return false;
    }

    bool Show(AdSlot slot, string placement, Action? earned, Action? closed)
    {
        var ad = slot.Loaded!;
        slot.Loaded = null;
        slot.Showing = new(this, slot, ad, placement, earned, closed);
        if (slot == rewarded) OnRewardedShown.Send(placement);
        ad.Show(slot.Showing);
        return true;
    }

    protected override void OnDestroyed()
    {
        DestroyBanner();
        interstitial.Loaded?.Destroy();
        rewarded.Loaded?.Destroy();
    }
}
