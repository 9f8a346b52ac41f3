namespace Roadmirth.Game.Monetization;

public enum AdKind { Banner, Interstitial, Rewarded }

/// Whoever has adverts to show, and asks whether he may. Each answer comes once; it may come late, or never. A word in an
/// answer is what went wrong.
public interface IAds
{
    // ---- Consent ----

    Answer<string?> UpdateConsent();
    /// Only where one is required.
    Answer<string?> ShowConsentForm();
    Answer<string?> ShowPrivacyOptions();
    bool CanRequestAds { get; }
    bool IsPrivacyOptionsRequired { get; }

    // ---- Adverts ----

    Answer<string?> Start();
    /// For interstitials and rewarded ones.
    Answer<LoadedAd> Load(AdKind kind, string unit);
    /// Hidden at first.
    Answer<string?> LoadBanner(string unit, AdMobBannerPosition position);
    void ShowBanner(bool isShown);
    void DestroyBanner();
    /// Until the next rewarded one can be shown. Nothing when one is at hand, or when nobody knows.
    TimeSpan UntilNext { get; }
}

/// Either of the two.
public sealed record LoadedAd(IFullScreenAd? Ad, string? Error);

/// One advert, for one show.
public interface IFullScreenAd
{
    bool CanShow { get; }
    /// How long it is.
    float Seconds { get; }
    void Show(IAdReports reports);
    /// Takes it off the screen, too.
    void Destroy();
}

/// What an advert that was asked to show may tell, in any order and as often as it likes.
public interface IAdReports
{
    /// What he watches it for.
    string Placement { get; }
    void Opened();
    void Earned();
    void Closed();
    void FailedToOpen(string? error);
}
