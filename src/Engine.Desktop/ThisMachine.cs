using System.Security.Cryptography;
using System.Text;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Tells a game about the computer.
static class ThisMachine
{
    static readonly string[] files = ["/etc/machine-id", "/var/lib/dbus/machine-id"];

    public static void Tell(GameHost game) => (game.Machine.Id, game.Machine.Copy) = (() => Id(game.Log), text => Copy(text, game.Log));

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
}
