/*
 * Sends onExit at once when the cart holds less than the limit, and otherwise only after the
 * player confirms in the prompt.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Who leaves the shop with something in his cart is asked first.
public sealed class CustomizationExitConfirm
{
    public required CartManager cart { get; init; }
    public required PopupBase prompt { get; init; }
    public int minCartItems { get; init; } = 1;
    public Signal onExit { get; } = new();
    public bool PromptOpen { get; private set; }

    public void RequestExit()
    {
        // The limit is at least 1, so an empty cart leaves without a question even with
        // minCartItems at 0.
        if (cart.GetItems().Count < Math.Max(1, minCartItems)) { onExit.Send(); return; }
        PromptOpen = true;
        prompt.Says(C.LeaveYes, C.LeaveNo).ShowDialogPopup(C.Leave, C.ExitMessage, Confirm, Hide);
    }

    public void Confirm()
    {
        PromptOpen = false;
        onExit.Send();
    }

    public void Hide() => PromptOpen = false;
}
