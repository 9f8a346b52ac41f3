using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What somebody reads who needs to know what to do.
public sealed class HintTests : DriveTest
{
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

    [Theory, InlineData(Scan.W), InlineData(Scan.S)]
    public void Who_does_not_get_on_after_a_crash_reads_so_at_once(Scan pedal)
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        Press(Scan.Space);
        float at = pedal == Scan.W ? Truck.Bounds.Max.Z + .6f : Truck.Bounds.Min.Z - .6f;
        Game.Add(new Thing("Wall", new Box(6, 4, 1)) { Tag = World.Tags.Wall, Position = Truck.Thing.ToWorld(new(0, 2, at)) });
        GameUiManager.Instance!.ShowSimpleDialogPopup("hit.costs", 20, isAnswer: true);
        Press(pedal, 4);
        Assert.Equal("hint.blocked", (GameUiManager.Instance.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
        Truck.Launch(pedal == Scan.W ? -2 : 2); // the way is free
        Game.Run(.2);
        Assert.NotEqual("hint.blocked", (GameUiManager.Instance.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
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
        GameUiManager.Instance!.ShowParkingDialog(() => { }, () => { }); // first things first
        Cruise(7);
        Assert.False(Offers());
        GameUiManager.Instance.HideParkingDialogs();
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
