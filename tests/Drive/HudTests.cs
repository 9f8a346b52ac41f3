using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What the driver reads and presses on the screen.
public sealed class HudTests : DriveTest
{
    static T Part<T>(Node? within = null) where T : Node => Parts<T>(within ?? GameUiManager.Instance!.DriverScreen).First();
    static IEnumerable<T> Parts<T>(Node node) where T : Node => node.Children.SelectMany(Parts<T>).Concat(node is T own ? [own] : []);

    void Click(Node part)
    {
        var at = part.OnScreen.Center * (Game.Stage.Window.Height / 720f);
        Game.Input.PointerDown(at);
        Game.Frame(1 / 60d);
        Game.Input.PointerUp(at);
        Game.Run(.2);
    }

    [Fact]
    public void The_switches_open_work_and_close()
    {
        Drive();
        var place = GameUiManager.Instance!.DriverScreen.Panel;
        Assert.Null(place.Top);
        Press(Scan.U);
        Game.Run(.1);
        var rows = Parts<Row>(Part<UtilityPanel>()).Where(row => row is { Clicked: not null, Visible: true }).ToList();
        Click(rows[0]);
        Game.Run(2);
        Assert.True(Handle.IsEngineRunning());
        Press(Scan.Escape);
        Assert.Equal((null, false), (place.Top, GameplayModalPauseManager.Instance.IsPaused));

        // what has opened by itself may hide a traffic light
        Press(Scan.Space);
        Press(Scan.U);
        Game.Run(20);
        var tool = Assert.IsType<UtilityPopout>(place.Top);
        Press(Scan.U);
        tool.Keep();
        Assert.Equal(tool, place.Top);
        Game.Run(9);
        Assert.Null(place.Top);
        Press(Scan.P); // without songs of his own there is nothing to choose
        Assert.NotNull(place.Top);
        Game.Run(9);
        Assert.Null(place.Top);
    }

    [Fact]
    public void Each_click_among_the_switches_leaves_more_to_the_driver_and_the_last_all_to_the_truck()
    {
        Drive();
        var driver = Game.Find<Driver>()!;
        Press(Scan.U);
        Game.Run(.1);
        var row = Parts<Row>(Part<UtilityPanel>()).Last(static row => row is { Clicked: not null, Visible: true });
        Assert.Equal([Simulation.DrivingHelp.Light, Simulation.DrivingHelp.Steady, Simulation.DrivingHelp.None, Simulation.DrivingHelp.Full, Simulation.DrivingHelp.ButTurns], Enumerable.Range(0, 5).Select(_ =>
        {
            Click(row);
            return driver.Help;
        }).ToArray());
    }

    /// He rolls over a place for sale, and reaches for its key as it has just passed.
    [Fact]
    public void A_key_does_nothing_else_than_it_offered_a_moment_ago()
    {
        Drive();
        var (here, taken) = (GameUiManager.Instance!.DriverScreen.Here, new List<string>());
        var first = Ask("buy");
        Game.Run(.5);
        first.Close();
        Ask("jobs");
        Press(Scan.F);
        Assert.Empty(taken);
        Game.Run(1);
        Press(Scan.F);
        Assert.Equal(["jobs"], taken);

        Offer Ask(string what)
        {
            var offer = new Offer("cargo", what, answer: new Button(what, () => taken.Add(what)));
            here.Show(offer);
            return offer;
        }
    }

    [Fact]
    public void Who_has_let_the_offer_of_the_wheel_pass_finds_it_in_the_pause()
    {
        Drive();
        var pause = GameUiManager.Instance!.PausePanel!;
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(Simulation.DrivingHelp.Full);
        Press(Scan.Escape, .3);
        Assert.Equal((true, true, false), (pause.IsOpen, pause.TakeWheel.Visible, pause.TurnAround.Visible));
        Click(pause.TakeWheel);
        Assert.Equal((false, Simulation.DrivingHelp.Steady), (pause.IsOpen, Game.Find<Driver>()!.Help));
        Press(Scan.Escape, .3);
        Assert.False(pause.TakeWheel.Visible);
    }

    /// Where he can also take the wheel, and turn around.
    [Fact]
    public void A_second_click_on_clear_GPS_does_nothing()
    {
        Drive();
        var pause = GameUiManager.Instance!.PausePanel!;
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(Simulation.DrivingHelp.Full);
        Press(Scan.Escape, .3);
        Assert.False(pause.ClearGps.Visible);
        Assert.True(MapGps.Instance!.Lead(Simulation.NavigatorMap.Instance!.Markers.First(static marker => marker.IsStop)));
        Game.Run(.1);
        Click(pause.ClearGps);
        Assert.False(MapGps.Instance.IsSet);
        Click(pause.ClearGps);
        Assert.Equal((true, Simulation.DrivingHelp.Full), (pause.IsOpen, Game.Find<Driver>()!.Help));
    }

