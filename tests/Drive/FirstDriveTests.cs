using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// From the menu to a parked truck, and back the next day.
public sealed class FirstDriveTests : DriveTest
{
    [Fact]
    public void The_truck_stands_where_it_was_left()
    {
        Drive();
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
        GameScenes.Begin(Game, World.RegionUse.Driven);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Input.Press(Scan.Enter);
        Game.Run(.5);
        RunUntil(() => IsDriving || !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.True(IsDriving);
    }
}
