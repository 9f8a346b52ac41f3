/*
 * Asks for payment of a cart and may offer rewarded ads that take a percentage off it. Open binds
 * the cart, then either pays at once or shows the panel. Refresh writes the texts and buttons from
 * the cart, the wallet and the state of the ads; Watch calls it when that state changes, and the
 * ad callbacks when an ad ends. The number of watched ads is kept by the cart, so it does not
 * depend on this panel being open.
 */
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The last question before paying: adverts can take something off this very cart.
public sealed class CheckoutDiscountPanel : Screen
{
    const string RewardedPlacement = "CustomizationDiscount";
    const double AdCheckInterval = .5;
    static readonly Font title = new(28, 36, 800, -.01f), why = new(17, 24, 500), old = new(20, 26, 600, 0, true);

    readonly PopupBase question;
    readonly Text descText = new Text("", why).Dim().Lines(3), priceText = new Text("", new Font(64, 60, 800, -.02f, true)).Fits(), fullPriceText = new Text("", old).Faint().Whole(), warningText = new Text("", why).Lines(2);
    readonly Node saved;
    readonly Text savedText = new Text("", new Font(14, 18, 700)).Whole();
    readonly Row steps = new(6);
    readonly Sign adIcon = new("video", 20);
    readonly Text discountText = new Text("", new Font(18, 24, 800)).Fits();
    /// <summary>
    /// adInProgress blocks a second press from the moment an ad is asked for until it is rewarded,
    /// closed or refused. lastAdReady is what the panel last went by, and Watch compares against
    /// it.
    /// </summary>
    bool adInProgress, lastAdReady;
    int? lastAdMinutes;
    /// <summary>
    /// Both are moments on the RealNow clock, in seconds; 0 in adNotReadyUntil means that there is
    /// no notice to show.
    /// </summary>
    double nextAdCheck, adNotReadyUntil;

    public Button payButton { get; }
    public Node discountButton { get; }
    /// Seconds that it says so.
    public float adNotReadySeconds { get; init; } = 2.5f;
    /// <summary>
    /// It can read as null even after Open, so the methods take it into a local first and leave or
    /// skip their work without it.
    /// </summary>
    public CartManager? cart { get => field.IfAlive; private set; }
    public override Node First => payButton;

    static AdMobManager? Ads => AdMobManager.Instance;
    static PlayerEconomyManager? Wallet => PlayerEconomyManager.Instance;
    static double Now => GameHost.Current.Clock.RealNow;
    static bool IsAdReady => Ads?.IsRewardedReady() == true;

    /// Asks whether a paint of his own may go.
    public CheckoutDiscountPanel(PopupBase question)
    {
        this.question = question;
        Behind = new Shade(new(0x181619, .45f), new(0x181619, .45f));
        payButton = new Button("", OnPayPressed).Big().Go();
        discountButton = new Row(10, adIcon, discountText).Packed(Align.Center).OnClick(OnDiscountPressed).Height(64).Width(140).Looks(Look.Plain.Round(16));
        saved = new Column(6, new Layer(savedText).Pad(10, 4).Looks(Look.ChipGood), new Layer(fullPriceText, new Struck()));
        Content = new Layer(new Column(
            new Row(new Text(C.Checkout, title).Fits().Grow(), new Button(Close, "close").Size(44, 44)),
            descText.Pad(0, 6, 0, 0), warningText, new Row(16, priceText, saved).Aligned(Align.End).Pad(0, 26, 0, 0), steps.Pad(0, 22, 0, 0),
            new Row(12, discountButton, payButton.Grow()).Pad(0, 26, 0, 0)).Pad(28).Width(460).Looks(Look.Panel).Pin(end: 48, top: 150),
            Bars.Keys((Key.Accept, C.KeyPay), (Key.Left, G.KeyChoose), (Key.Back, T.KeyBack)));
        // The polled number changes four times a second; Watch thins that out further with its own
        // interval.
        this.Poll(static () => (int)(Now * 4), static (panel, _) => panel.Watch());
    }

