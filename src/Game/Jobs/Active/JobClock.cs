using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

/// How long jobs take, on the game's clock.
static class JobClock
{
    const string startKey = "SavedJobStartTime", totalKey = "TimeOnJobs";

    public static void Start(TimeManager clock) => SaveSystem.SetFloat(startKey, clock.currentGameMinutes);

    /// Of the present one, or the last.
    public static float Minutes => TimeManager.Instance is { currentGameMinutes: var now } ? Math.Max(0, now - SaveSystem.GetFloat(startKey, now)) : 0;

    /// Of all that were delivered. Older saves only know how long theirs should have taken.
    public static float TotalMinutes => SaveSystem.GetFloat(totalKey, (PlayerDataManager.Instance?.PlayerData.totalMissionLength ?? 0) / 60);

    public static void Enter() => SaveSystem.SetFloat(totalKey, TotalMinutes + Minutes);
}
