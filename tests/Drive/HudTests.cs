using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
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
    }

    [Fact]
    public void Each_click_among_the_switches_leaves_more_to_the_driver_and_the_last_all_to_the_truck()
    {
        Drive();
        var driver = Game.Find<Driver>()!;
        Press(Scan.U);
        Game.Run(.1);
        var row = Parts<Row>(Part<UtilityPanel>()).Last(static row => row is { Clicked: not null, Visible: true });
        Assert.Equal([Simulation.DrivingHelp.Light, Simulation.DrivingHelp.None, Simulation.DrivingHelp.Full, Simulation.DrivingHelp.ButTurns], Enumerable.Range(0, 4).Select(_ =>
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
    public void One_key_moves_on_through_all_kinds_of_help_and_shows_them_for_a_moment()
    {
        const float stays = 2; // seconds
        Drive();
        var (driver, sign) = (Game.Find<Driver>()!, GameUiManager.Instance!.DriverScreen.Sign);
        Game.Input.Press(Scan.LeftShift);
        foreach (var next in new[] { Simulation.DrivingHelp.Light, Simulation.DrivingHelp.None, Simulation.DrivingHelp.Full, Simulation.DrivingHelp.ButTurns })
        {
            Press(Scan.U, .2);
            Assert.Equal(next, driver.Help);
            Assert.IsType<HelpChoice>(sign.Top);
        }
        Game.Input.Release(Scan.LeftShift);
        Game.Run(stays);
        Assert.Equal((null, null), (sign.Top as HelpChoice, GameUiManager.Instance.DriverScreen.Panel.Top));
    }

    [Fact]
    public void Who_takes_the_wheel_is_not_asked_again()
    {
        const float stays = 15; // seconds
        Drive();
        var ui = GameUiManager.Instance!;
        ui.ShowAlert("HintHelp", stays);
        Game.Run(.5);
        Press(Scan.Enter);
        Assert.True(Handle.IsOnFoot);
        Press(Scan.Enter);
        Assert.NotEqual(Simulation.DrivingHelp.Light, Game.Find<Driver>()!.Help);
        Press(Scan.M, .5);
        Game.Input.Press(Scan.M);
        Game.Input.Release(Scan.M);
        Press(Scan.F); // at once, before the offer is drawn again
        Game.Run(stays - 3);
        Assert.Equal(Simulation.DrivingHelp.Light, Game.Find<Game.Drive.Driver>()!.Help);
        Assert.False(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
    }

    [Fact]
    public void An_offer_that_was_covered_still_leaves_him_its_time()
    {
        const float stays = 5; // seconds
        Drive();
        var ui = GameUiManager.Instance!;
        ui.ShowAlert("HintHelp", stays);
        Game.Run(1);
        ui.ShowSimpleDialogPopup("Truck Repaired", stays, isAnswer: true);
        Game.Run(stays + .5);
        Press(Scan.Escape, stays);
        Press(Scan.Escape, stays - 2);
        Assert.True(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
        Game.Run(stays);
        Assert.False(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
    }

    [Fact]
    public void Who_has_let_the_offer_of_the_wheel_pass_finds_it_in_the_pause_and_takes_it_step_by_step()
    {
        Drive();
        var pause = GameUiManager.Instance!.PausePanel!;
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(Simulation.DrivingHelp.Full);
        foreach (var next in new[] { Simulation.DrivingHelp.ButTurns, Simulation.DrivingHelp.Light })
        {
            Press(Scan.Escape, .3);
            Assert.Equal((true, true, false), (pause.IsOpen, pause.TakeWheel.Visible, pause.TurnAround.Visible));
            Click(pause.TakeWheel);
            Assert.Equal((false, next), (pause.IsOpen, Game.Find<Driver>()!.Help));
        }
        Press(Scan.Escape, .3);
        Assert.False(pause.TakeWheel.Visible);
    }

    [Fact]
    public void A_click_on_the_parking_brakes_lamp_releases_it()
    {
        Drive();
        Assert.True(Handle.IsHandbrakeApplied());
        Click(Part<TruckPanel>().Handbrake);
        Assert.False(Handle.IsHandbrakeApplied());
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
        var faults = new SortedSet<string>();
        foreach (var language in Localisation.Languages.Select(one => one.Key))
        {
            Game.Texts.Speak(language);
            foreach (var (help, hint) in GameUiManager.Instance!.Alerts.Select(static hint => (Simulation.DrivingHelp.ButTurns, hint)).Append((Simulation.DrivingHelp.Full, GameUiManager.Instance.Alerts.Find(static hint => hint.Key == "HintHelp")!)))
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

    /// New on the road; has coupled before; engine; parking brake; metres to the trailer that the map leads to.
    [Theory]
    [InlineData(true, false, false, true, 900f, FirstMinutes.Step.Engine)]
    [InlineData(true, false, true, true, 900f, FirstMinutes.Step.Brake)]
    [InlineData(true, false, true, false, 900f, FirstMinutes.Step.Follow)]
    [InlineData(false, false, true, false, 40f, FirstMinutes.Step.BackUp)]
    [InlineData(true, false, true, false, null, FirstMinutes.Step.Drive)]
    [InlineData(true, true, true, false, null, FirstMinutes.Step.None)]
    [InlineData(false, false, true, false, null, FirstMinutes.Step.None)]
    [InlineData(false, true, false, true, null, FirstMinutes.Step.None)]
    public void A_new_driver_reads_what_he_needs_next(bool isNew, bool hasCoupled, bool runs, bool brakes, float? toTrailer, FirstMinutes.Step expected) =>
        Assert.Equal(expected, FirstMinutes.For(isNew, hasCoupled, runs, brakes, toTrailer));

    /// Coupled; m/s; the kingpin to the right and ahead of the fifth wheel; degrees that its trailer stands askew.
    [Theory]
    [InlineData(false, 0f, null, null, 0f, Hint.TooFar)]
    [InlineData(false, 0f, 0f, -30f, 0f, Hint.TooFar)]
    [InlineData(false, 0f, .1f, -3f, 5f, Hint.AlmostThere)]
    [InlineData(false, 0f, 2f, -3f, 5f, Hint.Askew)]
    [InlineData(false, 0f, .1f, 4f, 180f, Hint.Askew)]
    [InlineData(false, 0f, .1f, .2f, 5f, Hint.None)]
    [InlineData(false, 0f, .1f, .9f, 1f, Hint.None)]
    [InlineData(true, 0f, null, null, 0f, Hint.Uncoupled)]
    [InlineData(true, 9f, null, null, 0f, Hint.TooFast)]
    public void Who_couples_in_vain_reads_what_is_missing(bool isAttached, float speed, float? aside, float? ahead, float yaw, Hint expected) =>
        Assert.Equal(expected, Hints.ForCoupling(isAttached, speed, aside is { } x && ahead is { } z ? (new(x, 0, z), yaw) : null));

    [Fact]
    public void A_truck_that_does_not_move_says_why()
    {
        Drive();
        var (says, sign) = (new List<string>(), GameUiManager.Instance!.DriverScreen.Sign);
        Ask(Scan.T, .1);
        Ask(Scan.W, 2);
        Press(Scan.E);
        Game.Run(2);
        Ask(Scan.W, .1);
        Press(Scan.Space);
        Truck.Body.IsKinematic = true; // as if it stood on ice
        Ask(Scan.W, 2);
        var wall = Game.Add(new Thing("Wall", new Box(6, 4, 1)) { Tag = World.Tags.Wall, Position = Truck.Thing.ToWorld(new(0, 2, Truck.Bounds.Max.Z + .6f)) });
        Ask(Scan.W, 2);
        wall.Destroy();
        Truck.Body.IsKinematic = false;
        TimeManager.Instance!.SetDebugHour(18.1f); // the sun is still there
        Ask(Scan.W, 3);
        Assert.False(Truck.Lights.LowBeam);
        TimeManager.Instance.SetDebugHour(23);
        Game.Run(1);
        Assert.True(Truck.Lights.LowBeam); // by themselves
        Handle.SetRain(true);
        Handle.SetRainIntensity(.5f, 100);
        Truck.HasCameraInside.Now = true;
        Ask(Scan.W, 3);
        Assert.Equal(["hint.far", "hint.engine", "alert.handbrake", "hint.slips", "hint.blocked", "hint.wipers"], says);

        void Ask(Scan key, double seconds)
        {
            Press(key, seconds);
            if (sign.Top is AlertScreen alert) says.Add(alert.Title.Words.Text);
            Game.Run(4);
        }
    }

    /// Until he has been there, and the key that he reads leads there.
    [Fact]
    public void On_a_quiet_road_he_hears_of_the_view_from_the_cab()
    {
        Drive();
        Press(Scan.E, 2);
        Press(Scan.Space);
        bool Offers() => GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.cab" };
        void Cruise(double seconds)
        {
            Simulation.RoadNavigator.Instance!.Stop(); // it would lead him back to a road
            Truck.Launch(10);
            (Truck.Cruise!.Target, Truck.Cruise.IsActive) = (10, true);
            Game.Run(seconds);
        }
        Cruise(3);
        Assert.False(Offers());
        Cruise(4);
        Assert.True(Offers());
        Press(Scan.C, 1);
        Assert.True(Truck.HasCameraInside.Now); // past all other views
        Press(Scan.C, 310);
        Cruise(7);
        Assert.False(Offers());
    }
}
