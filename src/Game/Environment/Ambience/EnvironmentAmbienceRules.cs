/*
 * Decides by hour and weather whether something may sound, and draws which weighted clip plays and
 * at what pitch. Nothing is remembered between calls: hours, weather and the source of chance are
 * handed in. The manager supplies hour, day bounds and weather on behalf of the zones, while the
 * zones call the clip methods directly.
 */
namespace Roadmirth.Game.Environment;

public enum EnvironmentTimeRule { Always, DayOnly, NightOnly, CustomWindow }
public enum EnvironmentWeatherRule { Any, SunnyOnly, RainOnly, NoRain, ThunderstormOnly }

public enum EnvironmentSoundCategory
{
    Nature, Insects, Farm, Sawmill, Factory, Warehouse, FuelDepot, ConstructionSite, Garage, Restaurant, Supermarket, Port, Junkyard, Refinery, Roadside, Town,
}

/// One of several sounds, with its share of the chance.
public sealed record EnvironmentWeightedAudioClip(SoundClip? clip, float weight = 1, float volume = 1, Vector2? pitchRange = null)
{
    public float Pitch(Chance chance)
    {
        // The ends may come in either order: (1.2, .9) draws between .9 and 1.2. Without a range
        // the pitch is 1.
        var (low, high) = pitchRange is { } range ? (Math.Max(.01f, Math.Min(range.X, range.Y)), Math.Max(range.X, range.Y)) : (1, 1);
        // If both ends lie below .01, `high` is still under `low`; the range then shrinks to .01
        // alone.
        return chance.Between(low, Math.Max(low, high));
    }
}

/// When something may be heard.
public static class EnvironmentAmbienceRules
{
    /// <summary>
    /// Night is whatever day is not: with 6 to 18, hour 6 is day and hour 18 is night. Equal day
    /// bounds make it day all round, so `NightOnly` never matches.
    /// </summary>
    public static bool MatchesTime(EnvironmentTimeRule rule, float currentHour, float dayStartHour, float dayEndHour, float customStartHour, float customEndHour) =>
        rule switch
        {
            EnvironmentTimeRule.DayOnly => IsWithinHourWindow(currentHour, dayStartHour, dayEndHour),
            EnvironmentTimeRule.NightOnly => !IsWithinHourWindow(currentHour, dayStartHour, dayEndHour),
            EnvironmentTimeRule.CustomWindow => IsWithinHourWindow(currentHour, customStartHour, customEndHour),
            _ => true,
        };

    /// <summary>
    /// A thunderstorm counts as rain, so it passes `RainOnly` as well as its own rule and fails
    /// `NoRain`.
    /// </summary>
    public static bool MatchesWeather(EnvironmentWeatherRule rule, WeatherType weather) => rule switch
    {
        EnvironmentWeatherRule.SunnyOnly => weather == WeatherType.Sunny,
        EnvironmentWeatherRule.RainOnly => weather is WeatherType.Rainy or WeatherType.Thunderstorm,
        EnvironmentWeatherRule.NoRain => weather is not (WeatherType.Rainy or WeatherType.Thunderstorm),
        EnvironmentWeatherRule.ThunderstormOnly => weather == WeatherType.Thunderstorm,
        _ => true,
    };

    /// It may cross midnight; equal ends mean the whole day.
    public static bool IsWithinHourWindow(float currentHour, float startHour, float endHour)
    {
        // An end of 24 wraps to 0, so 18 to 24 is handled as a window that crosses midnight, and 0
        // to 24 as equal ends.
        float start = OfDay(startHour), end = OfDay(endHour), now = OfDay(currentHour);
        if (Math.Abs(start - end) <= 1e-6f * Math.Max(1, Math.Max(start, end))) return true;
        // The start belongs to the window, the end does not. From 22 to 5, hour 23 passes by the
        // first test and 3 by the second; 5 and 12 fail both.
        return end > start ? now >= start && now < end : now >= start || now < end;
    }

    public static float OfDay(float hour) => Cycle.Wrap(hour, 24);

    /// <summary>
    /// Asks for the same as the draw below, a clip with a weight above 0, so true means that the
    /// draw finds one.
    /// </summary>
    public static bool HasClips(IReadOnlyList<EnvironmentWeightedAudioClip> clips)
    {
        for (int i = 0; i < clips.Count; i++) if (clips[i] is { clip: not null, weight: > 0 }) return true;
        return false;
    }

    /// <summary>
    /// Walks along the summed weights up to the drawn number: with weights 1 and 3 and a draw of
    /// 2.5, the first reaches only 1, the second 4, and the second is taken.
    /// </summary>
    public static EnvironmentWeightedAudioClip? GetWeightedClip(IReadOnlyList<EnvironmentWeightedAudioClip> clips, Chance chance)
    {
        float total = 0, sum = 0;
        // A negative weight counts as 0 and takes nothing from the others' share.
        foreach (var one in clips) if (one.clip != null) total += Math.Max(0, one.weight);
        if (total <= 0) return null;
        float drawn = chance.Between(0, total);
        foreach (var one in clips)
            if (one is { clip: not null, weight: > 0 } && (sum += one.weight) >= drawn) return one;
        // The total is above 0 here, so there is at least one such clip and `Last` cannot throw.
        return clips.Last(one => one is { clip: not null, weight: > 0 });
    }
}
