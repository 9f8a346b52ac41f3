using System.Runtime.CompilerServices;
using System.Threading;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From the menu to a parked truck, and back the next day.
public sealed class FirstDriveTests : DriveTest
{
    protected override void Bring(GameHost game) => DriveAssets.Register(game, RegionUse.Driven);

    [Fact]
    public void The_truck_stands_where_it_was_left()
    {
        Drive();
        Game.Run(1); // garages put a truck down a little above the ground
        var start = Truck.Body.Position;
        Assert.InRange(Truck.Speed, 0, .1f);
        Press(Scan.E);
        Game.Run(2);
        Assert.True(Handle.IsEngineRunning());
        Press(Scan.Space);
        Press(Scan.W, 6);
        Press(Scan.S, 4);
        Press(Scan.Space);
        Game.Run(1);
        Assert.InRange(Vector3.Distance(start, Truck.Body.Position), 10, 80);
        var (left, fuel) = (Truck.Body.Position, Truck.Tank!.Amount);

        NextDay();
        Assert.Equal(0, Vector3.Distance(left, Truck.Body.Position), .2f);
        Assert.Equal(fuel, Truck.Tank!.Amount, .1f);
    }

    [Fact]
    public void The_loading_screen_stays_until_the_truck_can_be_driven()
    {
        GameScenes.Begin(Game, Bring);
        GivenTruck.Save();
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Input.Press(Scan.Enter);
        Game.Run(.5);
        Assert.Equal(1, LoadingManager.Instance!.LoaderUI.Alpha);
        RunUntil(() => IsDriving || !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.True(IsDriving);
    }

    [Fact]
    public void A_region_built_for_another_truck_is_not_kept()
    {
        const string elsewhere = "WorldRegion2";
        Menu();
        DriveAssets.Prepare(Game, elsewhere);
        RunUntil(() => DriveAssets.IsReady(Game, elsewhere));
        Go();
        Game.Assets.Background = _ => { };
        DriveAssets.Prepare(Game, elsewhere);
        Assert.False(DriveAssets.IsReady(Game, elsewhere)); // it is built anew
    }

    [Theory, InlineData(0), InlineData(.4f)]
    public void A_region_that_nobody_wants_any_more_is_not_built_to_its_end(float share)
    {
        var building = new RegionBuilding(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven, visit: 0, isAside: false);
        Assert.Equal(float.PositiveInfinity, building.SecondsLeft);
        SpinWait.SpinUntil(() => building.Share >= share);
        building.GiveUp();
        building.Wait();
        Assert.True(building.Share == 1 && Assert.Throws<AggregateException>(() => building.Region).GetBaseException() is OperationCanceledException);
    }

    [Fact]
    public void Nothing_of_a_region_stays_in_memory_once_he_is_back_in_the_menu()
    {
        var ground = Visit();
        Assert.True(SpinWait.SpinUntil(() => IsGone(ground), TimeSpan.FromSeconds(20)));
    }

    /// Who built it steps back for all others: on a busy machine he lets go of it a little later.
    static bool IsGone(WeakReference thing)
    {
        GC.Collect();
        return !thing.IsAlive;
    }

    /// In a region that was built while he was in the menu.
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference Visit()
    {
        Menu();
        DriveAssets.Prepare(Game, "WorldRegion1");
        RunUntil(() => DriveAssets.IsReady(Game, "WorldRegion1"));
        Go();
        var ground = new WeakReference(Game.Find<WorldSpawner>()!.instance!.Get<Triangles>());
        BackToMenu();
        return ground;
    }
}
