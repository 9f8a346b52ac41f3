namespace Roadmirth.Game.Environment;

/// The weather of the drive: so far its sky. It changes only when a job asks for it.
[Single(Second.RemovesItself)]
public sealed class WeatherManager : Component
{
    public static WeatherManager? Instance => GameHost.Single<WeatherManager>();
    public WeatherType currentWeather { get; private set; }

    public void ApplyScriptedWeather(WeatherType weather)
    {
        currentWeather = weather;
        TimeManager.Instance?.SetSkyProfile(weather switch
        {
            WeatherType.Sunny => SkyControllerDataTemplate.Clear,
            WeatherType.Cloudy => SkyControllerDataTemplate.Cloudy,
            _ => SkyControllerDataTemplate.Overcast,
        });
    }
}
