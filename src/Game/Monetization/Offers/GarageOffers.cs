using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// What may be offered to the player on this visit to the garage without his asking: one thing at most, chosen when he has
/// come. `GarageOpenings` decides when he sees it.
[Single(Second.Replaces)]
public sealed class GarageOffers : Component
{
    sealed class State { public bool HasShownPack; }

    /// Seconds. Who had something else to do when he came isn't disturbed afterwards.
    const float patience = 30;

    bool isChosen;
    double came;
    Action? choice;

    protected override void OnStart()
    {
        came = Clock.RealNow;
        if (Game.Stage.Shaders != null) LoadingManager.Later(Game, ShopManager.Rehearse);
        if (GarageOpenings.Instance is not { } openings) return;
        openings.Add(this, Opening.Offer, () => Clock.RealNow - came < patience && !HasSeenAd && Choice != null, () => Choice!());
        openings.Add(this, Opening.News, static () => SaverOffer.UpsellPending && !SaverOffer.Pack.IsTaken && !SaverOffer.OwnsBothTrucks, static () => SaverOfferPanel.Show(OfferTrigger.AfterStarter));
    }

    /// On this visit: that is enough.
    bool HasSeenAd => AdMobManager.Instance is { } ads && ads.LastInterstitialShownRealtime >= came;

    Action? Choice
    {
        get
        {
            if (!isChosen) (isChosen, choice) = (true, Choose());
            return choice;
        }
    }

    Action? Choose()
    {
        var (starter, saver) = (StarterObstacle, SaverObstacle);
        Game.Log.Info($"[GarageOffers] {Reasons}");
        if (starter == null) return saver == null && Game.Random.Index(100) < SaverOffer.SharePercent ? static () => SaverOfferPanel.Show(OfferTrigger.Auto) : static () => StarterOfferPanel.Show(OfferTrigger.Auto);
        if (CrossPromo.Obstacle == null) return static () => CrossPromoPanel.Show(isForced: false);
        return Social.Obstacle == null ? RatePopup.Show : null;
    }

    /// For testers.
    public static string Reasons => $"starter: {StarterObstacle ?? "yes"}, saver: {SaverObstacle ?? "yes"}, sibling game: {CrossPromo.Obstacle ?? "yes"}, rating: {Social.Obstacle ?? "yes"}";

    // ---- Why a pack stays away; nothing when it may come ----

    public static string? StarterObstacle => Obstacle(StarterOffer.Pack, FireRemoteConfig.STARTER_OFFER_ENABLED, FireRemoteConfig.STARTER_OFFER_MIN_LEVEL);
    public static string? SaverObstacle => SaverOffer.OwnsBothTrucks ? "owns both trucks" : Obstacle(SaverOffer.Pack, FireRemoteConfig.SAVER_OFFER_ENABLED, FireRemoteConfig.SAVER_OFFER_MIN_LEVEL);

    /// After one of the two, both rest.
    static string? Obstacle(StoreItem pack, bool isOn, long minLevel) =>
        !isOn ? "off in Remote Config" : !OnboardingManager.IsMenuPartOver ? "onboarding not done" : PlayerDataManager.Level < minLevel ? "player level too low"
        : pack.IsTaken ? "taken" : GameHost.State<State>().HasShownPack ? "shown in this run" : StarterOffer.Record.IsCooldownOver() && SaverOffer.Record.IsCooldownOver() ? null : "cooldown";

    /// A pack is shown now. One that he asked for doesn't begin its rest, but keeps others away in this run.
    public static void Note(OfferRecord record, OfferTrigger trigger)
    {
        if (trigger == OfferTrigger.Console) return;
        GameHost.State<State>().HasShownPack = true;
        if (trigger <= OfferTrigger.AfterStarter) record.MarkShown();
    }
}
