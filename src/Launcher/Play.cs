using Roadmirth.Engine.Desktop;

namespace Roadmirth.Launcher;

/// The game itself.
static class Play
{
    public static int Run(Switches wishes)
    {
        using var window = new Window("Roadmirth", 1280, 720);
        using var game = new GameHost();
        using var app = new App(window, game);
        app.Run();
        return 0;
    }
}
