namespace Roadmirth.Game.Monetization;

/// One truck and some money, for who is saving for a better one.
public sealed class StarterOfferPanel : OfferPanel
{
    StarterOfferPanel(OfferTrigger trigger) : base(StarterOffer.Pack, StarterOffer.OfferId, trigger, O.StarterWhy, O.EndsIn, new PackPicture().Showing(StarterOffer.Pack),
        OfferRow.Worth(StarterOffer.Pack), OfferRow.Truck(StarterOffer.Pack.Given[0]), OfferRow.Cash(StarterOffer.Pack.rewardAmount)) { }

    protected override string Variant => StarterOffer.SavedVariant;
    protected override int ShowCount => StarterOffer.Record.ShowCount;

    public static bool Show(OfferTrigger trigger)
    {
        StarterOffer.ResolveVariantForShow();
        GarageOffers.Note(StarterOffer.Record, trigger);
        return Open(new StarterOfferPanel(trigger));
    }

    /// With the truck that a tester wishes to see.
    public static bool ForceShow(string variant)
    {
        StarterOffer.SaveVariant(variant);
        return Open(new StarterOfferPanel(OfferTrigger.Console));
    }
}
