using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// The place before a location's notice board. Who halts here without a job may read it; who leaves, or is towed away, reads
/// no more.
public sealed class JobsTrigger : Component
{
    public const string popupKey = "JobsPopup";

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    public required string areaId { get; init; }
    /// Show that there is a board, as long as nobody stands here.
    public Thing? markers { get => field.IfAlive; init; }
    public bool isDialogOpened { get; private set; }

    protected override void OnEnter(Collider other) => visitors.CameFirst(other);
    protected override void OnExit(Collider other) { if (visitors.LeftLast(other)) Leave(); }
    protected override void OnDisabled() { visitors.Forget(); Leave(); }

    /// Also for whose job ends while he stands here. A question hides it.
    protected override void OnUpdate()
    {
        bool isOffered = visitors.IsAnyone && JobRuntimeHandler.Instance is { HasActiveJob: false } && GameUiManager.Instance is { IsAsking: false };
        if (isOffered != isDialogOpened) Offer(isOffered);
        markers?.Active = !isDialogOpened && GameUiManager.Instance is not { JobCompleteUI.IsShown: true }; // it would hang over the truck in the picture there
    }

    void Offer(bool opens)
    {
        isDialogOpened = opens;
        if (!opens) { GameUiManager.Instance?.ClosePopup(popupKey); return; }
        JobsManager.Instance?.SelectLocationAndOpenBoard(areaId);
        GameUiManager.Instance?.ShowPopup(popupKey);
    }

    /// By who comes to the board on foot, also while he has a job.
    internal void Read()
    {
        if (GameUiManager.Instance is not { IsAsking: false } ui) return;
        JobsManager.Instance?.SelectLocationAndOpenBoard(areaId);
        ui.OpenJobPanelUI();
    }

    void Leave()
    {
        if (isDialogOpened) Offer(false);
        if (JobsManager.Instance?.currentLocationID == areaId) GameUiManager.Instance?.JobPanelUI?.Close();
    }
}
