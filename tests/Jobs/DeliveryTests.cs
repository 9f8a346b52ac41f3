using System.Runtime.CompilerServices;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// The whole game with one job: from the list to the reward and back to the menu. Somebody carries the trailer, so that the
/// way takes no time.
public sealed class DeliveryTests : FirstJobTest
{
    JobCompleteUI Reward => Game.Find<JobCompleteUI>()!;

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
        Trailer.Get<TrailerSkinApplier>()!.ApplySkin("northfield-sawmill"); // which the reward's picture shows, too
        Truck.Damage.Amount += .1f;
        const int lost = 40; // kilometres
        PlayerDataManager.Instance!.PlayerData.profile.totalDistanceDriven += (int)(1000 * (job.totalDistanceKm + lost));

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
        Assert.InRange(JobTrip.Detour(job.totalDistanceKm), lost - 1, lost + 3);
        var (brought, shown) = (Trailer.Get<ModelView>()!, Game.Scenes.Active.Roots.First(static thing => thing.Name == "Reward picture").Children.First(thing => thing.Name == Trailer.Name).Get<ModelView>()!);
        Assert.NotSame(brought.Model.Picture, brought.Picture);
        Assert.Same(brought.Picture, shown.Picture);
        Game.Run(6);
        Press(Scan.Enter);
        RunUntil(() => IsInMenu);
        Assert.True(IsInMenu);
        Assert.InRange(JobTrip.TotalMinutes, 1, 9); // as the clock went: it should have taken ten
        Assert.DoesNotContain(Keys(), key => key.Contains(job.activeTruckInstanceID) || key.Contains(job.activeTrailerInstanceID));
    }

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

    /// Else the reward's picture shows an empty seat.
    [Fact]
    public void Who_gets_out_as_his_load_counts_sits_at_the_wheel_again()
    {
        GoToMenu();
        Jobs.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        var driver = VehicleManager.Instance!.ActiveVehicle!;
        Press(Scan.Enter);
        Assert.True(driver.IsOnFoot);
        var ui = GameUiManager.Instance!;
        ui.ParkingUI!.ShowSmallSkipPanel(static () => { });
        var (pet, stand) = (new Offer("paw", "Pet Max", ""), ui.DriverScreen.Here);
        stand.Show(pet);
        Game.Run(.1);
        pet.Close();
        Game.Run(.1);
        Assert.False(stand.Top!.Visible); // nobody parks beside his dog
        ui.ParkingUI.HideAll();
        Jobs.CompleteJob(skipParking: true);
        RunUntil(() => Reward.IsShown);
        Game.Run(.2);
        Assert.Equal((false, false), (driver.IsOnFoot, driver.firstPersonController!.Active));
        Assert.NotNull(Game.Scenes.Active.Roots.FirstOrDefault(static thing => thing.Name == "Reward picture"));
    }

    /// Who works there may stand right before it.
    [Fact]
    public void Nobodys_hat_sticks_into_the_reward_s_picture()
    {
        const float near = 3, high = 3, aside = 2; // metres
        Drive();
        Press(Scan.E);
        var first = RewardEye.Open(Game)!;
        var eye = first.Down<Camera>()!.Thing;
        var before = eye.WorldPosition;
        Game.Add(new Thing("Worker", Roadmirth.Models.Creatures.Figures.Alive("slim").Body) { Position = before + eye.Forward * near - Vector3.UnitY * high });
        first.Destroy();
        Game.Run(.1);
        Assert.True(Vector3.Distance(before, RewardEye.Open(Game)!.Down<Camera>()!.Thing.WorldPosition) > aside);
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
        Assert.Contains(left, Texts(Game.Find<PauseWorldMapView>()!.JobPanel));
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
        SetOut();
        Game.Input.Press(Scan.S);
        Game.Run(3);
        Press(Scan.D, 2.5);
        float folded = Math.Abs(Truck.Hitch!.Joint!.Yaw);
        Game.Run(7);
        Assert.True(folded > 8);
        Assert.InRange(Truck.Speed, 3.2f, 3.8f); // 6 mph on the dial
        Assert.InRange(Math.Abs(Truck.Hitch.Joint.Yaw), 0, folded / 2);
    }
}
