using SkiaSharp;

namespace Roadmirth.Models;

/// The faces of all dials on one picture, so that fine marks stay smooth from every distance. Needles are real things.
public static class DialFaces
{
    const int Wide = 1024, High = 384;
    const float PanelWide = .56f, PanelHigh = .21f;

    /// Left, top, right and bottom of one dial on the picture, from 0 to 1.
    public static Vector4 Part(Dial dial) => new((dial.X - dial.Whole) / PanelWide + .5f, .5f - (dial.Y + dial.Whole) / PanelHigh,
        (dial.X + dial.Whole) / PanelWide + .5f, .5f - (dial.Y - dial.Whole) / PanelHigh);

    public static Roadmirth.Ui.Picture Draw(CabinStyle style, Dial speed)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(Colour(style.Dial));
        foreach (var dial in Dial.All) Draw(canvas, dial == Dial.All[0] ? speed : dial, style);
        return new(surface.Snapshot());
    }

    static SKColor Colour(uint rgb) => new((uint)(0xFF000000 | rgb));

    static void Draw(SKCanvas canvas, Dial dial, CabinStyle style)
    {
        // the picture's dots are not square on the panel: draw round things in metres
        canvas.Save();
        canvas.Scale(Wide / PanelWide, High / PanelHigh);
        canvas.Translate(dial.X + PanelWide / 2, PanelHigh / 2 - dial.Y);
        float r = dial.Radius;
        SKColor cream = new(0xF6, 0xEA, 0xCC), dim = new(0xB8, 0xA9, 0x8A), red = new(0xE4, 0x47, 0x2E);
        using var paint = new SKPaint { IsAntialias = true };
        using (var shade = SKShader.CreateRadialGradient(new(0, -r * .3f), r * 1.4f,
            [Colour(Lighter(style.Dial)), Colour(Palette.Darker(style.Dial, .6f))], SKShaderTileMode.Clamp))
        {
            paint.Shader = shade;
            canvas.DrawCircle(0, 0, r, paint);
            paint.Shader = null;
        }

        paint.Style = SKPaintStyle.Stroke;
        if (dial.Red is { } from)
        {
            float a = dial.Angle(dial.IsRedBelow ? dial.Least : from), b = dial.Angle(dial.IsRedBelow ? from : dial.Most);
            (paint.Color, paint.StrokeWidth) = (red, r * .07f);
            canvas.DrawArc(new(-r * .88f, -r * .88f, r * .88f, r * .88f), a - 90, b - a, false, paint);
        }
        paint.StrokeCap = SKStrokeCap.Round;
        int steps = (int)MathF.Round((dial.Most - dial.Least) / dial.Step) * (dial.IsLarge ? 2 : 1);
        for (int i = 0; i <= steps; i++)
        {
            bool isMain = !dial.IsLarge || i % 2 == 0;
            float angle = dial.Angle(dial.Least + (dial.Most - dial.Least) * i / steps);
            paint.Color = isMain ? cream : dim;
            paint.StrokeWidth = r * (isMain ? .030f : .016f) * (dial.IsLarge ? 1 : 1.8f);
            canvas.DrawLine(At(angle, .93f), At(angle, isMain ? .80f : .86f), paint);
        }
        paint.Style = SKPaintStyle.Fill;
        if (dial.IsLarge)
            for (float value = dial.Least; value <= dial.Most + .001f; value += dial.Label)
                Text($"{(dial.Most > 1000 ? value / 100 : value):0}", At(dial.Angle(value), dial.Most < 1000 && value >= 100 ? .54f : .60f), r * .25f, cream);
        else
        {
            bool isFuel = dial.Name == "fuel";
            Text(isFuel ? "E" : $"{dial.Least:0}", At(dial.From, .50f), r * .30f, cream);
            Text(isFuel ? "F" : $"{dial.Most:0}", At(dial.To, .50f), r * .30f, cream);
        }
        Text(dial.Unit, new(0, r * (dial.IsLarge ? .64f : .48f)), r * (dial.IsLarge ? .15f : .22f), dim);
        Glass();
        Rim();
        canvas.Restore();

        // the ring throws its shadow on the face, and a window is mirrored in the glass
        void Glass()
        {
            using var shadow = SKShader.CreateRadialGradient(new(0, r * .05f), r, [SKColors.Transparent, new(0, 0, 0, 150)], [.80f, 1], SKShaderTileMode.Clamp);
            paint.Shader = shadow;
            canvas.DrawCircle(0, 0, r, paint);
            paint.Shader = null;
            (paint.Style, paint.StrokeCap) = (SKPaintStyle.Stroke, SKStrokeCap.Round);
            foreach (var (width, start, length) in new[] { (.20f, 200, 62), (.08f, 274, 10) })
            {
                (paint.Color, paint.StrokeWidth) = (new(0xD8, 0xE8, 0xF4, 34), r * width);
                canvas.DrawArc(new(-r * .82f, -r * .82f, r * .82f, r * .82f), start, length, false, paint);
            }
        }

        // bright above, where the sky is, and below, where the dashboard throws light back; its inner edge the other way round
        void Rim()
        {
            float edge = r * 1.035f, whole = dial.Whole;
            (paint.Color, paint.StrokeCap) = (SKColors.White, SKStrokeCap.Butt);
            foreach (var (from, to, turn, light) in new[] { (edge, whole, 0, .9f), (r * .985f, edge, 180, .66f) })
            {
                using var metal = SKShader.CreateSweepGradient(default, [.. new[] { .70f, .48f, .40f, .66f, .44f, .52f, .80f, 1, .94f, .70f }.Select(one => Metal(one * light))],
                    [0, .10f, .17f, .25f, .33f, .44f, .58f, .70f, .84f, 1], SKShaderTileMode.Clamp, 0, 360, SKMatrix.CreateRotationDegrees(turn));
                (paint.Shader, paint.StrokeWidth) = (metal, to - from);
                canvas.DrawCircle(0, 0, (from + to) / 2, paint);
                paint.Shader = null;
            }
        }

        static SKColor Metal(float light) => new((byte)(light * 255), (byte)(light * 244), (byte)(light * 226));

        SKPoint At(float degrees, float share)
        {
            var (sin, cos) = MathF.SinCos(degrees * Deg);
            return new(sin * r * share, -cos * r * share);
        }

        void Text(string text, SKPoint at, float size, SKColor colour)
        {
            // fonts have no sizes of millimetres
            const float fine = 1000;
            using var font = new SKFont(Roadmirth.Ui.Faces.For('0', 700).Typeface, size * fine) { Subpixel = true };
            paint.Color = colour;
            canvas.Save();
            canvas.Translate(at.X, at.Y);
            canvas.Scale(1 / fine);
            canvas.DrawText(text, 0, font.Size * .36f, SKTextAlign.Center, font, paint);
            canvas.Restore();
        }
    }

    static uint Lighter(uint colour)
    {
        var c = Vector3.Lerp(Palette.Rgb(colour), Vector3.One, .09f) * 255;
        return (uint)c.X << 16 | (uint)c.Y << 8 | (uint)c.Z;
    }
}
