using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Work for one's own truck, from the menu and from the boards by the road, with keys alone. Somebody carries the trailers.
public sealed class CareerTests : WorldTest
{
    JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    Thing? Trailer => Game.Find<TrailerSpawner>()!.CurrentTrailer;
    TrailerLoadAndDelivery Yard(string id) => JobSpawnPointDatabase.Instance!.GetHandlerForArea(id)!;
    JobBoardScreen Screen => (JobBoardScreen)GameUiManager.Instance!.JobPanelUI!;
    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney - QuestPay;

    void Halt(string site)
    {
        var board = Yard(site).JobLoader!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(board.WorldPosition, board.WorldRotation);
        Game.Run(1);
    }

    /// From board to board of one region, whatever hangs there.
    void Post(string from, string to, string id, int pay)
    {
        var boards = GameSessionManager.Instance!.WorldJobsManager!;
        boards.GenerateJobsForLocation(from, null!, true, 0);
        boards.state.GetBoard(from)!.jobs.Add(new()
        {
            jobID = id, jobTitle = "Planks Delivery", originLocationID = from, destinationLocationID = to, originLocationName = from, destinationLocationName = to,
            cargoDetailID = "planks", cargoDisplayName = "Planks", cargoType = CargoType.Planks, cargoWeightTons = 12, totalDistanceKm = 76, payout = pay,
        });
    }

    /// Couples the trailer, and parks it in its bay.
    void Deliver()
    {
        RunUntil(() => Trailer != null && GamePlayManager.Instance!.IsJobActive);
        Game.Run(2);
        Couple(Trailer!);
        var bay = Yard(Jobs.ActiveJobData!.destinationLocationID).currentDeliveryMarker!.Down<TrailerParkingZone>()!.Thing;
        Carry(Trailer!, bay.WorldPosition, bay.WorldRotation);
        RunUntil(() => !Jobs.HasActiveJob);
    }

