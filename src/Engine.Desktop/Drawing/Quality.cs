namespace Roadmirth.Engine.Desktop;

/// What a preset means for drawing, beyond the settings that the player sees.
readonly record struct Quality(float Detail, float Props, float Vehicles, bool IsFine, int Beams, int Samples)
{
    /// How much farther the details of other vehicles reach than the player's own: they come nearer so fast that each change
    /// must be over in time. And the finest of their levels.
    public float Traffic { get; init; } = 1;
    public int Finest { get; init; }
    public bool IsMirror { get; init; }
    /// Far things are but a few pixels large in it.
    public bool IsSmall { get; init; }

    /// Small pictures need little detail. On weak computers woods and cliffs have hardly any to spare: right behind the trailer they would turn into
    /// others from one picture to the next.
    public Quality ForMirrors => (IsFine ? this with { Detail = Detail * .4f, Props = Props * .4f } : this) with { Vehicles = Vehicles * .3f, Traffic = 1, IsMirror = true };

    /// Levels of detail suit pictures of so many lines; lower ones don't show them from so far away.
    const float Lines = 1080;
    /// With less than this share of them a picture is small.
    const float Small = .8f;

    public Quality For(int lines)
    {
        float share = IsFine ? Math.Clamp(lines / Lines, .5f, 1) : 1;
        return this with { Detail = Detail * share, Props = Props * share, Vehicles = Vehicles * share, IsSmall = share < Small };
    }

    public static Quality Of(PicturePreset preset) => preset switch
    {
        PicturePreset.Low => new(.55f, .65f, .35f, false, 4, 1) { Traffic = 1.6f, Finest = 1 },
        PicturePreset.Medium => new(1.2f, 1.2f, 1, true, 6, 4) { Traffic = 1.5f },
        _ => new(3, 3, 1.6f, true, 8, 4) { Traffic = 1.5f },
    };
}
