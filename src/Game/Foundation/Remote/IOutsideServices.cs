namespace Roadmirth.Game.Foundation;

public enum Outcome { Done, Cancelled, Failed }

/// How the last question for new values ended.
public enum FetchStatus { Succeeded, Pending, Throttled, Failed }

/// Services that live outside of the game. Whatever they do, the game goes on: each may refuse, fail or never answer.
public interface IOutsideServices
{
    /// "available", or what is in the way.
    Answer<string> CheckAndFixDependencies();
    void ConfigureCrashReports(bool collect, bool uncaughtIsFatal);

    Answer<Outcome> SetDefaults(IReadOnlyDictionary<string, object> values);
    /// Values that are younger than this are new enough.
    Answer<Outcome> Fetch(TimeSpan cacheAge);
    (FetchStatus Status, DateTime When) LastFetch { get; }
    /// From now on GetValue gives what was fetched.
    Answer<Outcome> Activate();
    /// Its values come from the game's operators: no player can write them.
    bool IsTrusted { get; }
    /// Null or empty for an unknown key.
    string? GetValue(string key);

    void EnableAnalytics();
    /// Values are whole numbers, floating ones, texts, and lists of such maps.
    void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters);
    void SetUserProperty(string name, string value);
}

/// The services of the running game. A developer's own stand-in, until somebody brings others.
public static class OutsideServices
{
    sealed class State { public IOutsideServices Services = new LocalServices(GameHost.Current); }

    public static IOutsideServices Current
    {
        get => GameHost.State<State>().Services;
        set => GameHost.State<State>().Services = value;
    }
}
