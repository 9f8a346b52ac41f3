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
        var (truck, at, turn) = Meet(game, "WorldRegion1", "Area_Northfield_Market", "Spot3");
        foreach (var (aside, yaw) in new[] { (-6f, -45f), (-6f, 0f), (0f, -45f), (6f, 45f) })
        {
            Put(game, truck, at + Vector3.Transform(new(aside, 0, 12), turn), turn * Turns.Of(0, yaw));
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

    /// It stands before a hall, whose roof filled the lower fifth of his picture until he had coupled.
    [Fact]
    public void Who_backs_under_a_trailer_before_a_building_does_not_look_onto_its_roof()
    {
        const float wide = 16 / 9f, step = .2f, far = 60; // metres
        using var game = new GameHost(1);
        var (truck, at, turn) = Meet(game, "WorldRegion3", "Area_Goldacre_Factory", "Spot2");
        Put(game, truck, at + Vector3.Transform(new(0, 0, 18), turn), turn);
        game.Input.Press(Scan.S);
        for (int i = 0; i < 100 && !truck.Hitch!.IsAttached; i++)
        {
            game.Run(.1, 30);
            var camera = truck.Thing.Down<CameraFollow>()!.Camera;
            float high = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
            for (float x = -.9f; x < 1; x += step)
            {
                var way = camera.Thing.ToWorld(new(x * high * wide, -.95f * high, 1)) - camera.Thing.WorldPosition;
                Assert.False(game.Physics.Ray(camera.Thing.WorldPosition, Vector3.Normalize(way), far, out _, Layers.Ground, static one => one is Box { Size.Y: > 5 } && one.Tag == Tags.Wall), $"after {i / 10f} s");
            }
        }
        Assert.True(truck.Hitch!.IsAttached);
    }

    /// A truck, and where on one of a yard's places a trailer waits for it.
    static (VehicleController Truck, Vector3 At, Quaternion Turn) Meet(GameHost game, string region, string yard, string place)
    {
        var spot = Layout.Whole.First(one => one.Record.Id == region).Record.Sites.First(one => one.Id == yard).TrailerSpots!.First(one => one.Id.EndsWith(place));
        var turn = Turns.Of(0, (float)spot.Heading);
        DriveShowcases.Begin(game, region, 100, null, 10);
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(.04);
        game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, land) = (VehicleManager.Instance!.ActiveVehicle!.vc!, game.Find<RegionLanes>()!.Thing);
        truck.Input.ReadsPlayer = true;
        var at = land.ToWorld(spot.Middle + Vector3.Transform(new(0, .1f, 6), turn));
        var trailer = game.Assets.Load("box", null, at, turn);
        while (!trailer.IsDone) game.Frame(.04);
        return (truck, at, turn);
    }

    /// Ready to drive.
    static void Put(GameHost game, VehicleController truck, Vector3 at, Quaternion turn)
    {
        VehicleRecoveryManager.Instance!.ResetPositionToPose(at, turn);
        game.Run(.3, 30);
        truck.Powertrain!.Engine.Run();
        truck.Brakes.Handbrake = 0;
    }
}
