/*
 * Lays out the pop-up of a pack and leads the player from its opening to his answer. A derived
 * panel hands its picture and contents to the constructor, overrides what differs, and is shown
 * through Open. A press on the claim button takes the pack, shows the thanks for a moment and
 * closes; AfterTaken runs once the panel is gone. Each step is reported to analytics, except when
 * the trigger is Console.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Why a pack's pop-up opened.
public enum OfferTrigger { Auto, AfterStarter, MenuBanner, PetsScreen, Console }

/// The pop-up of a pack: what is in it, how long it stays, and the one button that hands it all over.
public abstract class OfferPanel : Screen
{
    static readonly Font title = new(34, 40, 800, -.02f);
    /// <summary>
    /// Indexed by the number of the trigger, so both lists keep the same order: PetsScreen is 3 and
    /// gives "pets_screen". GarageOffers.Note compares triggers by that order too.
    /// </summary>
    static readonly string[] triggers = ["auto", "after_starter", "menu_banner", "pets_screen", "console"];

    readonly string offerId;
    readonly Button closeButton;
    readonly bool isSold;
    readonly Text finePrint;
    readonly double openedAt = GameHost.Current.Clock.RealNow;

    protected OfferPanel(StoreItem pack, string offerId, OfferTrigger trigger, Words why, Words endsIn, Node picture, Text worth, params ReadOnlySpan<Node?> contents)
    {
        (Pack, this.offerId, Trigger, isSold) = (pack, offerId, trigger, pack.Price > 0);
        finePrint = new Text(isSold ? O.OneTime : "").Dim().Fits();
        // Whether this button is enabled also tells OnClosePressed if the offer is still open, so
        // a pack that is already his starts with a disabled one.
        claimButton = pack.IsTaken ? new Button(O.Owned, OnClaimPressed) { Enabled = false }.Big() : new Button(pack.Offers, OnClaimPressed).Big().Go().Shines();
        closeButton = new Button(OnClosePressed, "close").Ghost();
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .62f));
        Content = new Layer(new Row(
            new Layer(picture.Pin(start: 12, top: 40, end: 12, bottom: 40)).Width(430).Looks(PackPicture.Hall.Round(0)),
            new Column(16,
                new Row(12, new Column(2, new Text(pack.ShownName, title).Fits(), new Text(why).Dim().Lines(2)).Grow(), closeButton).Aligned(Align.Start),
                new Column(8, contents),
                new Layer().Grow(),
                new Row(12, worth, new Spacer(), new Text(endsIn, Font.Label).Dim().Fits().Poll(() => SecondsLeft > 0, static (text, runs) => text.Visible = runs), ShopManager.TimeLeft(() => SecondsLeft)),
                claimButton,
                new Row(16, finePrint, new Text(O.Free).Dim().Fits())).Pad(28, 28, 28, 22).Grow()).Aligned(Align.Stretch).Size(940, 552).Looks(Look.Panel).Clip().Pin());
    }

    public StoreItem Pack { get; }
    public OfferTrigger Trigger { get; }
    public Button claimButton { get; }
    /// One press too many spends none of his money.
    public override Node First => claimButton.Enabled && !isSold ? claimButton : closeButton;

    protected DailySaleInfo? Sale => SaleManager.Instance?.GetActiveSpecialItemSale(Pack.productId);
    /// <summary>
    /// 0 hides the timer's label. A pack with a time of its own overrides this.
    /// </summary>
    protected virtual long SecondsLeft => Sale?.SecondsLeft ?? 0;
    protected virtual string Variant => "none";
    protected virtual int ShowCount => 0;
    /// A pack that says how long it stays, without a sale.
    protected virtual bool? HasOwnTime => null;
    /// He took the starter pack, which this one follows.
    protected virtual bool? HasStarter => null;

    /// False when there is no garage to open it in.
    protected static bool Open(OfferPanel panel)
    {
        if (GarageUIHandler.Instance is not { } garage) return false;
        garage.Show(panel);
        // Asked of the panel after Show, so the caller learns whether it really opened.
        return panel.IsOpen;
    }

    public override void Arrive()
    {
        base.Arrive();
        Report("offer_shown");
    }

    // ---- His answer ----

    void OnClaimPressed()
    {
        // Reported before the price is checked, so presses without enough money count as well.
        Report("offer_buy_clicked");
        if (!Pack.IsAffordable) { GarageUIHandler.Instance?.OpenUI(TruckDetailsPanel.NoMoneyUIPanelKey); return; }
        // Disabled before the pack is taken: a second press during the thanks can't take it again.
        claimButton.Enabled = false;
        if (!Pack.Take()) { Close(); return; }
        (claimButton.Words, finePrint.Words) = (isSold ? O.Purchased : O.Owned, TakenText);
        ShowTaken();
        // Registered before the timer starts, so AfterTaken also follows when he closes the panel
        // early. The animation draws nothing and only waits.
        OnceClosed(AfterTaken);
        this.Animate(TakenSeconds, static _ => { }, done: Close);
    }

    protected virtual Words TakenText => O.Added;
    protected virtual float TakenSeconds => 1.2f;
    protected virtual void ShowTaken() { }
    protected virtual void AfterTaken() { }

    void OnClosePressed()
    {
        // Closing after a claim, or on a pack he owned before, isn't reported as a refusal.
        if (claimButton.Enabled) Report("offer_closed", "close_button");
        Close();
    }

    public override bool Press(Key key)
    {
        // Back counts as the close button, in the report too.
        if (key != Key.Back) return base.Press(key);
        OnClosePressed();
        return true;
    }

    /// <summary>
    /// The seconds are sent only along with a source. They run from the building of the panel:
    /// built at 100 and closed at 112.6 gives 13.
    /// </summary>
    void Report(string name, string? source = null)
    {
        if (Trigger == OfferTrigger.Console) return;
        FirebaseAnalyticsManager.LogEvent(name, new Dictionary<string, object?>
        {
            ["offer_id"] = offerId, ["offer_variant"] = Variant, ["show_count"] = ShowCount, ["trigger"] = triggers[(int)Trigger], ["sale_active"] = Sale != null, ["deal_timer"] = HasOwnTime, ["starter_owned"] = HasStarter,
            ["player_level"] = PlayerDataManager.Level, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment(),
            ["source"] = source, ["seconds_open"] = source == null ? null : (int)Math.Round(GameHost.Current.Clock.RealNow - openedAt),
        });
    }
}
