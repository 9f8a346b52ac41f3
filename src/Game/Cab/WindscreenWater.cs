using Roadmirth.Models;
using SkiaSharp;

namespace Roadmirth.Game.Cab;

/// The fine drops that blur a windscreen in the rain. Where blades pass there are none, and what they pushed aside lies along
/// the edge: so one sees what they are for.
sealed class WindscreenWater
{
    const float dots = 320, least = .02f, edge = .016f; // for a metre; share; metres
    readonly Pane around, wiped;

    public WindscreenWater(WetGlass screen, IReadOnlyList<BladeTrack> blades)
    {
        using var swept = new SKPath();
        foreach (var blade in blades) swept.Op(Sector(blade), SKPathOp.Union, swept);
        screen.Thing.Add(new Thing("Fine drops", around = Film(screen.Size, swept, SKClipOperation.Difference), wiped = Film(screen.Size, swept, SKClipOperation.Intersect)) { Position = new(0, screen.Size.Y / 2, 0), Angles = new(0, 180, 0) });
    }

    /// How hard it rains, and how wet the place of the blades has become; from 0 to 1.
    public void Show(float rain, float since)
    {
        (around.Film, around.Enabled) = (rain, rain > least);
        (wiped.Film, wiped.Enabled) = (rain * since, rain * since > least);
    }

    static SKPath Sector(BladeTrack blade)
    {
        const float round = 180 / MathF.PI;
        float from = blade.angleStart * round, sweep = MathF.IEEERemainder(blade.angleEnd - blade.angleStart, MathF.Tau) * round;
        using var path = new SKPathBuilder();
        path.ArcTo(Circle(blade.reachOuter), from, sweep, true);
        path.ArcTo(Circle(blade.reachInner), from + sweep, -sweep, false);
        path.Close();
        return path.Detach();

        SKRect Circle(float radius) => new(blade.pivot.X - radius, blade.pivot.Y - radius, blade.pivot.X + radius, blade.pivot.Y + radius);
    }

    static Pane Film(Vector2 size, SKPath swept, SKClipOperation part)
    {
        var picture = new SKBitmap(new SKImageInfo((int)(size.X * dots), (int)(size.Y * dots), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Translate(picture.Width / 2f, picture.Height); // seen from outside
        canvas.Scale(-dots, -dots);
        canvas.Save();
        canvas.ClipPath(swept, part, antialias: true);
        canvas.DrawColor(new(0xF0, 0xF5, 0xFA, 0x44));
        var chance = new Chance(11);
        for (int i = (int)(size.X * size.Y * 3600); i > 0; i--)
        {
            float radius = .0011f + .0038f * MathF.Pow(chance.Between(0, 1), 3), x = chance.Between(-.5f, .5f) * size.X, y = chance.Between(0, 1) * size.Y;
            Dot(x, y, radius, new(0x60, 0x6A, 0x74, 0x90));
            Dot(x, y - radius * .3f, radius * .7f, new(0xFF, 0xFF, 0xFF, 0xC8)); // each holds the sky, upside down
        }
        canvas.Restore();
        if (part == SKClipOperation.Difference) Rim();
        return new(size.X, size.Y) { Picture = new(SKImage.FromBitmap(picture)), Enabled = false }; // lit by the sky, not by the lamps of the cab

        // what the blades pushed aside
        void Rim()
        {
            using var along = new SKPathMeasure(swept);
            for (float at = 0; at < along.Length; at += edge * chance.Between(.1f, .5f))
            {
                var place = along.GetPosition(at);
                float radius = edge * chance.Between(.12f, .34f), aside = edge * .4f;
                Dot(place.X + chance.Between(-aside, aside), place.Y + chance.Between(-aside, aside), radius, new(0xFF, 0xFF, 0xFF, 0x78));
            }
        }

        void Dot(float x, float y, float radius, SKColor colour)
        {
            paint.Color = colour;
            canvas.DrawCircle(x, y, radius, paint);
        }
    }
}
