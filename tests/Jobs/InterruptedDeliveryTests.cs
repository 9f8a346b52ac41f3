using Roadmirth.Game.Vehicle;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Jobs that are left, given up, or cut off by a power failure.
public sealed class InterruptedDeliveryTests : FirstJobTest
{
    [Fact]
    public void Killed_at_any_moment_a_delivery_is_unpaid_with_its_job_or_paid_without()
    {
        var disk = Remember();
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(17); // the place of truck and trailer is saved every fifteen seconds
        var (job, truck, trailer) = (Jobs.ActiveJobData!, Truck.Thing.WorldPosition, Trailer.WorldPosition);
        int before = PlayerEconomyManager.Instance!.PlayerCurrentMoney, halfway = disk.Past.Count;
        Jobs.OnDestinationReached();
        Game.Run(1);
        Jobs.CompleteJob(skipParking: true);
        int after = PlayerEconomyManager.Instance.PlayerCurrentMoney;
        Game.Run(7);
        Press(Scan.Enter);
        RunUntil(() => IsInMenu);
        Assert.True(IsInMenu && after > before);

        foreach (var moment in disk.Past[halfway..])
        {
            Game.Dispose();
            Game = new() { Folder = moment };
            FoundationObjects.AddTo(Game);
            Game.Add(JobTablesObject.New());
            Game.Add(new JobRuntimeHandler());
            (int, bool) now = (PlayerEconomyManager.Instance!.PlayerCurrentMoney, Jobs.HasActiveJob);
            Assert.True(now == (before, true) || now == (after, false), now.ToString());
        }

        // halfway: everything is where and what it was
        Game.Dispose();
        Game = new() { Folder = disk.Past[halfway - 1] };
        GoToMenu();
        JobsMenu.Instance!.Open();
        Game.Run(.3);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
        Assert.Equal(job.distanceLeftKm!.Value, Jobs.ActiveJobData!.distanceLeftKm!.Value, .1f);
        job.distanceLeftKm = Jobs.ActiveJobData.distanceLeftKm; // measured anew
        Assert.Equal(RecordJson.Write(job), RecordJson.Write(Jobs.ActiveJobData));
        Assert.Equal(0, Vector3.Distance(truck, Truck.Thing.WorldPosition), .5f);
        Assert.Equal(0, Vector3.Distance(trailer, Trailer.WorldPosition), .5f);
        Assert.Contains(Trailer.Get<TrailerCargoLoader>()!.cargoVisuals, load => load.cargoID == job.cargoDetailID && load.cargoObject.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_job_that_was_left_for_the_garage_goes_on_with_the_same_tank_hour_and_place(bool isCoupled)
    {
        GoToMenu();
        StartFirstJob();
        if (isCoupled) Couple();
        FuelManager.Instance!.SetFuelAmount(77, resetSessionTracking: true);
        TimeManager.Instance!.SetDebugHour(20);
        Press(Scan.E);
        Game.Run(3);
        if (!isCoupled) { Press(Scan.Space); Press(Scan.W, 3); Press(Scan.Space); Game.Run(2); }
        var (place, litres, minutes) = (WorldFrame.root!.ToLocal(Truck.Body.Position), Truck.Tank!.Amount, TimeManager.Instance.currentGameMinutes);
        GamePlayManager.Instance!.LoadMenu();
        Assert.False(Game.Find<RouteDistanceTracker>()!.canCalculateDistance); // his truck goes before the land
        RunUntil(() => IsInMenu);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.Equal(litres, Truck.Tank!.Amount, .1f);
        Assert.Equal(minutes, TimeManager.Instance!.currentGameMinutes, 3f);
        Assert.Equal(0, Vector3.Distance(place, WorldFrame.root!.ToLocal(Truck.Body.Position)), .3f);
    }

    [Fact]
    public void A_trailer_that_hung_on_his_truck_still_does_though_they_were_set_down_apart()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Press(Scan.E);
        Game.Run(1);
        GamePlayManager.Instance!.LoadMenu();
        RunUntil(() => IsInMenu);
        string key = TrailerState.Prefix + Jobs.ActiveJobData!.activeTrailerInstanceID;
        var left = SaveSystem.GetRecord<TrailerStateData>(key)!;
        left.position += new Vector3(4, 0, 0);
        SaveSystem.SetRecord(key, left);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(2);
        Assert.True(Truck.Hitch!.IsAttached);
        Assert.Equal(Trailer, Truck.Hitch.Trailer!.Thing);
    }

    [Fact]
    public void A_trailer_that_he_had_let_go_still_stands_alone()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(1);
        Press(Scan.T);
        Game.Run(2);
        GamePlayManager.Instance!.LoadMenu();
        RunUntil(() => IsInMenu);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(2);
        Assert.False(Truck.Hitch!.IsAttached);
        Press(Scan.T);
        Assert.True(Truck.Hitch.IsAttached);
    }

    [Fact]
    public void Who_closes_the_window_with_his_load_finds_it_on_his_hook()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(1);
        NextDay();
        Game.Run(2);
        Assert.True(Truck.Hitch!.IsAttached);
    }

    [Fact]
    public void Who_comes_back_in_the_yard_of_his_goal_has_arrived()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(.2);
        Carry(Trailer, Bay.Thing.WorldPosition + Bay.Thing.Right * 9, Bay.Thing.WorldRotation);
        RunUntil(IsAsked);
        Game.Run(2);
        GamePlayManager.Instance!.LoadMenu();
        RunUntil(() => IsInMenu);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.InRange(RunUntil(IsAsked), 0, 3);
        Game.Run(2);
        SetOut();
        Press(Scan.S, 3);
        Assert.False(IsAsked()); // who backs up has chosen to park
        Assert.True(Jobs.HasActiveQuickJob);

        bool IsAsked() => Here?.Answer != null;
    }

    /// Out there he can't park, and a wreck needs the answer keys for its tow.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_yard_asks_waits_there_for_who_drives_out_again(bool hasChosen)
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(.2);
        var (ui, yard, outside) = (GameUiManager.Instance!, Bay.Thing.WorldPosition + Bay.Thing.Right * 9, Trailer.WorldPosition);
        Carry(Trailer, yard, Bay.Thing.WorldRotation);
        RunUntil(() => ui.IsAsking);
        if (hasChosen) Press(Scan.F);
        Assert.Equal((true, !hasChosen), (Here is { Visible: true }, ui.IsAsking));
        Carry(Trailer, outside, Bay.Thing.WorldRotation);
        Game.Run(1);
        Assert.Equal((false, false), (Here is { Visible: true }, ui.IsAsking));
        Carry(Trailer, yard, Bay.Thing.WorldRotation);
        Game.Run(1);
        Assert.Equal((true, !hasChosen), (Here is { Visible: true }, ui.IsAsking));
        Couple(); // once more: he is there all the same
        Assert.Equal(0, Game.Find<RouteDistanceTracker>()!.currentDistance);
    }

    [Fact]
    public void A_job_that_is_given_up_leads_back_to_the_menu_and_leaves_nothing()
    {
        GoToMenu();
        StartFirstJob();
        var job = Jobs.ActiveJobData!;
        Assert.True(Jobs.AbandonJob());
        RunUntil(() => IsInMenu);
        Game.Run(2);
        Assert.DoesNotContain(Keys(), key => key.Contains(job.activeTruckInstanceID) || key.Contains(job.activeTrailerInstanceID));
    }
}
