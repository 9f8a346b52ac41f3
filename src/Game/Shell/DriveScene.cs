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
        SceneSounds.AddTo(scene);
        var (ui, menus) = (new GameUiManager(), new DriveMenus());
        var (dashboard, map, distance) = (new Dashboard(), new NavigatorMap(), new RouteDistanceTracker { distanceMultiplier = RouteMeasure.JobKilometresPerKilometre });
        scene.Add(new Thing("Interface", ui, menus, map, distance, dashboard));
        var clock = new ClockChip();
        var truck = new Column(12, new UtilityPopout("settings", new UtilityPanel()), new TruckPanel(dashboard)).Aligned(Align.End);
        truck.Poll(static () => CabNotes.IsSeen, static (part, inside) => part.Pin(end: 24, top: inside ? 24 : null, bottom: inside ? null : 24));
        var hud = ui.Hud.Open(new HudScreen(truck.Pin(end: 24, bottom: 24), new MapPanel(map, distance).Pin(start: 24, bottom: 24),
            clock.Pin(start: 24, top: 24), new CabNotes().Pin(start: 24, top: 24), new FirstMinutes(), new TouchPads()));
        (ui.MoneyText, ui.ClockText, ui.CurrencyNotifyPopup, ui.GameControllerCanvas) = (hud.Money, clock.Time, hud.Notice, hud);
        ui.FppControllerCanvas = ui.Hud.Open(new WalkerHud());
        ui.Panels.Add(new(GamePlayManager.ApplicationPausePanelKey, new GamePausedPanel()));
        ui.Alerts.Add(new(VehicleHandler.releaseHandbrakeAlertKey, new AlertScreen("handbrake", Words.Of("alert.handbrake")) { Stays = 3, Does = Controls.ParkingBrake }));
        ui.Alerts.AddRange(Hints.Alerts());
    }

    public static void Road(Scene scene)
    {
        var front = scene.Roots.First(root => root.Name == "Interface");
        var (menus, dashboard, distance) = (front.Get<DriveMenus>()!, front.Get<Dashboard>()!, front.Get<RouteDistanceTracker>()!);
        var world = new Thing("World");
        foreach (var light in JobLocations.All().Concat(RoadNode.All())) world.Add(light);
        world.Add(Props.BrokenObjectPool.New());
        scene.Add(world);
        WorldFrame.Reset(world);

        var traffic = new TrafficSimulation { Layer = Layers.Traffic, Intensity = GameSettingsService.Load().trafficIntensity };
        scene.Add(new Thing("Ambience", new EnvironmentAmbienceManager { globalLayers = SceneSounds.OutOfDoors() }));
        var above = new Thing("Sky");
        var sky = SkyController.AddTo(above, TimeManager.SavedHour);
        scene.Add(above);
        scene.Add(new Thing("Surroundings", new TimeManager { sky = sky, timeText = front.Get<GameUiManager>()!.ClockText }, new WeatherManager(), traffic, new RoadNavigator { WorldRoot = world }, new WorldPriceManager()));

        var (fuel, damage, recovery, saves) = (new FuelManager(), new VehicleDamageManager(), new VehicleRecoveryManager(), new SaveManager());
        var hands = new Driver();
        scene.Add(new Thing("Driver", hands));
        var walker = new Thing("Walker", new Walker()) { Active = false };
        scene.Add(walker);
        var truck = new VehicleHandler
        {
            fuelManager = fuel, damageManager = damage, recoveryManager = recovery, saveManager = saves, settingsManager = menus.Settings,
            dashGUIController = dashboard, vehicleInputProvider = hands, firstPersonController = walker,
        };
        scene.Add(new Thing("Keys", new DriveKeys { truck = truck }, new Hints { truck = truck }));
        var trailer = new TrailerHandler { vehicleHandler = truck, saveManager = saves, damageManager = damage, recoveryManager = recovery };
        scene.Add(new Thing("Rig", truck, trailer, new VehicleManager { ActiveVehicle = truck }, fuel, damage, recovery, saves));

        var rebaser = new WorldOriginRebaser { worldRoot = world, recoveryManager = recovery };
        var trailers = new TrailerSpawner { worldParent = world, trailerHandler = trailer };
        var spawner = new JobRuntimeSpawner
        {
            worldLoader = new() { rebaseManager = rebaser, trafficComponent = traffic, worldParent = world }, playerloader = new(), trailerloader = trailers,
            trafficComponent = traffic, worldOriginRebaser = rebaser, vehicleHandler = truck, trailerHandler = trailer,
        };
        var free = new FreeTrailers { worldRoot = world };
        var setUp = new GameSceneInitializer { runtimeSpawner = spawner, fuelManager = fuel, trailerLoader = trailers, freeTrailers = free };
        scene.Add(new Thing("Spawners", rebaser, spawner.worldLoader, spawner.playerloader, trailers, spawner, free));
        var play = new GamePlayManager { trailerHandler = trailer, activeJobSpawner = setUp, fuelManager = fuel, saveManager = saves, routeTracker = distance };
        scene.Add(new Thing("Drive", setUp, new WorldStreamManager { rebaseManager = rebaser, worldSpawner = spawner.worldLoader, gameSceneInitializer = setUp }, play));

        var ui = front.Get<GameUiManager>()!;
        var levelUp = new LevelUpPopup();
        var reward = new JobCompleteUI { levelUpPopup = levelUp, fuelManager = fuel };
        scene.Add(new Thing("Reward", levelUp, reward));
        (ui.ParkingUI, ui.JobCompleteUI, ui.JobPanelUI) = (new ParkingUI(ui.Hud), reward, new JobBoardScreen());
        ui.Popups.Add(new(JobsTrigger.popupKey, new AlertScreen("cargo", J.Board, J.BoardOffers, AlertPriority.Normal, new Button(J.Read, ui.OpenJobPanelUI).Hint(Key.Extra))));
        Help(ui, recovery, damage);
    }

    /// Off the road, or with a truck that needs a workshop.
    static void Help(GameUiManager ui, VehicleRecoveryManager recovery, VehicleDamageManager damage)
    {
        ui.Panels.AddRange([new(VehicleRecoveryManager.RecoveryPanelUIKey, recovery.Panel), new(VehicleDamageManager.RepairPanelUIKey, damage.repairPanel)]);
        ui.Alerts.Add(new(VehicleRecoveryManager.RecoveryAlertUIKey, recovery.Alert));
        ui.Popups.Add(new(ServiceGarage.PopupKey, new AlertScreen("wrench", D.Workshop, D.WorkshopWhy, AlertPriority.Normal,
            new Button(D.RepairGo, damage.OpenRepairPanel).Hint(Key.Extra))));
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
