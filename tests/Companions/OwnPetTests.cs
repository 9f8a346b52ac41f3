/*
 * Plays the pet features as a player would: a showcase sets the scene, presses and time are fed
 * into the game, and then the front screen, the managers' data or the things in the world are
 * checked. `Front` is the garage canvas's top screen, looked up anew at each use, so after a press
 * it may be another screen. `Game.Run` follows the presses to give the screens time to change, and
 * a check without it could still meet the old one.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Pets that a player has won or bought, on their screen and beside his truck.
public sealed class OwnPetTests : GameTest
{
    const string cat = "cat_house";

    void Show(string name) => Showcases.All[name](Game);

    [Fact]
    public void Who_wins_a_pet_gives_it_a_name_and_takes_it_along()
    {
        Show("pet-unlocked");
        Assert.True(CompanionManager.IsUnlocked(cat) && CompanionMenuUI.IsShown);
        Assert.True(CompanionManager.Rename(cat, "Momo") && CompanionManager.Equip(cat));
        Assert.Equal(("Momo", cat), (CompanionManager.GetName(cat), CompanionManager.GetEquippedId(CompanionDefinition.Kind.Cat)));
        Assert.Empty(Game.Log.Errors);
    }

    Screen? Front => GarageUIHandler.Instance!.Screen!.Canvas!.Top;

    [Fact]
    public void A_pop_up_closed_in_a_hurry_hides_no_celebration()
    {
        Show("pets-unlock");
        CompanionManager.AddBond(cat, 60, BondSource.Money);
        // The pop-up gets just .2 s before Back, and the name pop-up must still come after it. Two
        // seconds after that is closed too, the menu must be in front, with no second celebration
        // over it.
        Game.Run(.2);
        Front!.Press(Key.Back);
        Game.Run(.2);
        Assert.IsType<PetNamePopup>(Front);
        Front!.Press(Key.Back);
        Game.Run(2);
        Assert.IsType<CompanionMenuUI>(Front); // once only
        ((CompanionMenuUI)Front!).Cards.First(card => card.Pet.id == cat).Left.Clicked!();
        Game.Run(.1);
        Assert.True(Front!.First!.Reachable); // he can still give it a name
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void One_press_too_many_pays_for_no_pet()
    {
        Show("pets-unlock");
        PlayerEconomyManager.Instance!.AddMoney(100_000, notify: false, playSound: false);
        Game.Run(1);
        // Read after the first second has run, so what that second did to the money doesn't count.
        // With 100,000 more in hand a purchase by Enter would show as a difference.
        int before = PlayerEconomyManager.Instance.PlayerCurrentMoney;
        Assert.IsType<PetUnlockPopup>(Front);
        Game.Input.Press(Scan.Enter);
        Game.Run(.5);
        Assert.IsType<CompanionMenuUI>(Front);
        Assert.Equal(before, PlayerEconomyManager.Instance.PlayerCurrentMoney);
    }

    sealed class Page : Screen { public Page(Node banner) => Content = new Layer(banner); }

    [Fact]
    public void The_garage_names_the_pet_that_trusts_him_most()
    {
        FoundationObjects.AddTo(Game);
        var banner = new CompanionMenuBanner();
        Game.Add(new CanvasView()).Canvas.Open(new Page(banner));
        // The rows build on each other, so their order matters. The dog's 40 beats the cat's 20,
        // yet after 60 more the cat's name is back: the banner doesn't simply take the highest
        // bond.
        foreach (var (pet, bond, says) in new[] { (cat, 0, "pets.banner"), (cat, 20, "Maple"), ("dog_shepherd", 40, "Max"), ("dog_shepherd", 60, "Maple") })
        {
            CompanionManager.AddBond(pet, bond, "present");
            Game.Run(.1);
            Assert.True(Reads(banner, says), says);
        }

        static bool Reads(Node part, string says) => part is Text text ? text.Words.Text == says : part.Children.Any(child => Reads(child, says));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void Who_takes_the_pets_pack_meets_a_pet_at_once(bool isOnTheirScreen, bool isInAHurry)
    {
        Show("pets");
        // Adds the pack's full price, so that the claim below can be paid whatever he had before.
        PlayerEconomyManager.Instance!.AddMoney(PetsOffer.Pack.Price, notify: false, playSound: false);
        if (!isOnTheirScreen) Front!.Press(Key.Back);
        Game.Run(.5);
        Assert.True(PetsOfferPanel.Show(isOnTheirScreen ? OfferTrigger.PetsScreen : OfferTrigger.MenuBanner));
        var offer = (PetsOfferPanel)Front!;
        offer.claimButton.Clicked!();
        Game.Run(.3);
        Assert.Same(offer, Front);
        if (isInAHurry) offer.Press(Key.Back);
        Game.Run(isInAHurry ? .3 : 1.5);
        Assert.IsType<PetNamePopup>(Front);
        Assert.True(CompanionManager.IsAnyNameless);
        // Neither press gives a name. Even so, all three cases must end in the garage with no pet
        // counted as nameless.
        for (int i = 0; i < 2; i++)
        {
            Front!.Press(Key.Back);
            Game.Run(.5);
        }
        Assert.Equal((true, false), (Front is GarageScreen, CompanionManager.IsAnyNameless)); // he has seen them
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void Beside_the_truck_waits_the_dog_or_else_the_cat()
    {
        Show("pet-garage-heron");
        Assert.Equal("dog_husky", CompanionMenuPet.Outside?.id);
        Assert.NotNull(Game.Find<CompanionDog>());
        CompanionManager.Unequip("dog_husky");
        Game.Run(1);
        Assert.Null(Game.Find<CompanionDog>());
        Assert.Empty(Game.Log.Errors);
    }
}
