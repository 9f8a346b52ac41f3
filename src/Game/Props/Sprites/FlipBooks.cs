/*
 * Draws small animations in code, once each, when they are first asked for. Draw lays the frames
 * side by side on one sheet and calls Fountain or a Butterfly function for each, with its share of
 * the round; the sprites it returns differ only in their part of that sheet.
 */
using SkiaSharp;

namespace Roadmirth.Game.Props;

/// Pictures of what no model would do for: water that falls, wings that beat.
static class FlipBooks
{
    static readonly Lazy<Sprite[]> fountain = new(() => Draw(8, 192, 128, Fountain)), white = new(() => Draw(4, 32, 32, Butterfly(0xFFF8F0DC))), orange = new(() => Draw(4, 32, 32, Butterfly(0xFFE88A34)));

    public static Sprite[] Water => fountain.Value;
    /// <summary>
    /// RegionSprites picks from these by i % 2, so it counts on at least two.
    /// </summary>
    public static Sprite[][] Butterflies => [white.Value, orange.Value];

    /// All of them side by side on one sheet. Share: from 0 up to 1 through one round.
    static Sprite[] Draw(int count, int width, int height, Action<SKCanvas, float> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width * count, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        for (int i = 0; i < count; i++)
        {
            surface.Canvas.Save();
            // Keeps strokes from running into the neighbouring frame.
            surface.Canvas.ClipRect(new(i * width, 0, (i + 1) * width, height));
            // Puts x = 0 in the middle of the frame and y = 0 at its top, with y growing
            // downwards; both drawing methods rely on it.
            surface.Canvas.Translate(i * width + width / 2f, 0);
            // The share stops short of 1, at 7/8 for eight frames, since 1 would show the first
            // picture twice.
            draw(surface.Canvas, i / (float)count);
            surface.Canvas.Restore();
        }
        var sheet = new Picture(surface.Snapshot().ToRasterImage(ensurePixelData: true));
        return [.. Enumerable.Range(0, count).Select(i => new Sprite(sheet, new(i / (float)count, 0, (i + 1f) / count, 1)))];
    }

    /// Jets rise in the middle and fall into the basin.
    static void Fountain(SKCanvas canvas, float share)
    {
        const int jets = 9;
        const float dash = 9, gap = 5;
        using var brush = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (int i = 0; i < jets; i++)
        {
            // Spreads the jets evenly from -80 to 80, in steps of 20.
            float way = (i - (jets - 1) / 2f) / ((jets - 1) / 2f) * 80;
            using var line = new SKPathBuilder();
            line.MoveTo(0, 34);
            line.CubicTo(way * .25f, -6 + MathF.Abs(way) * .12f, way * .8f, 14, way, 118);
            using var path = line.Detach();
            brush.Color = new SKColor(0xE4, 0xF4, 0xFA, (byte)(120 + i % 3 * 40));
            brush.StrokeWidth = 2 + i % 2;
            // A negative phase moves the dashes along the jet. A full round shifts them by dash +
            // gap, one whole pattern, so the last frame leads into the first without a jump; i *
            // .37 keeps the jets out of step.
            brush.PathEffect = SKPathEffect.CreateDash([dash, gap], -(share + i * .37f) * (dash + gap));
            canvas.DrawPath(path, brush);
        }
    }

    static Action<SKCanvas, float> Butterfly(uint colour) => (canvas, share) =>
    {
        // Four frames give about 1, .8, .3 and .8: one beat, never quite shut.
        float open = .3f + .7f * MathF.Abs(MathF.Cos(share * MathF.PI));
        using var brush = new SKPaint { IsAntialias = true, Color = new(colour) };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Offset and radius shrink together, so the wings stay joined to the body.
            canvas.DrawOval(side * 7 * open, 11, 7 * open, 8, brush);
            canvas.DrawOval(side * 5 * open, 21, 5 * open, 6, brush);
        }
        brush.Color = new(0xFF3A2E2A);
        canvas.DrawOval(0, 16, 1.5f, 9, brush);
    };
}
