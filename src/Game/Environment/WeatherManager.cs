namespace Roadmirth.Game.Environment;

/// The weather of the drive. It is always fine until there is another.
[Single(Second.RemovesItself)]
public sealed class WeatherManager : Component
{
    public static WeatherManager? Instance => GameHost.Single<WeatherManager>();
    public WeatherType currentWeather { get; private set; }

    public void ApplyScriptedWeather(WeatherType weather) => currentWeather = weather;
}
