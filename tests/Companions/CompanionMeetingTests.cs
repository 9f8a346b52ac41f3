using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Companions;

namespace Roadmirth.Tests;

/// Pets as players meet them: beside the road, on their screen, beside the truck.
public sealed class CompanionMeetingTests : GameTest
{
    const string dog = "dog_shepherd", cat = "cat_house";

    void Show(string name) => Showcases.All[name](Game);

    [Fact]
    public void A_pet_beside_the_road_trusts_who_pets_it()
    {
        Show("pet-petted");
        Assert.Equal(CompanionManager.BondPerPet, CompanionManager.GetBond(dog));
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void Who_wins_a_pet_gives_it_a_name_and_takes_it_along()
    {
        Show("pet-unlocked");
        Assert.True(CompanionManager.IsUnlocked(cat) && CompanionMenuUI.IsShown);
        Assert.True(CompanionManager.Rename(cat, "Momo") && CompanionManager.Equip(cat));
        Assert.Equal(("Momo", cat), (CompanionManager.GetName(cat), CompanionManager.GetEquippedId(CompanionDefinition.Kind.Cat)));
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
