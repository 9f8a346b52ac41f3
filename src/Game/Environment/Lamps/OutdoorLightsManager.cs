namespace Roadmirth.Game.Environment;

/// The one switch for all lamps outdoors. Nobody brings it into a scene yet: lamps follow the sun by themselves.
[Single(Second.RemovesItself)]
public sealed class OutdoorLightsManager : Component
{
    public static OutdoorLightsManager? Instance => GameHost.Single<OutdoorLightsManager>();
    public void DebugToggleLights() { }
}
