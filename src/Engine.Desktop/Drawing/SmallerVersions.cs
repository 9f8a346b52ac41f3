using Silk.NET.OpenGL;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Pictures with halves of themselves, for whoever sees them from afar. The driver would make those only after all that it was told to draw.
static unsafe class SmallerVersions
{
    /// Into the texture that is bound.
    public static void Fill(GL gl, SKBitmap bitmap)
    {
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapNearest); // told first, the driver makes room for all of them at once
        var (format, layout) = bitmap.ColorType == SKColorType.Rg88 ? (InternalFormat.RG8, PixelFormat.RG) : (InternalFormat.Rgba8, PixelFormat.Rgba);
        var (now, isOwn) = (bitmap, false);
        for (int level = 0; ; level++)
        {
            gl.TexImage2D(TextureTarget.Texture2D, level, format, (uint)now.Width, (uint)now.Height, 0, layout, PixelType.UnsignedByte, (void*)now.GetPixels());
            if (now.Width == 1 && now.Height == 1) break;
            var half = new SKBitmap(now.Info.WithSize(Math.Max(1, now.Width / 2), Math.Max(1, now.Height / 2)));
            now.ScalePixels(half, new SKSamplingOptions(SKFilterMode.Linear));
            if (isOwn) now.Dispose();
            (now, isOwn) = (half, true);
        }
        if (isOwn) now.Dispose();
    }
}
