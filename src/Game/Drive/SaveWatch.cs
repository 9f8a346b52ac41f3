using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Tells a driver that his drive isn't saved, each time that begins. The rest of the time a note says so.
public sealed class SaveWatch : Component
{
    public const string AlertKey = "NotSaved";
    public const float Stays = 8;

    bool hadFailed;

    protected override void OnUpdate()
    {
        if (SaveSystem.HasFailed == hadFailed) return;
        hadFailed = !hadFailed;
        if (!hadFailed) GameUiManager.Instance?.CloseAlert(AlertKey);
        else hadFailed = GameUiManager.Instance?.ShowAlert(AlertKey, Stays, priority: AlertPriority.High) == true; // or as soon as it can be heard
    }
}