    public void Open(CartManager cartManager, Canvas canvas)
    {
        // Opening the same cart again adds no second listener, which would refresh the panel twice
        // for each change.
        if (cart != cartManager) cartManager.OnCartUpdated.Listen(this, OnCartChanged);
        (cart, adNotReadyUntil) = (cartManager, 0);
        // Asks for an ad before the player can press the button, since loading takes time; not
        // when the cart has used up its ads.
        if (cart.CanWatchDiscountAd && Ads != null && !IsAdReady) Ads.LoadRewarded();
        (lastAdReady, nextAdCheck) = (IsAdReady, Now + AdCheckInterval);
        Refresh();
        // The question about a replaced paint still comes on this way, because it goes through
        // OnPayPressed and not straight to Pay.
        if (!IsOffered && CanAfford) { OnPayPressed(); return; } // he has read the price, and there is nothing else to say
        canvas.Open(this);
        FirebaseAnalyticsManager.LogEvent("customization_checkout_opened", new Dictionary<string, object?>
        {
            ["original_price"] = cart.GetTotalPrice(), ["item_count"] = cart.GetItems().Count, ["can_afford"] = CanAfford, ["ad_ready"] = lastAdReady, ["discount_ads_watched"] = cart.DiscountAdsWatched,
        });
    }

    void OnCartChanged()
    {
        // The listener outlives the closing of the panel, so changes to the cart also arrive while
        // nothing is shown.
        if (!IsOpen) return;
        if (cart is not { } current || current.GetItems().Count == 0) Close();
        else Refresh();
    }

    /// Adverts come and go while he thinks.
    void Watch()
    {
        if (!IsOpen || Now < nextAdCheck) return;
        nextAdCheck = Now + AdCheckInterval;
        // The notice is over only if one was set and its time has come; without the first test, 0
        // would count as over at each check.
        bool isReady = IsAdReady, isOver = adNotReadyUntil > 0 && Now >= adNotReadyUntil;
        if (isOver) adNotReadyUntil = 0;
        // Redraws for three reasons: the notice ran out, the readiness of the ad changed, or the
        // minutes to wait differ from those that Refresh last showed.
        if (!isOver && isReady == lastAdReady && RewardedOffer.Minutes() == lastAdMinutes) return;
        lastAdReady = isReady;
        Refresh();
    }

    /// <summary>
    /// Only a wallet that says no makes this false: no cart, a price of 0 or no wallet at all count
    /// as affordable.
    /// </summary>
    bool CanAfford => cart is not { } own || own.GetPayablePrice() <= 0 || Wallet?.CanAfford(own.GetPayablePrice()) != false;

    /// For who lacks just what the ads would take off.
    bool IsWithinReach(int discounted) => !CanAfford && Wallet?.CanAfford(discounted) == true;

    /// <summary>
    /// Once an ad has been watched the offer stays, even if the lower price can now be paid.
    /// Otherwise it takes RewardedOffer's word, or a player whom the full discount would help: with
    /// 3 ads of 10% each, one who cannot pay 1000 but could pay the price with 30% off.
    /// </summary>
    bool IsOffered => cart is { } own && CartManager.MaxDiscountAds is > 0 and var most && Ads != null
        && (own.DiscountAdsWatched > 0 || RewardedOffer.IsNeeded || IsWithinReach(CartDiscount.Payable(own.GetTotalPrice(), most * CartManager.DiscountPercentPerAd)));

