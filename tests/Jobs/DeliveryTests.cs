using System.Runtime.CompilerServices;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The whole game with one job: from the list to the reward and back to the menu. Somebody carries the trailer, so that the
/// way takes no time.
public sealed class DeliveryTests : DriveTest
{
    JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    Thing Trailer => Game.Find<TrailerSpawner>()!.CurrentTrailer!;
    TrailerLoadAndDelivery Destination => JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;
    TrailerParkingZone Bay => Destination.currentDeliveryMarker!.Down<TrailerParkingZone>()!;
    Asking? Here => Game.Find<GameUiManager>()?.DriverScreen.Here.Top as Asking;
    JobCompleteUI Reward => Game.Find<JobCompleteUI>()!;
    bool IsInMenu => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown;

    protected override void Bring(GameHost game) => BorderWorld.Register(game);

    void GoToMenu()
    {
        GameScenes.Begin(Game, Bring);
        RunUntil(() => IsInMenu);
    }

    /// Chooses the first job and starts it, with keys alone.
    void StartFirstJob()
    {
        JobsMenu.Instance!.Open();
        Game.Run(.3);
        Press(Scan.Enter);
        Assert.True(Jobs.HasActiveQuickJob);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
    }

    /// The truck stands before the trailer with its fifth wheel under the kingpin.
    void Couple()
    {
        var (pin, hitch) = (Trailer.Get<VehicleController>()!.Kingpin!, Truck.Hitch!);
        var turn = Trailer.WorldRotation;
        Truck.Thing.WorldRotation = turn;
        Truck.Thing.WorldPosition = Trailer.ToWorld(pin.At with { Y = 0 }) - Vector3.Transform(hitch.At with { Y = 0 }, turn);
        Game.Physics.Sync();
        if (RunUntil(() => hitch.IsAttached) > 2) Press(Scan.T);
        Assert.True(hitch.IsAttached);
    }

    [Fact]
    public void A_delivery_from_the_list_to_the_reward_and_back()
    {
        GoToMenu();
        int money = PlayerEconomyManager.Instance!.PlayerCurrentMoney;
        StartFirstJob();
        var job = Jobs.ActiveJobData!;
        var origin = JobSpawnPointDatabase.Instance!.GetHandlerForArea(job.originLocationID)!;
        Assert.Equal((true, true, "starter-planks"), (job.isFreshJob, job.damageBaselineCaptured, job.jobID));
        Assert.NotNull(origin.currentPickupMarker);
        Assert.Contains(Trailer.Get<TrailerCargoLoader>()!.cargoVisuals, load => load.cargoID == job.cargoDetailID && load.cargoObject.Active);

        Couple();
        Game.Run(.2);
        Assert.Equal((false, null), (job.isFreshJob, origin.currentPickupMarker));
        Truck.Damage.Amount += .1f;

        var bay = Bay.Thing;
        Carry(Trailer, bay.WorldPosition + bay.Right * 9, bay.WorldRotation);
        RunUntil(() => Destination is { isDeliveryArea: true } && Here?.Answer != null);
        Press(Scan.F);
        Assert.Null(Here!.Answer);
        Assert.NotNull(Here.Second);
        Assert.True(Jobs.HasActiveJob);
        Carry(Trailer, bay.WorldPosition, bay.WorldRotation);
        Assert.InRange(RunUntil(() => !Jobs.HasActiveJob), 1.9, 3);

        int pay = job.payout + JobCompletionRewardData.ParkingBonus(job.payout) - 200;
        Assert.Equal(money + pay + QuestPay, PlayerEconomyManager.Instance!.PlayerCurrentMoney);
        Assert.True(Reward.IsShown);
        var (brought, shown) = (Trailer.Get<ModelView>()!, Game.Scenes.Active.Roots.First(static thing => thing.Name == "Reward picture").Children.First(thing => thing.Name == Trailer.Name).Get<ModelView>()!);
        Assert.NotSame(brought.Model.Picture, brought.Picture);
        Assert.Same(brought.Picture, shown.Picture);
        Game.Run(6);
        Press(Scan.Enter);
        RunUntil(() => IsInMenu);
        Assert.True(IsInMenu);
        Assert.DoesNotContain(Keys(), key => key.Contains(job.activeTruckInstanceID) || key.Contains(job.activeTrailerInstanceID));
    }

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

    static IEnumerable<string> Keys() => GameHost.State<SaveStore>().Data!.items.Select(item => item.Key);

    [Fact]
    public void Deliveries_leave_save_and_memory_as_they_were()
    {
        GoToMenu();
        var (keys, drives) = (new List<int>(), new List<WeakReference>());
        for (int i = 0; i < 10; i++)
        {
            drives.Add(DeliverAtOnce());
            keys.Add(Keys().Count());
        }
        GC.Collect();
        Assert.Equal(keys[1], keys[^1]);
        Assert.InRange(drives.Count(drive => drive.IsAlive), 0, 1); // of the last one something may still be on its way out
    }

    /// What is left of the drive: nothing should hold it.
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference DeliverAtOnce()
    {
        Jobs.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        var drive = new WeakReference(Trailer);
        Jobs.CompleteJob(skipParking: true);
        Game.Run(1.5);
        Reward.Hide();
        RunUntil(() => IsInMenu);
        SaveSystem.SaveToDisk();
        return drive;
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
        RunUntil(() => IsInMenu);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.Equal(litres, Truck.Tank!.Amount, .1f);
        Assert.Equal(minutes, TimeManager.Instance!.currentGameMinutes, 3f);
        Assert.Equal(0, Vector3.Distance(place, WorldFrame.root!.ToLocal(Truck.Body.Position)), .3f);
    }

    [Fact]
    public void Pause_and_garage_name_the_distance_that_the_road_named()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Game.Run(2);
        string left = Game.Find<RouteDistanceTracker>()!.distanceText.Now;
        Assert.NotEqual("", left);
        Press(Scan.Escape);
        Assert.Contains(left, Texts(Game.Find<PauseWorldMapView>()!.View));
        GamePlayManager.Instance!.LoadMenu();
        RunUntil(() => IsInMenu);
        Assert.Contains(left, Texts(Roadmirth.Game.Garage.GarageUIHandler.Instance!.Screen!));

        static IEnumerable<string> Texts(Node part) => part is Text own ? [own.Words.Text] : part.Children.SelectMany(Texts);
    }

    [Fact]
    public void Who_lets_go_of_the_steering_keys_backs_straight_on()
    {
        GoToMenu();
        StartFirstJob();
        Couple();
        Press(Scan.E);
        Game.Run(3);
        Press(Scan.Space);
        Game.Input.Press(Scan.S);
        Game.Run(3);
        Press(Scan.D, 1.2);
        float folded = Math.Abs(Truck.Hitch!.Joint!.Yaw);
        Game.Run(7);
        Assert.True(folded > 8);
        Assert.InRange(Truck.Speed, 3.2f, 3.8f); // 6 mph on the dial
        Assert.InRange(Math.Abs(Truck.Hitch.Joint.Yaw), 0, folded / 2);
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
        Press(Scan.E);
        Game.Run(3);
        Press(Scan.Space);
        Press(Scan.S, 3);
        Assert.False(IsAsked()); // who backs up has chosen to park by hand
        Assert.True(Jobs.HasActiveQuickJob);

        bool IsAsked() => Here?.Answer != null;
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
