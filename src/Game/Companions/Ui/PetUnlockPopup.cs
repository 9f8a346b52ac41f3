/*
 * Offers the ways to raise a pet's bond and shows how far it has come. Show resets the pop-up for
 * one pet and opens it; Refresh then recomputes texts, prices and which buttons work from the
 * managers, and can be called at any time. Pay and WatchAd only ask CompanionManager and report a
 * failure, then let the owner refresh. Finish locks the buttons, lets the bar fill and closes.
 */
using System.Globalization;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Companions;

/// How to win a pet: by finding and petting it, by an ad, or by money: a part of its bond, or all that is missing.
public sealed class PetUnlockPopup : Screen
{
    const float fills = .9f; // seconds until its bar is full

    readonly CompanionMenuUI owner;
    readonly Layer picture = new();
    readonly Text title = new Text("", new Font(30, 36, 800, -.02f)).Fits(), breed = new Text("", Font.Body).Dim().Fits(), how = new Text("", new Font(17, 25, 500)).Lines(3), whole = new Text("", Font.Small).Dim().Lines(2),
        adNote = new Text("", Font.Small).Faint().Fits().Aligned(Align.Center), payNote = new Text("", Font.Small).Dim().Fits().Aligned(Align.Center), allNote = new Text(CompanionText.BondWhole, Font.Small).In(Look.Road).Fits().Aligned(Align.Center), message = new Text("", Font.Body).Fits().Aligned(Align.Center);
    readonly CompanionBondBar bar = new();
    readonly Button ad, pay, payAll, close;
    readonly Node offer, rest;
    /// <summary>
    /// Set by Finish and cleared by the next Show; while it is true Refresh keeps the ad and both
    /// payments disabled.
    /// </summary>
    bool isFilling;

    public CompanionDefinition? Pet { get; private set; }
    /// One press too many costs nothing.
    public override Node First => close;

    public PetUnlockPopup(CompanionMenuUI owner)
    {
        this.owner = owner;
        ad = new Button("", WatchAd, "video").Big();
        pay = new Button("", () => Pay(all: false), "money").Big().Go();
        payAll = new Button("", () => Pay(all: true), "money").Big();
        Behind = new Shade(new(0x121114, .6f), new(0x121114, .72f));
        Content = new Layer(new Layer(
            new Column(18,
                new Row(24, picture.Size(248, 196).Clip().Looks(Look.Shelf.Round(12)), new Column(6, title, breed, bar.Pad(0, 32, 0, 6), whole).Grow()).Aligned(Align.Start),
                new Row(16, new Art(CompanionArt.Paw, Look.Road).Size(40, 40), how.Grow()).Pad(0, 6),
                new Text(CompanionText.Or, Font.Label).Faint().Aligned(Align.Center),
                new Row(14, offer = new Column(8, ad, adNote).Grow(), new Column(8, pay, payNote).Grow(), rest = new Column(8, payAll, allNote).Grow()).Aligned(Align.Start),
                message).Pad(30, 28, 30, 20),
            close = new Button(Close, "close").Ghost().Pin(top: 14, end: 14)).Width(760).Looks(Look.Panel).Pin());
    }

    /// <summary>
    /// The same pop-up serves each pet, so button shifts from a shake that was cut short and the
    /// filling state are cleared first.
    /// </summary>
    public void Show(CompanionDefinition pet)
    {
        (Pet, isFilling, ad.Shift, pay.Shift, payAll.Shift) = (pet, false, default, default, default);
        string called = CompanionManager.GetName(pet.id);
        (title.Words, breed.Words) = (CompanionText.UnlockName.With(called.ToUpper(CultureInfo.InvariantCulture)), pet.Home is { } home ? new Words("{0} · {1}").With(pet.Breed, home) : pet.Breed);
        whole.Words = CompanionText.WhenWhole.With(called);
        picture.Clear();
        picture.Add(PetPicture.Whole(pet).Pin(0, 0, 0, 0));
        // Jumps to this pet's bond, so the bar doesn't slide over from the pet shown before.
        bar.Set(CompanionManager.GetBond(pet.id), animate: false);
        Say("", Look.Cream);
        owner.Canvas!.Open(this);
        Refresh();
    }

    internal void Say(Words text, Color ink) => (message.Words, message.Ink) = (text, ink);

