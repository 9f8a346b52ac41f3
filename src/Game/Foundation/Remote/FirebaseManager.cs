/*
 * Runs a chain of steps on start: Prepare checks dependencies, sets up crash reports and announces
 * readiness, then defaults are handed over and remote values fetched and activated. Ask turns an
 * exception into a warning and a substitute answer, and Do also awaits the outcome, so a step
 * comes down to true or false. A failed step ends in GiveUp, which sends OnRemoteConfigUpdated
 * just as success does. The ready flag and both signals live in the host's State.
 */
namespace Roadmirth.Game.Foundation;

/// Brings up the services outside, once a run: crash reports, remote values, analytics. Whatever fails, the game goes on
/// with its built-in values, and whoever waits for the values is told once.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class FirebaseManager : Component
{
    sealed class State
    {
        public bool IsReady;
        public readonly Signal Updated = new(), Ready = new();
    }

    static State Now => GameHost.State<State>();

    /// Remote values are active, or won't come in this run.
    public static Signal OnRemoteConfigUpdated => Now.Updated;
    public static Signal OnFirebaseReady => Now.Ready;
    public static bool IsFirebaseReady => Now.IsReady;

    public float productionFetchCacheHours { get; init; } = 6;
    public bool forceFetchEveryTime { get; init; }
    public bool enableCrashlyticsCollection { get; init; } = true;
    public bool reportUncaughtExceptionsAsFatal { get; init; } = true;

    static IOutsideServices Services => OutsideServices.Current;

    protected override void OnStart() => BringUp();

    async Routine BringUp()
    {
        // The || stops at the first false, so each step runs only after the one before it
        // succeeded.
        if (!await Prepare() || !await SetDefaults() || !await Fetch()) { GiveUp(); return; }
        Game.Log.Info("Firebase Fetch completed successfully.");
        // If asking throws, the status reads Failed and the run takes the GiveUp branch below.
        var (status, when) = Ask("Firebase Remote Config instance is unavailable. Cannot activate Remote Config.", () => Services.LastFetch, (FetchStatus.Failed, default));
        if (status == FetchStatus.Pending) { Warn("Firebase latest fetch call is still pending."); return; }
        if (status != FetchStatus.Succeeded)
        {
            Warn(status == FetchStatus.Throttled ? $"Firebase Fetch throttled until {when:u}" : "Firebase Fetch failed for unknown reason.");
            GiveUp();
            return;
        }
        if (!await Do("Firebase Remote Config activation failed. Using available defaults.", Services.Activate)) { GiveUp(); return; }
        Game.Log.Info($"Firebase Remote Config activated. Last fetch time: {when:u}");
        OnRemoteConfigUpdated.Send();
    }

    async Routine<bool> Prepare()
    {
        if (Ask("Firebase app creation failed. Remote Config will use local fallback values.", Services.CheckAndFixDependencies, null) is not { } check) return false;
        if (await check is var status && status != "available")
        {
            Game.Log.Error($"Could not resolve all Firebase dependencies: {status}");
            return false;
        }
        // A failure here is only logged; without crash reports the remaining services still come
        // up.
        if (Ask("Firebase Crashlytics initialization failed. Continuing without crash reporting.", ConfigureCrashReports, false)) Game.Log.Info("Firebase Crashlytics initialized.");
        // Set before the signal, because FirebaseAnalyticsManager.Initialize checks
        // IsFirebaseReady when it is called and would go on waiting if it were still false.
        Now.IsReady = FireRemoteConfig.IS_FIRE_ENABLED = true;
        OnFirebaseReady.Send();
        return true;
    }

    bool ConfigureCrashReports()
    {
        Services.ConfigureCrashReports(enableCrashlyticsCollection, reportUncaughtExceptionsAsFatal);
        return true;
    }

    Routine<bool> SetDefaults() =>
        Do("Firebase Remote Config defaults failed. Using local fallback values.", () => Services.SetDefaults(FireRemoteConfig.GetDefaultConfig()));

    /// <summary>
    /// A forced fetch or a negative setting gives an age of zero; otherwise the default is six
    /// hours.
    /// </summary>
    Routine<bool> Fetch() => Do("Firebase Fetch encountered an error.",
        () => Services.Fetch(TimeSpan.FromHours(forceFetchEveryTime ? 0 : Math.Max(0, productionFetchCacheHours))), "Firebase Fetch canceled.");

    /// False after a warning, however it went wrong.
    async Routine<bool> Do(string failed, Func<Answer<Outcome>> act, string? cancelled = null)
    {
        if (Ask(failed, act, null) is not { } answer) return false;
        var outcome = await answer;
        // Only Fetch passes a text of its own for cancelling; other steps use their failure text
        // for that too.
        if (outcome != Outcome.Done) Warn(outcome == Outcome.Cancelled ? cancelled ?? failed : failed);
        return outcome == Outcome.Done;
    }

    T Ask<T>(string failure, Func<T> question, T otherwise)
    {
        try { return question(); }
        catch (Exception mistake)
        {
            Warn($"{failure} {mistake.Message}");
            return otherwise;
        }
    }

    void GiveUp()
    {
        // Only remote values are switched off. IsReady stays as it is, so analytics goes on
        // working after a failed fetch.
        FireRemoteConfig.IS_FIRE_ENABLED = false;
        OnRemoteConfigUpdated.Send();
    }

    void Warn(string text) => Game.Log.Warn(text);
}
