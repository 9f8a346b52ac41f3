/*
 * Asks whether a newly won pet should ride along now or later. Fill must come before the question
 * is shown, as it sets the pet's id, words and picture; either button then goes through Answer,
 * and only the first calls back with the id.
 */
using System.Globalization;

namespace Roadmirth.Game.Companions;

/// A pet has become his: does it come along at once?
sealed class PetQuestion : Screen
{
    public const string Key = "PetUnlocked";
    static readonly Font title = new(34, 40, 800, -.02f), says = new(18, 26, 500);

    readonly Layer face = new();
    readonly Text name = new Text("", title).In(Look.Road).Lines(2), text = new Text("", says).Lines(3);
    readonly Button take, later;
    string id = "";

    public override Node First => take;

    public PetQuestion(Action<string> taken)
    {
        // The id is read when the button is pressed, so one screen can be filled again for another
        // pet.
        take = new Button(CompanionText.Take, () => Answer(() => taken(id)), "paw").Big().Go();
        later = new Button(CompanionText.Later, () => Answer(null)).Big();
        Behind = new Shade(new(0x181619, .35f), new(0x181619, .5f));
        Content = new Layer(new Row(26,
            face.Size(190, 190),
            new Column(8, name, text, new Text(CompanionText.NameLater, Font.Small).Faint().Lines(2), new Row(12, take.Grow(), later).Pad(0, 16, 0, 0)).Width(440)).Pad(28).Looks(Look.Panel).Pin());
    }

    public void Fill(CompanionDefinition pet)
    {
        id = pet.id;
        var called = CompanionManager.GetName(id);
        var loud = called.ToUpper(CultureInfo.InvariantCulture);
        (name.Words, text.Words, take.Words) = (CompanionText.IsYours.With(loud), CompanionText.WantsToRide.With(called), CompanionText.Take.With(loud));
        // Otherwise the face of the pet before would stay beneath.
        face.Clear();
        face.Add(PetPicture.Face(pet, 190));
    }

    /// <summary>
    /// Closes first, so whatever act opens comes after this screen has gone. Null means later:
    /// nothing more happens.
    /// </summary>
    void Answer(Action? act)
    {
        Close();
        act?.Invoke();
    }
}
