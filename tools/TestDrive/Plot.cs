using System.Globalization;
using SkiaSharp;

namespace Roadmirth.TestDrive;

/// Curves over time, one row below the other, as a picture: what a number hides, the eye finds.
public sealed class Plot(string title)
{
    const int wide = 1200, high = 150, left = 70;
    static readonly SKColor[] colours = [new(0xFF2F6E8E), new(0xFFD0432C), new(0xFF3F7A52), new(0xFFE0A02E)];
    readonly List<(string Name, List<(float X, float Y)>[] Curves, string[] Labels)> rows = [];

    /// A row with one curve for each label; the returned function notes a moment.
    public Action<float, float[]> Row(string name, params string[] labels)
    {
        var curves = labels.Select(_ => new List<(float, float)>()).ToArray();
        rows.Add((name, curves, labels));
        return (x, values) => { for (int i = 0; i < curves.Length; i++) curves[i].Add((x, values[i])); };
    }

    public void Save(string file)
    {
        using var surface = SKSurface.Create(new SKImageInfo(wide, 30 + rows.Count * high));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.White);
        using var font = new SKFont(SKTypeface.FromFamilyName("Inter"), 13);
        using var text = new SKPaint { IsAntialias = true };
        canvas.DrawText(title, 10, 20, SKTextAlign.Left, font, text);
        for (int row = 0; row < rows.Count; row++)
        {
            var (name, curves, labels) = rows[row];
            float top = 32 + row * high, tall = high - 26, y0 = curves.Min(c => c.Min(p => p.Y)), y1 = curves.Max(c => c.Max(p => p.Y)), x1 = curves[0][^1].X;
            if (y1 - y0 < 1e-5f) y1 = y0 + 1e-5f;
            using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.4f, Color = SKColors.LightGray };
            canvas.DrawRect(left, top, wide - left - 10, tall, pen);
            canvas.DrawText(Number(y1), 6, top + 12, SKTextAlign.Left, font, text);
            canvas.DrawText(Number(y0), 6, top + tall, SKTextAlign.Left, font, text);
            canvas.DrawText($"{name}, {Number(x1)} s", left + 6, top + tall - 6, SKTextAlign.Left, font, text);
            for (int i = 0; i < curves.Length; i++)
            {
                pen.Color = colours[i];
                using var ink = new SKPaint { IsAntialias = true, Color = colours[i] };
                canvas.DrawText(labels[i], left + 10 + i * 170, top + 14, SKTextAlign.Left, font, ink);
                canvas.DrawPoints(SKPointMode.Polygon, [.. curves[i].Select(p =>
                    new SKPoint(left + p.X / x1 * (wide - left - 10), top + tall - (p.Y - y0) / (y1 - y0) * tall))], pen);
            }
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    static string Number(float value) => value.ToString("G3", CultureInfo.InvariantCulture);
}
