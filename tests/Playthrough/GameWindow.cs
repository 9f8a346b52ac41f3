/*
 * Drives a GameHost frame by frame behind a hidden window, and gives tests hands, time and
 * pictures. Keys and mouse go as events into SDL's queue, where the Inbox fetches them at the
 * start of the next frame; so input does nothing until Frame, Run or Until lets time pass. Each
 * frame moves the game on by the same thirtieth of a second, however long it really took. Until
 * waits for a state, and Picture saves what is drawn and checks it.
 */
using System.Diagnostics;
using System.Threading.Tasks;
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Shell;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Tests;

/// The whole game in its real window, with a keyboard and a mouse that the system believes in. It runs as fast as it can:
/// only some frames are drawn.
sealed unsafe class GameWindow : IDisposable
{
    const int width = 1280, height = 720, drawnOf = 20, framesPerSecond = 30;

    readonly Window window = new("Roadmirth", width, height, isSeen: false);
    readonly View view;
    readonly Shot shot;
    readonly Inbox inbox;
    readonly string pictures;
    /// <summary>
    /// The bytes of the last picture; empty at first, so the first one can't count as frozen.
    /// </summary>
    byte[] before = [];
    int frames;

    public GameHost Game { get; }

    public GameWindow(DataFolder folder, string name, ulong seed = 1)
    {
        pictures = Path.Combine(AppContext.BaseDirectory, "playthrough", name);
        Game = new(seed) { Folder = folder };
        // Work runs on other threads in real time, which is why Until measures its patience with a
        // real clock.
        Game.Assets.Background = work => Task.Run(work);
        (view, shot, inbox) = (new(window.Gl), new(window.Gl, width, height), new(window, Game));
        GameScenes.Begin(Game);
    }

    public void Dispose()
    {
        // The window goes last, since the view and the shot were made with its Gl.
        Game.Dispose();
        shot.Dispose();
        view.Dispose();
        window.Dispose();
    }

    // ---- Hands ----

    public void Hold(SDL_Scancode place, bool down)
    {
        var e = new SDL_Event { key = new() { type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = place, down = down } };
        SDL_PushEvent(&e);
    }

    public void Tap(SDL_Scancode place)
    {
        // Three frames down and three up, .2 seconds of the game, so that a frame surely sees each
        // state.
        Hold(place, true);
        Run(.1);
        Hold(place, false);
        Run(.1);
    }

    public void Type(string letters)
    {
        Game.Input.Type(letters);
        Run(.1);
    }

    /// On the middle of a part.
    public void Click(Node part)
    {
        // From the canvas's units to pixels: a centre at (320, 180) with 2 pixels per unit is
        // clicked at (640, 360).
        float scale = part.Canvas!.PixelsPerUnit;
        var at = part.OnScreen.Center * scale;
        var move = new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = at.X, y = at.Y } };
        SDL_PushEvent(&move);
        Run(.1);
        foreach (bool down in (ReadOnlySpan<bool>)[true, false])
        {
            var press = new SDL_Event
            {
                button = new() { type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button = 1, down = down, clicks = 1, x = at.X, y = at.Y },
            };
            SDL_PushEvent(&press);
            Run(.1);
        }
    }

    // ---- Time ----

    public void Frame() => Frame(false);

    void Frame(bool isDrawn)
    {
        inbox.Read();
        Game.Stage.Window = (width, height);
        Game.Frame(1d / framesPerSecond);
        // Of the frames nobody asked to see, number 0, 20, 40 and so on are drawn. A forced one
        // isn't counted, as the left side already decides.
        if (!isDrawn && frames++ % drawnOf != 0) return;
        view.Draw(Game.Stage, width, height, shot.Target);
        window.Gl.Finish();
    }

    public void Run(double seconds)
    {
        for (int i = 0; i < seconds * framesPerSecond; i++) Frame();
    }

    /// <summary>
    /// No LoadingManager at all counts as loading, too.
    /// </summary>
    static bool IsLoading => LoadingManager.Instance is not { IsLoading: false, LoaderUI.IsShown: false };

    /// Loading takes real time, everything else only the game's.
    public void Until(Func<bool> holds, string what)
    {
        // 240 real seconds at most, then a last picture and the logged errors tell what went
        // wrong.
        long start = Stopwatch.GetTimestamp();
        while (!holds() || IsLoading)
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 240)
            {
                Frame(isDrawn: true);
                shot.Save(Path.Combine(pictures, "trouble.png"));
                Assert.Fail($"Waited in vain: {what}\n{string.Join('\n', Game.Log.Errors)}");
            }
            Frame(isDrawn: IsLoading);
        }
    }

    /// Neither blank nor the same as before.
    public void Picture(string name)
    {
        Frame(isDrawn: true);
        // Saved before the checks, so that a picture that fails them can still be looked at.
        shot.Save(Path.Combine(pictures, $"{name}.png"));
        using var picture = shot.Read();
        var pixels = picture.GetPixelSpan().ToArray();
        // Counts different byte values, not colours; at least 21 are needed.
        Assert.True(pixels.Distinct().Count() > 20, $"{name} is blank");
        Assert.False(pixels.AsSpan().SequenceEqual(before), $"{name} is frozen");
        before = pixels;
    }
}
