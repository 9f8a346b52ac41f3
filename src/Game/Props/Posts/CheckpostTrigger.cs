using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Props;

/// The last metres before a bar: who comes here is asked for his papers. On his first load, when he still learns to steer, he is
/// waved through, and nobody is asked twice.
public sealed class CheckpostTrigger : DialogOpener
{
    public const string Papers = "VerifyDocumentsPopup";

    public required CheckpostSystem checkpointSystem { get => field.IfAlive!; init; }

    public CheckpostTrigger() => popupKey = Papers;

    public override void ShowPopup()
    {
        if (checkpointSystem is { LetsRigPass: false } system)
        {
            if (IsFirstLoad) system.OnVerificationSuccess(notify: false);
            else CheckpostController.Instance?.RegisterCheckpoint(system);
        }
        if (checkpointSystem is not { LetsRigPass: true }) base.ShowPopup();
    }

    static bool IsFirstLoad => PlayerDataManager.Instance is { PlayerData.missionsCompleted: 0 };
}
