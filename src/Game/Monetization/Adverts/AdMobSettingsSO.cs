namespace Roadmirth.Game.Monetization;

public enum AdMobBannerPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center }

/// Which kinds of adverts there are, and under which names a network knows them.
[Content("AdMobSettings.json", IsOne = true)]
public sealed record AdMobSettingsSO
{
    /// Asks for a network's test adverts, whatever names are filled in.
    public bool useTestAds { get; init; } = true;
    public bool enableDebugLogs { get; init; }
    public bool autoLoadOnStart { get; init; } = true;
    public bool bannerEnabled { get; init; } = true;
    public bool interstitialEnabled { get; init; } = true;
    public bool rewardedEnabled { get; init; } = true;
    public string androidBannerId { get; init; } = "";
    public string androidInterstitialId { get; init; } = "";
    public string androidRewardedId { get; init; } = "";
    public string iosBannerId { get; init; } = "";
    public string iosInterstitialId { get; init; } = "";
    public string iosRewardedId { get; init; } = "";
    public AdMobBannerPosition bannerPosition { get; init; } = AdMobBannerPosition.Bottom;

    public bool Has(AdKind kind) => kind switch { AdKind.Banner => bannerEnabled, AdKind.Interstitial => interstitialEnabled, _ => rewardedEnabled };

    /// This isn't a phone of the other family: its names are never asked for.
    public string UnitOf(AdKind kind) => useTestAds ? $"test-{kind}" : kind switch { AdKind.Banner => androidBannerId, AdKind.Interstitial => androidInterstitialId, _ => androidRewardedId };

    /// Without a file, for this run only.
    public static AdMobSettingsSO CreateDefaultTestSettings() => new() { enableDebugLogs = GlobalSettings.Instance.debugMode };
}
