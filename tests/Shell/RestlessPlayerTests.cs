using System.Globalization;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Somebody who clicks, drags and types without any sense, through all screens of the shell: nothing may trap him,
/// leave the world standing still or write an error.
public sealed class RestlessPlayerTests : GameTest
{
    static readonly Scan[] keys = [Scan.Up, Scan.Down, Scan.Left, Scan.Right, Scan.Tab, Scan.Enter, Scan.Escape, Scan.Q, Scan.E, Scan.F, Scan.W, Scan.H];
    static readonly Pad[] buttons = [Pad.Up, Pad.Down, Pad.Left, Pad.Right, Pad.South, Pad.East, Pad.RightShoulder, Pad.Start];
    readonly HashSet<string> clicked = [];

    static readonly string[] all =
    [
        "menu.drive", "menu.settings", "menu.quit", "quit.stay", "pause.resume", "pause.menu",
        "settings.graphics", "settings.driving", "settings.controls", "settings.sound", "settings.language",
    ];

    /// More of them by hand: ROADMIRTH_RESTLESS=100 ./test --filter RestlessPlayer
    public static TheoryData<ulong> Players =>
        [.. Enumerable.Range(7, int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_RESTLESS") ?? "1", CultureInfo.InvariantCulture)).Select(seed => (ulong)seed)];

    [Theory, MemberData(nameof(Players))]
    public void Nothing_traps_him(ulong seed)
    {
        var chance = new Chance(seed);
        GameScenes.Begin(Game, BorderWorld.Register);
        GivenTruck.Save();
        for (int i = 0; i < 2000 || i < 100_000 && all.Except(clicked).Any(); i++)
        {
            Act(chance);
            Game.Run(chance.Between(0, .3f), framesPerSecond: 30);
        }
        Assert.Empty(all.Except(clicked));

        // From wherever he is now, Back leads out, and the world moves again.
        Game.Input.LetGo();
        RunUntil(() => LoadingManager.Instance is { IsLoading: false, LoaderUI.IsShown: false });
        for (int i = 0; i < 10 && GameplayModalPauseManager.Instance.IsPaused; i++)
        {
            Game.Input.Press(Scan.Escape);
            Game.Run(1);
        }
        Game.Run(1);
        Assert.Equal((1f, false), (Game.Clock.Scale, GameplayModalPauseManager.Instance.IsPaused));
    }

    void Act(Chance chance)
    {
        switch (chance.Index(12))
        {
            case 0: Game.Stage.Window = (320 + chance.Index(2400), 180 + chance.Index(1200)); break;
            case 1: Press(chance.Pick(keys)); break;
            case 2:
                var button = chance.Pick(buttons);
                Game.Input.Press(button);
                Game.Run(chance.Between(0, .8f));
                Game.Input.Release(button);
                break;
            case 3: Game.Input.Wheel(chance.Between(-3, 3)); break;
            case 4: Drag(Anywhere(chance), Anywhere(chance)); break;
            case 5: Game.Input.LetGo(); break;
            default: Click(chance); break;
        }
    }

    void Press(Scan key)
    {
        Game.Input.Press(key);
        Game.Input.Type("x");
        Game.Input.Release(key);
    }

    Vector2 Anywhere(Chance chance) => new(chance.Between(0, Game.Stage.Window.Width), chance.Between(0, Game.Stage.Window.Height));

    /// Something that can be clicked, as a player would.
    void Click(Chance chance)
    {
        var canvases = Game.Stage.FromBack();
        var canvas = canvases.LastOrDefault(view => view.Canvas.IsModal)?.Canvas;
        if (canvas == null) { Drag(Anywhere(chance), Anywhere(chance)); return; }
        canvas.Layout();
        var stops = canvas.Stops();
        if (stops.Count == 0) return;
        var part = chance.Pick(stops);
        var at = part.OnScreen.Center * canvas.PixelsPerUnit;
        var hit = canvas.At(part.OnScreen.Center);
        Game.Input.PointerDown(at);
        Game.Input.PointerUp(at);
        if (hit?.IsInside(part) == true && Read(part) is { } says) clicked.Add(says);
    }

    static string? Read(Node part) => part is Text text ? text.Words.Text : part.Children.Select(Read).FirstOrDefault(words => !string.IsNullOrEmpty(words));

    void Drag(Vector2 from, Vector2 to)
    {
        Game.Input.PointerDown(from);
        Game.Run(.05);
        Game.Input.PointerMoved(to);
        Game.Run(.05);
        Game.Input.PointerUp(to);
    }
}
