/*
 * Stages roadside situations for the methods marked Showcase. Each has DriveShowcases.Begin start
 * a region, steps frames until the scene is ready, brings its situation about and, except in the
 * train's cab view, adds a camera. Live things are looked up only after Wait, so that order has to
 * stay. The long waiting loops are capped at 3600 frames, a minute of game time at 1/60 s, and
 * then go on regardless.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What the road answers a driver: each as it is met under way.
public static class RoadShowcases
{
    /// Papers, please: a load on its way to the market.
    [Showcase("checkpost")]
    static void Checkpost(GameHost game)
    {
        // Ask leaves the rig at the bar with its job loaded and the camera set, so only the click
        // is left to do.
        Ask(game);
        CheckpostController.Instance?.OnVerifyClicked();
        game.Run(2);
    }

    [Showcase("papers-asked")]
    static void Ask(GameHost game)
    {
        Wait(game, "WorldRegion1", "R1_TimberCheck", 10, new QuickJobOffer { cargoDisplayName = "Planks", cargoWeightTons = 18.2f, destinationLocationName = "Northfield Market" });
        LookBack(game, new(1.5f, 2.2f, 19), new(-4.5f, 2.6f, 3), 55);
    }

    [Showcase("toll-lane")]
    static void Toll(GameHost game)
    {
        const float comes = 36; // seconds until another truck is let through
        Wait(game, "WorldRegion2", "R2_BayToll", 18.4f, null);
        // Comes on top of the second that Wait has already run, so the camera is set 37 s after
        // the scene is ready.
        game.Run(comes);
        LookBack(game, new(-5, 2.2f, 26), new(-6.6f, 3.9f, 0), 50);
        // ToArray walks a copy, so the loop holds even if switching a view off changes Canvases.
        foreach (var view in game.Stage.Canvases.ToArray()) view.Enabled = false;
    }

    /// At his truck, from ahead of it.
    static void LookBack(GameHost game, Vector3 from, Vector3 at, float opening)
    {
        // Both points are in the truck's own space and turned into world points here. Without an
        // active vehicle no camera is added.
        if (VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is { } truck) Look(game, truck.ToWorld(from), truck.ToWorld(at), opening);
    }

    /// From the cab at dusk, while a train passes.
    [Showcase("train-crossing")]
    static void Train(GameHost game)
    {
        const string region = "WorldRegion1";
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        var crossing = layout.Record.Rails.Crossings.First(static one => one.Id == "R1_CrossingEast");
        DriveShowcases.Begin(game, region, null, null, 18.8f, inCab: true, before: () => WaitAt(layout, crossing));
        Wait(game);
        // Steps 1/60 s a frame, so CallTrain's cap comes to a minute here; another caller's frame
        // may take other steps.
        CallTrain(game, crossing, () => game.Frame(1 / 60d));
    }

    /// Leaves the player's rig before a crossing's bars.
    public static void WaitAt(Layout layout, Crossing crossing)
    {
        const float before = 15, lane = 1.9f; // metres
        var (road, call) = (layout.Roads[crossing.Road], crossing.TrainTriggers![0]);
        // The rig comes from the side where the first train trigger lies, so there must be one.
        // With the crossing at 500 and the trigger nearest to 300, way is 1 and the rig stands at
        // 485; with the trigger at 700, way is -1 and it stands at 515. The lane offset changes
        // sign too, which keeps him on his own side.
        int way = road.Nearest(call.X, call.Z).S < crossing.At ? 1 : -1;
        var place = road.At(crossing.At - way * before).Beside(way * lane);
        DriveShowcases.LeaveRig(layout, place, Turns.Looking(road.At(crossing.At).Beside(way * lane) - place), "flatbed");
    }

    /// Until a second before its first wheel is on the road.
    public static void CallTrain(GameHost game, Crossing crossing, Action frame)
    {
        const float soon = 22; // metres
        // The region has to be loaded and hold the crossing's rail by name, as a missing one
        // throws here.
        var region = game.Find<RegionLanes>()!.Thing;
        var rail = region.Named(crossing.Rail)!.Get<RailSpline>()!;
        for (int i = 0; i < 3600 && !RailVehicle.All(game).Any(part => part.IsNear(rail, (float)crossing.RailAt, 0, soon)); i++)
        {
            // Asks again on each frame until a rail vehicle exists, so one refused try isn't the
            // end, and none is called while a train is there.
            if (RailVehicle.All(game).IsEmpty) region.Named($"{crossing.Id} call")!.Get<TrainSpawnTrigger>()!.TryStartSpawnFlow();
            frame();
        }
    }

    /// Red at Rockfall, and cars come through.
    [Showcase("roadworks")]
    static void Roadworks(GameHost game)
    {
        const string region = "WorldRegion4";
        const float before = 7; // metres
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        var entry = layout.Record.Controls.First(one => one.Id == "R4_Rockfall").EntryB!; // where the arrow board stands
        var turn = Turns.Of(0, (float)entry.Heading);
        // The heading turns the z axis into the way ahead; taking 7 m of it off puts the rig short
        // of the entry.
        DriveShowcases.Begin(game, region, null, null, 17.6f, before: () => DriveShowcases.LeaveRig(layout, entry.At - Vector3.Transform(Vector3.UnitZ * before, turn), turn, "dump"));
        Wait(game);
        var works = game.Find<NarrowRoadController>()!;
        // A_Open alone isn't enough: the timer has to be above 8 at the same time.
        for (int i = 0; i < 3600 && !(works.state == NarrowRoadController.TrafficState.A_Open && works.timer > 8); i++) game.Frame(1 / 60d);
        if (VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is { } truck) Look(game, truck.ToWorld(new(3.4f, 3.2f, 0)), truck.ToWorld(new(4.2f, 1.6f, 36)), opening: 32);
    }

    /// As one drives by.
    [Showcase("roadside-scene")]
    static void Scene(GameHost game)
    {
        const string region = "WorldRegion1";
        const float before = 16, lane = 1.9f; // metres
        DriveShowcases.Begin(game, region, 560, "box", 10);
        Wait(game);
        // Without a scene picked by the spawner, or without a pilot to remove, it ends here and no
        // camera is added.
        if (game.Find<WorldEventSpawner>()?.SelectedEvents.FirstOrDefault()?.eventRoot is not { } scene || game.Find<RoadPilot>() is not { } pilot) return;
        pilot.Destroy();
        var (layout, land) = (Layout.Whole.First(one => one.Record.Id == region), game.Find<RegionLanes>()!.Thing);
        // Layout roads are in the region's space, so the scene's world position is brought there,
        // and the chosen place goes back through ToWorld.
        var at = land.ToLocal(scene.WorldPosition);
        var road = layout.Record.Roads.Where(one => !one.IsYard).Select(one => layout.Roads[one.Id]).MinBy(one => one.Nearest(at.X, at.Z).Distance)!;
        double there = road.Nearest(at.X, at.Z).S;
        // The dot product's sign tells the side. A scene at 300 to the road's right gives 1: he
        // starts at 284 and heads up the road. One to the left gives -1: he starts at 316 and
        // heads back, so the scene is again on his right.
        int way = Vector3.Dot(at - road.At(there).Position, road.At(there).Right) > 0 ? 1 : -1; // on his side of the road
        var from = road.At(there - way * before);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(from.Beside(way * lane)), Turns.Looking(from.Ahead * way));
        game.Run(2);
        if (VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is { } truck) Look(game, truck.ToWorld(new(4.5f, 3, -6)), scene.WorldPosition + Vector3.UnitY);
    }

    static void Wait(GameHost game)
    {
        // Find is called anew each frame, since the initializer may not exist yet.
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
    }

    /// Before the trucks' bar of a control.
    static void Wait(GameHost game, string region, string control, float hour, QuickJobOffer? job)
    {
        const float before = -3.2f; // metres from the lane's middle
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        var lane = layout.Record.Controls.First(one => one.Id == control).Lanes![0];
        var turn = Turns.Of(0, (float)lane.Heading);
        DriveShowcases.Begin(game, region, null, null, hour, before: () =>
            DriveShowcases.LeaveRig(layout, new Vector3((float)lane.X, (float)lane.Y, (float)lane.Z) + Vector3.Transform(new(0, 0, before), turn), turn, "flatbed"));
        Wait(game);
        if (job != null)
        {
            // Save comes first: LoadActiveJob isn't handed the job, so it depends on the saved
            // record.
            ActiveJobPersistence.Save(JobRecordBuilder.Of(job));
            JobRuntimeHandler.Instance!.LoadActiveJob();
        }
        game.Run(1);
    }

    /// A moment after the hit.
    [Showcase("gives-way")]
    static Dictionary<string, Action<GameHost>> GivesWay => new()
    {
        ["sign"] = game => Hit(game, "WorldRegion1", "limit"), ["wall"] = game => Hit(game, "WorldRegion2", "dry wall"),
        ["bins"] = game => Hit(game, "WorldRegion1", "bins"), ["board"] = game => Hit(game, "WorldRegion1", "_BoardFalls"),
    };

    /// <summary>
    /// Sets the rig before the nearest thing whose name contains the given text and launches it.
    /// The match minds upper and lower case and must find something, as goal is used unchecked.
    /// </summary>
    static void Hit(GameHost game, string region, string what)
    {
        const float before = 14, pace = 10, soon = 6; // metres, m/s, seconds
        DriveShowcases.Begin(game, region, 560, "box", 10);
        Wait(game);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } vehicle) return;
        game.Find<RoadPilot>()?.Destroy();
        var truck = vehicle.Thing;
        var land = game.Find<Scenery>()!.Thing;
        var goal = land.Child("Breakable")!.Children.Concat(land.Children)
            .Where(thing => thing.Name.Contains(what, StringComparison.Ordinal)).MinBy(thing => Vector3.Distance(thing.WorldPosition, truck.WorldPosition))!;
        var way = goal.WorldRotation;
        // The ray runs from 20 m above the goal's height to 20 m below it, so the ground 14 m
        // short of the goal may lie higher or lower. Only the Ground layer counts.
        game.Physics.Ray(goal.WorldPosition + Vector3.Transform(new(-.8f, 20, -before), way), -Vector3.UnitY, 40, out var ground, Layers.Ground);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(ground.Point, way);
        game.Run(1);
        // The rig has had a second to settle; now the handbrake has to be off before the launch.
        vehicle.Brakes.Handbrake = 0;
        vehicle.LaunchRig(pace);
        // Distance is measured from the truck's origin, so it stops when the goal is as near as
        // the front of its bounds. At 10 m/s 14 m take about 1.4 s; the 6 s end a miss.
        for (float t = 0; t < soon && Vector3.Distance(goal.WorldPosition, truck.WorldPosition) > vehicle.Bounds.Max.Z; t += 1 / 60f) game.Frame(1 / 60d);
        game.Run(.5);
        Look(game, truck.ToWorld(new(5, 2.6f, 15)), truck.ToWorld(new(.5f, 1, 4)));
    }

    /// <summary>
    /// Both are world points and must differ, since the direction between them gives the rotation.
    /// </summary>
    static void Look(GameHost game, Vector3 from, Vector3 at, float opening = 50) =>
        game.Add(new Thing("Eye", new Camera { FieldOfView = opening, Rank = 1 }) { Position = from, Rotation = Turns.Looking(at - from) });
}
