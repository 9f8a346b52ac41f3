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

    /// Around it nothing, for those that lie beside it in an atlas.
    internal const int Margin = 2;

    /// Halved so many times, with soft edges.
    internal (SKRect, Action<SKCanvas>) Draw(int halvings) => (SKRect.Inflate(new(0, 0, size >> halvings, size >> halvings), Margin, Margin), canvas =>
    {
        int small = size >> halvings;
        using var bitmap = new SKBitmap(new SKImageInfo(small, small, SKColorType.Alpha8, SKAlphaType.Premul));
        var made = bitmap.GetPixelSpan();
        for (int row = 0; row < small; row++)
            for (int column = 0; column < small; column++) made[row * bitmap.RowBytes + column] = Mean(column, small - 1 - row, 1 << halvings);
        using var image = SKImage.FromBitmap(bitmap);
        using var paint = new SKPaint { Color = SKColors.White };
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
    });

    /// Of a small pixel and half of those around it.
    byte Mean(int column, int row, int each)
    {
        if (each == 1) return Pixels[row * size + column];
        int sum = 0;
        for (int y = row * each - each / 2; y < row * each + each * 3 / 2; y++)
            for (int x = column * each - each / 2; x < column * each + each * 3 / 2; x++)
                if (x >= 0 && y >= 0 && x < size && y < size) sum += Pixels[y * size + x];
        return (byte)(sum / (4 * each * each));
    }
}
