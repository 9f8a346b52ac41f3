/*
 * Sets up the two purchase panels and registers the popups and property panels under the keys by
 * which they are opened.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What a driver can buy on the road, on his screen.
static class PossessionObjects
{
    public static void AddTo(DriveParts parts)
    {
        var ui = parts.Ui;
        (ui.GaragePurchasePanel, ui.PropertyPurchasePanel) = (new(), new());
        ui.Popups.Add(new(GaragePurchaseTrigger.garageBuyPopupKey, new Offer("garage", "-", "-", new Button(G.Buy, ui.OpenGarageBuyPanel)) { NamesPrice = true }));
        // PropertyHere is read at the press, not now, so one button serves whichever property he
        // stands at then.
        ui.Popups.Add(new(PropertyInteractable.popupKey, new Offer("property", "-", "-", new Button(P.See, () => ui.PropertyHere?.OnInteract())) { NamesPrice = true }));
        ui.Panels.Add(new(OwnedPropertyPanel.Key, new OwnedPropertyPanel()));
        ui.Panels.Add(new("PropertyDiscoverPanel", new PropertyGreeting()));
    }
}
