using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;

namespace Roadmirth.Launcher;

/// What a dog and a cat cost: beside the truck, on their screen, in the cab, and as one is met and petted beside the road.
sealed partial class Benchmark
{
    const int soon = 120; // pictures

    /// A player has both.
    static void TakeAlong()
    {
        foreach (string pet in (ReadOnlySpan<string>)["dog_husky", "cat_tuxedo"])
        {
            CompanionManager.AddBond(pet, CompanionManager.WholeBond, BondSource.Debug);
            CompanionManager.Rename(pet, CompanionManager.GetName(pet)); // else that is celebrated first
            CompanionManager.Equip(pet);
        }
    }

    void LookAtPets()
    {
        CompanionMenuUI.Open();
        Print("pets_screen_opens_ms", Longest(3));
        Print("pets_screen_longest_ms", Longest(soon));
        GarageUIHandler.Instance!.CloseUI(CompanionMenuUI.Key);
        Longest(soon);
    }

    /// Once while he drives by, and once by hand.
    void MeetPet()
    {
        CompanionWorldSpawner.AddTestSpotAhead();
        double appears = 0;
        for (int i = 0; i < soon * 10 && WorldPet.Active.IsEmpty; i++) appears = Math.Max(appears, Longest(1));
        Print("pet_appears_longest_ms", Math.Max(appears, Longest(soon)));
        if (WorldPet.Active.FirstOrDefault()?.Pet() == true) Print("pet_petted_longest_ms", Longest(soon * 3));
    }
}
