/*
 * Opens the offers on a tester's demand, from console commands and buttons of the debug panel.
 * Each one closes the console first and then calls the pop-up directly, past the choice that
 * GarageOffers makes. Only the starter pack keeps something between presses: the variant that
 * comes next, held in the state of the running game.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Tools;

namespace Roadmirth.Game.Monetization;

/// Shows testers each offer, whatever its rules say. None of it counts as shown.
public static class OfferDebugButtons
{
    sealed class State { public string Variant = ""; }

    static string NextVariant
    {
        // Until a variant has been set here, the saved one decides, and anything other than B
        // counts as A.
        get => GameHost.State<State>().Variant is { Length: > 0 } next ? next : StarterOffer.SavedVariant == StarterOffer.VariantB ? StarterOffer.VariantB : StarterOffer.VariantA;
        set => GameHost.State<State>().Variant = value;
    }

    static bool IsInGarage => GarageUIHandler.Instance != null;
    static string NextTruck => TruckCatalogue.Get(StarterOffer.TruckIdFor(NextVariant))!.ShownName;

    /// The two trucks take turns.
    [Command("offers.starter", "Shows the starter pack"), OnPanel("Offers", "Starter pack", Says = nameof(NextTruck), When = nameof(IsInGarage))]
    public static void ShowStarter()
    {
        MakeWay();
        // The turn passes on only when the pop-up really opened. If B is saved, the presses show
        // B, A, B.
        if (StarterOfferPanel.ForceShow(NextVariant)) NextVariant = NextVariant == StarterOffer.VariantA ? StarterOffer.VariantB : StarterOffer.VariantA;
    }

    [Command("offers.saver", "Shows the saver pack"), OnPanel("Offers", "Saver pack", When = nameof(IsInGarage))]
    public static void ShowSaver() => Show(static () => SaverOfferPanel.Show(OfferTrigger.Console));

    [Command("offers.pets", "Shows the pets pack"), OnPanel("Offers", "Pets pack", When = nameof(IsInGarage))]
    public static void ShowPets() => Show(static () => PetsOfferPanel.Show(OfferTrigger.Console));

    [Command("offers.sibling", "Shows the card of the other game"), OnPanel("Offers", "Cross promo", When = nameof(IsInGarage))]
    public static void ShowSibling() => Show(static () => CrossPromoPanel.Show(isForced: true));

    [Command("offers.why", "Says why nothing offers itself")]
    public static string Why() => GarageOffers.Reasons;

    [Command("sales.begin", "Begins a sale", Example = "Saver pack")]
    public static string BeginSale(string name)
    {
        // A missing manager and an unknown name get the same answer.
        if (SaleManager.Instance is not { } sales || Content.Only<SaleDatabase>().Get(name) is not { } sale) return $"no sale '{name}'";
        sales.ActivateSale(sale, "console");
        return "begun";
    }

    /// <summary>
    /// The console goes before the pop-up comes, or it would cover it.
    /// </summary>
    static void Show(Action show)
    {
        MakeWay();
        show();
    }

    /// What opens is seen whole.
    static void MakeWay() => DebugConsole.Instance?.ToggleConsole(false);
}
