using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class RoadServiceTests : GameTest
{
    /// He got stuck where the rails cross his road.
    [Fact]
    public void It_sets_nobody_down_on_a_level_crossing_or_a_junction()
    {
        var layout = Layout.Whole[0];
        var crossing = layout.Record.Rails.Crossings.First(static one => one.Id == "R1_CrossingEast");
        DriveShowcases.Begin(Game, layout.Record.Id, null, null, 10, before: () => RoadShowcases.WaitAt(layout, crossing));
        for (int i = 0; i < 3600 && Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) Game.Frame(1 / 60d);
        var (truck, map, recovery) = (VehicleManager.Instance!.ActiveVehicle!.vc!, RoadNavigator.Instance!, VehicleRecoveryManager.Instance!);
        Game.Run(1);
        recovery.ResetPositionToPose(truck.Thing.WorldPosition + truck.Thing.Forward * 17, truck.Thing.WorldRotation);
        Game.Run(1);
        Assert.False(map.IsOpenRoad(truck.Thing.WorldPosition));
        recovery.ShowHideRecoveryToGaragePanel(isForced: true);
        recovery.RecoverVehicle();
        Game.Run(3);
        foreach (int ahead in new[] { 5, 0, -9, -18 }) Assert.True(map.IsOpenRoad(truck.Thing.ToWorld(new(0, 0, ahead))), $"{ahead} m ahead of his truck");
    }
}
