namespace Roadmirth.Engine;

public enum PicturePreset { Low, Medium, High }

/// How much work the picture may cost. A preset sets everything; each switch can then be changed by itself.
public sealed record PictureSettings
{
    /// Levels of detail, small things, fine surfaces.
    public PicturePreset Preset { get; init; } = PicturePreset.Medium;
    /// Size of the world's picture, as a share of the window's.
    public float Scale { get; init; } = .85f;
    /// 0: no shadows. The maps share the distance; splits are where one ends and the next begins.
    public float ShadowDistance { get; init; } = 170;
    public int ShadowSize { get; init; } = 1024;
    public int ShadowMaps { get; init; } = 2;
    public Vector2 ShadowSplits { get; init; } = new(.25f, .5f);
    /// Share of the distance over which the last shadows fade out.
    public float ShadowBorder { get; init; } = .2f;
    /// Bloom, contact shadows and the last touch to colours; without it each of them is off.
    public bool Effects { get; init; } = true;
    public bool Bloom { get; init; } = true;
    public bool Occlusion { get; init; }
    /// Several samples a pixel, for thin things.
    public bool SmoothEdges { get; init; } = true;
    /// How many times the pictures on things are halved.
    public int MipLimit { get; init; }

    public static PictureSettings Low { get; } = new()
    {
        Preset = PicturePreset.Low, Scale = .7f, ShadowDistance = 75, ShadowMaps = 1, Effects = false, Bloom = false, SmoothEdges = false, MipLimit = 1,
    };
    public static PictureSettings Medium { get; } = new();
    public static PictureSettings High { get; } = new()
    {
        Preset = PicturePreset.High, Scale = 1, ShadowDistance = 320, ShadowSize = 2048, ShadowMaps = 3, ShadowSplits = new(.09f, .32f), Occlusion = true,
    };
}
