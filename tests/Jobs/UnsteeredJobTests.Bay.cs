using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// At the bay.
public sealed partial class UnsteeredJobTests
{
    [Fact]
    public void Who_has_steered_past_his_bay_and_stops_reads_that_the_truck_backs_in_by_itself()
    {
        const float farther = 6; // metres
        DrivePastBay();
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Truck.Thing.ToWorld(new(0, 0, farther)), Truck.Thing.WorldRotation);
        Game.Run(8);
        Assert.False(RoadNavigator.Instance!.IsPastSpot);
        Assert.True(GameUiManager.Instance!.IsAsking); // whether he parks at all
        Press(Scan.F);
        Game.Run(4);
        Assert.Equal(("jobs.bay.in", "jobs.bay.led"), GameUiManager.Instance.DriverScreen.Here.Top is Offer offer ? (offer.Title.Words.Text, offer.Message.Words.Text) : default);
        Assert.NotEqual("hint.back", Sign()); // once is enough
    }

    /// He stopped too early for his truck to get in, and read in turn that he should pull forward and back up.
    [Fact]
    public void Who_drives_past_his_bay_reads_that_he_has_to_back_up_only_where_his_truck_halts()
    {
        const float drives = 4; // m/s
        GoToMenu();
        StartFirstJob();
        Couple();
        SetOut();
        ThroughGate();
        Hold(Scan.W, () => GameUiManager.Instance!.IsAsking);
        Press(Scan.F);
        bool isEarly = false;
        Hold(Scan.W, () =>
        {
            isEarly |= Truck.Speed > drives && Here is Offer { Title.Words.Text: "jobs.bay.in" };
            return RoadNavigator.Instance!.IsPastSpot && Truck.Speed < .1f;
        });
        Assert.False(isEarly);
        Assert.Equal("jobs.bay.in", (Here as Offer)?.Title.Words.Text);
    }

    /// He was told to drive on to the stop line, and to begin anew.
    [Fact]
    public void Who_has_backed_too_far_into_his_bay_pulls_forward_and_has_parked()
    {
        const float tooFar = 4; // metres
        DrivePastBay();
        Hold(Scan.S, () => Here is Offer { Title.Words.Text: "jobs.bay.hold" });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Truck.Thing.WorldPosition - tooFar * Roadmirth.Game.Jobs.TrailerParkingZone.Instance!.Thing.Forward, Truck.Thing.WorldRotation);
        Game.Run(2);
        Assert.Equal("jobs.bay.deep", (Here as Offer)?.Title.Words.Text);
        var reads = new HashSet<string?>();
        Hold(Scan.W, () => reads.Add((Here as Offer)?.Title.Words.Text) && reads.Contains("jobs.bay.hold"));
        Assert.Equal(["jobs.bay.deep", "jobs.bay.hold"], reads);
        RunUntil(() => !Jobs.HasActiveJob);
    }

    /// He read to drive past the bay, not how far, and ended beside it again.
    [Fact]
    public void Who_has_ended_beside_his_bay_is_sent_to_the_stop_line_again()
    {
        DrivePastBay();
        Press(Scan.F);
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(DrivingHelp.Steady);
        Press(Scan.S, 8); // straight back
        Press(Scan.W, 2);
        Assert.Equal("jobs.bay.halt", (Here as Offer)?.Title.Words.Text);
    }

    /// With his load still behind him: his GPS leads elsewhere, or he doesn't know that he should back up.
    [Theory, InlineData(true), InlineData(false)]
    public void Who_only_holds_W_gets_away_from_his_bay(bool isElsewhere)
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        SetOut();
        var map = RoadNavigator.Instance!;
        var elsewhere = map.WorldRoot!.Add(new Thing("Elsewhere") { Position = map.WorldRoot.ToLocal(Truck.Thing.WorldPosition) });
        ThroughGate();
        if (isElsewhere) GamePlayManager.Instance!.TrySetDebugGpsDestination(elsewhere, allowActiveJobOverride: true, out _);
        bool halts = false;
        Hold(Scan.W, () =>
        {
            halts |= map.IsPastSpot && Truck.Speed < .1f;
            return !map.IsInYard;
        });
        Assert.Equal(!isElsewhere, halts);
    }

    /// Until his truck halts, and he only has to back up.
    void DrivePastBay()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        SetOut();
        ThroughGate();
        Hold(Scan.W, () => RoadNavigator.Instance!.IsPastSpot && Truck.Speed < .1f);
    }
}
