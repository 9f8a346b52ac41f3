using SkiaSharp;

namespace Roadmirth.Models;

/// The faces of all dials, and the radio's scale, on one picture, so that fine marks stay smooth from every distance. Needles are real things.
public static class DialFaces
{
    const int Wide = 1024, High = 512;
    const float PanelWide = .56f, PanelHigh = .28f;

    /// The radio's: its middle on the picture, its width and height.
    public static readonly Vector4 Radio = new(0, -.121f, .140f, .034f);

    /// Left, top, right and bottom of one dial on the picture, from 0 to 1.
    public static Vector4 Part(Dial dial) => Area(new(dial.X, dial.Y, dial.Whole * 2, dial.Whole * 2));

    public static Vector4 Area(Vector4 face) => new((face.X - face.Z / 2) / PanelWide + .5f, .5f - (face.Y + face.W / 2) / PanelHigh,
        (face.X + face.Z / 2) / PanelWide + .5f, .5f - (face.Y - face.W / 2) / PanelHigh);

    public static Roadmirth.Ui.Picture Draw(CabinStyle style, Dial speed)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(Colour(style.Dial));
        foreach (var dial in Dial.All) Draw(canvas, dial == Dial.All[0] ? speed : dial, style);
        DrawRadio(canvas);
        return new(surface.Snapshot());
    }

    static SKColor Colour(uint rgb) => new((uint)(0xFF000000 | rgb));

    static void Draw(SKCanvas canvas, Dial dial, CabinStyle style)
    {
        canvas.Save();
        Enter(canvas, dial.X, dial.Y);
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

        void Text(string text, SKPoint at, float size, SKColor colour) => Write(canvas, paint, text, at, size, colour);
    }

    /// What follows is drawn in metres around this place.
    static void Enter(SKCanvas canvas, float x, float y)
    {
        canvas.Scale(Wide / PanelWide, High / PanelHigh);
        canvas.Translate(x + PanelWide / 2, PanelHigh / 2 - y);
    }

    /// Around a place, also in the middle of its height.
    static void Write(SKCanvas canvas, SKPaint paint, string text, SKPoint at, float size, SKColor colour)
    {
        const float fine = 1000; // fonts have no sizes of millimetres
        using var font = new SKFont(Roadmirth.Ui.Faces.For('0', 700).Typeface, size * fine) { Subpixel = true };
        paint.Color = colour;
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.Scale(1 / fine);
        canvas.DrawText(text, 0, font.Size * .36f, SKTextAlign.Center, font, paint);
        canvas.Restore();
    }

    /// Amber glass that a small lamp shines through, with the stations on it and a red hand.
    static void DrawRadio(SKCanvas canvas)
    {
        float wide = Radio.Z / 2, high = Radio.W / 2;
        SKColor brown = new(0x1E, 0x0C, 0x04);
        canvas.Save();
        Enter(canvas, Radio.X, Radio.Y);
        using var paint = new SKPaint { IsAntialias = true };
        using var lamp = SKShader.CreateRadialGradient(default, wide * 1.15f, [new(0xFA, 0xD8, 0x8C), new(0xE2, 0x98, 0x3C), new(0x92, 0x46, 0x14)], [0, .6f, 1], SKShaderTileMode.Clamp);
        paint.Shader = lamp;
        canvas.DrawRect(-wide, -high, wide * 2, high * 2, paint);
        paint.Shader = null;
        string[] stations = ["88", "93", "98", "103", "108"];
        for (int i = 0; i < stations.Length; i++) Write(canvas, paint, stations[i], new(Along(i * 5), -high * .46f), high * .78f, brown);
        (paint.Color, paint.StrokeWidth) = (brown, .0007f);
        for (int i = 0; i <= 20; i++) canvas.DrawLine(Along(i), high * .02f, Along(i), high * (i % 5 == 0 ? .48f : .30f), paint);
        canvas.DrawLine(Along(-1), high * .02f, Along(21), high * .02f, paint);
        (paint.Color, paint.StrokeWidth) = (new(0xD8, 0x2C, 0x1A), .0020f);
        canvas.DrawLine(Along(12.4f), -high, Along(12.4f), high, paint);
        canvas.Restore();

        float Along(float step) => wide * (step / 10 - 1) * .80f;
    }

    static uint Lighter(uint colour)
    {
        var c = Vector3.Lerp(Palette.Rgb(colour), Vector3.One, .09f) * 255;
        return (uint)c.X << 16 | (uint)c.Y << 8 | (uint)c.Z;
    }
}
