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
            _ when type == typeof(Vector2) || type == typeof(Vector3) => Numbers(text) switch { [var x, var y] when type == typeof(Vector2) => new Vector2(x, y), [var x, var y, var z] when type == typeof(Vector3) => new Vector3(x, y, z), _ => null },
            _ when type == typeof(Color) => text is ['#', _, _, _, _, _, _] && uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint rgb) ? new Color(rgb) : null,
            _ when type == typeof(string[]) => text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries),
            { IsEnum: true } => Enum.GetNames(type).FirstOrDefault(name => name.Equals(text, StringComparison.OrdinalIgnoreCase)) is { } name ? Enum.Parse(type, name) : null,
            _ => null,
        };
        return value != null;
    }

    static float[] Numbers(string text)
    {
        string[] words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        float[] numbers = [.. words.Select(static word => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : float.NaN)];
        return Array.TrueForAll(numbers, float.IsFinite) ? numbers : [];
    }

    public static string Say(object? value) => value switch
    {
        null => "none",
        float number => (MathF.Round(number, 2) + 0f).ToString("0.##", CultureInfo.InvariantCulture), // never -0
        Vector2 pair => $"{Say(pair.X)} {Say(pair.Y)}",
        Vector3 place => $"{Say(place.X)} {Say(place.Y)} {Say(place.Z)}",
        Color colour => $"#{colour.Bytes & 255:X2}{colour.Bytes >> 8 & 255:X2}{colour.Bytes >> 16 & 255:X2}",
        string[] words => string.Join(", ", words),
        Thing thing => thing.Name,
        Component component => component.Path,
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// What fits where this type is wanted, if that is one of a few words.
    public static string[] Options(Type type) => type == typeof(bool) ? ["false", "true"] : type.IsEnum ? Enum.GetNames(type) : [];

    public static string Kind(Type type) => type == typeof(int) ? "a whole number" : type == typeof(float) ? "a number" : type == typeof(string) ? "a word" : type == typeof(string[]) ? "words with commas between them"
        : type == typeof(Vector2) ? "two numbers" : type == typeof(Vector3) ? "three numbers" : type == typeof(Color) ? "a colour like #E8A13C" : $"one of {string.Join(", ", Options(type))}";

    public static string Example(Type type) => type == typeof(int) || type == typeof(float) ? "5" : Options(type).LastOrDefault("name");
}
