/*
 * Stages scenes that show the developer tools: the log console with sample lines, the developer
 * panel over the menu's showcase, and a moving rig with its speed and centre of mass drawn on it.
 * Each showcase method fills the host it is given first and opens its tool last, because the tools
 * show what is already there. PageOf puts a component's page in a panel over the world, for the
 * rig's readout.
 */
using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Tools;

static class ToolShowcases
{
    [Showcase("log-console")]
    static void Log(GameHost game)
    {
        game.Add(ProvingGround.Build());
        TestArea.AddRig(game, "heron", "box", new(-8, 0, 10));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 40 }) { Position = new(-29, 5.5f, 22), Angles = new(11, 122, 0) });
        // A new list, so nothing logged while the scene was built stands among the lines below.
        var lines = game.Log.Lines = new();
        lines.Add(LogKind.Info, "[TimeManager] Loaded Data 1296 0 Sunny");
        for (int hour = 1; hour <= 3; hour++) lines.Add(LogKind.Info, "-------------OnHourChange---------------");
        lines.Add(LogKind.Info, "[GamePlayManager] Picture quality 1, render scale 1");
        lines.Add(LogKind.Warning, "UI popup 'GarageBuyPopup' not found.");
        lines.Add(LogKind.Typed, "time.hour night");
        lines.Add(LogKind.Warning, "time.hour takes a number, for example: time.hour 22");
        var console = GameHost.Ensure<LogConsole>("Log console");
        console.ShowLogWindow();
        console.Type("ti", completes: true);
    }

    /// Over the garage: what belongs to the road is pale.
    [Showcase("developer-panel")]
    static void Panel(GameHost game)
    {
        DeveloperBuild.Now = Build.Development;
        Showcases.All["menu"](game);
        // Nothing here creates the console, so it has to exist once the menu's showcase has run.
        DebugConsole.Instance!.ToggleConsole(true);
    }

    /// A rig from the side, on its way.
    [Showcase("vehicle-readout")]
    static void Readout(GameHost game)
    {
        const float pace = 14;
        game.Add(ProvingGround.Build());
        var truck = TestArea.AddRig(game, "heron", "box", new(60, 0, -130));
        game.Run(1);
        // Let off before the launch, or the rig would drive against its own brake.
        truck.Brakes.Handbrake = 0;
        truck.LaunchRig(pace);
        // The same component draws on the truck and fills the page below, so a setting changed
        // there shows on the rig.
        var tools = truck.Thing.Add(new VehicleDebugTools());
        truck.Thing.Add(new Thing("Eye", new Camera { FieldOfView = 34 }) { Position = new(-29, 2.6f, -6), Angles = new(1, 90, 0) });
        game.Add(new CanvasView()).Canvas.Open(new PageOf(tools));
    }

    sealed class PageOf : Screen
    {
        public PageOf(Component component)
        {
            ShowsWorld = true;
            Content = new Layer(new ComponentPage(component).Pad(18).Width(320).Looks(Look.Panel).Pin(end: 24, top: 24)).Unmirrored();
        }
    }
}
