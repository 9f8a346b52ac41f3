using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// The saver pack: two trucks and much money. Once shown, it says for a day how long it stays.
public static class SaverOffer
{
    public const string ProductId = "saver_pack", OfferId = "saver", DealEndKey = "offer_saver_deal_end_unix";
    public const int DealHours = 24;

    sealed class State { public bool IsUpsellPending; }

    public static OfferRecord Record { get; } = new("offer_saver_", static () => FireRemoteConfig.SAVER_OFFER_COOLDOWN_HOURS);
    public static StoreItem Pack => StoreItems.Get(ProductId)!;
    public static int SharePercent => (int)Math.Clamp(FireRemoteConfig.SAVER_OFFER_SHARE_PERCENT, 0, 100);

    /// It comes right after the starter pack was taken, whatever the player's level.
    public static bool UpsellPending { get => GameHost.State<State>().IsUpsellPending; set => GameHost.State<State>().IsUpsellPending = value; }

    public static bool OwnsBothTrucks => Pack.trucks.All(static id => TruckGarageManager.Instance?.IsOwned(id) == true);

    /// 0 when there is none. One that lies further ahead than a day was written by a wrong clock.
    public static long DealEndUnix => OfferRecord.Time(DealEndKey) is var end && end - GameHost.Current.Clock.Unix is > 0 and <= DealHours * 3600 ? end : 0;

    internal static long NewDealEnd => GameHost.Current.Clock.Unix + DealHours * 3600;

    public static long EnsureDealWindow()
    {
        if (DealEndUnix is > 0 and var running) return running;
        long end = NewDealEnd;
        OfferRecord.SaveTime(DealEndKey, end);
        SaveSystem.SaveToDisk();
        return end;
    }
}
