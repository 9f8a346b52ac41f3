using SkiaSharp;

namespace Roadmirth.Game.Cab;

/// The fine drops that blur a windscreen in the rain. Where blades pass there are none, and what they pushed aside lies along
/// the edge: so one sees what they are for.
static class WindscreenWater
{
    const float dots = 320, soft = .09f, edge = .03f; // for a metre; metres
    const int drops = 3600, pushed = 5000, shades = 12; // for a square metre; from the blades' edge to the full mist

    public static ScreenFilms On(WetGlass screen, IReadOnlyList<BladeTrack> blades) => new(screen, "Fine drops", isWiped => Film(screen.Size, blades, isWiped));

    static Pane Film(Vector2 size, IReadOnlyList<BladeTrack> blades, bool isWiped)
    {
        var picture = new SKBitmap(new SKImageInfo((int)(size.X * dots), (int)(size.Y * dots), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Translate(picture.Width / 2f, picture.Height); // seen from outside
        canvas.Scale(-dots, -dots);
        Mist();
        var chance = new Chance(11);
        Scatter(drops, (at, depth) =>
        {
            float radius = .0009f + .0027f * MathF.Pow(chance.Between(0, 1), 3);
            if (chance.Between(0, 1) > Share(depth)) return;
            Dot(at, radius, new(0x60, 0x6A, 0x74, 0x40));
            Dot(at - new Vector2(0, radius * .3f), radius * .7f, new(0xFF, 0xFF, 0xFF, 0x70)); // each holds the sky, upside down
        });
        if (!isWiped) Scatter(pushed, (at, depth) => { if (Math.Abs(depth) < edge * chance.Between(0, 1)) Dot(at, chance.Between(.0016f, .0045f), new(0xFF, 0xFF, 0xFF, 0x60)); });
        return new(size.X, size.Y) { Picture = new(SKImage.FromBitmap(picture)), Enabled = false }; // lit by the sky, not by the lamps of the cab

        // how much of either film there is: a blade's ends press less
        float Share(float depth) => isWiped ? Ease.Smooth(-soft / 2, soft / 2, depth) : 1 - Ease.Smooth(-soft / 2, soft / 2, depth);

        // too fine to be told apart
        void Mist()
        {
            const float step = 2 / dots, thick = 0x44;
            int Shade(float x, float y) => (int)MathF.Round(Share(ScreenFilms.Depth(blades, new(x, y))) * shades);
            for (float y = 0; y < size.Y; y += step)
                for (float x = -size.X / 2, from = x; x < size.X / 2; x += step)
                {
                    int shade = Shade(x, y);
                    if (x + step < size.X / 2 && Shade(x + step, y) == shade) continue;
                    paint.Color = new(0xF0, 0xF5, 0xFA, (byte)(thick * shade / shades));
                    if (shade > 0) canvas.DrawRect(from, y, x + step - from, step, paint);
                    from = x + step;
                }
        }

        void Scatter(int density, Action<Vector2, float> put)
        {
            for (int i = (int)(size.X * size.Y * density); i > 0; i--)
            {
                var at = new Vector2(chance.Between(-.5f, .5f), chance.Between(0, 1)) * size;
                put(at, ScreenFilms.Depth(blades, at));
            }
        }

        void Dot(Vector2 at, float radius, SKColor colour)
        {
            paint.Color = colour;
            canvas.DrawCircle(at.X, at.Y, radius, paint);
        }
    }
}
