namespace Roadmirth.Game.Props;

/// The last metres before a bar: who comes here is asked for his papers.
public sealed class CheckpostTrigger : DialogOpener
{
    public const string Papers = "VerifyDocumentsPopup";

    public required CheckpostSystem checkpointSystem { get => field.IfAlive!; init; }

    public CheckpostTrigger() => popupKey = Papers;

    public override void ShowPopup()
    {
        if (checkpointSystem is { } system) CheckpostController.Instance?.RegisterCheckpoint(system);
        base.ShowPopup();
    }
}
