namespace Roadmirth.Game.Foundation;

/// The player's settings, saved as they stand here. Members without a word are switches: 1 is on, 0 is off. Whoever adds one
/// writes its default beside it, as `language` has one: that is what a save without it reads.
public sealed record SettingsData
{
    /// 0 wheel, 1 buttons, 2 tilt.
    public int controlType;
    /// 0 to 1: the one that was last chosen, and each way's own.
    public float controlSensitivity, steeringControlSensitivity, buttonControlSensitivity;
    public int controlSensitivitySettingsVersion;
    /// 0 automatic, 1 manual.
    public int gearType;
    public int laneKeeping = 2;
    /// 0 normal, others progressive.
    public int throttleType;
    public float controlOpacity;
    /// 0 low, 1 medium, 2 high, 3 custom.
    public int graphicsQuality;
    /// 0 is 30, 1 is 40, 2 is 60, 3 is 50 frames a second.
    public int maxFPS;
    public int vegetationDetails, bloom, ambientOcclusion;
    /// 0 low to 2 high.
    public int textureQuality;
    public int antiAliasing, postProcessing;
    /// 0 off, 1 low to 4 ultra.
    public int shadowQuality;
    /// Metres.
    public int drawDistance;
    public float renderScale;
    public int driverHands, steerRotation, autoAttachTrailer, dynamicLights, minimap;
    /// 0.6, 0.85 or 1.
    public float trafficIntensity;
    public float cabinCameraSensitivity;
    public int invertCabinCameraInput;
    /// 0 metric, 1 imperial. The two copies follow it.
    public int unitSystem, speedUnit, distanceUnit;
    public int enableTopViewCamera, enableHoodViewCamera, enableTireViewCamera, cameraModeSettingsInitialized;
    public int cabinHands, cabinHandsSettingsInitialized, cabinSteeringLook;
    /// 1 to 3 times as often.
    public float rainChance;
    public float musicVolume, sfxVolume, vehicleVolume;
    public string language = "";

    /// What one computer can bear says nothing about another.
    public SettingsData WithPictureOf(SettingsData other) => this with
    {
        graphicsQuality = other.graphicsQuality, maxFPS = other.maxFPS, vegetationDetails = other.vegetationDetails, bloom = other.bloom, ambientOcclusion = other.ambientOcclusion,
        textureQuality = other.textureQuality, antiAliasing = other.antiAliasing, postProcessing = other.postProcessing, shadowQuality = other.shadowQuality,
        drawDistance = other.drawDistance, renderScale = other.renderScale,
    };
}
