using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

/// How long jobs take, and how far he drives for them.
static class JobTrip
{
    const string startKey = "SavedJobStartTime", totalKey = "TimeOnJobs", drivenKey = "SavedJobStartDistance", tollsKey = "SavedJobTolls";

    public static void Start(TimeManager clock)
    {
        SaveSystem.SetFloat(startKey, clock.currentGameMinutes);
        SaveSystem.SetInt(tollsKey, 0);
        SetOut();
    }

    /// He has his load: until then he drove as far as the offer had said.
    public static void SetOut() => SaveSystem.SetInt(drivenKey, Driven);

    /// Paid on its way.
    public static int Tolls => SaveSystem.GetInt(tollsKey);
    public static void PayToll(int money) => SaveSystem.SetInt(tollsKey, Tolls + money);

    /// Metres in all his life.
    static int Driven => PlayerDataManager.Instance?.PlayerData.profile.totalDistanceDriven ?? 0;

    /// Kilometres that he drove beyond the job's own way. Once round a block is none.
    public static float Detour(float way)
    {
        const float little = .1f, block = 5; // of the way; kilometres
        float more = (Driven - SaveSystem.GetInt(drivenKey, Driven)) / 1000f - way;
        return more > MathF.Max(little * way, block) ? more : 0;
    }

    /// Of the present one, or the last.
    public static float Minutes => TimeManager.Instance is { currentGameMinutes: var now } ? Math.Max(0, now - SaveSystem.GetFloat(startKey, now)) : 0;

    /// Of all that were delivered. Older saves only know how long theirs should have taken.
    public static float TotalMinutes => SaveSystem.GetFloat(totalKey, (PlayerDataManager.Instance?.PlayerData.totalMissionLength ?? 0) / 60);

    public static void Enter() => SaveSystem.SetFloat(totalKey, TotalMinutes + Minutes);
}
