namespace Roadmirth.Game.Environment;

/// Wets the roads in the rain. Nobody brings it into a scene yet: roads stay dry.
public sealed class WeatherRoadWetnessController : Component
{
    public void DebugForceWetRoads() { }
    public void DebugForceDryRoads() { }
    public void DebugReturnRoadsToWeather() { }
    public string GetDebugWetnessStatus() => "";
}
