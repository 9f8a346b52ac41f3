using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Opens a popup for as long as the truck is here.
public class DialogOpener : Component
{
    public string popupKey { get; init; } = "";
    /// Shows where to stop, as long as nobody does.
    public Thing? markers { get => field.IfAlive; init; }
    public bool isDialogOpened { get; private set; }

    /// Lanes beside each other ask the same: whoever leaves one for the other is still asked.
    sealed class Asking : HashSet<DialogOpener>;
    Asking asking => Game.Of<Asking>();

    protected override void OnEnter(Collider other) { if (other.Tag == VehicleFactory.Player && !isDialogOpened) ShowPopup(); }
    protected override void OnExit(Collider other) { if (other.Tag == VehicleFactory.Player) HidePopup(); }
    /// Its region goes while somebody stands here.
    protected override void OnDisabled() { if (isDialogOpened) HidePopup(); }

    public virtual void ShowPopup()
    {
        GameUiManager.Instance?.ShowPopup(popupKey);
        markers?.Active = false;
        isDialogOpened = true;
        asking.Add(this);
    }

    public void HidePopup()
    {
        asking.Remove(this);
        if (!asking.Any(other => other.popupKey == popupKey)) GameUiManager.Instance?.ClosePopup(popupKey);
        markers?.Active = true;
        isDialogOpened = false;
    }
}
