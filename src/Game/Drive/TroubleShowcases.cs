using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Moments in which new players lost their way or their patience: a bend behind a trailer, a trailer on its side, a full yard.
public static class TroubleShowcases
{
    const string first = "WorldRegion1";

    [Showcase("view-behind")]
    static void Behind(GameHost game) => DriveShowcases.Roll(game, 2200, "log-carrier", 10);

    /// Somebody has hit it, and help is offered.
    [Showcase("trailer-fallen")]
    static void Fallen(GameHost game)
    {
        DriveShowcases.Begin(game, first, 500, null, 10);
        Wait(game);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return;
        game.Find<RoadPilot>()?.Destroy();
        truck.Brakes.Handbrake = 1;
        var load = game.Assets.Load("box", null, truck.Thing.ToWorld(new(1, 1.6f, 24)), truck.Thing.WorldRotation * Turns.Of(0, 70, 86));
        for (int i = 0; i < 600 && !load.IsDone; i++) game.Frame(1 / 60d);
        VehicleRecoveryManager.Instance!.SetTrailer(load.Object);
        game.Run(9);
    }

    /// Off the bank: a splash, and a while later help is offered.
    [Showcase("in-the-water")]
    static Dictionary<string, Action<GameHost>> Water => new() { ["splash"] = game => Dive(game, 1.6), ["help"] = game => Dive(game, 10) };

    static void Dive(GameHost game, double seconds)
    {
        const float before = 20, pace = 10; // metres, m/s
        DriveShowcases.Begin(game, first, 560, null, 10);
        Wait(game);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return;
        game.Find<RoadPilot>()?.Destroy();
        var region = World.RegionRecord.Get(first)!;
        var shore = region.Terrain.Water.First(static water => water.Id == "MillLake").Area!;
        Vector3 at = (shore[8].At + shore[9].At) / 2, way = shore[9].At - shore[8].At;
        var turn = Turns.Looking(Vector3.Normalize(new(way.Z, 0, -way.X)));
        var place = WorldFrame.root!.WorldPosition + region.Placement.WorldPosition.At + at - Vector3.Transform(new(0, 0, before), turn);
        game.Physics.Ray(place with { Y = 900 }, -Vector3.UnitY, 1800, out var ground, World.Layers.Ground);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(ground.Point, turn);
        game.Run(1);
        truck.Powertrain!.Engine.Run();
        truck.Brakes.Handbrake = 0;
        truck.Launch(pace);
        game.Run(seconds);
    }

    /// Among the trees behind the verge: help is offered soon, and sets him back onto his lane.
    [Showcase("off-the-road")]
    static Dictionary<string, Action<GameHost>> OffTheRoad => new()
    {
        ["help"] = game => Stray(game, 10),
        ["back"] = game =>
        {
            Stray(game, 10);
            VehicleRecoveryManager.Instance!.ShowHideRecoveryToGaragePanel(isForced: false);
            VehicleRecoveryManager.Instance.RecoverVehicle();
            game.Run(3);
        },
        ["night"] = game => Stray(game, 22),
    };

    static void Stray(GameHost game, float hour)
    {
        const float aside = 16, askew = 50, patience = 20; // metres, degrees, seconds
        DriveShowcases.Begin(game, first, 560, "box", hour);
        Wait(game);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return;
        game.Find<RoadPilot>()?.Destroy();
        game.Run(1);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(truck.Thing.ToWorld(new(aside, 0, 0)), truck.Thing.WorldRotation * Turns.Of(0, askew));
        game.Run(patience);
    }

    /// The start of a new player's second job: the truck, its trailer and the way out.
    [Showcase("rig-in-yard")]
    static void Yard(GameHost game)
    {
        DriveShowcases.Begin(game, first, null, null, 10, before: () =>
        {
            var logs = Content.Only<ScriptedQuickJobListSO>().quickJobs.First(job => job.cargoDetailID == "larch-logs");
            JobRuntimeHandler.Instance!.StartQuickJob(new QuickJobsManager().ConvertToOffer(logs));
        });
        Wait(game);
        VehicleManager.Instance?.ActiveVehicle?.vc?.Powertrain!.Engine.Run();
        game.Run(5);
    }

    /// Who goes back in a yard sees both ends of what he moves.
    [Showcase("view-shunting")]
    static Dictionary<string, Action<GameHost>> Shunting => new() { ["rig"] = game => Back(game, 0), ["coupling"] = game => Back(game, 12) };

    static void Back(GameHost game, float before)
    {
        Yard(game);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return;
        if (before > 0)
        {
            truck.Hitch!.Detach();
            game.Run(1);
            VehicleRecoveryManager.Instance!.ResetPositionToPose(truck.Thing.ToWorld(new(1, 0, before)), truck.Thing.WorldRotation);
        }
        truck.Brakes.Handbrake = 0;
        game.Input.Press(Scan.S);
        game.Run(3);
    }

    static void Wait(GameHost game)
    {
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
    }
}
