/*
 * Holds the texts of the customization shop, made once as static fields when the class is first
 * used. Some are looked up under the prefix "custom.", some under keys given in full, and the
 * Fixed ones carry their English text here. Those with {0}, {1} or {2} are patterns that callers
 * fill through With, so the order of arguments there has to match the numbers here.
 */
namespace Roadmirth.Game.Garage;

/// The words of the customization shop.
static class C
{
    /// <summary>
    /// Of("title") asks for the key "custom.title"; a key without that prefix has to go to Words.Of
    /// directly.
    /// </summary>
    static Words Of(string name) => Words.Of("custom." + name);

    /// <summary>
    /// WatchAds takes the percentage for one ad, the limit of ads and their product: 10, 3 and 30
    /// read "Watch an ad to get 10% off. Up to 3 ads = 30% off."
    /// </summary>
    public static readonly Words
        Title = Of("title"), Exterior = Of("exterior"), Interior = Of("interior"), Engine = Words.Of("fit.category.Engine"), Paint = Words.Of("fit.category.Paint"),
        Cart = Of("cart"), Empty = Of("empty"), Total = Of("total"), Checkout = Of("checkout"), CustomColour = Words.Of("fit.custom"), ApplyColour = Of("apply"),
        Done = Of("done"), Lights = Of("lights"), MarkerColour = Of("marker"),
        KeyTry = Of("keys.try"), KeyTabs = Of("keys.tabs"), KeyPay = Of("keys.pay"),
        ReplaceColour = Of("replace"), ReplaceWhy = Of("replace.why"), Replace = Of("replace.yes"), KeepColour = Of("replace.no"),
        Leave = Of("leave"), LeaveYes = Of("leave.yes"), LeaveNo = Of("leave.no"), ExitMessage = Words.Of("ID_CUSTOMIZATION_EXIT_MSG"),
        Owned = Words.Fixed("Owned"), Power = Words.Fixed("{0} hp ({1}kW)"), Torque = Words.Of("garage.torque"), PowerIs = Words.Of("garage.stat.power"), TorqueIs = Words.Of("garage.stat.torque"), SpeedIs = Words.Of("garage.stat.speed"), UphillIs = Words.Of("garage.stat.uphill"), FuelIs = Words.Of("garage.stat.fuel"), More = Words.Fixed("+{0}%"),
        PayToApply = Words.Fixed("Pay to apply your new parts."), WatchAds = Words.Fixed("Watch an ad to get {0}% off. Up to {1} ads = {2}% off."),
        WatchMore = Words.Fixed("{0}% off! Watch {1} more ads for another {2}% off."), WatchOne = Words.Fixed("{0}% off! Watch {1} more ad for another {2}% off."), AllWatched = Words.Fixed("{0}% off applied. Pay to finish."),
        NotReady = Words.Fixed("Video not ready. Try again in a moment."), NoMoney = Words.Fixed("Not enough money"), Pay = Words.Fixed("PAY {0}"), Off = Words.Fixed("-{0}%"), OffDone = Words.Fixed("-{0}% DONE"), Loading = Words.Fixed("LOADING...");
}
