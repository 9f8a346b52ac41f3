using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Pictures that cameras and canvases draw into: mirrors, monitors, screens.
sealed unsafe class LivePictures(Gpu gpu)
{
    sealed class Target(LivePictures owner, uint texture, uint depth, uint frame)
    {
        public uint Frame => frame;
        public uint Texture => texture;
        ~Target() => owner.lost.Enqueue((texture, depth, frame));
    }

    /// How many smaller copies each has. Without a graphics card all drawing stops for every one of them.
    const int Mips = 3;
    readonly ConditionalWeakTable<Picture, Target> targets = [];
    readonly ConcurrentQueue<(uint Texture, uint Depth, uint Frame)> lost = [];

    /// What follows is drawn into the picture.
    public void Into(Picture picture, bool hasCopies = true)
    {
        if (!targets.TryGetValue(picture, out var target))
        {
            uint texture = gpu.Texture(picture.Width, picture.Height, Texels.Colour, hasMips: hasCopies);
            if (hasCopies) gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, Mips);
            uint depth = gpu.Texture(picture.Width, picture.Height, Texels.Depth, isSharp: true);
            targets.Add(picture, target = new(this, texture, depth, gpu.Target(texture, depth)));
            picture.Texture = texture;
        }
        gpu.Into(target.Frame, picture.Width, picture.Height);
    }

    /// Smaller copies, so that it doesn't glitter from afar.
    public void Done(Picture picture)
    {
        gpu.Bind(Programs.Unit("Picture"), picture.Texture);
        gpu.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public void Tidy()
    {
        while (lost.TryDequeue(out var old))
        {
            gpu.Gl.DeleteFramebuffer(old.Frame);
            gpu.Gl.DeleteTexture(old.Texture);
            gpu.Gl.DeleteTexture(old.Depth);
        }
    }
}
