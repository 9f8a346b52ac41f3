using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Environment;

/// Everything that makes the weather and follows it, for a scene with a sky.
public static class WeatherObjects
{
    /// Seconds until a road is wet, until it is dry, and the same for puddles.
    const float soaks = 15, dries = 90, fills = 30, dryUp = 300;
    const float windFrom = 245;

    /// With the lamps of a drive.
    internal static void AddTo(DriveParts parts)
    {
        parts.Scene.Add(New(parts.Truck));
        parts.Scene.Add(new Thing("Lamps", new OutdoorLightsManager(), new OutdoorLights(), new StreetLightManager { vehicleHandler = parts.Truck }, new FakeLightDecalManager()));
    }

    public static Thing New(VehicleHandler? truck, SkyController? sky = null)
    {
        var lightning = LightningBoltSpawner.New();
        return new("Weather", lightning,
            new WeatherManager { vehicleHandler = truck, skyController = sky, lightningSpawner = lightning.Get<LightningBoltSpawner>() },
            new WeatherRoadWetnessController { wetRoadsOnRainWeather = false, fadeInSpeed = 1 / soaks, fadeOutSpeed = 1 / dries, setTargetRoadSmoothness = 1 },
            new WeatherEffect { fadeInSpeed = 1 / fills, fadeOutSpeed = 1 / dryUp, setTargetRippleStrength = 1 },
            new Thing("Wind", new Wind()) { Angles = new(0, windFrom, 0) });
    }
}