    public void Refresh()
    {
        if (Pet is not { } pet) return;
        string called = CompanionManager.GetName(pet.id), each = $"+{CompanionManager.BondPerPet}%";
        // The name is made literal because a player may have typed it, and it mustn't act as
        // markup. The gold is put in afterwards, and only where the text holds exactly the same
        // "+n%"; otherwise it stays plain.
        how.Words = string.Format(CultureInfo.InvariantCulture, GameHost.Current.Texts.Get(CompanionText.UnlockHow.Text), Markup.Literal(called), CompanionManager.BondPerPet).Replace(each, CompanionText.InGold(each));
        int bond = CompanionManager.GetBond(pet.id);
        bar.Set(bond, animate: true);
        var (left, minutes) = (CompanionManager.AdsLeft, RewardedOffer.Minutes());
        offer.Visible = RewardedOffer.IsNeeded;
        (ad.Enabled, pay.Enabled, payAll.Enabled) = (left > 0 && minutes == 0 && !isFilling, !isFilling, !isFilling);
        // Three cases: no ads left shows the time until the next, a pause shows its minutes, and
        // only the third names the bond to be won. With 2 ads left and 3 minutes to wait, it shows
        // the minutes and the button is disabled.
        ad.Words = left > 0 ? minutes > 0 ? AdWords.InMinutes.With(minutes) : CompanionText.WatchAd.With(CompanionManager.AdBond) : CompanionText.NextAd.With(CompanionManager.AdTimeLeft.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture));
        adNote.Words = left == 0 ? CompanionText.NoMoreAds : (left == 1 ? CompanionText.OneAd : CompanionText.MoreAds).With(left);
        pay.Words = Price(CompanionManager.MoneyCost, CompanionManager.MoneyBond);
        payAll.Words = Price(CompanionManager.CostOfWholeBond(pet.id), CompanionManager.WholeBond - bond);
        // The bond after one more part payment. If a part is worth 25, a bond of 40 gives 65,
        // while 80 gives 105 and the note says it will be whole.
        int paid = bond + CompanionManager.MoneyBond;
        payNote.Words = paid < CompanionManager.WholeBond ? CompanionText.PayWhy.With(paid) : CompanionText.BondWhole;
        // Hidden as well when a single part would already fill the bond.
        rest.Visible = paid < CompanionManager.WholeBond && !offer.Visible; // whom an ad helps out couldn't pay it
    }

    static Words Price(long cost, int bond) => CompanionText.Pay.With(cost.ToString("N0", GameHost.Current.Texts.Culture), bond);

    /// <summary>
    /// Does nothing for a pet already unlocked, so a late press isn't charged.
    /// </summary>
    void Pay(bool all)
    {
        if (Pet is not { } pet || CompanionManager.IsUnlocked(pet.id)) return;
        if (!(all ? CompanionManager.BuyWholeBond(pet.id) : CompanionManager.BuyBond(pet.id)))
        {
            // Without an economy manager the comparison with null is false, and the message is
            // that it isn't possible rather than that money is short.
            owner.Say(PlayerEconomyManager.Instance?.Money.Now < (all ? CompanionManager.CostOfWholeBond(pet.id) : CompanionManager.MoneyCost) ? CompanionText.NoMoney : CompanionText.NotPossible, isError: true);
            (all ? payAll : pay).Shake();
        }
        owner.Refresh();
    }

    void WatchAd()
    {
        if (Pet is not { } pet) return;
        // Refused before any ad starts: the button shakes, and only the refresh at the end
        // follows.
        if (!CompanionManager.CanWatchAd(pet.id)) ad.Shake();
        else CompanionManager.WatchAdForBond(pet.id, isSeen =>
        {
            if (!isSeen)
            {
                owner.Say(CompanionText.NoAd, isError: true);
                ad.Shake();
            }
            // Refreshes again once the outcome is known; the one below runs without waiting for
            // it.
            owner.Refresh();
        });
        owner.Refresh();
    }

    /// Its bar fills, then it makes room.
    public void Finish()
    {
        // Has to be set before Refresh, which reads it to disable the buttons while the bar moves
        // to its new value.
        isFilling = true;
        Refresh();
        // The animation changes nothing; it only serves as a timer for closing.
        this.Animate(fills, static _ => { }, done: Close);
    }
}
