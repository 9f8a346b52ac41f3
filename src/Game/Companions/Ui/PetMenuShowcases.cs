/*
 * Sets up garage scenes for pictures by driving the game through its own managers, key presses and
 * short runs of time. The scenes build on each other: Open prepares the garage and menu, Unlock
 * presses on from there, and Unlocked adds the last bond. A change to Open's bond or selection
 * therefore alters all three menu scenes.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Companions;

/// Pets in the garage.
static class PetMenuShowcases
{
    /// Who owns the first dog and has petted the first cat.
    [Showcase("pets")]
    static void Pets(GameHost game)
    {
        Open(game);
        // Open gave this cat 40; the 20 more come .6 s later, while the menu is already showing.
        game.Add(new Thing("Petting", new Later(.6f, static () => CompanionManager.AddBond("cat_house", 20, BondSource.Pet))));
    }

    /// While the picture is taken.
    sealed class Later(float seconds, Action does) : Component
    {
        protected override void OnStart() => Do();
        async Routine Do()
        {
            await Seconds(seconds);
            does();
        }
    }

    [Showcase("pets-unlock")]
    static void Unlock(GameHost game)
    {
        Monetization.FilmShowcases.AtHand(game);
        Open(game);
        game.Run(.3);
        GarageShowcases.Press(game, Scan.Enter);
        game.Run(1);
    }

    /// At its height.
    [Showcase("pet-unlocked")]
    static void Unlocked(GameHost game)
    {
        Unlock(game);
        // With the 40 from Open this makes 100, which fills the bond.
        CompanionManager.AddBond("cat_house", 60, BondSource.Money);
        game.Run(.8);
    }

    static void Open(GameHost game)
    {
        Garage(game, GivenTruck.Usual, "dog_shepherd");
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 5;
        CompanionManager.AddBond("cat_house", 40, BondSource.Debug);
        CompanionMenuUI.Open();
        game.Run(1);
        GarageShowcases.Press(game, Scan.Right);
    }

    internal static void Garage(GameHost game, string truck, params ReadOnlySpan<string> pets)
    {
        GarageShowcases.Open(game, 48_250, truck);
        foreach (string id in pets)
        {
            // Bond first, then name, then equipping: the last two in the same order as when the
            // name pop-up saves.
            CompanionManager.AddBond(id, CompanionManager.WholeBond, BondSource.Debug);
            CompanionManager.Rename(id, CompanionManager.GetName(id));
            CompanionManager.Equip(id);
        }
    }

    /// Storm waits beside his truck, and greets the player.
    [Showcase("pet-garage")]
    static Dictionary<string, Action<GameHost>> Beside => TruckCatalogue.All.ToDictionary(static truck => truck.vehicle, static truck => (Action<GameHost>)(game =>
    {
        Garage(game, truck.truckId, "dog_husky");
        game.Run(3);
        // The dog is looked up only when the delay ends; if there is none, nothing barks.
        game.Add(new Thing("Touch", new Later(.4f, () => game.Find<CompanionDog>()?.Bark())));
    }));
}
