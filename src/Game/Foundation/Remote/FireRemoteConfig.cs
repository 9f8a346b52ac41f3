/*
 * Answers a typed read in two steps. Remote gets the service's text while the run's state is on;
 * if that is null or doesn't parse, Default converts the entry in defaultConfigValues, or returns
 * the caller's fallback where there is none. An exception from the service switches the state off,
 * and reads then go straight to the defaults until it is switched on again.
 */
using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// Reads values that the game's operators can change after release. Without an answer from them, and for an empty one, the
/// built-in value holds: no reader ever notices a failure.
public static partial class FireRemoteConfig
{
    const string DUMMY_VALUE = "None";

    sealed class State { public bool IsOn, IsFailureLogged; }
    static State Now => GameHost.State<State>();

    public static bool IS_FIRE_ENABLED { get => Now.IsOn; internal set => Now.IsOn = value; }

    public static IReadOnlyDictionary<string, object> GetDefaultConfig() => defaultConfigValues;
    /// <summary>
    /// Remote treats these texts as no answer, so an operator can publish "None" to get the
    /// built-in value back.
    /// </summary>
    public static bool IsDummyStrValue(string? text) => string.IsNullOrEmpty(text) || text == DUMMY_VALUE;

    /// <summary>
    /// Parsing null fails, so a missing remote value and a malformed one take the same way. The
    /// fallback counts only for keys without a built-in entry: where the table says 3, the result
    /// is 3 whatever the caller passes.
    /// </summary>
    public static long GetLong(string key, long fallback = 0) =>
        long.TryParse(Remote(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : GetDefaultLong(key, fallback);

    public static bool GetBool(string key, bool fallback = false) => Remote(key)?.ToLowerInvariant() switch
    {
        "true" or "1" or "yes" or "on" => true,
        "false" or "0" or "no" or "off" => false,
        _ => GetDefaultBool(key, fallback),
    };

    /// <summary>
    /// Parsing accepts "NaN" and "Infinity", so the finite check is what sends those to the
    /// default.
    /// </summary>
    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(Remote(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : GetDefaultFloat(key, fallback);

    public static string GetString(string key, string fallback = "") => Remote(key) ?? GetDefaultString(key, fallback);

    public static long GetDefaultLong(string key, long fallback) => Default(key, fallback, Convert.ToInt64);
    public static bool GetDefaultBool(string key, bool fallback) => Default(key, fallback, Convert.ToBoolean);
    public static float GetDefaultFloat(string key, float fallback) => Default(key, fallback, Convert.ToSingle);
    public static string GetDefaultString(string key, string fallback) => Default(key, fallback, Convert.ToString)!;

    static T Default<T>(string key, T fallback, Func<object, IFormatProvider, T> convert)
    {
        if (!defaultConfigValues.TryGetValue(key, out var value)) return fallback;
        try { return convert(value, CultureInfo.InvariantCulture); }
        catch (Exception mistake) when (mistake is FormatException or InvalidCastException or OverflowException)
        {
            GameHost.Current.Log.Error(null, $"Invalid defaultConfigValues for {key}", mistake);
            return fallback;
        }
    }

    /// Null where the built-in value holds.
    static string? Remote(string key)
    {
        if (!Now.IsOn) return null;
        try { return OutsideServices.Current.GetValue(key) is { } value && !IsDummyStrValue(value) ? value : null; }
        catch (Exception mistake)
        {
            MarkRemoteConfigUnavailable(mistake);
            return null;
        }
    }

    /// For the rest of this run.
    public static void MarkRemoteConfigUnavailable(Exception exception)
    {
        Now.IsOn = false;
        // The state goes off on each failure, but the warning is written once a run, even if the
        // state was switched on again in between.
        if (Now.IsFailureLogged) return;
        Now.IsFailureLogged = true;
        GameHost.Current.Log.Warn($"Firebase Remote Config is unavailable. Using local fallback values. {exception.Message}");
    }
}
