/*
 * Turns bond changes and petting into analytics events. Hook listens from before the first scene;
 * OnBondChanged chooses events by source, and Log adds the pet and the player's level. LogMenu
 * concerns no single pet and sends the player's segment instead.
 */
namespace Roadmirth.Game.Companions;

/// Tells the analytics how players and pets get on.
static class CompanionAnalytics
{
    [StartUp(Launch.BeforeFirstScene)]
    static void Hook(GameHost game)
    {
        CompanionManager.OnBondChanged.Listen(game, OnBondChanged);
        WorldPet.OnPetted.Listen(game, static petted => Log("pet_petted", petted.Pet.PetId, new() { ["bond_before"] = petted.Before, ["bond_after"] = petted.After }));
    }

    static void OnBondChanged(BondChange change)
    {
        if (change.Source == BondSource.Debug) return;
        // The cost is worked out again from the points gained: with 20 points for 500, a rise of
        // 30 counts as two payments, 1000.
        if (change.Source == BondSource.Money) Log("pet_bond_bought", change.Id, new() { ["bond"] = change.Bond, ["cost"] = CompanionManager.CostOf(change.Risen) });
        if (change.Source == BondSource.Ad) Log("pet_bond_ad", change.Id, new() { ["bond"] = change.Bond });
        // Comes on top of the event above when that step filled the bond. AddBond stores the
        // unlocking before it sends, so the count includes this pet.
        if (change.Bond >= CompanionManager.WholeBond)
            Log("pet_unlocked", change.Id, new() { ["source"] = change.Source == "" ? "unknown" : change.Source, ["pets_unlocked"] = CompanionManager.All.Count(pet => CompanionManager.IsUnlocked(pet.id)) });
    }

    /// What he pressed outside of a drive.
    public static void LogMenu(string eventName, string source) =>
        FirebaseAnalyticsManager.LogEvent(eventName, new Dictionary<string, object?> { ["source"] = source, ["player_segment"] = FirebaseAnalyticsManager.GetCurrentPlayerSegment() });

    static void Log(string eventName, string petId, Dictionary<string, object?> parameters)
    {
        (parameters["pet"], parameters["player_level"]) = (petId == "" ? "unknown" : petId, CompanionManager.PlayerLevel);
        FirebaseAnalyticsManager.LogEvent(eventName, parameters);
    }
}
