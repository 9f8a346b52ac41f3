using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Work for one's own truck, from the menu and from the boards by the road, with keys alone. Somebody carries the trailers.
public sealed class CareerTests : WorldJobTest
{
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

    /// Left and right choose a town, and up led past it onto the map.
    [Fact]
    public void A_gamepad_sorts_the_jobs_too()
    {
        Menu();
        Press(Pad.Down, Pad.South);
        Game.Run(1);
        var panel = JobsMenu.Instance!.Panel!.Boards;
        Press(Pad.Up, Pad.South, Pad.Down, Pad.South);
        Assert.Equal(1, panel.sortDropdown.Selected.Now);
        Assert.Same(panel.listUIPanel.ChosenCard, panel.Canvas!.Focus);

        void Press(params ReadOnlySpan<Pad> buttons)
        {
            foreach (var button in buttons)
            {
                Game.Input.Press(button);
                Game.Run(.1);
                Game.Input.Release(button);
                Game.Run(.3);
            }
        }
    }

    [Fact]
    public void A_job_from_the_menu_and_two_from_the_road_are_paid_to_the_dollar()
    {
        Menu();
        SaveSystem.SetBool("WheelWaits", false); // he has said who steers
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
        float? near = new[] { mill, "Area_Northfield_Market" }.Min(yard => panel.Map.Ways.To(yard));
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
        var truck = Roadmirth.Game.Vehicle.VehicleManager.Instance!.ActiveVehicle!;
        truck.vgd!.IsInWash = true; // a second press of the key that began it opened the boards
        Game.Run(3);
        Assert.False(offer.IsOpen);
        truck.vgd.IsInWash = false;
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
        for (int rows = pause.Tow.Enabled ? 5 : 4; rows > 0; rows--) Press(Scan.Down);
        Press(Scan.Enter);
        Game.Run(.5);
        Assert.True(Screen.IsOpen && pause.IsOpen);
        Press(Scan.Enter);
        Assert.True(Jobs.HasActiveJob && !Screen.IsOpen && !pause.IsOpen);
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
    public void A_new_job_leads_to_its_trailer_wherever_his_GPS_has_led_before()
    {
        Drive();
        RunUntil(static () => NavigatorMap.Instance!.Markers.Any(static marker => marker.MapId == "Northfield_Pump1"));
        Assert.True(MapGps.Instance!.Lead(NavigatorMap.Instance!.Markers.First(static marker => marker.MapId == "Northfield_Pump1")));
        Assert.True(Jobs.StartWorldJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1, totalDistanceKm = 50, originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Northfield_Market" }));
        Game.Run(4);
        Assert.Equal((false, TargetIcon.Trailer), (MapGps.Instance.IsSet, RoadNavigator.Instance!.Icon));
        Assert.InRange(Vector2.Distance(RoadNavigator.Instance.ToPlan(Trailer!.WorldPosition), RoadNavigator.Instance.Target.Now!.Value), 0, 1);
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
