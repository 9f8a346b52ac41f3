namespace Roadmirth.Game.Monetization;

/// Shows advertisements. There are none yet.
public sealed class AdMobManager : Component
{
    public static AdMobManager? Instance => null;
    public bool IsPrivacyOptionsRequired => false;
    public void RegisterMenuVisit(Component menu) { }
    public void ShowPrivacyOptions() => Game.Log.Info("Privacy Options are not required for this user.");
}

/// An advertisement between menu and drive. There are none yet: the drive begins at once.
public static class MenuPlayInterstitial
{
    public static bool Enabled => true;
    public static void Run(Component menu, Action startGame) => startGame();
}
