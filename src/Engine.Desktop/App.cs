using System.Diagnostics;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Plays a game in a window: events, the game's frame, its picture, and again.
public sealed class App(Window window, GameHost game) : IDisposable
{
    readonly View view = new(window.Gl);
    readonly Inbox inbox = new(window, game);
    long last = Stopwatch.GetTimestamp();
    bool isMinimised;

    public void Run()
    {
        game.Minimised.Listen(game, now => isMinimised = now);
        while (!inbox.IsOver) Frame();
    }

    public void Frame()
    {
        inbox.Read();
        long now = Stopwatch.GetTimestamp();
        double passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        last = now;
        game.Stage.Window = window.Size;
        game.Frame(passed);
        if (isMinimised) { SDL_Delay(50); return; }
        var (width, height) = window.Size;
        view.Draw(game.Stage, width, height);
        window.Show();
    }

    public void Dispose() => view.Dispose();
}
