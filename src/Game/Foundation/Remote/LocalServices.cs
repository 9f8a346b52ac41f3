using System.Text.Json;

namespace Roadmirth.Game.Foundation;

public enum Mood { Answers, Refuses, Fails, StaysSilent }

/// Stands in for the services outside: values from a developer's file, "remote.json" beside the save, and a list of what
/// was reported. Nothing leaves the machine. Its mood can be set, to see how the game copes.
public sealed class LocalServices(GameHost game) : IOutsideServices
{
    const int longest = 1000;
    readonly Dictionary<string, string> values = new()
    {
        // nobody wants an ad after every delivery and at every border
        [FireRemoteConfig.Parameters.AD_UNLOCK_LEVEL_END] = "999", [FireRemoteConfig.Parameters.AD_UNLOCK_LEVEL_INGAME] = "999",
        // nor, before he is at home in the game, one that he didn't ask for
        [FireRemoteConfig.Parameters.MENU_PLAY_AD_MIN_LEVEL] = "10",
        // trucks are what he drives for: as presents they come late, and seldom
        [FireRemoteConfig.Parameters.STARTER_OFFER_MIN_LEVEL] = "25", [FireRemoteConfig.Parameters.SAVER_OFFER_MIN_LEVEL] = "25",
        [FireRemoteConfig.Parameters.STARTER_OFFER_COOLDOWN_HOURS] = "72", [FireRemoteConfig.Parameters.SAVER_OFFER_COOLDOWN_HOURS] = "72",
        // about what a delivery brings in the first hours: at the usual price a dog is dearer than three trucks
        [FireRemoteConfig.Parameters.COMPANION_MONEY_COST] = "5000",
    };

    public Mood Mood { get; set; }
    public bool IsTrusted => false;
    public List<string> Reports { get; } = [];

    public Answer<string> CheckAndFixDependencies() => Answer("available", "unavailable");
    public void ConfigureCrashReports(bool collect, bool uncaughtIsFatal) => Fail();
    public Answer<Outcome> SetDefaults(IReadOnlyDictionary<string, object> values) => Answer(Outcome.Done, Outcome.Cancelled);

    public Answer<Outcome> Fetch(TimeSpan cacheAge)
    {
        LastFetch = (Mood == Mood.Refuses ? FetchStatus.Throttled : FetchStatus.Succeeded, game.Clock.Utc);
        return Answer(Outcome.Done, Outcome.Done);
    }

    public (FetchStatus Status, DateTime When) LastFetch { get; private set; } = (FetchStatus.Pending, default);

    public Answer<Outcome> Activate()
    {
        try
        {
            if (game.Folder.Read("remote.json", 1 << 20) is { } bytes)
                foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(bytes) ?? []) values[key] = value.ToString();
        }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException or JsonException) { game.Log.Warn($"remote.json: {mistake.Message}"); }
        return Answer(Outcome.Done, Outcome.Cancelled);
    }

    public string? GetValue(string key)
    {
        Fail();
        return values.GetValueOrDefault(key);
    }

    public void EnableAnalytics() => Fail();
    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
        Note($"{name} {string.Join(' ', parameters.Select(one => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{one.Key}={one.Value}")))}".TrimEnd());
    public void SetUserProperty(string name, string value) => Note($"{name}: {value}");

    void Note(string report)
    {
        Fail();
        if (Reports.Count == longest) Reports.RemoveAt(0);
        Reports.Add(report);
    }

    Answer<T> Answer<T>(T yes, T no)
    {
        Fail();
        var answer = new Answer<T>();
        if (Mood != Mood.StaysSilent) answer.Give(Mood == Mood.Refuses ? no : yes);
        return answer;
    }

    void Fail()
    {
        if (Mood == Mood.Fails) throw new IOException("The service is told to fail");
    }
}
