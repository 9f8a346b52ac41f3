using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Why there is no window, in words for the player.
public sealed class NoWindowException(string why) : Exception(why);

/// A window with OpenGL 3.3. Unseen ones are for pictures and need no display.
public sealed unsafe class Window : IDisposable
{
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;

    public Window(string title, int width, int height, bool isSeen = true)
    {
        DriverMemory.KeepLittle();
        Patterns.Begin();
        SDL_setenv_unsafe("mesa_glthread", "true", 0); // where the processor draws, it does so beside the game's own work
        SDL_setenv_unsafe("MESA_DEBUG", "silent", 0); // or it tells every player that somebody set this
        if (!isSeen && Environment.GetEnvironmentVariable("SDL_VIDEO_DRIVER") == null) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!Begin() && (isSeen || !SDL_ResetHint(SDL_HINT_VIDEO_DRIVER) || !Begin()))
            throw new NoWindowException("Roadmirth needs a display: start it in a desktop session.");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(title, width, height, flags | (isSeen ? 0 : SDL_WindowFlags.SDL_WINDOW_HIDDEN));
        context = window == null ? null : SDL_GL_CreateContext(window);
        if (context == null)
        {
            string reason = SDL_GetError() ?? "";
            SDL_Quit();
            throw new NoWindowException($"Roadmirth needs OpenGL 3.3, which this computer's graphics driver doesn't offer ({reason}).");
        }
        SDL_SetWindowMinimumSize(window, 320, 180);
        if (isSeen) Emblem.Put(window);
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        WaitsForScreen = isSeen;
    }

    /// A sentence in a small window of the system's own, which needs neither drawing nor content. Waits until it is closed.
    public static void Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    static bool Begin() => SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO | SDL_InitFlags.SDL_INIT_GAMEPAD);

    public GL Gl { get; }
    internal SDL_Window* Handle => window;

    /// In pixels, which on some screens are smaller than the units that windows and the mouse count in.
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    /// In front of all others, also when it was minimised.
    public void ComeBack()
    {
        SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    public float PixelsPerUnit => Math.Max(.1f, SDL_GetWindowPixelDensity(window));

    /// Shows each picture when the screen is ready for it.
    public bool WaitsForScreen { get; set { field = value; SDL_GL_SetSwapInterval(value ? 1 : 0); } }

    public bool HidesPointer
    {
        get;
        set
        {
            field = value;
            if (value) SDL_HideCursor(); else SDL_ShowCursor();
        }
    }

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            SDL_SetWindowFullscreen(window, value);
            SDL_SyncWindow(window); // or its answer to an older wish would look like the player's own
        }
    }

    public void Show() => SDL_GL_SwapWindow(window);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
