using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Threading.Tasks;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Plays a game in a window: events, the game's frame, its picture, and again.
public sealed class App : IDisposable
{
    readonly Window window;
    readonly GameHost game;
    readonly View view;
    readonly Inbox inbox;
    readonly DesktopNotes notes;
    Loudspeaker speaker;
    long last = Stopwatch.GetTimestamp();
    bool isMinimised;
    /// As far as the window was told: some systems refuse, and asking them in every frame would be slow.
    bool isFull;
    /// A picture that the driver may still be working on.
    bool isDrawn;
    /// The system wants the game to end; it says so on another thread.
    volatile bool isEnding;

    public App(Window window, GameHost game) : this(window, game, new(window.Gl)) { }

    App(Window window, GameHost game, View view)
    {
        (this.window, this.game, this.view) = (window, game, view);
        (inbox, speaker, notes) = (new(window, game), new(game.Sound), new());
        ThisMachine.Tell(game);
        (game.Machine.Notify, game.Machine.ClearNotes) = (note => notes.Show(note), notes.Clear);
        (game.Input.Label, game.Input.Shakes) = (Places.Label, inbox.Shake);
        game.Assets.Background = work => Task.Run(work);
        game.Minimised.Listen(game, now => isMinimised = now);
    }

    /// Until the player closes the window, or the game asks to.
    public void Run()
    {
        using PosixSignalRegistration kill = Hear(PosixSignal.SIGTERM), interrupt = Hear(PosixSignal.SIGINT), logout = Hear(PosixSignal.SIGHUP);
        WindowPlace.Restore(window, game);
        while (!inbox.IsOver && !isEnding && !game.WantsToQuit) Frame();
        WindowPlace.Remember(window, game);
    }

    /// A game that is told to go still saves.
    PosixSignalRegistration Hear(PosixSignal signal) => PosixSignalRegistration.Create(signal, context => context.Cancel = isEnding = true);

    public void Frame()
    {
        inbox.Read();
        if (notes.TakeClicked() is { } clicked)
        {
            window.ComeBack();
            clicked();
        }
        double passed = Pace();
        game.Stage.Window = window.Size;
        game.Frame(passed);
        Follow(game.Display);
        if (game.Display.Detour is { } other) Visit(other);
        if (isMinimised) return;
        var (width, height) = window.Size;
        view.Draw(game.Stage, width, height, before: Show);
        isDrawn = !game.Stage.IsRehearsing;
        if (!view.IsBesideGame) Show();
    }

    void Show()
    {
        if (isDrawn) window.Show();
        isDrawn = false;
    }

    void Visit(Action<GameHost> fill)
    {
        game.Display.Detour = null;
        Show();
        speaker.Dispose();
        using (var other = new GameHost())
        {
            (other.Log.Written, other.Stage.Settings, other.Stage.CanSample, other.Display.IsFullScreen) = (game.Log.Written, game.Stage.Settings, game.Stage.CanSample, isFull);
            other.Assets.Background = game.Assets.Background;
            fill(other);
            var app = new App(window, other, view) { isFull = isFull }; // with what is on the graphics card already
            while (!app.inbox.IsOver && !isEnding && !other.WantsToQuit) app.Frame();
            app.speaker.Dispose();
            app.notes.Dispose();
            (isFull, isEnding) = (app.isFull, isEnding || app.inbox.IsOver);
        }
        speaker = new(game.Sound);
        last = Stopwatch.GetTimestamp();
    }

    void Follow(Display wishes)
    {
        if (isFull != wishes.IsFullScreen)
        {
            if (!isFull) WindowPlace.Remember(window, game); // afterwards its size is the monitor's
            window.IsFullScreen = isFull = wishes.IsFullScreen;
        }
        if (window.HidesPointer != wishes.HidesPointer) window.HidesPointer = wishes.HidesPointer;
        if (window.WaitsForScreen != wishes.WaitsForScreen) window.WaitsForScreen = wishes.WaitsForScreen;
    }

    /// Waits until the next frame is due, and says how long the last one took. The wait comes before the events are
    /// answered and not after: what the player does shows in the very next picture.
    double Pace()
    {
        double least = isMinimised ? .1 : game.Display is { FrameRate: > 0 and var rate } ? 1d / rate : 0;
        double passed = Stopwatch.GetElapsedTime(last).TotalSeconds;
        if (passed < least)
        {
            Show();
            passed = Stopwatch.GetElapsedTime(last).TotalSeconds;
            if (passed < least) SDL_DelayPrecise((ulong)((least - passed) * 1e9));
            inbox.Read();
        }
        long now = Stopwatch.GetTimestamp();
        passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        last = now;
        return passed;
    }

    public void Dispose()
    {
        notes.Dispose();
        speaker.Dispose();
        view.Dispose();
    }
}
