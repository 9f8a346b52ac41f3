using SkiaSharp;

namespace Roadmirth.Game.Jobs;

/// Stored pictures of roads, trailers and lent trucks, which fit together because all were taken from one place.
public static class RigPictures
{
    /// Of a road, and where a long rig's middle lies on it.
    public const int Width = 2400, Height = 900, Middle = 1232;
    /// The part of it that each picture of a trailer or truck covers.
    public static readonly SKRectI Rig = new(700, 120, 1800, 600);

    public static string Road(string town) => Content.File($"pictures/posters/{town}.webp");
    public static string Vehicle(string name) => Content.File($"pictures/posters/rigs/{name}.webp");

    /// Fills the canvas, with the rig at a share of its width. False for a town without a picture.
    internal static bool Paint(SKCanvas canvas, SKSizeI size, float middle, string town, params string?[] vehicles)
    {
        float zoom = Math.Max(size.Width / (float)Width, size.Height / (float)Height);
        canvas.Save();
        canvas.Translate(Math.Clamp(size.Width * middle - Middle * zoom, size.Width - Width * zoom, 0), (size.Height - Height * zoom) / 3);
        canvas.Scale(zoom);
        bool isThere = Put(Road(town), new(0, 0, Width, Height));
        foreach (string? name in vehicles) if (isThere && name != null) Put(Vehicle(name), Rig);
        canvas.Restore();
        return isThere;

        bool Put(string path, SKRect at)
        {
            using var image = File.Exists(path) ? SKImage.FromEncodedData(path) : null;
            if (image != null) canvas.DrawImage(image, at, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return image != null;
        }
    }
}
