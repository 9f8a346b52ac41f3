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
    const int Largest = 512, Gap = 8, Mips = 3, Most = 3;
    /// Smaller pictures need smaller sheets.
    int Size => 2048 >> Halvings;
    readonly ConditionalWeakTable<Picture, Patch> known = [];
    readonly List<uint> sheets = [];
    uint sheet;
    int x, y, row;
    bool isChanged;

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
        (sheet, isChanged) = (0, false);
    }

    public Patch Get(Picture picture)
    {
        if (known.TryGetValue(picture, out var patch)) return patch;
        if (!picture.IsPainted && picture.Texture == 0) return new(sheet, default);      // nothing was drawn into it yet
        known.Add(picture, patch = picture.Texture != 0 ? new(picture.Texture, new(0, 0, 1, 1)) : Add(picture));
        return patch;
    }

    Patch Add(Picture picture)
    {
        float scale = Math.Min(1, Largest / (float)Math.Max(1, Math.Max(picture.Width, picture.Height))) / (1 << Halvings);
        int width = Math.Max(1, (int)(picture.Width * scale)), height = Math.Max(1, (int)(picture.Height * scale));
        if (x + width + Gap > Size) (x, y, row) = (0, y + row, 0);
        if (sheet == 0 || y + height + Gap > Size)
        {
            Settle();
            void* empty = NativeMemory.AllocZeroed((nuint)(Size * Size * 4));
            sheet = gpu.Texture(Size, Size, Texels.Colour, empty, hasMips: true);
            NativeMemory.Free(empty);
            sheets.Add(sheet);
            gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, Mips);
            (x, y, row) = (0, 0, 0);
        }
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.CopyTo(bitmap);
        gpu.Bind(Programs.Unit("Picture"), sheet);
        gpu.Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
        var patch = new Patch(sheet, new Vector4(x, y, x + width, y + height) / Size);
        (x, row, isChanged) = (x + width + Gap, Math.Max(row, height + Gap), true);
        return patch;
    }

    /// Before drawing: smaller copies of what came in.
    public void Settle()
    {
        if (!isChanged) return;
        isChanged = false;
        gpu.Bind(Programs.Unit("Picture"), sheet);
        gpu.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }
}
