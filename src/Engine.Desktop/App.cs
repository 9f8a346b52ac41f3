using System.Diagnostics;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Plays a game in a window: events, the game's frame, its picture, and again.
public sealed class App(Window window, GameHost game) : IDisposable
{
    readonly View view = new(window.Gl);
    readonly Inbox inbox = new(window, game);
    long last = Stopwatch.GetTimestamp();
    bool isMinimised;
    /// The system wants the game to end; it says so on another thread.
    volatile bool isEnding;

    public void Run()
    {
        game.Minimised.Listen(game, now => isMinimised = now);
        using PosixSignalRegistration kill = Hear(PosixSignal.SIGTERM), interrupt = Hear(PosixSignal.SIGINT), logout = Hear(PosixSignal.SIGHUP);
        while (!inbox.IsOver && !isEnding) Frame();
    }

    /// A game that is told to go still saves.
    PosixSignalRegistration Hear(PosixSignal signal) => PosixSignalRegistration.Create(signal, context => context.Cancel = isEnding = true);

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
