using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Environment;

/// The weather in the player's record, and the new one that each day brings.
public sealed partial class WeatherManager
{
    const int mostSeeds = 999_999;
    /// Seconds in which one weather gives way to the next by itself.
    const float slowly = 150;
    int skySeed, lastWeatherRollDay = -1;
    /// By the game's clock, since this weather came: two and a half minutes each.
    int hours;
    bool isRestored;

    public bool useDailyWeatherRoll { get; init; } = true;
    /// The hour that has just ended: a new day, a new weather.
    public int dailyWeatherRollHour { get; init; } = 23;
    public bool skipDailyRollDuringActiveJob { get; init; } = true;

    static WorldData? Saved => PlayerDataManager.Instance?.PlayerData?.worldData;
    /// What a save should say: the drive's weather, or the last one while there is none.
    internal static WeatherType ToSave => Instance is { isRestored: true } weather ? weather.currentWeather : Saved?.currentWeather ?? WeatherType.Sunny;

    /// Over a garage, where no weather runs. Fog would hang in its hall, too: dark clouds stand in for it.
    internal static SkyControllerDataTemplate? SavedSky =>
        SkyControllerDataTemplate.Wish ?? (Saved is { } saved ? SkyOf(BySky(), saved.currentWeather == WeatherType.Foggy ? WeatherType.CloudyDark : saved.currentWeather, Math.Abs(saved.weatherSeed % mostSeeds)) : null);

    /// Even the same of several skies. Who wishes for another one gets it.
    void Restore()
    {
        isRestored = true;
        if (SkyControllerDataTemplate.Wish is { } sky && weatherProfiles.FirstOrDefault(binding => binding.skyProfiles.Contains(sky)) is { } wish)
        {
            useAutomaticWeatherFromSkyProfile = false;
            SetWeather(wish.weatherType, Array.IndexOf(wish.skyProfiles, sky));
        }
        else if (Saved is { } saved)
        {
            useAutomaticWeatherFromSkyProfile = false;
            SetWeather(Enum.IsDefined(saved.currentWeather) ? saved.currentWeather : WeatherType.Sunny, Math.Abs(saved.weatherSeed % mostSeeds));
            hours = saved.weatherHours;
        }
    }

    void Keep()
    {
        if (Saved is { } saved) (saved.currentWeather, saved.weatherSeed, saved.weatherHours) = (currentWeather, skySeed, hours);
    }

    /// Whatever day it is and whoever is under way: rain and fog give way to clouds, and clouds to the sun.
    void LetItPass()
    {
        const int dull = 3, cloudy = 4;
        hours++;
        if (currentWeather == WeatherType.Sunny || hours < (currentWeather == WeatherType.Cloudy ? cloudy : dull) || useAutomaticWeatherFromSkyProfile || SkyControllerDataTemplate.Wish != null) return;
        SetWeather(currentWeather == WeatherType.Cloudy ? WeatherType.Sunny : WeatherType.Cloudy, Game.Random.Index(mostSeeds), slowly);
    }

    void RollOnceADay()
    {
        if (!useDailyWeatherRoll || Time is not { } clock || clock.CurrentTime.Hour != dailyWeatherRollHour || clock.service.CurrentTime.Hour == dailyWeatherRollHour || clock.currentDay == lastWeatherRollDay) return;
        if (SkyControllerDataTemplate.Wish != null) return; // whoever asked for a sky keeps it
        if (skipDailyRollDuringActiveJob && JobRuntimeHandler.Instance is { HasActiveJob: true }) return;
        if (RollWeatherFromProfile()) lastWeatherRollDay = clock.currentDay;
    }

    public bool RollWeatherFromProfile()
    {
        if (!WeatherProfileResolver.TryPickWeather(WeatherProfileDatabase.Instance?.GetDefaultProfile(), out var weather)) return false;
        useAutomaticWeatherFromSkyProfile = false;
        SetWeather(weather, Game.Random.Index(mostSeeds), slowly);
        if (Time is { } clock) PlayerDataManager.Instance?.OnGameHourChange(clock.currentGameMinutes, clock.currentDay, currentWeather);
        return true;
    }
}
