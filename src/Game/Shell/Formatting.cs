using System.Globalization;

namespace Roadmirth.Game.Shell;

/// Distances and speeds are kept in kilometres and shown in the player's units, written as his language writes numbers.
public static class UnitFormatter
{
    const float milesPerKilometre = .621371f;

    static Localisation Texts => GameHost.Current.Texts;
    static CultureInfo Culture => Texts.Culture;

    public static bool UseMiles => GlobalSettings.Instance?.globalDistanceUnit == DistanceUnit.Miles;
    public static string DistanceSign => Texts.Get(UseMiles ? "unit.mi" : "unit.km");
    /// Beside a load, with the space that the language puts before it.
    public static string TonSign => Texts.Get("unit.t");
    public static bool UseMph => GlobalSettings.Instance?.globalSpeedUnit == SpeedUnit.MPH;

    public static float ConvertDistanceFromKm(float kilometers) => UseMiles ? kilometers * milesPerKilometre : kilometers;
    public static float ConvertSpeedFromKmh(float kilometersPerHour) => UseMph ? kilometersPerHour * milesPerKilometre : kilometersPerHour;

    /// "0" for whole numbers, "0.0" for one decimal, "0.#" for one where it says something.
    public static string FormatDistanceFromKm(float kilometers, string numberFormat) =>
        $"{ConvertDistanceFromKm(kilometers).ToString(numberFormat, Culture)} {DistanceSign}";

    /// Whoever walks counts steps: he needs no more than the nearest five metres, or feet.
    public static string FormatSteps(float metres)
    {
        const float feetPerMetre = 3.28084f, each = 5;
        float steps = MathF.Round((UseMiles ? metres * feetPerMetre : metres) / each) * each;
        return $"{Math.Max(each, steps).ToString("0", Culture)} {Texts.Get(UseMiles ? "unit.ft" : "unit.m")}";
    }

    public static string FormatSpeedFromKmh(float kilometersPerHour, string numberFormat) =>
        $"{ConvertSpeedFromKmh(kilometersPerHour).ToString(numberFormat, Culture)} {Texts.Get(UseMph ? "unit.speed.mi" : "unit.speed.km")}";
}

/// Whole dollars, as the player's language groups digits. A debt has its sign before the currency.
public static class MoneyFormatter
{
    public static Words Format(int dollars) => ((Words)$"{Sign(dollars)}${{0:N0}}").With(Math.Abs((long)dollars));
    /// For a notice that is gone before anybody changes his language.
    public static string Text(long dollars) => string.Create(GameHost.Current.Texts.Culture, $"{Sign(dollars)}${Math.Abs(dollars):N0}");
    static string Sign(long dollars) => dollars < 0 ? "-" : "";
}

public static class TweenerUtility
{
    /// Counts a shown number up or down. A count that already runs on this text ends where it stands.
    public static Text AnimateLerpText(Text text, int startValue, int endValue, string preFix = "", string postFix = "", float duration = .5f, bool useCommas = true)
    {
        var culture = GameHost.Current.Texts.Culture;
        return text.Still().Animate(duration, t =>
        {
            long value = startValue + (long)Math.Round(((long)endValue - startValue) * (double)t);
            text.Words = preFix + value.ToString(useCommas ? "N0" : "0", culture) + postFix;
        }, ease: Ease.OutCubic);
    }
}

public static class StringUtility
{
    /// "harbor_east" is shown as "Harbor".
    public static string ExtractAreaName(string? areaID)
    {
        if (string.IsNullOrEmpty(areaID)) return "";
        int cut = areaID.IndexOf('_');
        var name = cut > 0 ? areaID[..cut] : areaID;
        return char.ToUpper(name[0], GameHost.Current.Texts.Culture) + name[1..];
    }
}
