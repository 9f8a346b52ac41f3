using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// Reads the player's settings, repairs what is out of range, and writes them back.
public static class GameSettingsService
{
    const string key = "GAME_SETTINGS";

    /// Always a new record.
    public static SettingsData Load()
    {
        if (SaveSystem.GetRecord<SettingsData>(key) is not { } record) return ForThisMachine();
        Normalize(record);
        return record;
    }

    /// Goes to the disk with the next write.
    public static void Keep(SettingsData record) => SaveSystem.SetRecord(key, record);

    public static void Save(SettingsData record)
    {
        Keep(record);
        SaveSystem.SaveToDisk();
    }

    // ---- Defaults ----

    public static SettingsData GetDefault() => GetAndroidDefaults();

    /// A desktop draws 60 frames a second, and its first start measured what it can bear.
    static SettingsData ForThisMachine()
    {
        var record = GetDefault();
        record.maxFPS = 2;
        if (GameHost.Current.Preferences.GetInt(GraphicsPresets.MeasuredKey, -1) is >= 0 and var preset) GraphicsPresets.Apply(record, preset);
        return record;
    }

    public static SettingsData GetAndroidDefaults() => new()
    {
        controlSensitivity = SettingsManager.DefaultControlSensitivity, steeringControlSensitivity = SettingsManager.DefaultControlSensitivity,
        buttonControlSensitivity = SettingsManager.DefaultButtonControlSensitivity, controlSensitivitySettingsVersion = 1,
        controlOpacity = .25f, graphicsQuality = 1, maxFPS = 1, vegetationDetails = 1, textureQuality = 1, postProcessing = 1, shadowQuality = 2,
        drawDistance = 800, renderScale = .8f, driverHands = 1, autoAttachTrailer = 1, dynamicLights = 1, minimap = 1, trafficIntensity = .6f,
        cabinCameraSensitivity = 1.3f, unitSystem = 1, speedUnit = 1, distanceUnit = 1, cameraModeSettingsInitialized = 1,
        cabinHands = 1, cabinHandsSettingsInitialized = 1, rainChance = 1, musicVolume = .25f, sfxVolume = .8f, vehicleVolume = .85f, language = "English",
    };

    public static SettingsData GetIosStandardDefaults() => GetAndroidDefaults() with { textureQuality = 2, renderScale = .75f, vehicleVolume = .7f };

    public static SettingsData GetIosHigherDefaults() =>
        GetIosStandardDefaults() with { shadowQuality = 3, drawDistance = 1000, renderScale = .85f, trafficIntensity = .85f };

    // ---- Repair ----

    /// Old versions lack some members, which then read as 0.
    public static void Normalize(SettingsData? record)
    {
        if (record == null) return;
        NormalizePicture(record);
        NormalizeControls(record);
        (record.vehicleVolume, record.musicVolume, record.sfxVolume) = (Part(record.vehicleVolume), Part(record.musicVolume), Part(record.sfxVolume));
        if (string.IsNullOrWhiteSpace(record.language)) record.language = "English";
        record.trafficIntensity = SettingsManager.GetClosestTrafficIntensity(record.trafficIntensity <= 0 ? .6f : record.trafficIntensity);
        record.rainChance = Math.Clamp(record.rainChance, 1, 3);
        record.unitSystem = record.speedUnit = record.distanceUnit = Switch(Math.Max(record.unitSystem, Math.Max(record.speedUnit, record.distanceUnit)));
    }

    static void NormalizePicture(SettingsData record)
    {
        record.textureQuality = Math.Clamp(record.textureQuality, 0, 2);
        record.graphicsQuality = Math.Clamp(record.graphicsQuality, 0, 3);
        record.maxFPS = Math.Clamp(record.maxFPS, 0, 3);
        record.bloom = Switch(record.bloom);
        record.ambientOcclusion = Switch(record.ambientOcclusion);
        record.antiAliasing = Switch(record.antiAliasing);
        record.postProcessing = Switch(record.postProcessing);
        if (record.shadowQuality is < 0 or > 4) record.shadowQuality = 2;
        record.drawDistance = record.drawDistance <= 0 ? 800 : Math.Clamp(record.drawDistance, 400, 1200);
        record.renderScale = record.renderScale <= 0 ? .7f : Math.Clamp(record.renderScale, .4f, 1);
    }

    static void NormalizeControls(SettingsData record)
    {
        record.controlSensitivity = Part(record.controlSensitivity);
        if (record.controlSensitivitySettingsVersion == 0)
        {
            record.steeringControlSensitivity = record.buttonControlSensitivity = record.controlSensitivity;
            record.controlSensitivitySettingsVersion = 1;
        }
        record.steeringControlSensitivity = Part(record.steeringControlSensitivity);
        record.laneKeeping = Math.Clamp(record.laneKeeping, 0, (int)DrivingHelp.Steady);
        record.buttonControlSensitivity = Part(record.buttonControlSensitivity);

        record.cabinCameraSensitivity = record.cabinCameraSensitivity <= 0 ? 1.3f : Math.Clamp(record.cabinCameraSensitivity, .8f, 2);
        record.invertCabinCameraInput = Switch(record.invertCabinCameraInput);
        record.cabinSteeringLook = Switch(record.cabinSteeringLook);

        bool hasModes = record.cameraModeSettingsInitialized != 0, hasHands = record.cabinHandsSettingsInitialized != 0;
        record.enableTopViewCamera = hasModes ? Switch(record.enableTopViewCamera) : 1;
        record.enableHoodViewCamera = hasModes ? Switch(record.enableHoodViewCamera) : 1;
        record.enableTireViewCamera = hasModes ? Switch(record.enableTireViewCamera) : 1;
        record.cabinHands = hasHands ? Switch(record.cabinHands) : 1;
        record.cameraModeSettingsInitialized = record.cabinHandsSettingsInitialized = 1;
    }

    static int Switch(int value) => value > 0 ? 1 : 0;
    static float Part(float value) => Math.Clamp(value, 0, 1);
}
