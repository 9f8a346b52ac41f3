using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The first job, by somebody who knows only the keys for forward and back.
public sealed partial class UnsteeredJobTests : FirstJobTest
{
    [Fact]
    public void Nobody_has_to_steer_to_couple_and_to_park()
    {
        GoToMenu();
        StartFirstJob();
        SetOut();
        Hold(Scan.W, () => RoadNavigator.Instance!.IsPastSpot && Truck.Speed < .1f);
        Assert.Equal(0, Truck.Lights.Shows); // by road, his trailer lies to the left and round
        var driver = Game.Find<Roadmirth.Game.Drive.Driver>()!;
        (var help, driver.Help) = (driver.Help, DrivingHelp.None);
        Assert.False(RoadNavigator.Instance!.IsPastSpot); // who takes the wheel isn't told how he would be led on,
        driver.Help = help; // and can be led again at any time
        Hold(Scan.S, () => Truck.Hitch!.IsAttached);
        Game.Run(2);

        int way = RoadNavigator.Instance!.Metres.Now;
        Hold(Scan.W, () => RoadNavigator.Instance.Metres.Now < way - 70); // out of the yard, and round to the side where his goal lies
        ThroughGate();
        Hold(Scan.W, () => RoadNavigator.Instance.IsPastSpot && Truck.Speed < .1f);
        var reads = new List<string>();
        bool knowsItSteers = false;
        Hold(Scan.S, () =>
        {
            knowsItSteers |= GameUiManager.Instance!.DriverScreen.Here.Top is Offer { Message.Words.Text: "jobs.bay.led" };
            if (GameUiManager.Instance!.DriverScreen.Here.Top is Offer { Title.Words.Text: var says } && !reads.Contains(says)) reads.Add(says);
            return !Jobs.HasActiveJob;
        });
        Assert.Equal(["jobs.arrived", "jobs.bay.in", "jobs.bay.hold"], reads); // where the truck steers, nobody has to know how the trailer stands on its way
        Assert.True(knowsItSteers); // who never stopped has read it nowhere else
    }

