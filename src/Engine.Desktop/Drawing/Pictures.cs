using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Pictures on things, copied to the card when first needed. A broken one is a grey square.
sealed unsafe class Pictures(Gpu gpu)
{
    sealed class Copy
    {
        public uint Texture;
        public int Halvings;
        public Gpu? Owner;
        ~Copy() => Owner?.Lost.Enqueue(Texture);
    }

    readonly ConditionalWeakTable<Picture, Copy> copies = [];

    public uint Get(Picture picture, int halvings, bool repeats = false)
    {
        if (picture.Texture != 0) return picture.Texture;
        var copy = copies.GetOrCreateValue(picture);
        if (copy.Texture != 0 && copy.Halvings == halvings) return copy.Texture;
        if (copy.Texture != 0) gpu.Gl.DeleteTexture(copy.Texture);
        (copy.Texture, copy.Halvings, copy.Owner) = (Upload(picture, halvings, repeats), halvings, gpu);
        return copy.Texture;
    }

    /// Nobody will ever need it again.
    public void Free(Picture picture)
    {
        picture.Leave();
        if (!copies.TryGetValue(picture, out var copy)) return;
        copies.Remove(picture);
        GC.SuppressFinalize(copy);
        gpu.Lost.Enqueue(copy.Texture);
    }

    uint Upload(Picture picture, int halvings, bool repeats)
    {
        int width = Math.Max(1, picture.Width >> halvings), height = Math.Max(1, picture.Height >> halvings);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        picture.CopyTo(bitmap);
        uint texture = gpu.Texture(width, height, Texels.Colour, repeats: repeats);
        SmallerVersions.Fill(gpu.Gl, bitmap);
        return texture;
    }
}
