using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// What the graphics driver and other libraries take outside the game's own heap. Linux keeps what they free for the
/// program, unless somebody asks for it back.
static partial class DriverMemory
{
    const int trimFrom = -1, mapFrom = -3, pools = -8;
    /// Pieces from this size on are kept apart from all others.
    const int large = 512 << 10;

    /// Large pieces go back as soon as they are free. Call it before the driver is loaded.
    public static void KeepLittle() => Ask(static () =>
    {
        Set(mapFrom, large);
        Set(trimFrom, 4 << 20);
        Set(pools, 2); // else each of many threads keeps holes that no other fills, and every change of scene leaves more taken
    });

    /// What is loaded stays long, and the driver hardly fills some of the pieces in which it keeps shaders. Apart from others
    /// they take only what is filled, and go back at once. What each picture needs is had faster without.
    public static void KeepApart(bool isLoading) => Ask(isLoading ? static () => Set(mapFrom, 30 << 10) : static () => Set(mapFrom, large));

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
