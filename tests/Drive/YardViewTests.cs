using Roadmirth.Game.Cab;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The outside camera where trailers stand in rows.
public sealed class YardViewTests
{
    /// Half-way to his own stood another one: there the camera found no room, and showed nothing but the ground.
    [Fact]
    public void Who_shunts_between_parked_trailers_sees_his_truck()
    {
        const float least = 8.5f; // metres
        using var game = new GameHost(1);
        var site = Layout.Whole.First(static one => one.Record.Id == "WorldRegion1").Record.Sites.First(static one => one.Id == "Area_Northfield_Market");
        var spot = site.TrailerSpots!.First(static one => one.Id.EndsWith("Spot3"));
        var turn = Turns.Of(0, (float)spot.Heading);
        DriveShowcases.Begin(game, "WorldRegion1", 100, null, 10);
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(.04);
        game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, land) = (VehicleManager.Instance!.ActiveVehicle!.vc!, game.Find<RegionLanes>()!.Thing);
        truck.Input.ReadsPlayer = true;
        var trailer = game.Assets.Load("box", null, land.ToWorld(spot.Middle + Vector3.Transform(new(0, .1f, 6), turn)), turn);
        while (!trailer.IsDone) game.Frame(.04);
        foreach (var (aside, yaw) in new[] { (-6f, -45f), (-6f, 0f), (0f, -45f), (6f, 45f) })
        {
            VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(spot.Middle + Vector3.Transform(new(aside, 0, 18), turn)), turn * Turns.Of(0, yaw));
            game.Run(.3, 30);
            truck.Powertrain!.Engine.Run();
            truck.Brakes.Handbrake = 0;
            Hold(Scan.S, 25);
            Hold(Scan.W, 30);

            void Hold(Scan pedal, int tenths)
            {
                game.Input.Press(pedal);
                for (int i = 0; i < tenths; i++)
                {
                    game.Run(.1, 30);
                    var eye = truck.Thing.ToLocal(truck.Thing.Down<CameraFollow>()!.Camera.Thing.WorldPosition);
                    Assert.True(eye.Length() > least, $"{aside} m aside, {yaw}°, {pedal} for {i / 10f} s: from {eye:0.0}");
                }
                game.Input.Release(pedal);
            }
        }
    }
}
