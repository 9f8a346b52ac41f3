using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Shell;

/// The road: the world root with all job locations, the services of a drive, and what sets it up.
static class DriveScene
{
    public static void Build(Scene scene)
    {
        var ui = new GameUiManager();
        var menus = new DriveMenus();
        scene.Add(new Thing("Interface", ui, menus));
        var hud = ui.Hud.Open(new HudScreen());
        (ui.MoneyText, ui.CurrencyNotifyPopup, ui.GameControllerCanvas) = (hud.Money, hud.Notice, hud);
    }

    public static void Road(Scene scene)
    {
        var menus = scene.Roots.First(root => root.Name == "Interface").Get<DriveMenus>()!;
        var world = new Thing("World");
        foreach (var location in JobLocations.All()) world.Add(location);
        scene.Add(world);
        WorldFrame.Reset(world);

        var traffic = new TrafficSimulation { Layer = Layers.Traffic };
        scene.Add(new Thing("Surroundings", new TimeManager(), new WeatherManager(), traffic, new RoadNavigator { WorldRoot = world }));

        var (fuel, damage, recovery, saves, dashboard) = (new FuelManager(), new VehicleDamageManager(), new VehicleRecoveryManager(), new SaveManager(), new Dashboard());
        var hands = new Driver();
        scene.Add(new Thing("Driver", hands));
        var truck = new VehicleHandler
        {
            fuelManager = fuel, damageManager = damage, recoveryManager = recovery, saveManager = saves, settingsManager = menus.Settings,
            dashGUIController = dashboard, vehicleInputProvider = hands,
        };
        var trailer = new TrailerHandler { vehicleHandler = truck, saveManager = saves, damageManager = damage, recoveryManager = recovery };
        scene.Add(new Thing("Rig", truck, trailer, new VehicleManager { ActiveVehicle = truck }, fuel, damage, recovery, saves, dashboard));

        var rebaser = new WorldOriginRebaser { worldRoot = world };
        var trailers = new TrailerSpawner { worldParent = world, trailerHandler = trailer };
        var spawner = new JobRuntimeSpawner
        {
            worldLoader = new() { rebaseManager = rebaser, trafficComponent = traffic, worldParent = world }, playerloader = new(), trailerloader = trailers,
            trafficComponent = traffic, worldOriginRebaser = rebaser, vehicleHandler = truck, trailerHandler = trailer,
        };
        var free = new FreeTrailers { worldRoot = world };
        var setUp = new GameSceneInitializer { runtimeSpawner = spawner, fuelManager = fuel, trailerLoader = trailers, freeTrailers = free };
        var distance = new RouteDistanceTracker();
        scene.Add(new Thing("Spawners", rebaser, spawner.worldLoader, spawner.playerloader, trailers, spawner, free));
        scene.Add(new Thing("Drive", setUp, distance,
            new GamePlayManager { trailerHandler = trailer, activeJobSpawner = setUp, fuelManager = fuel, saveManager = saves, routeTracker = distance }));
    }

    [Showcase("pause")]
    static void Show(GameHost game)
    {
        Foundation.FoundationObjects.AddTo(game);
        MenuScene.Stage(game.Scenes.Active);
        Build(game.Scenes.Active);
        GameUiManager.Instance!.TogglePausePanel(true);
    }
}
