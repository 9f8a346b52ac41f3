namespace Roadmirth.Game.Environment;

/// Saves hold these numbers.
public enum WeatherType { Sunny, Cloudy, CloudyDark, Rainy, Thunderstorm, Foggy }
