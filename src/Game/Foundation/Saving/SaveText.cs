using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// How values are written into the save: the same on every machine, whatever language it speaks.
static class SaveText
{
    const char comma = '|';

    public static string Of(int value) => value.ToString(CultureInfo.InvariantCulture);
    public static string Of(bool value) => value ? "1" : "0";
    public static string Of(params ReadOnlySpan<float> values)
    {
        var parts = new string[values.Length];
        for (int i = 0; i < parts.Length; i++) parts[i] = values[i].ToString("R", CultureInfo.InvariantCulture);
        return string.Join(comma, parts);
    }

    public static int Int(string text) => int.TryParse(Tidy(text), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : 0;

    public static float Float(string text) =>
        float.TryParse(Tidy(text), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : 0;

    /// Null unless there are exactly so many.
    public static float[]? Floats(string text, int count) =>
        text.Split(comma) is var parts && parts.Length == count ? Array.ConvertAll(parts, Float) : null;

    /// Older versions wrote as the player's language does: "−1,5".
    static string Tidy(string text) => text.Replace('\u2212', '-') is var tidy && tidy.Count(',') == 1 ? tidy.Replace(',', '.') : tidy;
}
