using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Where a picture lies on one of the sheets, in shares of its size.
sealed record Patch(uint Texture, Vector4 Rect);

/// Packs the pictures of signs and writing onto a few large sheets, so that hundreds of them are one draw.
sealed unsafe class Sheets(Gpu gpu)
{
    const int Largest = 512, Mips = 3, Most = 3;
    /// Pictures begin and end on steps that halve evenly, so that each brings its own smaller copies: making those of a whole
    /// sheet holds up the game for many pictures' time when there is no graphics card.
    const int Step = 1 << Mips;
    /// Smaller pictures need smaller sheets.
    int Size => 2048 >> Halvings;
    readonly ConditionalWeakTable<Picture, Patch> known = [];
    readonly List<uint> sheets = [];
    uint sheet;
    int x, y, row;

    /// How many times pictures are halved. Another number begins new sheets.
    public int Halvings
    {
        get;
        set
        {
            if (field != value) Clear();
            field = value;
        }
    }

    /// Before anything of a frame is gathered. Signs of regions that are gone fill sheets too.
    public void Tidy()
    {
        if (sheets.Count > Most) Clear();
    }

    void Clear()
    {
        known.Clear();
        foreach (uint old in sheets) gpu.Gl.DeleteTexture(old);
        sheets.Clear();
        sheet = 0;
    }

    /// What is read from close by isn't halved.
    public Patch Get(Picture picture, bool isRead = false)
    {
        if (known.TryGetValue(picture, out var patch)) return patch;
        if (!picture.IsPainted && picture.Texture == 0) return new(sheet, default);      // nothing was drawn into it yet
        known.Add(picture, patch = picture.Texture != 0 ? new(picture.Texture, new(0, 0, 1, 1)) : Add(picture, isRead));
        return patch;
    }

    Patch Add(Picture picture, bool isRead)
    {
        float scale = Math.Min(1, Math.Min(Largest, Size - Step) / (float)Math.Max(1, Math.Max(picture.Width, picture.Height))) / (isRead ? 1 : 1 << Halvings);
        int width = OnStep(picture.Width * scale), height = OnStep(picture.Height * scale);
        if (x + width + Step > Size) (x, y, row) = (0, y + row, 0);
        if (sheet == 0 || y + height + Step > Size)
        {
            sheets.Add(sheet = Empty());
            (x, y, row) = (0, 0, 0);
        }
        gpu.Bind(Programs.Unit("Picture"), sheet);
        gpu.Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        var bitmap = Bitmap(width, height);
        picture.CopyTo(bitmap);
        for (int level = 0; ; level++)
        {
            gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, level, x >> level, y >> level, (uint)bitmap.Width, (uint)bitmap.Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
            using var whole = bitmap;
            if (level == Mips) break;
            whole.ScalePixels(bitmap = Bitmap(whole.Width / 2, whole.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));
        }
        var patch = new Patch(sheet, new Vector4(x, y, x + width, y + height) / Size);
        (x, row) = (x + width + Step, Math.Max(row, height + Step));
        return patch;
    }

    static int OnStep(float size) => Math.Max(1, (int)MathF.Ceiling(size / Step)) * Step;

    static SKBitmap Bitmap(int width, int height) => new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    uint Empty()
    {
        void* nothing = NativeMemory.AllocZeroed((nuint)(Size * Size * 4));
        uint texture = gpu.Texture(Size, Size, Texels.Colour, nothing);
        for (int level = 1; level <= Mips; level++)
            gpu.Gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)(Size >> level), (uint)(Size >> level), 0, PixelFormat.Rgba, PixelType.UnsignedByte, nothing);
        NativeMemory.Free(nothing);
        gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, Mips);
        gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapNearest);
        return texture;
    }
}
