using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// What is around a driver: sky, sounds, time, traffic and the ways through it.
static class SurroundingsObjects
{
    public static void AddTo(DriveParts parts)
    {
        var scene = parts.Scene;
        var traffic = parts.Traffic = new TrafficSimulation { Layer = Layers.Traffic, Intensity = SettingsManager.GetTraffic(GameSettingsService.Load()) };
        scene.Add(new Thing("Ambience", [new EnvironmentAmbienceManager { globalLayers = SceneSounds.OutOfDoors(), maxActiveZones = 12 }, .. Singers.OfTheDay()]));
        var above = new Thing("Sky");
        var sky = SkyController.AddTo(above, TimeManager.SavedHour);
        above.Add(new EyesInShade());
        scene.Add(above);
        scene.Add(new Thing("Surroundings", new TimeManager { sky = sky, timeText = parts.Ui.DriverScreen.Notes.Clock.Time }, traffic,
            new RoadNavigator { WorldRoot = parts.World }, new WorldPriceManager()));
    }
}
