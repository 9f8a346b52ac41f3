/*
 * Turns free-form event names, property values and parameter sets into a narrow form: short
 * lower-case names, and values that are long, double, short text or arrays of nested parameter
 * lists.
 */
using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// Makes names and values fit for the analytics service.
static class AnalyticsNames
{
    public const int Event = 40, Parameter = 40, Property = 24;
    const int parameterText = 100, propertyText = 36;

    /// Lower case, with _ for everything that isn't a plain letter or a digit.
    public static string Name(string? value, int longest)
    {
        // An empty result tells callers to drop the entry.
        if (string.IsNullOrWhiteSpace(value)) return "";
        var name = value.Trim().ToLowerInvariant();
        // Trimmed first, then cut, then replaced one for one, so "Level Up!" becomes "level_up_".
        return string.Create(Math.Min(name.Length, longest), name, static (safe, name) =>
        {
            for (int i = 0; i < safe.Length; i++) safe[i] = char.IsAsciiLetterLower(name[i]) || char.IsAsciiDigit(name[i]) ? name[i] : '_';
        });
    }

    /// <summary>
    /// Blank text is sent as "none"; other text is trimmed before it is measured and cut.
    /// </summary>
    static string Text(string? value, int longest) =>
        string.IsNullOrWhiteSpace(value) ? "none" : value.Trim() is var text && text.Length > longest ? text[..longest] : text;

    public static string PropertyValue(string? value) => Text(value, propertyText);

    /// Missing values and blank names are left out.
    public static List<KeyValuePair<string, object>> Parameters(IReadOnlyDictionary<string, object?>? parameters)
    {
        var all = new List<KeyValuePair<string, object>>();
        foreach (var (key, value) in parameters ?? new Dictionary<string, object?>())
            if (value != null && Name(key, Parameter) is { Length: > 0 } name) all.Add(new(name, Value(value)));
        return all;
    }

    /// <summary>
    /// Whole numbers and switches become long, with true as 1. Nested items go through Parameters
    /// again, under the same rules. Other types become culture-independent text of at most 100
    /// characters.
    /// </summary>
    static object Value(object value) => value switch
    {
        int whole => (long)whole,
        bool on => on ? 1L : 0L,
        float number => (double)number,
        long or double => value,
        IEnumerable<IReadOnlyDictionary<string, object?>> items => items.Select(Parameters).ToArray(),
        _ => Text(Convert.ToString(value, CultureInfo.InvariantCulture), parameterText),
    };
}
