/*
 * Plays the game's own films through IAds, with faults to switch on for testing. Load answers with
 * a Film, whose Show starts Play; that routine opens a FilmScreen on the advert canvas, moves it
 * and the reel on frame by frame, and tells the caller's IAdReports what happened. RewardedFilms
 * keeps count of rewarded films, and through UntilNext decides whether another can be shown. Fault
 * is read at several points on the way, so switching it during a film can still change how that
 * one ends.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// What may go wrong with adverts.
public enum AdFault { None, NoFilm, Slow, FailsToOpen, ClosesEarly, RewardAfterClose, NeverCloses, ConsentRefused }

/// Adverts without a network: short films about the game's own world. Nothing leaves the machine, so nobody is asked for
/// consent. Testers can have everything go wrong that goes wrong with others.
[Single(Second.RemovesItself)]
public sealed class LocalAds : Component, IAds
{
    /// <summary>
    /// In real seconds: slow holds back the loading, late the reward after the film has closed.
    /// </summary>
    const float rewardedSeconds = 15, otherSeconds = 6, slow = 20, late = 2;

    readonly CanvasView view = new() { Order = Order.Advert };
    readonly FilmReel reel = new();
    AdBanner? banner;
    bool isAway;

    public static LocalAds? Instance => GameHost.Single<LocalAds>();

    [Setting] public AdFault Fault { get; set; }
    /// Films for rewards are always at hand.
    [Setting] public bool IsWithoutLimit { get; set; }

    /// For pictures of who offers a film: as if one were loaded.
    internal bool IsPosing { get; set; }

    public Canvas Canvas => view.Canvas;

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(reel);
        Game.Minimised.Listen(this, away => isAway = away);
    }

    [Command("ads.fault", "Lets adverts go wrong in one way, or none")]
    public void SetFault(AdFault fault) => Fault = fault;

    /// <summary>
    /// The command asks for the limit, the property for its absence, hence the turned value.
    /// </summary>
    [Command("ads.limit", "Whether films for rewards run out: two, and each comes back after 20 minutes")]
    public void SetLimit(bool isOn) => IsWithoutLimit = !isOn;

    // ---- Consent ----

    static Answer<T> Now<T>(T value)
    {
        var answer = new Answer<T>();
        answer.Give(value);
        return answer;
    }

    public Answer<string?> UpdateConsent() => Now<string?>(null);
    public Answer<string?> ShowConsentForm() => Now<string?>(null);
    public Answer<string?> ShowPrivacyOptions() => Now<string?>(null);
    public bool CanRequestAds => Fault != AdFault.ConsentRefused;
    public bool IsPrivacyOptionsRequired => false;
    public Answer<string?> Start() => Now<string?>(null);

    // ---- Films ----

    public TimeSpan UntilNext => IsWithoutLimit ? default : RewardedFilms.UntilNext;

    public Answer<LoadedAd> Load(AdKind kind, string unit)
    {
        if (Fault == AdFault.NoFilm) return Now<LoadedAd>(new(null, "There is no film."));
        var answer = new Answer<LoadedAd>();
        Bring(answer, kind);
        return answer;
    }

    async Routine Bring(Answer<LoadedAd> answer, AdKind kind)
    {
        if (Fault == AdFault.Slow) await RealSeconds(slow);
        answer.Give(new(new Film(this, kind), null));
    }

    /// <summary>
    /// Inside LocalAds this name hides the record Film, which is what reel.Begin returns.
    /// </summary>
    sealed class Film(LocalAds ads, AdKind kind) : IFullScreenAd
    {
        Routine show;
        /// <summary>
        /// IsPosing stands in for a ready reel only: refused consent, or a rewarded film still
        /// resting, says no even then.
        /// </summary>
        public bool CanShow => ads.CanRequestAds && (ads.IsPosing || ads.reel.IsReady) && (kind != AdKind.Rewarded || ads.UntilNext == default);
        public float Seconds => kind == AdKind.Rewarded ? rewardedSeconds : otherSeconds;
        public void Show(IAdReports reports) => show = ads.Play(this, kind == AdKind.Rewarded, reports);
        public void Destroy() => show.Stop();
    }

    async Routine Play(Film film, bool isRewarded, IAdReports reports)
    {
        const string reason = "Advert";
        await NextFrame; // who asked has his answer first
        if (Fault == AdFault.FailsToOpen) { reports.FailedToOpen("The film can't be opened."); return; }
        var (name, says) = reel.Begin().Tells();
        var screen = new FilmScreen(film.Seconds, isRewarded ? AdPlacements.RewardOf(reports.Placement) : default(Words?), name, says) { StaysOpen = Fault == AdFault.NeverCloses };
        // Noted before the film starts, so that afterwards only music brought by the film is
        // stopped here.
        bool comesLate = false, bringsMusic = BackgroundMusicManager.Instance is { IsSilent: true, paused: false };
        GameplayModalPauseManager.Instance.PushPause(reason);
        try
        {
            view.Canvas.Open(screen);
            if (bringsMusic) BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Menu, restartIfSame: true); // there is little on the road
            reports.Opened();
            // ClosesEarly ends a rewarded film at 7.5 of its 15 seconds. Passed then falls short
            // of film.Seconds, so no reward follows.
            float end = Fault == AdFault.ClosesEarly ? film.Seconds / 2 : film.Seconds;
            while (screen.IsOpen && screen.Passed < end)
            {
                await NextFrame;
                Roll(screen);
            }
            comesLate = isRewarded && Fault == AdFault.RewardAfterClose;
            // Only a film seen to its end pays. Passed is capped at the film's length, so it comes
            // to exactly 15 and the test holds; who closes the screen sooner gets nothing.
            if (isRewarded && screen.IsOpen && screen.Passed >= film.Seconds && !comesLate) Reward(reports);
            // With NeverCloses a reward has been given by now. The routine waits here until the
            // screen is closed from outside, since its own way out does nothing.
            while (screen is { IsOpen: true, StaysOpen: true })
            {
                await NextFrame;
                Roll(screen);
            }
        }
        finally
        {
            // Runs after an exception too: the pause has to be popped under the reason it was
            // pushed with, or it would outlast the film.
            screen.Close();
            reel.End();
            if (bringsMusic) BackgroundMusicManager.Instance?.Stop(-1);
            GameplayModalPauseManager.Instance.PopPause(reason);
        }
        // Not awaited: Closed is reported first, Earned about two seconds later.
        if (comesLate && screen.Passed >= film.Seconds) RewardLater(reports);
        reports.Closed();
    }

    /// Nothing runs on while the window is away.
    void Roll(FilmScreen screen)
    {
        if (isAway) return;
        screen.Advance(Clock.RealDelta);
        reel.Advance(Clock.RealDelta);
    }

    /// The film is used up with what it brings.
    void Reward(IAdReports reports)
    {
        using var together = SaveSystem.Batch();
        if (!IsWithoutLimit) RewardedFilms.Take();
        reports.Earned();
        SaveSystem.SaveToDisk();
    }

    async Routine RewardLater(IAdReports reports)
    {
        await RealSeconds(late);
        Reward(reports);
    }

    // ---- The banner ----

    public Answer<string?> LoadBanner(string unit, AdMobBannerPosition position)
    {
        banner = new(position);
        return Now<string?>(null);
    }

    public void ShowBanner(bool isShown)
    {
        // Before LoadBanner and after DestroyBanner there is nothing to show or hide.
        if (banner == null) return;
        if (isShown) view.Canvas.Open(banner);
        else banner.Close();
    }

    public void DestroyBanner()
    {
        banner?.Close();
        banner = null;
    }
}
