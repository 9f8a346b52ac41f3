namespace Roadmirth.Game.Monetization;

/// Advertising. There is none yet: whoever asks is told so at once, and goes on.
public sealed class AdMobManager : Component
{
    public static AdMobManager? Instance => GameHost.Single<AdMobManager>();
    public bool IsPrivacyOptionsRequired => false;
    public bool IsFullScreenAdShowing => false;

    public void RegisterMenuVisit(Component menu) { }
    public void ShowPrivacyOptions() => Game.Log.Info("Privacy Options are not required for this user.");

    /// False: nothing is shown. The answer comes once in any case.
    public bool ShowInGameInterstitial(string placement, Action? onClosed)
    {
        onClosed?.Invoke();
        return false;
    }
}

/// An advertisement between menu and drive. There are none yet: the drive begins at once.
public static class MenuPlayInterstitial
{
    public static bool Enabled => true;
    public static void Run(Component menu, Action startGame) => startGame();
}
