using Roadmirth.Ui;
using SkiaSharp;

namespace Roadmirth.Models;

/// Two thin wisps over something hot: one rises while the other fades.
sealed class Steam : Component
{
    const float lasts = 3.6f, rises = .030f, thick = .42f, wide = .040f, high = .064f; // seconds; metres
    const int both = 2;
    static readonly Lazy<Picture> wisp = new(Draw);
    readonly Group<Pane> wisps = new();

    protected override void OnCreated()
    {
        for (int i = 0; i < both; i++)
        {
            var one = new Pane(wide, high) { Picture = wisp.Value, IsInside = true, Shines = 1 };
            Thing.Add(new Thing("Wisp", one) { Rotation = Turns.Looking(new(.35f, -.3f, .92f)) });
            wisps.Add(one);
        }
    }

    protected override void OnUpdate()
    {
        int i = 0;
        foreach (var one in wisps)
        {
            double lived = Clock.Now / lasts + i / (double)both;
            float age = (float)(lived - Math.Floor(lived));
            one.Film = .01f + thick * (1 - .6f * Game.Stage.Air.Dark) * MathF.Sin(age * MathF.PI);
            one.Part = (int)lived % 2 == 0 ? new(0, 0, 1, 1) : new(1, 0, 0, 1); // no two alike
            one.Thing.Position = new(.004f * MathF.Sin(age * 5 + i++), high * .45f + rises * age, 0);
        }
    }

    static Picture Draw()
    {
        const int x = 64, y = 96;
        using var surface = SKSurface.Create(new SKImageInfo(x, y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        foreach (var (at, bow, width, soft, light) in new[] { (30, 13, 15, 6f, 110), (26, 11, 5, 2.2f, 210), (42, -9, 4, 2.2f, 150) })
        {
            using var way = new SKPathBuilder();
            way.MoveTo(at, y - 12);
            way.CubicTo(at - bow * 1.6f, y * .62f, at + bow * 1.9f, y * .42f, at - bow * .2f, 14);
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, soft);
            (paint.MaskFilter, paint.StrokeWidth, paint.Color) = (blur, width, SKColors.White.WithAlpha((byte)light));
            using var line = way.Detach();
            surface.Canvas.DrawPath(line, paint);
        }
        return new(surface.Snapshot());
    }
}
