using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// Numbers as a profile shows them.
public static class ProfileFormats
{
    static CultureInfo Culture => GameHost.Current.Texts.Culture;

    public static string FormatMoney(long value) => value switch
    {
        > 999_999_999 => string.Format(Culture, "{0:0.#}B", value / 1_000_000_000d),
        > 999_999 => string.Format(Culture, "{0:0.#}M", value / 1_000_000d),
        < 1000 => value.ToString(Culture),
        _ => string.Format(Culture, "{0:0.#}K", value / 1000d),
    };

    public static string FormatNumber(int value) => value.ToString("N0", Culture);
    public static string FormatDistance(float km) => string.Format(Culture, km >= 1000 ? "{0:0}" : "{0:0.0}", km);
    public static string FormatTime(float seconds) => string.Format(Culture, "{0}h {1}m", (int)(seconds / 3600), (int)(seconds % 3600 / 60));

    /// How full a bar is. Where nothing more is needed, it is full.
    public static float Share(int has, int needs) => needs <= 0 ? 1 : Math.Clamp(has / (float)needs, 0, 1);
}
