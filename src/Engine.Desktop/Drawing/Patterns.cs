using System.Threading;
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// The pictures from which shaders make clouds, leaves and rock. They take long to draw and never change: all painters share them.
sealed unsafe class Patterns(Gpu gpu)
{
    static Task<(byte[] Grain, byte[] Heaps, byte[] Leaves)>? begun;
    readonly uint smooth = gpu.Plain(0x80808080);
    uint grain, heaps, leaves, deck, hewn, jointed;
    bool isRefining;
    volatile byte[]? rock, redRock, banks;

    /// Those that every picture needs are drawn while the window opens: it took a third of the way to the menu.
    public static void Begin() => begun ??= Draw();

    static Task<(byte[] Grain, byte[] Heaps, byte[] Leaves)> Draw() => Task.Run(static () =>
    {
        var (noise, clouds) = (Task.Run(Grain.Picture), Task.Run(CloudHeaps.Picture));
        var leafage = Leafage.Picture();
        return (noise.Result, clouds.Result, leafage);
    });

    public void Bind(bool isFine)
    {
        if (grain == 0) Send();
        gpu.Bind(Programs.Unit("Grain"), grain);
        gpu.Bind(Programs.Unit("Heaps"), heaps);
        gpu.Bind(Programs.Unit("Leaves"), leaves);
        if (!isFine) return;
        Refine();
        gpu.Bind(Programs.Unit("Hewn"), hewn != 0 ? hewn : smooth);
        gpu.Bind(Programs.Unit("Jointed"), jointed != 0 ? jointed : smooth);
        gpu.Bind(Programs.Unit("Deck"), deck);
    }

    void Send()
    {
        var (noise, clouds, leafage) = (Interlocked.Exchange(ref begun, null) ?? Draw()).Result;
        (grain, heaps, leaves) = (Texture(noise, Grain.Size, Texels.Pair), Texture(clouds, CloudHeaps.Size, repeats: false), Texture(leafage, Leafage.Size));
    }

    /// Made aside when first asked for, as the game loads: weak computers do without. Until then rock is smooth, and no clouds close the sky.
    void Refine()
    {
        if (!isRefining) Crew.BuildAside(() => (rock, redRock, banks) = (HewnRock.Picture(), JointedRock.Picture(), CloudHeaps.Deck()));
        isRefining = true;
        if (banks == null) return;
        (hewn, jointed, deck) = (Texture(rock!, HewnRock.Size), Texture(redRock!, JointedRock.Width), Texture(banks, CloudHeaps.Size, repeats: false));
        (rock, redRock, banks) = (null, null, null);
    }

    uint Texture(byte[] picture, int width, Texels texels = Texels.Colour, bool repeats = true)
    {
        var (colours, bytes) = texels == Texels.Pair ? (SKColorType.Rg88, 2) : (SKColorType.Rgba8888, 4);
        int height = picture.Length / (width * bytes);
        uint texture = gpu.Texture(width, height, texels, repeats: repeats);
        using var bitmap = new SKBitmap();
        fixed (byte* first = picture)
        {
            bitmap.InstallPixels(new(width, height, colours, texels == Texels.Pair ? SKAlphaType.Opaque : SKAlphaType.Unpremul), (nint)first);
            SmallerVersions.Fill(gpu.Gl, bitmap);
        }
        return texture;
    }
}
