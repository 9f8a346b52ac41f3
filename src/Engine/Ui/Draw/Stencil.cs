using SkiaSharp;

namespace Roadmirth.Ui;

/// A soft shape that a rule draws once, square, and that then takes any colour. The rule gives the opacity of a pixel: its
/// place from the lower left corner, and how many pixels a side has.
public sealed class Stencil(int size, Func<float, float, int, float> opacity)
{
    byte[]? pixels;

    public int Size => size;
    /// By rows, the lowest first.
    public ReadOnlySpan<byte> Pixels => pixels ??= Make();

    byte[] Make()
    {
        var made = new byte[size * size];
        for (int row = 0; row < size; row++)
            for (int column = 0; column < size; column++) made[row * size + column] = (byte)(opacity(column + .5f, row + .5f, size) * 255);
        return made;
    }

    internal (SKRect, Action<SKCanvas>) Draw() => (new SKRect(0, 0, size, size), canvas =>
    {
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Alpha8, SKAlphaType.Premul));
        for (int row = 0; row < size; row++) Pixels.Slice((size - 1 - row) * size, size).CopyTo(bitmap.GetPixelSpan()[(row * bitmap.RowBytes)..]);
        using var image = SKImage.FromBitmap(bitmap);
        using var paint = new SKPaint { Color = SKColors.White };
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
    });
}
