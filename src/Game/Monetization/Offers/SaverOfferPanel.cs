/*
 * Offers two trucks and cash against a countdown, taken from a sale when there is one and
 * otherwise from the deal window that SaverOffer keeps.
 */
namespace Roadmirth.Game.Monetization;

/// Two trucks and much money.
public sealed class SaverOfferPanel : OfferPanel
{
    /// Without a sale it has a day of its own. Testers see one, too, but don't begin it.
    readonly long dealEnd;

    SaverOfferPanel(OfferTrigger trigger) : base(SaverOffer.Pack, SaverOffer.OfferId, trigger, O.SaverWhy, O.EndsIn, new PackPicture().Showing(SaverOffer.Pack),
        OfferRow.Worth(SaverOffer.Pack), [.. SaverOffer.Pack.Given.Select(OfferRow.Truck), OfferRow.Cash(SaverOffer.Pack.rewardAmount)]) =>
        dealEnd = trigger != OfferTrigger.Console ? SaverOffer.EnsureDealWindow() : SaverOffer.DealEndUnix is > 0 and var running ? running : SaverOffer.NewDealEnd;

    /// <summary>
    /// Without a sale it stops at 0: ten seconds after the end it gives 0, not -10, and HasOwnTime
    /// turns false.
    /// </summary>
    protected override long SecondsLeft => Sale?.SecondsLeft ?? Math.Max(0, dealEnd - GameHost.Current.Clock.Unix);
    protected override bool? HasOwnTime => Sale == null && SecondsLeft > 0;
    protected override bool? HasStarter => StarterOffer.Pack.IsTaken;
    protected override int ShowCount => SaverOffer.Record.ShowCount;

    public static bool Show(OfferTrigger trigger)
    {
        // A console show leaves the upsell pending, so a tester's look doesn't use it up.
        if (trigger != OfferTrigger.Console) SaverOffer.UpsellPending = false;
        GarageOffers.Note(SaverOffer.Record, trigger);
        return Open(new SaverOfferPanel(trigger));
    }
}
