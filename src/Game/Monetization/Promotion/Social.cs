using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Counts how often the game was started, and asks a few times for a rating, until he has gone to give one.
public static class Social
{
    public const string SessionCountKey = "SessionCount", HasRatedKey = "HasRated";
    static readonly int[] asksIn = [5, 10, 20, 40];

    sealed class State { public bool HasAsked; }

    /// Without one nobody is asked.
    public static string STORE_URL => GlobalSettings.Instance.ratingPage;

    [StartUp(Launch.AfterFirstScene)]
    static void IncrementSession(GameHost game) => Save(SessionCountKey, SaveSystem.GetInt(SessionCountKey) + 1);

    public static void MarkRated() => Save(HasRatedKey, 1);

    static void Save(string key, int value)
    {
        SaveSystem.SetInt(key, value);
        SaveSystem.SaveToDisk();
    }

    public static bool ShouldPromptForRating() => asksIn.Contains(SaveSystem.GetInt(SessionCountKey)) && SaveSystem.GetInt(HasRatedKey) != 1;

    /// Why he isn't asked; nothing when he may be.
    public static string? Obstacle => STORE_URL == "" ? "no address" : !OnboardingManager.IsMenuPartOver ? "onboarding not done" : GameHost.State<State>().HasAsked ? "asked in this run" : ShouldPromptForRating() ? null : "not now";

    public static void NoteAsked() => GameHost.State<State>().HasAsked = true;

    public static async Routine PromptRating()
    {
        if (await GarageUIHandler.OpenPage(STORE_URL)) MarkRated();
    }
}
