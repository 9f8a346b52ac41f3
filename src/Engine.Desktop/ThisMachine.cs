using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Tells a game about the computer.
static class ThisMachine
{
    static readonly string[] files = ["/etc/machine-id", "/var/lib/dbus/machine-id"];

    public static void Tell(GameHost game) => (game.Machine.Id, game.Machine.Copy, game.Machine.Browse) = (() => Id(game.Log), text => Copy(text, game.Log), address => Browse(address, game.Log));

    /// The system's own number must stay on the computer: others only hear what can't be turned back into it.
    static string Id(Log log)
    {
        try
        {
            var number = File.ReadAllText(files.FirstOrDefault(File.Exists) ?? files[0]).Trim();
            if (number != "") return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"Roadmirth {number}")))[..32];
        }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { }
        log.Warn("This computer has no identifier.");
        return "";
    }

    static bool Copy(string text, Log log)
    {
        bool isDone = SDL_SetClipboardText(text);
        if (!isDone) log.Warn($"Nothing can be copied: {SDL_GetError()}");
        return isDone;
    }

    /// The address is one argument of the system's own opener. Some of those wait until the browser is closed: whoever is
    /// still busy after a while has found one.
    static async Task<bool> Browse(string address, Log log)
    {
        if (!OperatingSystem.IsLinux()) return SDL_OpenURL(address);
        var patience = TimeSpan.FromSeconds(4);
        try
        {
            using var opener = Process.Start(new ProcessStartInfo("xdg-open", [address]))!;
            var end = opener.WaitForExitAsync();
            return await Task.WhenAny(end, Task.Delay(patience)) != end || opener.ExitCode == 0;
        }
        catch (Exception mistake) when (mistake is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            log.Warn($"No browser: {mistake.Message}");
            return false;
        }
    }
}
