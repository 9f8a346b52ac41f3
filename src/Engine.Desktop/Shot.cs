using Silk.NET.OpenGL;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Something to draw into that can be saved as a picture, of any size.
public sealed unsafe class Shot : IDisposable
{
    readonly GL gl;
    readonly uint colour;
    readonly int width, height;
    public uint Target { get; }

    public Shot(GL gl, int width, int height)
    {
        (this.gl, this.width, this.height) = (gl, width, height);
        colour = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, colour);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        Target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour, 0);
    }

    public SKBitmap Read()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target);
        var upright = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var rows = new byte[width * height * 4];
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* pixels = rows) gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        for (int y = 0; y < height; y++)
            rows.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(new Span<byte>((byte*)upright.GetPixels() + y * upright.RowBytes, width * 4));
        return upright;
    }

    public void Save(string file)
    {
        using var picture = Read();
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(Target);
        gl.DeleteTexture(colour);
    }
}
