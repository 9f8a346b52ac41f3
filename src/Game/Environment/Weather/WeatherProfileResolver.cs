/*
 * Draws a weather and a starting hour by weighted chance. The TryPick methods hand their entries
 * to Pick, which returns null when no weight is above zero; they then report false and fill in
 * Sunny or noon. Resolve joins both draws into one result. Rain weights are scaled by a multiplier
 * held in the host's state.
 */
namespace Roadmirth.Game.Environment;

/// Draws weathers and hours. The player decides how much more often than usual it rains.
public static class WeatherProfileResolver
{
    const float day = 24;
    sealed class State { public float RainChance = -1; }

    public static float RainChanceMultiplier
    {
        get
        {
            // Below zero means not loaded yet, so the settings are read on first use. The setter
            // can't bring that back, since it clamps to 1 to 3.
            var state = GameHost.State<State>();
            if (state.RainChance < 0) state.RainChance = GameSettingsService.Load().rainChance;
            return state.RainChance;
        }
        set => GameHost.State<State>().RainChance = Math.Clamp(value, 1, 3);
    }

    public static bool IsRain(WeatherType weather) => weather is WeatherType.Rainy or WeatherType.Thunderstorm;

    public static WeatherProfileResult Resolve(WeatherProfileSO? profile)
    {
        var (weather, hour) = (WeatherType.Sunny, WeatherProfileResult.Noon);
        // When the profile assigns no time, the hour isn't drawn and keeps the noon set above.
        bool hasWeather = TryPickWeather(profile, out weather), hasHour = profile is { assignTime: true } && TryPickStartHour(profile.timeEntries, out hour);
        return new(hasWeather, weather, hasHour, hasHour ? hour : WeatherProfileResult.Noon);
    }

    public static bool TryPickWeather(WeatherProfileSO? profile, out WeatherType weather)
    {
        weather = WeatherType.Sunny;
        return profile is { assignWeather: true } && TryPickWeather(profile.weatherEntries, out weather);
    }

    public static bool TryPickWeather(IReadOnlyList<WeightedWeatherEntry> entries, out WeatherType weather)
    {
        var picked = Pick(entries, Weight);
        weather = picked?.weatherType ?? WeatherType.Sunny;
        return picked != null;
    }

    public static bool TryPickStartHour(IReadOnlyList<WeightedTimeEntry> entries, out float hour)
    {
        var picked = Pick(entries, static entry => Math.Max(0, entry.weight));
        hour = picked == null ? WeatherProfileResult.Noon : PickHourInWindow(picked.startHour, picked.endHour);
        return picked != null;
    }

    /// <summary>
    /// With Sunny at 3 and Rainy at 1, a multiplier of 3 lifts rain from 1 in 4 to 3 in 6.
    /// </summary>
    public static float Weight(WeightedWeatherEntry entry) => Math.Max(0, entry.weight) * (IsRain(entry.weatherType) ? RainChanceMultiplier : 1);

    static T? Pick<T>(IReadOnlyList<T> entries, Func<T, float> weigh) where T : class
    {
        float total = 0, sum = 0;
        foreach (var entry in entries) total += weigh(entry);
        if (total <= 0) return null;
        float drawn = GameHost.Current.Random.Between(0, total);
        // Weights 3 and 1 with 3.5 drawn give the second entry. Those of zero weight are passed
        // over, or a draw of exactly 0 would pick one that stands first.
        foreach (var entry in entries)
            if (weigh(entry) is > 0 and var weight && drawn <= (sum += weight)) return entry;
        return null;
    }

    /// From 0 to 24, also across midnight.
    public static float PickHourInWindow(float startHour, float endHour)
    {
        float start = Cycle.Wrap(startHour, day), end = Cycle.Wrap(endHour, day);
        if (Math.Abs(end - start) <= 1e-6f * Math.Max(start, end)) return start;
        // From 22 to 2 the window is 24 - 22 + 2 = 4 hours long; 3 drawn gives 25, which wraps to
        // 1.
        return Cycle.Wrap(start + GameHost.Current.Random.Between(0, end > start ? end - start : day - start + end), day);
    }
}
