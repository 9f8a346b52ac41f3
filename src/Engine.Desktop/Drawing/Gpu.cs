using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The few things on the graphics card that drawing needs: textures, and pictures to draw into.
sealed unsafe class Gpu(GL gl)
{
    /// Textures are made on a unit that no shader reads: whatever lies on the others stays what shaders were built for.
    const TextureUnit Spare = TextureUnit.Texture16;

    public GL Gl => gl;
    /// Textures whose pictures are gone. Only the drawing thread may free them.
    public ConcurrentQueue<uint> Lost { get; } = [];

    public void Tidy()
    {
        while (Lost.TryDequeue(out uint texture)) gl.DeleteTexture(texture);
    }

    public uint Texture(int width, int height, Texels texels, void* data = null, bool repeats = false, bool isSharp = false, bool hasMips = false)
    {
        var (format, layout, type) = texels switch
        {
            Texels.Colour => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
            Texels.Light => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
            Texels.Pair => (InternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte),
            Texels.Grey => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            Texels.Shadow => (InternalFormat.DepthComponent16, PixelFormat.DepthComponent, PixelType.UnsignedShort),
            _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        };
        isSharp |= texels == Texels.Depth;
        gl.ActiveTexture(Spare);
        uint texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, layout, type, data);
        if (hasMips) gl.GenerateMipmap(TextureTarget.Texture2D);
        if (texels == Texels.Shadow)
        {
            Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
            Set(TextureParameterName.TextureCompareFunc, GLEnum.Lequal);
        }
        var near = isSharp ? GLEnum.Nearest : GLEnum.Linear;
        Set(TextureParameterName.TextureMagFilter, near);
        Set(TextureParameterName.TextureMinFilter, hasMips ? GLEnum.LinearMipmapNearest : near);
        Set(TextureParameterName.TextureWrapS, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        return texture;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    /// A single pixel, where there is no picture; see-through unless it has a colour.
    public uint Plain(uint colour = 0) => Texture(1, 1, Texels.Colour, &colour);

    /// Something to draw into. 0 for a part that isn't needed.
    public uint Target(uint colour, uint depth)
    {
        uint target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        if (colour != 0) gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour, 0);
        else
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        if (depth != 0) gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, depth, 0);
        return target;
    }

    public void Into(uint target, int width, int height)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    public DriverTime Driver { get; } = new();

    /// There is no graphics card: the processor draws.
    public bool IsSoftware { get; init; }

    public static bool IsDrawnByProcessor(GL gl)
    {
        string card = gl.GetStringS(StringName.Renderer) ?? "";
        foreach (var name in new[] { "llvmpipe", "softpipe", "swiftshader", "software", "basic render" })
            if (card.Contains(name, StringComparison.OrdinalIgnoreCase)) return true;
        return false;
    }

    public void Clear(ClearBufferMask what)
    {
        Driver.Begin();
        gl.Clear(what);
        Driver.End();
    }

    public void Bind(int unit, uint texture, TextureTarget kind = TextureTarget.Texture2D)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(kind, texture);
    }
}

enum Texels
{
    Colour, Light, Pair, Grey, Depth,
    /// Depths that a shader compares with its own. Steps of a centimetre are fine enough for shadows.
    Shadow,
}
