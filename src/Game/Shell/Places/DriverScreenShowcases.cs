using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Shell;

/// The driver's screen when everything wants to be seen at once.
static class DriverScreenShowcases
{
    [Showcase("region-1-screen")]
    static Dictionary<string, Action<GameHost>> Screens => new()
    {
        ["full"] = game => Fill(game, inCab: false),
        ["full cab"] = game => Fill(game, inCab: true),
        ["fingers"] = game =>
        {
            Fill(game, inCab: false);
            game.Input.PointerDown(new(640, 300), finger: 1);
        },
        ["gamepad"] = game =>
        {
            Fill(game, inCab: false);
            game.Input.Press(Pad.LeftShoulder);
            game.Run(.5);
        },
    };

    /// Why a truck stands, in the room that there is for it.
    [Showcase("wait-signs")]
    static void Waits(GameHost game)
    {
        var canvas = game.Add(new CanvasView()).Canvas;
        var places = new Grid(12, 2);
        canvas.Open(new Plain(new Layer(new Shade(new(0x5B6B5A), new(0x5B6B5A)), places.Width(948).Pin(top: 24))));
        foreach (string why in (ReadOnlySpan<string>)["hint.gap", "hint.short", "hint.behind", "hint.queue", "hint.bar", "hint.train", "hint.light", "jobs.arrived", "hint.end", "route.back", "hint.corner", "hint.hands", "hint.steer", "route.left", "route.right.hold"])
        {
            var (stand, line) = (new Stand().Size(468, 76), new GuideLine());
            places.Add(stand);
            line.Say(WaitSign.Says(why, offers: true));
            stand.Show(line);
        }
    }

    sealed class Plain : Screen
    {
        public Plain(Node content) => (Modal, Content) = (false, content);
    }

    static void Fill(GameHost game, bool inCab)
    {
        DriveShowcases.Roll(game, 560, "box", 17, inCab);
        var screen = GameUiManager.Instance!.DriverScreen;
        screen.Notes.Add("warning", static () => true, static _ => Words.Of("note.unsaved"), static _ => true);
        screen.Sign.Show(new AlertScreen("fuel", "Fuel is low: 58 L", "A full tank for one ad", AlertPriority.High, new Button("FILL UP", () => { }, "video")) { Stays = 8 }, (int)Voice.High);
        screen.Here.Show(new Offer("fuel", "Valley Fuel", "Diesel $3.05 / L", new Button("FILL UP", () => { })) { NamesPrice = true });
        game.Input[Controls.Switches].Pressed.Send();
        PlayerEconomyManager.Instance?.AddMoney(500, notify: true, playSound: false);
        if (RoadNavigator.Instance is { WorldRoot: { } world } map && RoadPilot.Place(World.Layout.Whole[0], 1500) is var (goal, _)) map.SetTarget(world.ToWorld(World.Layout.Whole[0].Record.Placement.WorldPosition.At + goal));
        game.Run(.5);
        game.Input.PointerMoved(new(700, 300));
    }
}
