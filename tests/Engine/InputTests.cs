using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Keys, buttons and fingers, from the press to what the game hears.
public sealed class InputTests : GameTest
{
    readonly List<string> heard = [];

    void Listen(params ReadOnlySpan<Control> controls)
    {
        foreach (var control in Controls.All) _ = Game.Input[control];
        foreach (var control in controls)
        {
            Game.Input[control].Pressed.Listen(Game, () => heard.Add($"+{control}"));
            Game.Input[control].Released.Listen(Game, () => heard.Add($"-{control}"));
        }
    }

    [Fact]
    public void A_second_key_changes_what_a_key_means()
    {
        Listen(Controls.Lights, Controls.HighBeam);
        Game.Input.Press(Scan.L);
        Game.Input.Release(Scan.L);
        Game.Input.Press(Scan.RightShift);
        Game.Input.Press(Scan.L);
        Game.Input.Release(Scan.L);
        Assert.Equal(["+lights", "-lights", "+highBeam", "-highBeam"], heard);
    }

    /// In the garage, W turns the view also while a dialog is open.
    [Theory, InlineData(true), InlineData(false)]
    public void A_letter_that_is_typed_is_only_a_letter(bool types)
    {
        var look = Roadmirth.Game.Garage.GarageLook.Up;
        var entry = new Entry("Name", 20);
        var canvas = Game.Add(new CanvasView()).Canvas;
        canvas.Open(new Page(entry));
        canvas.Focus = types ? entry : null;
        Listen(look);
        Game.Input.Press(Scan.W);
        Game.Input.Release(Scan.W);
        Assert.Equal(types ? [] : [$"+{look}", $"-{look}"], heard);
    }

    /// Pressed for a moment, and held.
    [Theory]
    [InlineData(.1, "cruise")]
    [InlineData(.6, "engine")]
    public void A_button_may_mean_two_things(double seconds, string control)
    {
        Listen(Controls.Cruise, Controls.Engine);
        Game.Input.Press(Pad.Down);
        Game.Run(seconds);
        Game.Input.Release(Pad.Down);
        Game.Run(.1);
        Assert.Equal([$"+{control}", $"-{control}"], heard);
    }

    [Fact]
    public void Two_shoulder_buttons_are_the_hazard_lights_and_one_is_an_indicator()
    {
        Listen(Controls.IndicatorLeft, Controls.IndicatorRight, Controls.Hazards);
        Game.Input.Press(Pad.LeftShoulder);
        Game.Run(.05);
        Game.Input.Press(Pad.RightShoulder);
        Game.Run(.5);
        Game.Input.Release(Pad.LeftShoulder);
        Game.Input.Release(Pad.RightShoulder);
        Game.Input.Press(Pad.RightShoulder);
        Game.Run(.2);
        Game.Input.Release(Pad.RightShoulder);
        Assert.Equal(["+hazards", "-hazards", "+indicatorRight", "-indicatorRight"], heard);
    }

    [Fact]
    public void The_pedal_that_is_pressed_more_counts_and_nothing_stays_pressed_when_the_window_loses_the_keys()
    {
        Listen(Controls.Accelerate);
        var gas = Game.Input[Controls.Accelerate];
        Game.Input.Press(Pad.RightTrigger, .4f);
        Assert.Equal((.4f, false), (gas.Value, gas.IsHeld));
        Game.Input.Press(Scan.W);
        Game.Input.Press(Scan.Up);
        Game.Input.Release(Scan.W);
        Assert.Equal(1, gas.Value);
        Game.Input.LetGo();
        Assert.Equal((0f, false), (gas.Value, gas.IsHeld));
        Assert.Equal(["+accelerate", "-accelerate"], heard);
    }

    sealed class Menu : Screen
    {
        public int Clicks { get; private set; }
        public Button Button { get; }
        public Menu() => Content = new Layer(Button = new Button("GO", () => Clicks++).Pin(start: 100, top: 100));
    }

    [Fact]
    public void Behind_a_menu_only_what_always_counts_is_heard_and_pedals_go_on_afterwards()
    {
        Listen(Controls.Accelerate, Controls.Horn, Controls.FullScreen, Controls.Pause);
        Game.Input.Press(Scan.W);
        var menu = Game.Add(new CanvasView()).Canvas.Open(new Menu());
        Game.Run(.1);
        Assert.Equal(0, Game.Input[Controls.Accelerate].Value);
        Game.Input.Press(Scan.H);
        Game.Input.Press(Scan.LeftAlt);
        Game.Input.Press(Scan.Enter);
        Assert.Equal(0, menu.Clicks);
        Game.Input.Release(Scan.Enter);
        Game.Input.Press(Scan.Escape);
        Assert.False(menu.IsOpen);
        Game.Run(.1);
        Assert.Equal(["+accelerate", "-accelerate", "+fullScreen", "-fullScreen", "+accelerate"], heard);
    }

