namespace Roadmirth.Game.Environment;

/// One weather with its share of the chance.
public sealed record WeightedWeatherEntry(WeatherType weatherType = WeatherType.Sunny, [Within(0, 100)] float weight = 1);

/// Hours of the day, with their share of the chance. A window may cross midnight.
public sealed record WeightedTimeEntry([Within(0, 24)] float startHour = 8, [Within(0, 24)] float endHour = 10, [Within(0, 100)] float weight = 1);

/// How often each weather comes, and when jobs begin.
[Content("weather.json", IsOne = true)]
public sealed record WeatherProfileSO(WeightedWeatherEntry[] weatherEntries, WeightedTimeEntry[] timeEntries, bool assignWeather = true, bool assignTime = true);

/// With what a job begins. What isn't used stays as the drive finds it.
public readonly record struct WeatherProfileResult(bool useStartWeather, WeatherType startWeather, bool useStartTime, float startHour)
{
    public const float Noon = 12;
}
