using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Environment;

/// Which weather it is, and what follows from it: a sky, rain on the truck, lightning. It follows the rain of the sky, or
/// is set: by the saved game, once a day, by jobs, by developers.
[Single(Second.RemovesItself), Order(-95)]
public sealed partial class WeatherManager : Component
{
    /// The skies of a weather; each time one of them is drawn.
    public sealed record WeatherProfileBinding(WeatherType weatherType, params SkyControllerDataTemplate?[] skyProfiles);

    /// Rain below this is none.
    const float rains = .01f, thins = 1.2f, soaks = .05f;

    public static WeatherManager? Instance => GameHost.Single<WeatherManager>();

    public IReadOnlyList<WeatherProfileBinding> weatherProfiles { get; init; } = BySky();
    public bool useAutomaticWeatherFromSkyProfile { get; private set; } = true;
    public float thunderRainThreshold { get; init; } = .8f;
    /// Drops a second on the truck.
    public float minRainRate { get; init; } = 50;
    public float maxRainRate { get; init; } = 1000;
    public VehicleHandler? vehicleHandler { get => field.IfAlive; init; }
    /// Used where no clock runs.
    public SkyController? skyController { get => field.IfAlive; init; }
    public WeatherType tempWeatherType { get; private set; }

    public WeatherType currentWeather { get; private set; }
    public WeatherType CurrentWeather => currentWeather;
    public Signal OnWeatherChange { get; } = new();

    /// Where the roads' water stands: a region that is entered later goes on from there.
    public float RoadWetnessMetallic { get; private set; }
    public float RoadWetnessRoadSmoothness { get; private set; }
    public float RoadWetnessPuddleSmoothness { get; private set; }

    public void SetRoadWetnessValues(float metallic, float roadSmoothness, float puddleSmoothness) =>
        (RoadWetnessMetallic, RoadWetnessRoadSmoothness, RoadWetnessPuddleSmoothness) = (metallic, roadSmoothness, puddleSmoothness);

    /// Each sky says to which weather it belongs.
    static IReadOnlyList<WeatherProfileBinding> BySky() =>
        [.. Content.All<SkyControllerDataTemplate>().OrderBy(sky => sky.Key, StringComparer.Ordinal).GroupBy(sky => sky.Value.Weather, sky => sky.Value).Select(all => new WeatherProfileBinding(all.Key, [.. all]))];

    static TimeManager? Time => TimeManager.Instance;
    /// Without a clock the sky that stands still says how much it rains.
    public float RainIntensity => Time?.CurrentRainIntensity ?? skyController?.Rain ?? (WeatherProfileResolver.IsRain(currentWeather) ? 1 : 0);

    protected override void OnStart()
    {
        DrawThunderTimer();
        Restore();
        Time?.OnHourChange.Listen(this, LetItPass);
        Time?.OnHourChange.Listen(this, RollOnceADay);
        SaveSystem.Writing.Listen(this, Keep);
    }

    protected override void OnUpdate()
    {
        if (useAutomaticWeatherFromSkyProfile) FollowSky(); else FollowWeather();
        Flicker();
        var (air, rain) = (Game.Stage.Air, RainIntensity > rains && WeatherProfileResolver.IsRain(currentWeather) ? RainIntensity : 0);
        bool isNew = Game.Stage.IsLoading;
        air.Rain = isNew ? rain : Approach.Steadily(air.Rain, rain, Clock.Delta / thins); // drops in the air still fall, but none out of a clear sky
        if (Time?.sky != null) air.Rain = Math.Min(air.Rain, Math.Max(0, (air.Clouds - .5f) * 5));
        LookUp(air);
        air.Damp = isNew && rain > 0 ? 1 : Approach.Steadily(air.Damp, rain > 0 ? 1 : 0, Clock.Delta * soaks);
    }

