/*
 * Gives testers one command that wipes all pet progress and one that adds bond. After a reset,
 * State holds the time until which the panel's button says DONE.
 */
namespace Roadmirth.Game.Companions;

/// What testers may do with pets.
public static class CompanionDebugActions
{
    const float told = 1.2f; // real seconds

    sealed class State { public double DoneUntil = double.MinValue; }

    /// Its button says for a moment that it was done.
    static string Done => GameHost.Current.Clock.RealNow < GameHost.State<State>().DoneUntil ? "DONE" : "";

    [Command("pets.reset", "Takes bond, names and all pets away"), OnPanel("Pets", "Reset pets", Says = nameof(Done))]
    public static void ResetPetProgress()
    {
        var game = GameHost.Current;
        // Returns before DoneUntil is set, so the button doesn't claim a reset that never
        // happened.
        if (!SaveSystem.loaded) { game.Log.Warn("[Companion] Save not loaded yet - pet progress not reset."); return; }
        CompanionManager.ResetAll();
        game.Log.Info("[Companion] Pet progress reset from the debug console.");
        GameHost.State<State>().DoneUntil = game.Clock.RealNow + told;
    }

    /// <summary>
    /// The debug source passes the level lock. A negative amount lowers the bond, from 30 by -50 to
    /// 0, but a pet already unlocked stays at 100.
    /// </summary>
    [Command("pets.bond", "Adds to a pet's bond", Example = "dog_shepherd 100")]
    public static string AddBond(string pet, int amount) => $"{pet}: {CompanionManager.AddBond(pet, amount, BondSource.Debug)}";
}
