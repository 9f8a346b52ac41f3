namespace Roadmirth.Game.Foundation;

/// What the numbers of the settings record mean. Free of the game, so that a table of cases can ask.
public sealed partial class SettingsManager
{
    public const int GraphicsQualityLow = 0, GraphicsQualityMedium = 1, GraphicsQualityHigh = 2, GraphicsQualityCustom = 3;
    public const float SteeringRateMin = 25, SteeringRateMax = 90, DefaultSteeringRate = 75;
    public const float DefaultControlSensitivity = 10f / 13, DefaultButtonControlSensitivity = .275f;

    /// By the record's maxFPS.
    public static readonly IReadOnlyList<int> FrameRateValues = [30, 40, 60, 50];

    public static int GetFrameRate(SettingsData record) => FrameRateValues[Math.Clamp(record.maxFPS, 0, FrameRateValues.Count - 1)];

    /// Degrees a second.
    public static float GetSteeringRateFromControlSensitivity(float sensitivity) =>
        SteeringRateMin + (SteeringRateMax - SteeringRateMin) * Math.Clamp(sensitivity, 0, 1);

    public static float GetControlSensitivityForType(SettingsData? record) => record switch
    {
        null => DefaultControlSensitivity,
        { controlType: 1 } => record.buttonControlSensitivity,
        _ => record.steeringControlSensitivity,
    };

    /// The nearest of the three densities; between two of them, the lower one. 0.65 was once the name of the middle one.
    public static float GetClosestTrafficIntensity(float value)
    {
        if (Math.Abs(value - .65f) <= .001f) return .85f;
        return Math.Clamp(value, .6f, 1) switch { <= .725f => .6f, <= .925f => .85f, _ => 1 };
    }

    /// Metres.
    public static float GetShadowDistance(int shadowQuality) => GetShadows(shadowQuality).Distance;

    static (float Distance, int Size, int Maps, Vector2 Splits, float Border) GetShadows(int shadowQuality) => shadowQuality switch
    {
        1 => (60, 512, 1, Vector2.Zero, .5f),
        2 => (120, 1024, 2, new(.25f, 1), .5f),
        3 => (125, 1024, 3, new(.01f, .2f), .35f),
        4 => (160, 2048, 3, new(.02f, .14f), .35f),
        _ => (0, 512, 1, Vector2.Zero, 0),
    };

    /// What all this means for drawing. The player's own mixture draws as Medium does beyond the switches that he sees.
    public static PictureSettings GetPicture(SettingsData record)
    {
        var shadows = GetShadows(record.shadowQuality);
        return new()
        {
            Preset = record.graphicsQuality switch { GraphicsQualityLow => PicturePreset.Low, GraphicsQualityHigh => PicturePreset.High, _ => PicturePreset.Medium },
            Scale = record.renderScale,
            ShadowDistance = shadows.Distance, ShadowSize = shadows.Size, ShadowMaps = shadows.Maps, ShadowSplits = shadows.Splits, ShadowBorder = shadows.Border,
            Effects = record.postProcessing == 1, Bloom = record.bloom == 1, SmoothEdges = record.antiAliasing == 1,
            Occlusion = record.ambientOcclusion == 1 || record.graphicsQuality == GraphicsQualityHigh, // whose record leaves that switch off
            MipLimit = record.textureQuality switch { 0 => 2, 1 => 1, _ => 0 },
        };
    }
}
