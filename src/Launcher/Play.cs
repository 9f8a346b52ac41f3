using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Shell;

namespace Roadmirth.Launcher;

/// The game itself, with the player's own data.
static class Play
{
    public static int Run(Switches wishes)
    {
        using var folder = new DiskFolder(DiskFolder.Usual("Roadmirth"));
        if (!folder.Claim())
        {
            Console.Error.WriteLine("Roadmirth is running already.");
            return 1;
        }
        using var window = new Window("Roadmirth", 1280, 720);
        using var game = new GameHost { Folder = folder };
        game.Log.Written = Console.Error.WriteLine;
        Daylight.Shine(game.Stage.Air, wishes.Number("hour", 0, 24) ?? 10);
        using var app = new App(window, game);
        GameScenes.Begin(game);
        app.Run();
        return 0;
    }
}
