/*
 * Shows a weight message on the first entry of a collider with the player's tag and hides the
 * markers. OnEnter sets both flags, which make later entries return at once; nothing here resets
 * isDialogShown, so a second message needs a new component.
 */
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Scales: they tell once that the load's weight is in order.
public sealed class WeighStation : Component
{
    public const string WeightPopupKey = "CheckWeightPopup";
    const float reads = 4;

    public Thing? markers { get => field.IfAlive; init; }
    public string popupKey { get; init; } = WeightPopupKey;
    public bool isDialogShown { get; private set; }
    public bool isDialogOpened { get; private set; }

    protected override void OnEnter(Collider other)
    {
        // Only the Player tag counts, so a trailer's collider does nothing here.
        if (other.Tag != VehicleFactory.Player || isDialogOpened || isDialogShown) return;
        GameUiManager.Instance?.ShowSimpleDialogPopup("Cargo Weight Verified. Safe to Proceed", reads);
        isDialogShown = isDialogOpened = true;
        markers?.Active = false;
    }

    protected override void OnExit(Collider other)
    {
        if (other.Tag != VehicleFactory.Player || isDialogShown) return;
        GameUiManager.Instance?.ClosePopup(popupKey);
        markers?.Active = true;
        isDialogOpened = false;
    }
}
