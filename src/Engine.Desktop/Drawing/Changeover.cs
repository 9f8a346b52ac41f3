using System.Diagnostics;

namespace Roadmirth.Engine.Desktop;

/// Other settings may need fifty other shaders, which take seconds without a graphics card. They are built one after the other
/// on a small picture that nobody sees, while the game is shown as it was.
sealed class Changeover(Painter shownBy)
{
    const double Each = 12; // milliseconds of a picture
    const int Width = 60, Height = 34, Shadows = 128; // the driver also builds for sizes that are powers of two, as those of shadows

    PictureSettings? shown, wanted;
    Painter? painter;
    Rehearsal? rehearsal;

    /// It paints over what lies in the target.
    public bool IsDue(Stage stage) => shown != null && Shaders(shown) != Shaders(stage.Settings);

    /// What the next picture is drawn with. Covered: nobody sees how long it takes.
    public PictureSettings GoOn(Stage stage, bool isCovered, uint target)
    {
        var settings = stage.Settings;
        if (isCovered || !IsDue(stage)) return Show(settings);
        if (wanted != settings)
        {
            (wanted, rehearsal) = (settings, stage.Hall != null ? Rehearsal.InHall() : new());
            rehearsal.OneByOne();
        }
        painter ??= new(shownBy);
        for (long start = Stopwatch.GetTimestamp(); !rehearsal!.IsOver && Stopwatch.GetElapsedTime(start).TotalMilliseconds < Each;)
            rehearsal.Play(painter, settings with { ShadowSize = Shadows }, stage.Log, Width, Height, target);
        return rehearsal.IsOver ? Show(settings) : shown!;
    }

    PictureSettings Show(PictureSettings settings)
    {
        (wanted, rehearsal) = (null, null);
        return shown = settings;
    }

    static (bool, bool, bool, bool, int) Shaders(PictureSettings settings) =>
        (Quality.Of(settings.Preset).IsFine, settings.Effects, settings.Bloom, settings.Occlusion, settings.ShadowDistance > 0 ? settings.ShadowMaps : 0);
}
