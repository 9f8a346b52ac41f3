using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Opens the window where the player left it: size, place, monitor, full screen.
public static unsafe class WindowPlace
{
    const string name = "window";

    public static void Restore(Window window, GameHost game)
    {
        var numbers = game.Preferences.GetText(name).Split(' ').Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : -1).ToArray();
        if (numbers is not [var x, var y, var width, var height, var full] || width < 320 || height < 180) return;
        var place = new SDL_Rect { x = x, y = y, w = width, h = height };
        // A monitor that is gone: the size stays, the system finds a place.
        if (IsOnScreen(place)) SDL_SetWindowPosition(window.Handle, x, y);
        SDL_SetWindowSize(window.Handle, width, height);
        game.Display.IsFullScreen = full == 1;
    }

    /// Enough of the title bar can be seen to take hold of it.
    static bool IsOnScreen(SDL_Rect place)
    {
        using var screens = SDL_GetDisplays();
        for (int i = 0; i < (screens?.Count ?? 0); i++)
        {
            SDL_Rect screen;
            if (!SDL_GetDisplayUsableBounds(screens![i], &screen)) continue;
            int wide = Math.Min(place.x + place.w, screen.x + screen.w) - Math.Max(place.x, screen.x);
            if (wide >= 100 && place.y >= screen.y && place.y < screen.y + screen.h - 40) return true;
        }
        return false;
    }

    /// The size of a full-screen window is the monitor's, so the last one before that is kept.
    public static void Remember(Window window, GameHost game)
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window.Handle, &x, &y);
        SDL_GetWindowSize(window.Handle, &width, &height);
        string last = game.Preferences.GetText(name);
        if (window.IsFullScreen && last.Length > 2) game.Preferences.SetText(name, last[..^1] + "1");
        else game.Preferences.SetText(name, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height} {(window.IsFullScreen ? 1 : 0)}"));
        game.Preferences.Flush();
    }
}