    /// No drop falls in tunnels and under roofs.
    void LookUp(Atmosphere air)
    {
        const float interval = .2f, changes = 2;
        if (air.Rain > 0 && (sinceLooked += Clock.Delta) > interval && Game.Stage.Eye is { } eye)
        {
            sinceLooked = 0;
            Shelters.Near(eye.Thing.WorldPosition, Game.Stage.Sceneries, roofs);
            isSheltered = Shelters.Cover(roofs, eye.Thing.WorldPosition);
        }
        air.Open = Approach.Steadily(air.Open, isSheltered ? 0 : 1, Clock.Delta * changes);
    }

    readonly List<Shelter> roofs = [];
    float sinceLooked;
    bool isSheltered;

    /// The air outlives the drive, and the garage is dry.
    protected override void OnDisabled()
    {
        var air = Game.Stage.Air;
        (air.Rain, air.Damp, air.Flash, air.Open) = (0, 0, 0, 1);
    }

    void FollowSky()
    {
        if (Time is not { } clock) return;
        if (!clock.IsRaining)
        {
            if (currentWeather == WeatherType.Sunny) return;
            ApplyRain(0);
            SetWeather(WeatherType.Sunny);
            return;
        }
        float rain = clock.CurrentRainIntensity;
        var target = rain > thunderRainThreshold ? WeatherType.Thunderstorm : WeatherType.Rainy;
        if (currentWeather != target) SetWeather(target);
        if (target == WeatherType.Thunderstorm) TickThunder();
        ApplyRain(rain);
    }

    void FollowWeather()
    {
        if (!WeatherProfileResolver.IsRain(currentWeather)) return;
        float rain = RainIntensity;
        if (currentWeather == WeatherType.Thunderstorm || rain > thunderRainThreshold) TickThunder();
        ApplyRain(rain);
    }

    void ApplyRain(float intensity)
    {
        intensity = Math.Clamp(intensity, 0, 1);
        vehicleHandler?.SetRainIntensity(intensity, minRainRate + intensity * (maxRainRate - minRainRate));
    }

    // ---- Setting it ----

    /// A job's, for example.
    [Command("weather.set", "Changes the weather", Example = "thunderstorm")]
    [OnPanel("Weather", "Sun", WeatherType.Sunny), OnPanel("Weather", "Clouds", WeatherType.Cloudy), OnPanel("Weather", "Fog", WeatherType.Foggy)]
    [OnPanel("Weather", "Rain", WeatherType.Rainy), OnPanel("Weather", "Storm", WeatherType.Thunderstorm)]
    public void ApplyScriptedWeather(WeatherType type)
    {
        useAutomaticWeatherFromSkyProfile = false;
        SetWeather(type);
    }

    public void SetAutomaticWeather(bool enabled) => useAutomaticWeatherFromSkyProfile = enabled;
    public void SetTempWeatherType(WeatherType type) => tempWeatherType = type;
    public void ApplyTempWeather() => ApplyScriptedWeather(tempWeatherType);

    public void SetWeather(WeatherType type) => SetWeather(type, Game.Random.Index(mostSeeds));

    void SetWeather(WeatherType type, int seed, float seconds = SkyController.Soon)
    {
        currentWeather = type;
        (skySeed, hours) = (seed, 0);
        if (SkyOf(weatherProfiles, type, seed) is not { } sky) Game.Log.Warn($"[WeatherManager] No sky profile assigned for weather type {type}.");
        else if (Time is { } clock) clock.SetSkyProfile(sky, seconds);
        else skyController?.SetSkyProfile(sky, seconds);

        bool isRain = WeatherProfileResolver.IsRain(type);
        lightningSpawner?.Thing.Active = false; // claps that still wait are dropped
        Game.Stage.Air.Flash = 0;
        if (isRain) lightningSpawner?.Thing.Active = true; else ApplyRain(0);
        vehicleHandler?.SetRain(isRain);
        OnWeatherChange.Send();
    }

    static SkyControllerDataTemplate? SkyOf(IReadOnlyList<WeatherProfileBinding> weatherProfiles, WeatherType type, int seed)
    {
        var skies = weatherProfiles.FirstOrDefault(binding => binding.weatherType == type)?.skyProfiles.OfType<SkyControllerDataTemplate>().ToArray();
        return skies is { Length: > 0 } ? skies[seed % skies.Length] : null;
    }
}
