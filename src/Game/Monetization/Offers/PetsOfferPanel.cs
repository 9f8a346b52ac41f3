/*
 * Lists the available pets in an offer, one row for each. Show builds the rows first, because the
 * base constructor takes them, and keeps each row paired with its pet. ShowTaken goes through
 * these pairs and marks the rows of unlocked pets, and the constructor calls it for those he has
 * already.
 */
using Roadmirth.Game.Companions;

namespace Roadmirth.Game.Monetization;

/// All pets at once.
public sealed class PetsOfferPanel : OfferPanel
{
    const string breed = "#FFD24A";
    readonly (CompanionDefinition Pet, OfferRow Row)[] rows;
    /// <summary>
    /// Counted while the panel is built, so Variant keeps the number from the opening even when a
    /// purchase unlocks more. With two pets unlocked then, it stays unlocked_2.
    /// </summary>
    readonly int unlockedAtOpen = PetsOffer.Pets.Count(static pet => CompanionManager.IsUnlocked(pet.id));

    PetsOfferPanel(OfferTrigger trigger, (CompanionDefinition Pet, OfferRow Row)[] rows) : base(PetsOffer.Pack, PetsOffer.OfferId, trigger, Words.Of("ID_PETS_OFFER_SUB"), O.PetsEndIn,
        new PackPicture().Showing(PetsOffer.Pack), new Text(O.Pets.With(rows.Length), Font.Strong).Fits(), [.. rows.Select(static one => one.Row)])
    {
        this.rows = rows;
        // ShowTaken goes through the field, so it has to be set by now.
        ShowTaken();
    }

    protected override string Variant => $"unlocked_{unlockedAtOpen}";
    protected override Words TakenText => Words.Of("ID_PETS_OFFER_WAITING");
    protected override float TakenSeconds => 1.4f;

    protected override void ShowTaken()
    {
        foreach (var (pet, row) in rows)
            if (CompanionManager.IsUnlocked(pet.id)) row.Tell(Words.Of("ID_PETS_OFFER_OWNED"), isHis: true);
    }

    /// Then he sees them in their own screen.
    protected override void AfterTaken() => CompanionMenuUI.Open();

    static OfferRow Row(CompanionDefinition pet)
    {
        var texts = GameHost.Current.Texts;
        string Large(string text) => text.ToUpper(texts.Culture);
        return new(PetPicture.Face(pet, 44), $"{Markup.Literal(Large(CompanionManager.GetName(pet.id)))}  <size=66%><color={breed}>{Large(texts.Get(pet.breed))}</color></size>",
            Words.Of(pet.kind == CompanionDefinition.Kind.Cat ? "ID_PETS_OFFER_RIDES_DASH" : "ID_PETS_OFFER_RIDES_SEAT"));
    }

    public static bool Show(OfferTrigger trigger) => Open(new PetsOfferPanel(trigger, [.. PetsOffer.Pets.Select(static pet => (pet, Row(pet)))]));
}
