namespace Roadmirth.Game.Monetization;

/// From a banner to the pop-up of the pack that it speaks of.
public static class OfferBanner
{
    /// False for what has none: then open the store.
    public static bool TryOpen(string productId) => productId switch
    {
        StarterOffer.ProductId => StarterOfferPanel.Show(OfferTrigger.MenuBanner),
        SaverOffer.ProductId => SaverOfferPanel.Show(OfferTrigger.MenuBanner),
        PetsOffer.ProductId => PetsOfferPanel.Show(OfferTrigger.MenuBanner),
        _ => false,
    };
}
