/*
 * Runs the pets screen: it makes a card for each pet that isn't hidden, keeps all of them in step
 * with CompanionManager and carries out what their buttons ask for. Manager events and a tick each
 * second lead to Refresh, which reads everything anew, so the cards hold no truth of their own.
 * Choose sorts a press into riding, explaining or unlocking; a pet that was won waits in a field
 * until this screen is on top and is then handed to the naming pop-up.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// All pets side by side: who rides along, who is to be won, and from which level one can find the others.
public sealed class CompanionMenuUI : Screen
{
    public const string Key = "PetsPanel";
    const float told = 3, between = .07f; // seconds

    readonly Text hint = new Text("", new Font(17, 24, 500)).Dim().Lines(2);
    readonly List<CompanionCardUI> cards = [];
    readonly PetNamePopup namePopup;
    readonly PetUnlockPopup unlockPopup;
    readonly Button unlockAll;
    /// <summary>
    /// In real time; 0 means that no message is waiting to be taken away.
    /// </summary>
    double messageUntil;
    /// His since a moment ago, and not celebrated yet.
    CompanionDefinition? won;

    public override Node? First => cards.Find(static card => card.Right.Visible) ?? cards.FirstOrDefault();
    public IReadOnlyList<CompanionCardUI> Cards => cards;

    public CompanionMenuUI()
    {
        (namePopup, unlockPopup) = (new(this), new(this));
        foreach (var pet in CompanionManager.All)
            if (!pet.hidden) cards.Add(new(pet, () => Rename(pet.id), () => Choose(pet.id)));
        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, CompanionText.Pets, null, Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format)),
            hint.Pin(start: 48, top: 98, end: 48),
            new Scroll(new Grid(14, 4, cards).Pad(4)).Pin(start: 44, top: 138, end: 44, bottom: 140),
            unlockAll = new Button(CompanionText.UnlockAll, UnlockAll, "paw").Big().Shines().Width(360).Pin(bottom: 64),
            new Row(22, Bars.Hints(null, (Ui.Key.Accept, T.KeySelect)), Bars.Hint(Ui.Key.Extra, () => Canvas?.Focus is CompanionCardUI { Left.Visible: true } ? CompanionText.KeyRename : default),
                Bars.Hints(null, (Ui.Key.Left, G.KeyChoose), (Ui.Key.Back, T.KeyBack))).Height(28).Pin(start: 48, bottom: 20));
        Closed.Listen(this, CompanionManager.KeepNames);
        // The polled value is the whole second, so messages end on a tick: one said at 10.4 s
        // lasts until 13.4 and goes at 14.
        this.Poll(static () => (long)GameHost.Current.Clock.RealNow, static (screen, _) => screen.Tick());
        // True only with a won pet and nothing above this screen, so the celebration can't open
        // over another pop-up.
        this.Arriving(static screen => screen.won = null).Poll(() => won != null && Canvas!.Top == this, static (screen, isTime) => { if (isTime) screen.Celebrate(); });
    }

    public static void Open() => GarageUIHandler.Instance?.OpenUI(Key);
    /// The screen itself or a pop-up of it.
    public static bool IsShown => GarageUIHandler.Instance?.IsUIOpen(Key) == true;

    public override void Arrive()
    {
        CompanionManager.OnBondChanged.Listen(this, _ => Refresh());
        CompanionManager.OnEquippedChanged.Listen(this, _ => Refresh());
        CompanionManager.OnRenamed.Listen(this, _ => Refresh());
        CompanionManager.OnAdStateChanged.Listen(this, Refresh);
        CompanionManager.OnUnlocked.Listen(this, Win);
        Refresh();
        ShowHint();
        base.Arrive();
        for (int i = 0; i < cards.Count; i++) cards[i].Appear(.06f + between * i, .3f, grow: .06f);
        Canvas!.Focus = First;
        // A pet that was won earlier but never named is celebrated on arrival too.
        won = CompanionManager.Nameless.FirstOrDefault();
    }

    public void Refresh()
    {
        if (!SaveSystem.loaded) return;
        unlockAll.Visible = !CompanionManager.AreAllUnlocked;
        foreach (var card in cards)
        {
            var pet = card.Pet;
            // 0 tells the card that no level is missing, also for pets that can't be had yet.
            int level = pet.Available && CompanionManager.IsLevelLocked(pet.id) ? CompanionManager.MinLevel(pet.id) : 0;
            // The first match wins: a pet that isn't available shows as coming soon, whatever else
            // is known of it, and riding is asked before owning because it says more.
            var status = !pet.Available ? CompanionCardUI.Status.Soon : CompanionManager.IsEquipped(pet.id) ? CompanionCardUI.Status.Riding : CompanionManager.IsUnlocked(pet.id) ? CompanionCardUI.Status.Yours : CompanionCardUI.Status.Locked;
            card.Show(status, CompanionManager.GetBond(pet.id), level);
        }
        if (unlockPopup.IsOpen) unlockPopup.Refresh();
    }

    void Tick()
    {
        Refresh();
        if (messageUntil > 0 && GameHost.Current.Clock.RealNow >= messageUntil) ShowHint();
    }

    /// <summary>
    /// Clears the message in all three places, since the pop-up that showed it may have closed
    /// meanwhile.
    /// </summary>
    void ShowHint()
    {
        (messageUntil, hint.Words, hint.Ink) = (0, CompanionText.Hint.With(CompanionManager.BondPerPet), Look.Cream2);
        unlockPopup.Say("", Look.Cream);
        namePopup.ShowHint();
    }

    /// For a moment, where he looks.
    internal void Say(Words text, bool isError)
    {
        var ink = isError ? Look.Bad : Look.Road;
        // Just one place gets the text, the naming pop-up first. A new message also starts the
        // time again, so it isn't cut short by the one before.
        if (namePopup.IsOpen) namePopup.Say(text, ink);
        else if (unlockPopup.IsOpen) unlockPopup.Say(text, ink);
        else (hint.Words, hint.Ink) = (text, ink);
        messageUntil = GameHost.Current.Clock.RealNow + told;
    }

    // ---- What he chooses ----

    void Rename(string id)
    {
        if (CompanionManager.IsUnlocked(id) && CompanionManager.Get(id) is { } pet) namePopup.Show(pet, isNew: false);
    }

    void Choose(string id)
    {
        // Owning is asked first, so an owned pet can ride whatever its level says. What is left
        // after the level is a pet that can be unlocked now.
        if (CompanionManager.IsUnlocked(id)) Equip(id);
        else if (CompanionManager.IsLevelLocked(id))
        {
            Say(CompanionText.ReachLevelWhy.With(CompanionManager.MinLevel(id), CompanionManager.GetName(id)), isError: true);
            cards.Find(card => card.Pet.id == id)?.Right.Shake();
        }
        else if (CompanionManager.Get(id) is { } pet) unlockPopup.Show(pet);
    }

    void UnlockAll()
    {
        CompanionAnalytics.LogMenu("pets_unlock_all_clicked", "pets_screen");
        if (!PetsOfferPanel.Show(OfferTrigger.PetsScreen)) Say(CompanionText.NotPossible, isError: true);
    }

    void Equip(string id)
    {
        // Read before anything changes, because it picks both the action and the words for its
        // outcome: who rode now stays home. If equipping fails, the cards are read anew and
        // nothing is said.
        bool rides = CompanionManager.IsEquipped(id);
        if (rides) CompanionManager.Unequip(id);
        else if (!CompanionManager.Equip(id)) { Refresh(); return; }
        var says = rides ? CompanionText.StaysHome : CompanionManager.Get(id)!.kind == CompanionDefinition.Kind.Cat ? CompanionText.RidesOnDash : CompanionText.RidesOnSeat;
        Say(says.With(CompanionManager.GetName(id)), isError: false);
    }

    /// While something lies over the screen, the celebration waits until he is back. Of several at once, one is celebrated.
    void Win(string id)
    {
        // Keeps the first of several. The others still get their cards refreshed below.
        won ??= CompanionManager.Get(id);
        Refresh();
        // The unlocking pop-up ends only if it was about this very pet; another one's goes on.
        if (unlockPopup.IsOpen && unlockPopup.Pet?.id == id) unlockPopup.Finish();
    }

    void Celebrate()
    {
        // The poll calls this only while won is set. Clearing it afterwards turns the condition
        // false, so that the next pet can set it off again.
        namePopup.Show(won!, isNew: true);
        won = null;
    }

    public override bool Press(Key key)
    {
        // The extra key is used up here even when the card has no visible left button, so a locked
        // pet can't be renamed and the key goes no further.
        if (key == Ui.Key.Extra && Canvas?.Focus is CompanionCardUI { Left.Visible: true } card) card.Left.Clicked?.Invoke();
        return key == Ui.Key.Extra || base.Press(key);
    }
}
