namespace Roadmirth.Game.Monetization;

/// Two trucks and much money.
public sealed class SaverOfferPanel : OfferPanel
{
    SaverOfferPanel(OfferTrigger trigger) : base(SaverOffer.Pack, SaverOffer.OfferId, trigger, O.SaverWhy, O.EndsIn, new PackPicture().Showing(SaverOffer.Pack),
        OfferRow.Worth(SaverOffer.Pack), [.. SaverOffer.Pack.Given.Select(OfferRow.Truck), OfferRow.Cash(SaverOffer.Pack.rewardAmount)]) { }

    /// Without a sale it has a day of its own.
    protected override long SecondsLeft => Sale?.SecondsLeft ?? Math.Max(0, SaverOffer.DealEndUnix - GameHost.Current.Clock.Unix);
    protected override int ShowCount => SaverOffer.Record.ShowCount;

    public static bool Show(OfferTrigger trigger)
    {
        SaverOffer.UpsellPending = false;
        GarageOffers.Note(SaverOffer.Record, trigger);
        if (trigger != OfferTrigger.Console) SaverOffer.EnsureDealWindow();
        return Open(new SaverOfferPanel(trigger));
    }
}