    /// A loaded truck stands somewhere in a yard, and looks anywhere: nobody leads it, and behind the fence are woods.
    [Fact]
    public void Who_only_drives_on_in_a_yard_ends_in_no_wood()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        SetOut();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        var (map, recovery, from) = (RoadNavigator.Instance!, Game.Find<VehicleRecoveryManager>()!, Truck.Thing.WorldPosition);
        var yard = RoadNetwork.Whole.YardAt(map.ToPlan(from))!;
        foreach (var (aside, ahead, bearing) in new[] { (-12, 11, -47), (1, -19, 200), (-13, -25, 208), (13, -29, 155), (-30, -17, 216), (-39, 2, 298) })
        {
            recovery.ResetPositionToPose(from + new Vector3(aside, 0, ahead), Turns.Of(0, bearing));
            Game.Run(1);
            Press(Scan.W, 12);
            Assert.True(yard.Contains(map.ToPlan(Truck.Thing.WorldPosition)), $"{aside}, {ahead}, {bearing}: {map.ToPlan(Truck.Thing.WorldPosition)}");
        }
    }

    /// However far he drove past it, and also where he let go just before it.
    [Theory, InlineData(2.5f), InlineData(30)]
    public void Who_stops_before_his_trailer_reads_that_the_truck_backs_under_it_by_itself(float metres)
    {
        GoToMenu();
        StartFirstJob();
        Game.Run(2);
        Assert.Equal(Hint.None, Hints.WhyBack); // he hasn't set out yet
        SetOut();
        StandBeforeTrailer(metres);
        var hitch = Truck.Hitch!;
        GameUiManager.Instance!.ShowSimpleDialogPopup(Words.Fixed("News"));
        Game.Run(4);
        Assert.Equal("hint.back", Sign());
        Game.Run(6);
        Assert.NotEqual("News", Sign()); // it would cover what he is to do
        bool hasRead = false;
        Hold(Scan.S, () => { hasRead |= Sign() == "News"; return hitch.IsAttached; });
        Assert.InRange(RunUntil(() => hasRead |= Sign() == "News"), 0, 20);
        Assert.Equal(Hint.None, Hints.WhyBack);
        Press(Scan.T);
        Game.Run(4);
        Assert.False(hitch.IsAttached);
        Assert.Equal(Hint.None, Hints.WhyBack); // who has just left it there doesn't want it back
    }

    /// It stayed while he steered away, to where nothing led him backwards.
    [Fact]
    public void Who_drives_on_from_there_does_not_read_it_any_more()
    {
        GoToMenu();
        StartFirstJob();
        SetOut();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Light;
        StandBeforeTrailer(metres: 8);
        Assert.InRange(RunUntil(static () => Sign() == "hint.back"), 0, 5);
        Game.Input.Press(Scan.A);
        Press(Scan.W, 1.5f);
        Assert.True(Truck.Speed > .5f);
        Assert.NotEqual("hint.back", Sign());
    }

    void StandBeforeTrailer(float metres)
    {
        var (pin, turn) = (Trailer.Get<VehicleController>()!.Kingpin!, Trailer.WorldRotation);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Trailer.ToWorld(new(0, 0, pin.At.Z + metres)) - Vector3.Transform(Truck.Hitch!.At with { Y = 0 }, turn), turn);
    }

    static string? Sign() => (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text;

    /// For longer than he first reads of it.
    [Fact]
    public void Who_still_holds_W_past_his_trailer_stays_there_and_reads_again_that_he_has_to_back_up()
    {
        GoToMenu();
        StartFirstJob();
        SetOut();
        Hold(Scan.W, () => RoadNavigator.Instance!.IsPastSpot && Truck.Speed < .1f);
        var place = Truck.Thing.WorldPosition;
        Game.Input.Press(Scan.W);
        Game.Run(8);
        bool reads = false;
        for (int i = 0; i < 7; i++, Game.Run(1)) reads |= Sign() == "hint.back";
        Assert.True(reads);
        Assert.InRange(Vector3.Distance(place, Truck.Thing.WorldPosition), 0, 1);
    }

    /// A parked truck looks across the yard's lane, straight at the road and the river beyond it.
    [Theory, InlineData(true), InlineData(false)]
    public void Nobody_has_to_steer_to_leave_his_garage(bool hasGoal)
    {
        GoToMenu();
        StartFirstJob();
        if (!hasGoal) RoadNavigator.Instance!.Stop();
        var (garage, region) = RegionRecord.All.SelectMany(static region => region.Stops.Select(stop => (stop, region.Placement.WorldPosition.At))).First(static one => one.stop.Kind == "OwnedGarage");
        foreach (var slot in garage.Slots!)
        {
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(RoadNavigator.Instance!.WorldRoot!.ToWorld(region + slot.At), Turns.Of(0, (float)slot.Heading));
            if (!Truck.Powertrain!.Engine.IsRunning) Press(Scan.E);
            Game.Run(4);
            if (Truck.Brakes.Handbrake > .5f) Press(Scan.Space);
            Game.Input.Press(Scan.W);
            Game.Run(5);
            Assert.InRange(Bearing.Turn((float)slot.Heading * MathF.PI / 180, Bearing.Of(Truck.Thing.Forward.Plan())), 1, 2); // round into the yard's lane
            Game.Input.Release(Scan.W);
        }
    }

    /// The road between the two takes no time.
    void ThroughGate()
    {
        const float inside = 25; // metres
        var (roads, root) = (RoadNetwork.Whole, RoadNavigator.Instance!.WorldRoot!);
        int lane = roads.YardAt(RoadNavigator.Instance.ToPlan(Bay.Thing.WorldPosition))!.Lane;
        var at = roads.PointAt(lane, inside);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(root.ToWorld(new(at.X, root.ToLocal(Bay.Thing.WorldPosition).Y, at.Y)), Turns.Of(0, roads[lane].HeadingAt(inside) * 180 / MathF.PI));
        Game.Run(2);
    }

    void Hold(Scan key, Func<bool> isDone)
    {
        const double most = 90; // seconds
        Game.Input.Press(key);
        double seconds = RunUntil(isDone);
        Game.Input.Release(key);
        Assert.InRange(seconds, 0, most);
        Game.Run(1);
    }
}
