namespace Roadmirth.Game.Environment;

/// Holds the chances of weathers and hours from the first scene on: the menu already offers jobs that begin with them.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class WeatherProfileDatabase : Component
{
    public static WeatherProfileDatabase? Instance => GameHost.Single<WeatherProfileDatabase>();

    public bool useWeatherProfiles { get; set; } = true;
    public WeatherProfileSO? defaultProfile { get; set; } = Content.Only<WeatherProfileSO>();

    public WeatherProfileSO? GetDefaultProfile() => useWeatherProfiles ? defaultProfile : null;
    public bool UseWeatherProfiles() => useWeatherProfiles;
}