    [Fact]
    public void A_click_on_the_parking_brakes_lamp_releases_it()
    {
        Drive();
        Assert.True(Handle.IsHandbrakeApplied());
        Click(Part<TruckPanel>().Handbrake);
        Assert.False(Handle.IsHandbrakeApplied());
    }

    /// The switches named the key that he had before.
    [Fact]
    public void Who_chooses_another_key_reads_it_at_once()
    {
        Drive();
        Press(Scan.U, .3);
        foreach (string key in (string[])["H", "D7"])
        {
            if (key != "H") OwnControls.Choose(Controls.Horn, Scan.D7);
            Game.Run(.1);
            Assert.Contains($"Horn {key} ", new Hands(GameUiManager.Instance!.Hud).Read(Part<UtilityPanel>()));
        }
    }

    /// A short press of the same button opened these switches, and closed them.
    [Fact]
    public void With_a_gamepad_he_reads_which_button_to_hold()
    {
        Drive();
        Game.Input.Press(Pad.Right);
        Game.Run(.1);
        Game.Input.Release(Pad.Right);
        Game.Run(.3);
        string switches = new Hands(GameUiManager.Instance!.Hud).Read(Part<UtilityPanel>());
        Assert.Contains("LB+RB", switches);
        Assert.Contains("Y…", switches);
        Assert.DoesNotContain("⇧", switches); // no button has it
        var coupling = Part<UtilityPanel>().Children[0].Children[0].Children[1];
        Assert.Equal([Pad.Right], Parts(coupling).OfType<PadSign>().Single(static sign => sign.Visible).Buttons);
        Assert.Contains("…", new Hands(GameUiManager.Instance!.Hud).Read(coupling));

        static IEnumerable<Node> Parts(Node part) => part.Children.SelectMany(Parts).Append(part);
    }

    [Fact]
    public void Lights_that_were_on_come_back_with_the_truck()
    {
        Drive();
        Truck.Lights.LowBeam = true;
        var state = Game.Find<Roadmirth.Game.Vehicle.VehicleState>()!;
        state.SaveState();
        Truck.Lights.LowBeam = false;
        state.LoadState();
        Assert.True(Truck.Lights.LowBeam);
    }

    [Fact]
    public void What_a_new_driver_has_had_time_to_read_goes()
    {
        Drive();
        var line = Part<FirstMinutes>();
        Assert.NotEmpty(Parts<KeyCap>(line));
        Game.Run(14);
        Assert.Empty(Parts<KeyCap>(line));
    }

    [Fact]
    public void The_driver_can_read_everything_in_his_language()
    {
        Drive();
        Press(Scan.U);
        PlayerEconomyManager.Instance!.AddMoney(-PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
        FuelManager.Instance!.SetFuelAmount(0, resetSessionTracking: true); // there are two ways to a full tank
        var faults = new SortedSet<string>();
        foreach (var language in Localisation.Languages.Select(one => one.Key))
        {
            Game.Texts.Speak(language);
            foreach (var (help, hint) in GameUiManager.Instance!.Alerts.Select(static hint => (Simulation.DrivingHelp.ButTurns, hint)).Concat(((Simulation.DrivingHelp[])[Simulation.DrivingHelp.Full, Simulation.DrivingHelp.Light]).Select(static help => (help, GameUiManager.Instance!.Alerts.Find(static hint => hint.Key == "HintHelp")!))))
            {
                Game.Find<SettingsUIManager>()!.SetDrivingHelp(help); // each step offers the next
                GameUiManager.Instance.ShowAlert(hint.Key, priority: AlertPriority.Critical, replaceCurrent: true);
                Game.Frame(1 / 60d);
                foreach (var view in Game.Stage.Canvases) foreach (var fault in Inspector.Faults(view.Canvas)) faults.Add($"{fault} ({language})");
                Read(GameUiManager.Instance!.DriverScreen, language);
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Read(Node part, string language)
        {
            if (!part.Visible) return;
            if (part is Text { IsCut: true } text) faults.Add($"'{text.Words.Text}' is cut ({language})");
            foreach (var child in part.Children) Read(child, language);
        }
    }

    [Fact]
    public void Fingers_get_pads_to_steer_with()
    {
        Drive();
        var pads = Part<TouchPads>();
        Assert.False(pads.Visible);
        Game.Input.PointerDown(new(640, 300), finger: 3);
        Game.Run(.1);
        Game.Input.PointerUp(new(640, 300), finger: 3);
        Assert.True(pads.Visible);
        var left = pads.Children[0].Children[0].OnScreen.Center * (Game.Stage.Window.Height / 720f);
        Game.Input.PointerDown(left, finger: 3);
        Game.Run(1);
        Assert.True(Truck.Steering.Angle < -5);
        Game.Input.PointerUp(left, finger: 3);
        Game.Run(10);
        Assert.Equal(0, Truck.Steering.Angle, 1f);
        Assert.False(pads.Visible);
    }
}
