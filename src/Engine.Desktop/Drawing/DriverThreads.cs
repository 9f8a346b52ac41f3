using System.Globalization;
using System.IO;

namespace Roadmirth.Engine.Desktop;

/// Where the processor draws, the driver's threads take all of it. They wait for what the game tells them to draw, so the game goes first.
static class DriverThreads
{
    public static void StepBack(int patience)
    {
        const string threads = "/proc/self/task";
        if (!Directory.Exists(threads)) return;
        foreach (var thread in Directory.GetDirectories(threads))
            if (File.ReadAllText(Path.Combine(thread, "comm")).StartsWith("llvmpipe", StringComparison.Ordinal))
                Courtesy.Take(patience, uint.Parse(Path.GetFileName(thread), CultureInfo.InvariantCulture));
    }
}
