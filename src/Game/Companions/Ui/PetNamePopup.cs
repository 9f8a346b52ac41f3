/*
 * Asks for a pet's name and can equip it in the same step. Show fills the fields and opens the
 * screen, Arrive starts the celebration for a new pet, and both buttons and the entry itself end
 * in Save. Save closes the pop-up only if the name was accepted.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// Gives a pet a name. When it has just become the player's, that is celebrated above.
public sealed class PetNamePopup : Screen
{
    readonly CompanionMenuUI owner;
    readonly Text title = new Text(CompanionText.RenameTitle, Dialog.Title).Lines(2).Aligned(Align.Center), hint = new Text("", Font.Small).Faint().Aligned(Align.Center);
    readonly PetCelebration celebration = new();
    readonly Entry name;
    readonly Button saveAndTake, save;
    readonly Column lower;
    CompanionDefinition? pet;
    bool isNew;

    public override Node First => name;

    public PetNamePopup(CompanionMenuUI owner)
    {
        this.owner = owner;
        name = new Entry("", CompanionManager.MaxNameLength, _ => Save(takes: false)) { CountsLetters = true };
        saveAndTake = new Button(CompanionText.SaveAndTake, () => Save(takes: true)).Big().Go();
        save = new Button(CompanionText.Save, () => Save(takes: false)).Big();
        Behind = new Shade(new(0x121114, .6f), new(0x121114, .72f));
        lower = new Column(8, name, hint, new Row(12, saveAndTake.Grow(), save.Grow()).Pad(0, 14, 0, 0));
        Content = new Layer(new Layer(new Column(14, celebration, title, lower).Pad(40, 32, 40, 30), new Button(Close, "close").Ghost().Pin(top: 14, end: 14)).Width(600).Looks(Look.Panel).Pin());
    }

    /// <summary>
    /// The pet and isNew must be set before the screen opens, because Arrive reads them. The owner
    /// has to be on a canvas by then.
    /// </summary>
    public void Show(CompanionDefinition pet, bool isNew)
    {
        (this.pet, this.isNew) = (pet, isNew);
        string called = CompanionManager.GetName(pet.id);
        // A name the player never chose appears only as a hint, with the entry left empty.
        name.Hint = called;
        name.Value = CompanionManager.HasCustomName(pet.id) ? called : "";
        (title.Visible, celebration.Visible, saveAndTake.Visible) = (!isNew, isNew, !CompanionManager.IsEquipped(pet.id));
        lower.Alpha = 1; // a celebration may have been left before it came to this
        ShowHint();
        owner.Canvas!.Open(this);
    }

    public override void Arrive()
    {
        base.Arrive();
        if (isNew && pet is { } won) celebration.Play(won, lower);
    }

    internal void ShowHint() => Say(CompanionText.NameLimit.With(CompanionManager.MaxNameLength), Look.Cream3);
    internal void Say(Words text, Color ink) => (hint.Words, hint.Ink) = (text, ink);

    void Save(bool takes)
    {
        if (pet is not { } named) return;
        // An empty or blank entry keeps the present name. If the name is refused, the pop-up stays
        // open and the pet isn't equipped, even when he pressed the button that takes it along.
        if (!CompanionManager.Rename(named.id, string.IsNullOrWhiteSpace(name.Value) ? CompanionManager.GetName(named.id) : name.Value))
        {
            owner.Say(CompanionText.NameInvalid, isError: true);
            return;
        }
        if (takes) CompanionManager.Equip(named.id);
        Close();
        owner.Refresh();
    }
}
