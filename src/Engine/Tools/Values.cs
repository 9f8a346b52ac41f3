using System.Globalization;

namespace Roadmirth.Engine;

/// What developers type, as values, and values as they read them.
static class Values
{
    public static bool TryRead(Type type, string text, out object? value)
    {
        value = type switch
        {
            _ when type == typeof(string) => text,
            _ when type == typeof(bool) => text.ToLowerInvariant() switch { "true" or "on" or "yes" or "1" => true, "false" or "off" or "no" or "0" => false, _ => null },
            _ when type == typeof(int) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int whole) ? whole : null,
            _ when type == typeof(float) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : null,
            { IsEnum: true } => Enum.GetNames(type).FirstOrDefault(name => name.Equals(text, StringComparison.OrdinalIgnoreCase)) is { } name ? Enum.Parse(type, name) : null,
            _ => null,
        };
        return value != null;
    }

    public static string Say(object? value) => value switch
    {
        null => "none",
        float number => number.ToString("0.##", CultureInfo.InvariantCulture),
        Thing thing => thing.Name,
        Component component => component.Path,
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// What fits where this type is wanted, if that is one of a few words.
    public static string[] Options(Type type) => type == typeof(bool) ? ["false", "true"] : type.IsEnum ? Enum.GetNames(type) : [];

    public static string Kind(Type type) => type == typeof(int) ? "a whole number" : type == typeof(float) ? "a number" : type == typeof(string) ? "a word" : $"one of {string.Join(", ", Options(type))}";

    public static string Example(Type type) => type == typeof(int) || type == typeof(float) ? "5" : Options(type).LastOrDefault("name");
}
