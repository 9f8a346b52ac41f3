using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// What each control of the settings screen changes in the record.
public sealed partial class SettingsUIManager
{
    public static readonly IReadOnlyList<string>
        LanguageKeys = ["English", "German", "Russian", "French", "Hindi", "Arabic", "Indonesian", "Spanish", "Portuguese", "Vietnamese", "Chinese"],
        LanguageDisplayNames = ["English", "Deutsch", "Русский", "Français", "हिन्दी", "العربية", "Bahasa Indonesia", "Español", "Português", "Tiếng Việt", "中文"],
        UnitSystemDisplayNames = ["KMH", "MPH"];

    void Change(Action<SettingsData> change, Action commit)
    {
        if (Data is not { } record) return;
        change(record);
        commit();
    }

    void Set(Action<SettingsData> change) => Change(change, ApplyAndSave);
    void Drag(Action<SettingsData> change) => Change(change, ApplyAndSaveSoon);

    /// One switch of the picture by itself: the preset is the player's own mixture from then on.
    void SetGraphics(Action<SettingsData> change) => Set(record =>
    {
        change(record);
        record.graphicsQuality = SettingsManager.GraphicsQualityCustom;
    });

    // ---- Picture ----

    public void SetGraphicsQuality(int id) => Set(record => GraphicsPresets.Apply(record, id));
    public void SetMaxFps(int id) => Set(record => record.maxFPS = Math.Clamp(id, 0, 3));
    public void SetMaxFps50() => SetMaxFps(3);
    public void SetVegetationDetails(int id) => Set(record => record.vegetationDetails = id);
    public void SetBloom(int id) => SetGraphics(record => record.bloom = id);
    public void SetAO(int id) => SetGraphics(record => record.ambientOcclusion = id);
    public void SetTextureQuality(int id) => SetGraphics(record => record.textureQuality = Math.Clamp(id, 0, 2));
    public void SetAntiAliasingQuality(int id) => SetGraphics(record => record.antiAliasing = id);
    public void SetShadowQuality(int id) => SetGraphics(record => record.shadowQuality = Math.Clamp(id, 0, 4));

    public void SetPostProcessing(int id) => SetGraphics(record =>
    {
        record.postProcessing = id;
        if (id == 0) record.antiAliasing = 0;
    });

    /// Whole hundreds of metres. A drag that changes nothing leaves the preset alone.
    public void SetCameraDrawDistance(float metres)
    {
        int distance = Math.Clamp((int)MathF.Floor(metres / 100) * 100, 400, 1200);
        if (distance != Data?.drawDistance) Drag(record => (record.drawDistance, record.graphicsQuality) = (distance, SettingsManager.GraphicsQualityCustom));
    }

    public void SetRenderScale(float scale)
    {
        scale = Math.Clamp(scale, .4f, 1);
        if (scale != Data?.renderScale) Drag(record => (record.renderScale, record.graphicsQuality) = (scale, SettingsManager.GraphicsQualityCustom));
    }

    // ---- Driving ----

    public void SetControlType(int id) => Set(record => record.controlType = id);
    public void SetThrottleType(int id) => Set(record => record.throttleType = id);
    public void SetGearType(int id) => Set(record => record.gearType = id);
    public void SetControlsOpacity(float opacity) => Drag(record => record.controlOpacity = opacity);

    /// Each way of steering keeps its own.
    public void SetControlSensitivity(float sensitivity) => Drag(record =>
    {
        record.controlSensitivity = sensitivity = Math.Clamp(sensitivity, 0, 1);
        if (record.controlType == 1) record.buttonControlSensitivity = sensitivity;
        else record.steeringControlSensitivity = sensitivity;
    });

    public void SetDrivingHelp(DrivingHelp help)
    {
        SaveSystem.SetBool(HelpSteps.WheelKey, false);
        SaveSystem.SetBool(HelpSteps.LaterKey, false);
        Set(record => record.laneKeeping = (int)help);
    }

    public void SetDriverHands(int id) => Set(record => record.driverHands = id);
    public void SetSteerRotation(int id) => Set(record => record.steerRotation = id);
    public void SetAutoAttachTrailer(int id) => Set(record => record.autoAttachTrailer = id);
    public void SetDynamicLights(int id) => Set(record => record.dynamicLights = id);
    public void SetMinimap(int id) => Set(record => record.minimap = id);
    public void SetCabinHands(int id) => Set(record => record.cabinHands = id > 0 ? 1 : 0);
    public void SetCabinCameraInvert(int id) => Set(record => record.invertCabinCameraInput = id > 0 ? 1 : 0);
    public void SetCabinSteeringLook(int id) => Set(record => record.cabinSteeringLook = id > 0 ? 1 : 0);
    public void SetCabinCameraSensitivity(float value) => Drag(record => record.cabinCameraSensitivity = Math.Clamp(value, .8f, 2));

    /// 0, 1 or 2.
    public void SetTrafficIntensity(float value) =>
        Set(record => record.trafficIntensity = Math.Clamp((int)MathF.Round(value), 0, 2) switch { 0 => .6f, 1 => .85f, _ => 1 });

    public void SetRainChance(float value) => Drag(record => record.rainChance = Math.Clamp(MathF.Round(value * 10) / 10, 1, 3));

    public void SetUnitSystemByIndex(int index) => Set(record => record.unitSystem = record.speedUnit = record.distanceUnit = Math.Clamp(index, 0, 1));
    public void SetSpeedUnitByIndex(int index) => SetUnitSystemByIndex(index);
    public void SetDistanceUnitByIndex(int index) => SetUnitSystemByIndex(index);

    public void ToggleTopViewCameraMode() => Set(record => record.enableTopViewCamera = Other(record.enableTopViewCamera));
    public void ToggleHoodViewCameraMode() => Set(record => record.enableHoodViewCamera = Other(record.enableHoodViewCamera));
    public void ToggleTireViewCameraMode() => Set(record => record.enableTireViewCamera = Other(record.enableTireViewCamera));
    static int Other(int mode) => mode == 1 ? 0 : 1;

    // ---- Sound and language ----

    public void SetMusicVolume(float volume) => Drag(record => record.musicVolume = volume);
    public void SetSfxVolume(float volume) => Drag(record => record.sfxVolume = volume);
    public void SetVehicleVolume(float volume) => Drag(record => record.vehicleVolume = volume);

    public void SetLanguageByIndex(int index)
    {
        if (index >= 0 && index < LanguageKeys.Count) SetLanguage(LanguageKeys[index]);
        else Game.Log.Warn($"[SettingsUIManager] Invalid language index: {index}");
    }

    public void SetLanguageEnglish() => SetLanguage("English");
    public void SetLanguageHindi() => SetLanguage("Hindi");

    public void SetLanguage(string language)
    {
        if (!string.IsNullOrWhiteSpace(language)) Set(record => record.language = language);
    }
}