    sealed class Event(Action happens) : Component { protected override void OnStart() => happens(); }

    [Theory, InlineData(false), InlineData(true)]
    public void What_comes_up_by_itself_takes_no_key_or_click_that_was_meant_for_something_else(bool isAsked)
    {
        var (canvas, menu) = (Game.Add(new CanvasView()).Canvas, new Menu());
        Game.Input.Press(Scan.Space); // he brakes
        if (isAsked) canvas.Open(menu);
        else Game.Add(new Event(() => canvas.Open(menu)));
        Game.Run(.1);
        Answer();
        Assert.Equal(isAsked ? 2 : 0, menu.Clicks);
        Game.Run(.5);
        Game.Input.Press(Scan.Space, repeated: true);
        Assert.Equal(isAsked ? 2 : 0, menu.Clicks);
        Answer();
        Assert.Equal(isAsked ? 4 : 2, menu.Clicks);

        void Answer()
        {
            canvas.Focus = menu.Button;
            Game.Input.Press(Scan.Enter);
            Game.Input.Release(Scan.Enter);
            Click(menu.Button.OnScreen.Center);
        }
    }

    [Fact]
    public void A_click_within_one_frame_counts_on_a_button_and_in_the_world()
    {
        var menu = Game.Add(new CanvasView()).Canvas.Open(new Menu());
        Game.Stage.Window = (1920, 1080);
        Game.Run(.3);
        var at = menu.Button.OnScreen.Center * 1.5f;
        Game.Input.PointerDown(at);
        Game.Input.PointerUp(at);
        Assert.Equal(1, menu.Clicks);
        menu.Close();
        Game.Run(.3);

        var seen = new List<Phase>();
        Game.Input.PointerDown(new(800, 500));
        Game.Input.PointerMoved(new(820, 500));
        Game.Input.PointerUp(new(830, 500));
        for (int i = 0; i < 4; i++)
        {
            Game.Frame(.02);
            seen.AddRange(Game.Input.Fingers.Select(finger => finger.Phase));
        }
        Assert.Equal([Phase.Began, Phase.Ended], seen);
    }

    [Fact]
    public void The_wheel_in_the_world_moves_two_fingers_apart_and_over_a_list_it_only_scrolls()
    {
        Game.Input.PointerMoved(new(400, 300));
        Game.Input.Wheel(2);
        Game.Frame(.02);
        Assert.Equal(2, Game.Input.Fingers.Count);
        float before = Vector2.Distance(Game.Input.Fingers[0].At, Game.Input.Fingers[1].At);
        Game.Frame(.02);
        Assert.InRange(Vector2.Distance(Game.Input.Fingers[0].At, Game.Input.Fingers[1].At) / before, 1.15f, 1.3f);
        Game.Run(.1);
        Assert.Empty(Game.Input.Fingers);

        var list = new Scroll(new Column(8, [.. Enumerable.Range(0, 40).Select(i => new Text($"Line {i}"))])).Size(400, 400).Pin(start: 200, top: 100);
        Game.Add(new CanvasView()).Canvas.Open(new Page(list));
        Game.Run(.3);
        Game.Input.Wheel(-1);
        Game.Frame(.02);
        Assert.True(list.At > 0);
        Assert.Empty(Game.Input.Fingers);
    }

    [Fact]
    public void A_screen_in_the_world_is_pressed_through_the_window_and_only_from_its_front()
    {
        int clicks = 0;
        Game.Add(new Thing("Eye", new Camera()) { Position = new(1, 2, -3), Angles = new(10, 20, 0) });
        var canvas = new Canvas(100, 100);
        canvas.Open(new Page(new Button("GO", () => clicks++).Size(40, 40).Pin(start: 60, top: 0)));
        var monitor = Game.Add(new Thing("Monitor", new Pane(2, 2).Showing(canvas, 100, 100)) { Position = new(2, 1, 4), Angles = new(0, 15, 0) });
        Game.Run(.3);
        var eye = Game.Stage.Eye!;
        var button = monitor.ToWorld(new(.6f, .6f, 0));
        var seen = eye.ToWindow(button);
        var (from, way) = eye.Through(new(seen.X, seen.Y));
        Assert.InRange(Vector3.Distance(from + way * Vector3.Distance(from, button), button), 0, .01f);
        Click(new(seen.X, seen.Y));
        Assert.Equal(1, clicks);
        monitor.Angles = new(0, 195, 0);
        Click(new(seen.X, seen.Y));
        Assert.Equal(1, clicks);
    }

    void Click(Vector2 at)
    {
        Game.Input.PointerDown(at);
        Game.Input.PointerUp(at);
        Game.Run(.1);
    }

    sealed class Page : Screen { public Page(Node part) => Content = new Layer(part); }
}
