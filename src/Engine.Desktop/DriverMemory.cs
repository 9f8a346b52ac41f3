using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// What the graphics driver and other libraries take outside the game's own heap. Linux keeps what they free for the
/// program, unless somebody asks for it back.
static partial class DriverMemory
{
    const int trimFrom = -1, ahead = -2, mapFrom = -3, pools = -8;
    /// Pieces from this size on are kept apart from all others.
    const int large = 512 << 10;

    /// Large pieces go back as soon as they are free. Call it before the driver is loaded.
    public static void KeepLittle() => Ask(static () =>
    {
        Keep(large, 4 << 20, 128 << 10);
        Set(pools, 2); // else each of many threads keeps holes that no other fills, and every change of scene leaves more taken
    });

    /// What is loaded stays long, and the driver hardly fills some of the pieces in which it keeps shaders. Apart from others
    /// they take only what is filled, and go back at once. What the driver needs anew for each picture it keeps: the system
    /// would clear all of it sixty times a second, which took up to half of a picture's time.
    public static void KeepApart(bool isLoading) => Ask(isLoading ? static () => Keep(30 << 10, 4 << 20, 128 << 10) : static () => Keep(large, 12 << 20, 2 << 20));

    /// Pieces from one size on lie apart. Of the others so much may be free before it goes back, all but a rest.
    static void Keep(int apart, int free, int rest)
    {
        Set(mapFrom, apart);
        Set(trimFrom, free);
        Set(ahead, rest);
    }

    /// After loading, which takes and frees much.
    public static void Return() => Ask(static () => Trim(0));

    static void Ask(Action wish)
    {
        if (!OperatingSystem.IsLinux()) return;
        try { wish(); }
        catch (Exception other) when (other is EntryPointNotFoundException or DllNotFoundException) { }     // another system library
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
