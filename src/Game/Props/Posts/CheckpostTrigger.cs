using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Props;

/// The last metres before a bar: who comes here is asked for his papers, once. Who still turns into the lane has his hands full: he is
/// asked when he is in it, or stands. Who was checked a short while ago is waved through.
public sealed class CheckpostTrigger : DialogOpener
{
    public const string Papers = "VerifyDocumentsPopup";

    public required CheckpostSystem checkpointSystem { get => field.IfAlive!; init; }

    public CheckpostTrigger() => popupKey = Papers;

    protected override void OnEnter(Collider other) { if (HasHandsFree(other)) base.OnEnter(other); }
    protected override void OnStay(Collider other) { if (!isDialogOpened && HasHandsFree(other)) base.OnEnter(other); }

    bool HasHandsFree(Collider other)
    {
        const float stands = 1, straight = .975f; // m/s; cosine
        if (CheckpostSystem.IsFound) return false; // his bar may know him
        if (other.Body is not { } truck) return true;
        float looks = Vector3.Dot(truck.Thing.Forward, Thing.Forward); // who slipped through in the middle has that bar behind him
        return looks > straight || looks > 0 && truck.Velocity.Length() < stands;
    }

    public override void ShowPopup()
    {
        if (checkpointSystem is { LetsRigPass: true }) return;
        if (CheckpostController.Instance is { IsKnown: true })
        {
            const float reads = 3; // seconds
            checkpointSystem?.OnVerificationSuccess(notify: false);
            GameUiManager.Instance?.ShowSimpleDialogPopup(P.Known, reads, playAudio: false); // else the bar would seem to open for anybody
            return;
        }
        if (checkpointSystem is { } system) CheckpostController.Instance?.RegisterCheckpoint(system);
        base.ShowPopup();
    }
}
