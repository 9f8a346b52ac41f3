using SkiaSharp;

namespace Roadmirth.Game.Cab;

/// What the road threw onto the windscreen.
sealed class WindscreenDirt(Vector2 size, IReadOnlyList<BladeTrack> blades)
{
    const float dots = 160, soft = .2f; // for a metre; metres
    static readonly SKColor dust = new(0xCC, 0xB6, 0x92);

    public static ScreenFilms On(WetGlass screen, IReadOnlyList<BladeTrack> blades)
    {
        var dirt = new WindscreenDirt(screen.Size, blades);
        return new(screen, "Dirt", isWiped => dirt.Film(isWiped ? dirt.Smeared : dirt.Thrown));
    }

    Pane Film(Func<Vector2, float, float> thickness)
    {
        var picture = new SKBitmap(new SKImageInfo((int)(size.X * dots), (int)(size.Y * dots), SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (int y = 0; y < picture.Height; y++)
            for (int x = 0; x < picture.Width; x++)
            {
                var place = new Vector2(size.X / 2 - x / dots, size.Y - y / dots); // from outside
                picture.SetPixel(x, y, dust.WithAlpha((byte)(255 * Math.Clamp(thickness(place, ScreenFilms.Depth(blades, place)), 0, 1))));
            }
        return new(size.X, size.Y) { Picture = new(SKImage.FromBitmap(picture)), Enabled = false }; // outside: the cab's lamps don't light it
    }

    /// Clouds of dust with splashes in them, thicker below, and a rim where the blades leave what they take along.
    float Thrown(Vector2 at, float depth)
    {
        const float rim = .05f, sill = .1f; // there the glass ends before one's eyes do
        float splash = Perlin.At(at.X * 70, at.Y * 70) > .74f ? .2f : 0, pushed = Math.Clamp(1 + depth / rim, 0, 1);
        return Outside(depth) * Ease.Smooth(0, sill, Math.Min(at.Y, size.X / 2 - Math.Abs(at.X))) * (.52f + .4f * (Perlin.At(at.X * 3, at.Y * 3) - .5f) + .2f * (Perlin.At(at.X * 26, at.Y * 26) - .5f) + splash + .14f * (1 - at.Y / size.Y) + .1f * pushed);
    }

    /// Thin, in lines that the rubber drew.
    float Smeared(Vector2 at, float depth)
    {
        float away = blades.Count == 0 ? 0 : blades.Min(blade => Vector2.Distance(at, blade.pivot));
        return (1 - Outside(depth)) * (.26f + .3f * (Perlin.At(away * 70, 3) - .5f) + .2f * (Perlin.At(at.X * 6, at.Y * 6) - .5f));
    }

    /// Towards its ends a blade presses less: no sharp edge.
    static float Outside(float depth) => 1 - Ease.Smooth(-soft / 4, soft, depth);
}