    public void Refresh()
    {
        if (cart is not { } own) return;
        int total = own.GetTotalPrice(), payable = own.GetPayablePrice(), watched = own.DiscountAdsWatched, per = CartManager.DiscountPercentPerAd, most = CartManager.MaxDiscountAds, current = own.GetDiscountPercent();
        bool isOffered = IsOffered;
        // With a limit of 3 ads at 10% each, two watched leave one, so WatchOne is filled with 20,
        // 1 and 10; after the third, AllWatched takes 30.
        descText.Words = !isOffered ? C.PayToApply : watched == 0 ? C.WatchAds.With(per, most, most * per)
            : watched < most ? (most - watched >= 2 ? C.WatchMore : C.WatchOne).With(current, most - watched, per) : C.AllWatched.With(current);
        // The notice about the ad goes before the lack of money, which comes back when the notice
        // ends.
        warningText.Words = adNotReadyUntil > 0 ? C.NotReady : CanAfford ? "" : C.NoMoney;
        (warningText.Ink, warningText.Visible) = (Look.Bad, adNotReadyUntil > 0 || !CanAfford);
        priceText.Words = MoneyFormatter.Format(payable);
        (saved.Visible, savedText.Words, fullPriceText.Words) = (current > 0, C.Off.With(current), MoneyFormatter.Format(total));
        steps.Visible = isOffered;
        steps.Clear();
        // One bar for each ad allowed, full for those watched: one of three gives 1, 0, 0.
        for (int i = 0; i < most; i++) steps.Add(new Bar(Look.Good) { Value = i < watched ? 1 : 0 }.Grow());
        payButton.Words = C.Pay.With(MoneyFormatter.Format(payable));
        (discountButton.Visible, discountButton.Enabled, adIcon.Visible) = (isOffered, own.CanWatchDiscountAd && lastAdReady && !adInProgress, own.CanWatchDiscountAd);
        // Kept for Watch, which would otherwise redraw at each check.
        lastAdMinutes = RewardedOffer.Minutes();
        // The first case that fits wins: all ads used, ad ready, a known wait in minutes, still
        // loading. A null wait is not above 0 and so falls through to loading.
        discountText.Words = !own.CanWatchDiscountAd ? C.OffDone.With(current) : lastAdReady ? C.Off.With(per) : lastAdMinutes > 0 ? AdWords.InMinutes.With(lastAdMinutes) : C.Loading;
    }

    void OnPayPressed()
    {
        if (cart is not { } own) return;
        if (own.ReplacesPaidColour) question.Says(C.Replace, C.KeepColour, isFinal: true).ShowDialogPopup(C.ReplaceColour, C.ReplaceWhy, Pay, static () => { });
        else Pay();
    }

    void Pay()
    {
        if (cart is not { } own) return;
        // Short of money, the panel closes first and Checkout is still called, so the answer is
        // left to the cart. With money enough, a false from Checkout leaves the panel open.
        if (!CanAfford) Close();
        if (own.Checkout()) Close();
    }

    // ---- Adverts ----

    void OnDiscountPressed()
    {
        // The pattern also fails on a null cart, so this one test covers no cart, no ads left and
        // an ad already under way.
        if (cart is not { CanWatchDiscountAd: true } || adInProgress) return;
        if (Ads is not { } ads) { GameHost.Current.Log.Warn("[CheckoutDiscountPanel] Cannot show the discount ad. AdMobManager is missing."); return; }
        if (!ads.IsRewardedReady())
        {
            ads.LoadRewarded();
            SayNotReady();
            return;
        }
        // Set before ShowRewarded, because a callback that came during that call would clear it,
        // and setting it afterwards would leave the button blocked.
        adInProgress = true;
        Refresh();
        if (ads.ShowRewarded(RewardedPlacement, OnRewarded, OnAdClosed)) return;
        // A refused ad is treated as one that will not call back, so the flag is cleared here.
        adInProgress = false;
        SayNotReady();
    }

    void SayNotReady()
    {
        adNotReadyUntil = Now + adNotReadySeconds;
        // Puts off the next check to the end of the notice, so that Watch clears it on time. With
        // 2.5 seconds, a change in readiness meanwhile is not looked for either.
        nextAdCheck = Math.Max(nextAdCheck, adNotReadyUntil);
        Refresh();
    }

    void OnRewarded()
    {
        adInProgress = false;
        if (cart is { } own)
        {
            own.AddDiscountAd();
            PlayerDataManager.Instance?.OnRewardedAdWatched();
            // The next ad is loaded only if this cart may still use one, and after AddDiscountAd,
            // which has a say in that.
            if (own.CanWatchDiscountAd && !IsAdReady) Ads?.LoadRewarded();
        }
        lastAdReady = IsAdReady;
        Refresh();
    }

    /// <summary>
    /// Also frees the button when the ad ended without a reward; the discount itself is added only
    /// in OnRewarded.
    /// </summary>
    void OnAdClosed()
    {
        (adInProgress, lastAdReady) = (false, IsAdReady);
        if (IsOpen) Refresh();
    }

    /// A line through the old price.
    sealed class Struck : Drawn
    {
        protected override void Draw(Pen pen) => pen.Box(new(-3, Place.Height / 2, Place.Width + 6, 2), new() { Fill = Look.Cream3 });
    }
}
