namespace Roadmirth.Game.Monetization;

/// Advertising. There is none yet: whoever asks is told so at once, and goes on.
public sealed class AdMobManager : Component
{
    public static AdMobManager? Instance => GameHost.Single<AdMobManager>();

    /// False: nothing is shown. The answer comes once in any case.
    public bool ShowInGameInterstitial(string placement, Action? onClosed)
    {
        onClosed?.Invoke();
        return false;
    }
}