    /// Which way he looks counts: nobody turns round on the road.
    [Fact]
    public void A_board_names_the_way_to_a_trailer_as_the_map_does_once_the_job_is_taken()
    {
        const float spots = 120; // metres from the first to the last of a yard
        Drive();
        RunUntil(static () => RoadNavigator.Instance!.KnowsRoads && JobMapRoads.Whole.IsCompleted);
        var region = World.Layout.Whole[0];
        var (at, turn) = RoadPilot.Place(region, 1500);
        foreach (float half in (ReadOnlySpan<float>)[0, 180])
        {
            (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (RoadNavigator.Instance!.WorldRoot!.ToWorld(region.Record.Placement.WorldPosition.At + at), turn * Turns.Of(0, half));
            var ways = new YardWays();
            foreach (var site in region.Record.Sites)
                Assert.Equal(RoadNavigator.Instance.MetresTo(Yard(site.Id).trailerSpawnPoints[^1].point.WorldPosition)!.Value, ways.To(site.Id)!.Value, spots);
        }
        foreach (var site in region.Record.Sites)
        {
            var last = Yard(site.Id).trailerSpawnPoints[^1].point;
            (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (last.WorldPosition, last.WorldRotation);
            Assert.Null(new YardWays().To(site.Id));
        }
    }

    void Continue()
    {
        var reward = Game.Find<JobCompleteUI>()!;
        for (int i = 0; i < 20 && reward.IsShown; i++)
        {
            Press(Scan.Enter);
            Game.Run(1);
        }
        Assert.False(reward.IsShown);
        Assert.Equal(GameScenes.Game, Game.Scenes.Active.Name);
    }

    [Fact]
    public void A_job_from_the_menu_and_two_from_the_road_are_paid_to_the_dollar()
    {
        Menu();
        System.Threading.SpinWait.SpinUntil(static () => JobMapRoads.Whole.IsCompleted);
        const string mill = "Area_Northfield_Sawmill", forest = "Area_Larkwood_Forest";
        Press(Scan.Down);
        Press(Scan.Enter);
        Game.Run(1);
        var panel = JobsMenu.Instance!.Panel!.Boards;
        Assert.Equal("Larkwood", panel.currentRegionID.Now); // nearest to his truck
        Press(Scan.Right);
        Post(mill, forest, "one", 5000);
        Press(Scan.Left);
        Press(Scan.Right);
        Assert.Equal("Northfield", panel.currentRegionID.Now);
        float? near = new[] { mill, "Area_Northfield_Market" }.Min(panel.Map.Ways.To);
        Assert.Equal(near, panel.Map.Ways.To(((JobItemUI)panel.listUIPanel.Cards.Children[0]).job.originLocationID));
        for (int i = 0; i < 20 && panel.currentSelectedJob?.jobID != "one"; i++) Press(Scan.Down);
        Assert.Equal("one", panel.currentSelectedJob!.jobID);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 40; // a new level brings money, too
        int before = Money;
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.Null(GameSessionManager.Instance!.WorldJobsManager!.state.GetBoard(mill)!.jobs.Find(job => job.jobID == "one"));
        Game.Run(2);
        Deliver();
        Assert.Equal(before + 5000 + 750, Money);
        Continue();

        foreach (var (from, to, pay) in new[] { (forest, mill, 3000), (mill, forest, 12_000) })
        {
            Post(from, to, "next", pay);
            before = Money;
            Halt(from);
            RunUntil(() => GameUiManager.Instance!.GetPopup(JobsTrigger.popupKey)!.IsOpen);
            Press(Scan.F);
            Game.Run(.5);
            Assert.True(Screen.IsOpen);
            for (int i = 0; i < 20 && Screen.Board.currentSelectedJob?.jobID != "next"; i++) Press(Scan.Down);
            Press(Scan.Enter);
            double took = RunUntil(() => !Screen.IsOpen && Trailer != null && ScreenFadeController.Instance!.Alpha <= 0);
            Assert.InRange(took, 0, 3);
            Deliver();
            Assert.Equal(before + pay + Math.Clamp(pay * 15 / 100, 300, 1500), Money);
            Continue();
        }
    }

    [Fact]
    public void Who_has_delivered_reads_of_his_next_load_and_takes_it_at_once_or_from_the_pause()
    {
        const string mill = "Area_Northfield_Sawmill";
        Drive();
        var offer = (Offer)GameUiManager.Instance!.GetPopup("NextLoad")!;
        var yard = Yard(mill).GetTruckSpawnPoint()!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(yard.WorldPosition, yard.WorldRotation);
        System.Threading.SpinWait.SpinUntil(static () => JobMapRoads.Whole.IsCompleted);
        Assert.True(Jobs.StartWorldJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1500, totalDistanceKm = 50, originLocationID = "Area_Larkwood_Forest", destinationLocationID = mill }));
        Game.Run(3);
        Assert.False(offer.IsOpen);
        Jobs.CompleteJob(skipParking: true);
        Game.Run(1);
        Continue();
        RunUntil(() => offer.IsOpen);
        Press(Scan.F);
        Game.Run(.5);
        var next = Screen.Board.currentSelectedJob!;
        Assert.Equal(Words.Of("jobs.next").With(MoneyFormatter.Format(next.payout)), offer.Title.Words);
        Press(Scan.Enter);
        Assert.Equal((next.jobID, false), (Jobs.ActiveJobData!.jobID, Screen.IsOpen));
        RunUntil(() => ScreenFadeController.Instance!.Alpha <= 0 && GamePlayManager.Instance!.IsJobActive);
        Jobs.AbandonJob();
        Game.Run(3);

        var pause = GameUiManager.Instance.PausePanel!;
        Press(Scan.Escape);
        Game.Run(.5);
        for (int i = 0; i < 4; i++) Press(Scan.Down);
        Press(Scan.Enter);
        Game.Run(.5);
        Assert.True(Screen.IsOpen && pause.IsOpen);
        Press(Scan.Enter);
        Assert.True(Jobs.HasActiveJob && !Screen.IsOpen && !pause.IsOpen);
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
        Assert.False(Reads(-2)); // from behind, and he has one already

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
    public void Who_gives_up_in_the_goals_yard_is_not_paid_for_his_next_job()
    {
        Drive();
        JobInstance Job(string id) => new()
        {
            jobID = id, cargoDetailID = "planks", cargoType = CargoType.Planks, cargoDisplayName = "Planks", cargoWeightTons = 12, payout = 5000, totalDistanceKm = 32,
            originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Northfield_Market",
        };
        Assert.True(Jobs.StartWorldJob(Job("one")));
        Game.Run(3);
        Couple(Trailer!);
        var bay = Yard("Area_Northfield_Market").currentDeliveryMarker!.Down<TrailerParkingZone>()!.Thing;
        Carry(Trailer!, bay.WorldPosition + bay.Right * 9, bay.WorldRotation);
        RunUntil(() => GameUiManager.Instance!.ParkingUI!.IsAsking);
        Assert.True(Jobs.AbandonJob());
        Assert.True(Jobs.StartWorldJob(Job("two"))); // at once: the old trailer isn't gone yet
        Game.Run(4);
        Assert.NotNull(Trailer);
        int money = Money;
        foreach (var key in (ReadOnlySpan<Scan>)[Scan.Enter, Scan.F, Scan.R, Scan.Enter]) { Press(key); Game.Run(.3); }
        Assert.Equal((true, money), (Jobs.HasActiveJob, Money));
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

    [Fact]
    public void Free_trailers_come_back_after_a_job()
    {
        Drive();
        int Free() => WorldFrame.root!.Children.Count(thing => thing.Get<Kingpin>() != null);
        RunUntil(() => Free() >= 3);
        int all = Free();
        Assert.True(Jobs.StartWorldJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1, totalDistanceKm = 50, originLocationID = "Area_Saltmere_Port", destinationLocationID = "Area_Northfield_Market" }));
        Game.Run(2);
        Assert.Equal(0, Free());
        Jobs.AbandonJob();
        RunUntil(() => Free() == all);
        Assert.Equal(all, Free());
    }

    [Fact]
    public void A_newcomer_who_clears_his_GPS_is_led_back_to_a_trailer()
    {
        Menu();
        Go();
        var (navigator, gps) = (RoadNavigator.Instance!, MapGps.Instance!);
        RunUntil(() => navigator.Target.Now != null);
        var trailer = navigator.Target.Now!.Value;
        Assert.True(gps.Lead(NavigatorMap.Instance!.Markers.First(marker => marker.MapId == "Northfield_Pump1")));
        Game.Run(.5);
        Assert.Equal(TargetIcon.Destination, navigator.Icon);
        gps.Clear();
        Game.Run(.5);
        Assert.Equal(TargetIcon.Trailer, navigator.Icon);
        Assert.InRange(Vector2.Distance(trailer, navigator.Target.Now!.Value), 0, .1f);
    }
}
