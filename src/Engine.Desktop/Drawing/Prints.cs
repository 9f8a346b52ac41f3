using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// A picture that is drawn into, and that others are made from.
readonly record struct Print(uint Texture, uint Target, int Width, int Height);

/// Pictures of one size and quality, which go together.
sealed unsafe class Prints(Gpu gpu)
{
    readonly GL gl = gpu.Gl;
    readonly List<uint> textures = [], targets = [], buffers = [];

    public Print New(int width, int height, Texels texels, bool isSharp = false, uint depth = 0)
    {
        uint texture = Texture(width, height, texels, isSharp), target = gpu.Target(texture, depth);
        targets.Add(target);
        return new(texture, target, width, height);
    }

    public uint Texture(int width, int height, Texels texels, bool isSharp = false)
    {
        uint texture = gpu.Texture(width, height, texels, isSharp: isSharp);
        textures.Add(texture);
        return texture;
    }

    /// With several samples a pixel, for thin things and smooth edges. 0 where the driver can't.
    public uint Sampled(int width, int height, int samples, bool isHdr)
    {
        uint target = gl.GenFramebuffer();
        targets.Add(target);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        foreach (var (at, format) in new[] {
            (FramebufferAttachment.ColorAttachment0, isHdr ? InternalFormat.Rgba16f : InternalFormat.Rgba8), (FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24) })
        {
            uint buffer = gl.GenRenderbuffer();
            buffers.Add(buffer);
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, at, RenderbufferTarget.Renderbuffer, buffer);
        }
        return gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete ? target : 0;
    }

    /// It outlives the others: who asked for it deletes it.
    public void Spare(uint texture) => textures.Remove(texture);

    public void Clear()
    {
        foreach (uint old in targets) gl.DeleteFramebuffer(old);
        foreach (uint old in textures) gl.DeleteTexture(old);
        foreach (uint old in buffers) gl.DeleteRenderbuffer(old);
        buffers.Clear();
        targets.Clear();
        textures.Clear();
    }
}
