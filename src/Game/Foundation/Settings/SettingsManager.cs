using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// Turns the player's settings into what he sees, hears and drives. One lives in the menu and one in the drive.
public sealed partial class SettingsManager : Component
{
    IVehicleSettings? vehicleUtils;
    IVehicleViews? vehicleEffects;

    /// In the drive: the truck's settings count too.
    public bool IsGame { get; init; }
    public SettingsData? Data { get; private set; }
    /// Shares the record.
    public SettingsUIManager SettingsUI { get; } = new();

    protected override void OnCreated()
    {
        SettingsUI.Manager = this;
        Thing.Add(SettingsUI);
    }

    /// Without a vehicle in the menu.
    public void LoadGameSettings(IVehicleSettings? vehicle = null, IVehicleViews? effects = null)
    {
        Data = GameSettingsService.Load();
        (vehicleUtils, vehicleEffects) = (vehicle, effects);
        SettingsUI.SetData(Data);
        ApplyAll(Data);
        Game.Display.WaitsForScreen = false; // the frame rate that the player chose governs
    }

    public void ApplyAll(SettingsData record)
    {
        ApplyLanguage(record);
        ApplyUnits(record);
        ApplyGraphics(record);
        ApplyAudio(record);
        WeatherProfileResolver.RainChanceMultiplier = record.rainChance;
        if (IsGame) ApplyToTruck(record);
    }

    void ApplyLanguage(SettingsData record)
    {
        string language = string.IsNullOrWhiteSpace(record.language) ? "English" : record.language;
        if (!Game.Texts.Speak(language))
        {
            Game.Log.Warn($"[SettingsManager] Language '{language}' not found. Falling back to English.");
            Game.Texts.Speak(record.language = language = "English");
        }
        if (PlayerDataManager.Instance is { } owner && owner.GetLanguage() != language) owner.SetLanguage(language);
    }

    static void ApplyUnits(SettingsData record)
    {
        bool isImperial = record.unitSystem == 1;
        GlobalSettings.Instance.globalSpeedUnit = isImperial ? SpeedUnit.MPH : SpeedUnit.KPH;
        GlobalSettings.Instance.globalDistanceUnit = isImperial ? DistanceUnit.Miles : DistanceUnit.Kilometers;
    }

    void ApplyGraphics(SettingsData record)
    {
        Game.Display.FrameRate = GetFrameRate(record);
        Game.Stage.Settings = GetPicture(record);
    }

    static void ApplyAudio(SettingsData record)
    {
        BackgroundMusicManager.Instance?.SetMusicVolume(record.musicVolume);
        GameSfxManager.Instance?.SetSfxVolume(record.sfxVolume);
    }

    /// The share of all vehicles that drives. On his first delivery somebody new would learn to drive in a queue.
    public static float GetTraffic(SettingsData record)
    {
        const float calm = .6f;
        bool isFirst = JobRuntimeHandler.Instance is { HasActiveJob: true } && PlayerDataManager.Instance is { PlayerData.missionsCompleted: 0 };
        return record.trafficIntensity * (isFirst ? calm : 1);
    }

    /// Those who are too many drive out of sight first.
    static void ApplyTraffic(SettingsData record)
    {
        float share = GetTraffic(record);
        if (TrafficSimulation.Instance is not { } traffic || traffic.Intensity == share) return;
        traffic.Intensity = share;
        traffic.SetDensity((int)MathF.Round(traffic.PoolSize * traffic.Intensity));
    }

    void ApplyToTruck(SettingsData record)
    {
        ApplyTraffic(record);
        if (vehicleUtils is not { } truck) { Game.Log.Warn("[SettingsManager] Cannot load game settings. VehicleUtils not found!"); return; }
        truck.SetVehicleCameraDrawDistance(record.drawDistance);
        truck.SetVehicleCameraAntiAliasing(record.antiAliasing);
        truck.SetCameraPostProcessing(record.postProcessing);

        truck.SetGearType(record.gearType);
        truck.SetSteeringDegreesPerSecondLimit(GetSteeringRateFromControlSensitivity(GetControlSensitivityForType(record)));
        if (Drive.Driver.Instance is { } driver) driver.Help = (DrivingHelp)record.laneKeeping;

        truck.SetDynamicHeadlights(record.dynamicLights);
        truck.SetCabinCameraInputSettings(record.cabinCameraSensitivity, record.invertCabinCameraInput == 1);
        truck.SetCabinSteeringLook(record.cabinSteeringLook == 1);
        vehicleEffects?.ApplyCameraModeSettings(record.enableTopViewCamera, record.enableHoodViewCamera, record.enableTireViewCamera);
        vehicleEffects?.SetCabinHandsVisible(record.cabinHands == 1);
        truck.SetVehicleVolume(record.vehicleVolume);
    }
}
