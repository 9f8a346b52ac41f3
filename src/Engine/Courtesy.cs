using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// Lets a thread step back while others need the processor. What `Thread.Priority` asks for, Linux leaves unread.
public static partial class Courtesy
{
    /// From 0, as all have at first, to 19. Without a thread's number it's the calling one.
    public static void Take(int amount, uint thread = 0)
    {
        if (OperatingSystem.IsLinux()) SetPriority(0, thread, amount);
    }

    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int patience);
}
