namespace Roadmirth.Game.Foundation;

/// What Low, Medium and High mean.
public static class GraphicsPresets
{
    /// The preference under which the first start keeps the preset that it measured.
    public const string MeasuredKey = "graphics_preset";

    /// What nobody draws needs no preset.
    public static bool IsMeasured(GameHost game) => game.Stage.Shaders == null || game.Preferences.Has(MeasuredKey);

    /// The first start finds out what this computer can draw. What the player chooses later counts more.
    public static bool KeepSuggested(GameHost game)
    {
        if (IsMeasured(game) || game.Stage.Suggested is not { } preset) return false;
        game.Preferences.SetInt(MeasuredKey, (int)preset);
        game.Preferences.Flush();
        return true;
    }

    public static void Apply(SettingsData record, int preset)
    {
        record.graphicsQuality = Math.Clamp(preset, 0, 3);
        if (record.graphicsQuality == 3) return; // the player's own mixture
        (record.renderScale, record.drawDistance, record.shadowQuality, record.textureQuality) = record.graphicsQuality switch
        {
            0 => (.55f, 500, 1, 0),
            1 => (.7f, 800, 2, 1),
            _ => (.85f, 1000, 3, 2),
        };
        record.bloom = record.postProcessing = record.graphicsQuality > 0 ? 1 : 0;
        record.antiAliasing = record.graphicsQuality == 2 ? 1 : 0;
        record.ambientOcclusion = 0;
    }
}
