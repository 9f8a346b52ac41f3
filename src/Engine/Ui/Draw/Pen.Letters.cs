using SkiaSharp;

namespace Roadmirth.Ui;

/// Letters and icons.
public sealed partial class Pen
{
    /// `rim`: width of a line around the letters, for names on a map.
    public void Text(Block block, float x, float y, Color ink, float rim = 0)
    {
        foreach (ref readonly var glyph in block.Glyphs.AsSpan())
        {
            var at = Map(x + glyph.X, y + glyph.Y);
            int step = 0;
            if (Upright)
            {
                int quarters = (int)MathF.Round(at.X * 4);
                (step, at) = (quarters & 3, new(quarters >> 2, MathF.Round(at.Y)));
            }
            // Size in eighths, step in quarters of a pixel.
            var stamp = new Stamp(glyph.Face, (int)MathF.Round(glyph.Size * PixelsPerUnit * 8), step + 4 * (int)MathF.Round(rim * PixelsPerUnit * 4), glyph.Id);
            if (!Letters.Find(stamp, out var cell)) cell = Letters.Add(stamp, Letter(stamp));
            Print(Letters, cell, at, glyph.Ink ?? ink);
        }
        foreach (var strike in block.Strikes)
            Box(strike with { X = x + strike.X, Y = y + strike.Y }, new() { Fill = ink });
    }

    /// Drawn as a shape: Skia's own text drawing makes light letters too bold.
    static (SKRect, Action<SKCanvas>) Letter(Stamp stamp)
    {
        float shift = (stamp.Height & 3) / 4f, rim = (stamp.Height >> 2) / 4f;
        using var font = new SKFont(((Face)stamp.What).Typeface, stamp.Width / 8f) { Subpixel = true, Hinting = SKFontHinting.None };
        var shape = font.GetGlyphPath((ushort)stamp.Glyph);
        if (shape == null || shape.IsEmpty) return (SKRect.Empty, _ => { });
        var bounds = shape.TightBounds;
        bounds.Offset(shift, 0);
        bounds.Inflate(rim, rim);
        return (bounds, canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            if (rim > 0) (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, 2 * rim, SKStrokeJoin.Round);
            canvas.Translate(shift, 0);
            canvas.DrawPath(shape, paint);
            shape.Dispose();
        });
    }

    public void Icon(Icon icon, Rect box, Color color, bool mirrored = false)
    {
        var at = Map(box.X, box.Y);
        if (Upright) at = new(MathF.Round(at.X), MathF.Round(at.Y));
        float size = box.Width * PixelsPerUnit;
        var stamp = new Stamp(icon, (int)(size * 8));
        if (!Letters.Find(stamp, out var cell)) cell = Letters.Add(stamp, icon.Draw(size));
        if (mirrored && icon.Turns) cell = cell with { Left = size - cell.Left - cell.Width };
        Print(Letters, cell, at, color, mirrored && icon.Turns);
    }

    public void Stencil(Stencil stencil, Rect box, Color color)
    {
        var (middle, half) = Pixels(box);
        int halvings = 0;
        while (stencil.Size >> halvings + 1 >= 2 * half.X && stencil.Size >> halvings > 8) halvings++;
        var stamp = new Stamp(stencil, stencil.Size >> halvings);
        if (!Letters.Find(stamp, out var cell)) cell = Letters.Add(stamp, stencil.Draw(halvings));
        var quad = Quad(middle, half, 0, color);
        float x = cell.X + 1 + Ui.Stencil.Margin, y = cell.Y + 1 + Ui.Stencil.Margin, size = stencil.Size >> halvings;
        quad.Part = new Vector4(x, y, x + size, y + size) * Letters.Shares;
        Batches.Add(Ink.Letter, ref quad);
    }
}
