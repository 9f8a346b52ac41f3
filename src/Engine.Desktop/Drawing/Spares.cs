using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// Loading takes and frees much memory outside the game's own heap. Linux keeps it for the program until somebody asks.
static partial class Spares
{
    public static void Return()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { Trim(0); }
        catch (EntryPointNotFoundException) { }     // a system with another library, which sees to it by itself
        catch (DllNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
