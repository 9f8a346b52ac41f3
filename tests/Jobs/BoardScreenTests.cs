using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The boards by the road, and who may read them.
public sealed class BoardScreenTests : WorldJobTest
{
    /// Which way he looks counts: nobody turns round on the road.
    [Fact]
    public void A_board_names_the_way_to_a_trailer_as_the_map_does_once_the_job_is_taken()
    {
        Drive();
        RunUntil(static () => RoadNavigator.Instance!.KnowsRoads && JobMapRoads.Whole.IsCompleted);
        var region = World.Layout.Whole[0];
        var (at, turn) = RoadPilot.Place(region, 1500);
        foreach (float half in (ReadOnlySpan<float>)[0, 180])
        {
            (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (RoadNavigator.Instance!.WorldRoot!.ToWorld(region.Record.Placement.WorldPosition.At + at), turn * Turns.Of(0, half));
            var ways = new YardWays();
            foreach (var site in region.Record.Sites)
                foreach (var spot in Yard(site.Id).trailerSpawnPoints.DistinctBy(static spot => spot.difficulty))
                    Assert.Equal(RoadNavigator.Instance.MetresTo(spot.point.WorldPosition)!.Value, ways.To(site.Id, spot.difficulty)!.Value, 1f);
        }
        foreach (var site in region.Record.Sites)
        {
            var last = Yard(site.Id).trailerSpawnPoints[^1].point;
            (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (last.WorldPosition, last.WorldRotation);
            Assert.Null(new YardWays().To(site.Id));
        }
    }

    /// The market lies below that ridge road, and miles of bends away.
    [Fact]
    public void The_map_opens_at_the_town_that_he_reaches_first()
    {
        Drive();
        RunUntil(static () => RoadNavigator.Instance!.KnowsRoads && JobMapRoads.Whole.IsCompleted);
        var region = World.Layout.Whole[0].Record.Placement.WorldPosition.At;
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (RoadNavigator.Instance!.WorldRoot!.ToWorld(region + new Vector3(170, 119.2f, 750)), Turns.Of(0, 270));
        Assert.Equal("Larkwood", new YardWays().Town);
    }

    [Fact]
    public void The_board_closes_for_who_is_towed_away_and_opens_for_whose_job_ends_before_it()
    {
        Drive();
        const string mill = "Area_Northfield_Sawmill";
        bool IsOffered() => GameUiManager.Instance!.GetPopup(JobsTrigger.popupKey)!.IsOpen;
        Halt(mill);
        Assert.True(IsOffered());
        Press(Scan.F);
        Game.Run(.5);
        Assert.True(Screen.IsOpen);
        var elsewhere = Yard("Area_Larkwood_Forest").GetTruckSpawnPoint()!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(elsewhere.WorldPosition, elsewhere.WorldRotation);
        Game.Run(1);
        Assert.False(Screen.IsOpen || IsOffered());

        // a job of other places leaves the board here alone, but nobody may read it
        Assert.True(Jobs.StartWorldJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1, totalDistanceKm = 50, originLocationID = "Area_Larkwood_Forest", destinationLocationID = "Area_Saltmere_Port" }));
        Game.Run(3);
        Halt(mill);
        Assert.False(IsOffered());
        Jobs.AbandonJob();
        Game.Run(.2);
        Assert.True(IsOffered());
    }

    [Fact]
    public void Who_walks_up_to_a_board_takes_a_job_from_it()
    {
        const string mill = "Area_Northfield_Sawmill";
        Drive();
        Post(mill, "Area_Larkwood_Forest", "one", 5000);
        Press(Scan.Enter);
        Game.Run(.2);
        var (walker, board) = (Game.Find<Walker>()!, Yard(mill).Thing.Down<ObjectInteractor>()!.Thing);
        Assert.True(Reads(2));
        for (int i = 0; i < 20 && Screen.Board.currentSelectedJob?.jobID != "one"; i++) Press(Scan.Down);
        Press(Scan.Enter);
        RunUntil(() => !Screen.IsOpen && Trailer != null && ScreenFadeController.Instance!.Alpha <= 0);
        Assert.True(Jobs.HasActiveJob && Handle.IsOnFoot);
        Post(mill, "Area_Larkwood_Forest", "two", 5000);
        Assert.True(Reads(-2)); // from behind
        Assert.False(Screen.Board.jobStartButton.Enabled);
        Assert.Contains("You already have a job", new Hands(Screen.Canvas!).Read(Screen));

        bool Reads(float before)
        {
            walker.Thing.WorldPosition = board.WorldPosition + board.Forward * before;
            walker.LookAt(board.WorldPosition + Vector3.UnitY * 1.6f);
            Game.Run(.3);
            Press(Scan.F);
            Game.Run(.5);
            return Screen.IsOpen;
        }
    }

    [Fact]
    public void A_job_that_cannot_be_set_up_costs_nothing_and_the_picture_returns()
    {
        Drive();
        int money = Money;
        Halt("Area_Northfield_Sawmill");
        Screen.OpenForLocation();
        Assert.False(Screen.Board.TryStartJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1, totalDistanceKm = 50, originLocationID = "Nowhere", destinationLocationID = "Area_Saltmere_Port" }));
        Game.Run(3);
        Assert.Equal((false, money, false), (Jobs.HasActiveJob, Money, GamePlayManager.Instance!.IsJobActive));
        Assert.Equal(0, ScreenFadeController.Instance!.Alpha);
        Assert.Contains("can't be driven", TakeError());
    }
}
