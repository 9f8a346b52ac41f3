/*
 * Shows a bond gain on a card that leaves the game's keys alone. Arrive starts the count and the
 * swelling gain together, but the card doesn't close itself: whoever shows it waits for Stays and
 * closes it.
 */
namespace Roadmirth.Game.Companions;

/// What a petting brought: the bond counts up beside the pet's face.
sealed class BondCard : Screen
{
    public const float Stays = 3.9f; // seconds
    const float waits = .35f, counts = 1;
    static readonly Font name = new(20, 24, 800), gain = new(24, 26, 800, 0, true), line = new(13, 17, 700, .03f, true);

    readonly int before, after;
    readonly Text bond = new Text("", line).Dim(), plus;
    readonly Bar bar = new(Look.Road);

    public BondCard(CompanionDefinition pet, int before, int after)
    {
        (this.before, this.after, Modal) = (before, after, false);
        plus = new Text($"+{after - before}%", gain).In(Look.Road).Whole();
        Content = new Layer(new Row(14,
            PetPicture.Face(pet, 60),
            new Column(3, new Row(8, new Text(CompanionManager.GetName(pet.id), name).Cuts().Grow(), plus), bar, bond).Grow()).Pad(10, 6, 20, 6).Size(468, 76).Looks(Look.Hud));
    }

    public override bool Press(Key key) => false;

    public override void Arrive()
    {
        this.Appear(grow: 0, rise: -40, seconds: .25f);
        Show(before);
        plus.Scale = 0;
        // From 40 to 60 it shows 50 halfway and is done 1.35 s after arriving.
        bar.Animate(counts, t => Show(before + (after - before) * t), waits);
        // Hidden at scale 0 until the count begins, then lands from 1.7 down to 1.
        plus.Animate(.25f, t => plus.Scale = 1.7f - .7f * t, waits);
    }

    void Show(float value)
    {
        // Only the text is rounded; the bar moves by the exact value.
        int whole = (int)MathF.Round(value);
        bar.Value = value / 100;
        (bond.Words, bond.Ink) = whole >= CompanionManager.WholeBond ? (CompanionText.BondWhole, Look.Road) : (CompanionText.BondOnCard.With(whole), Look.Cream2);
    }
}
