using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Tools;

/// Tries out the traffic in the busiest street of a region. It runs in a game of its own, which has no save: whatever
/// happens there, the player's trucks, clock and money stay as they are.
public sealed class TrafficTest : Component
{
    [Setting(0, 150)] public int Cars { get; set; } = 100;
    [Setting(0, 24)] public float Hour { get; set; } = 12;

    [Command] void Northfield() => Visit(1);
    [Command] void Saltmere() => Visit(2);
    [Command] void Goldacre() => Visit(3);
    [Command] void Redgate() => Visit(4);

    void Visit(int region)
    {
        var (cars, hour, settings) = (Cars, Hour, GameSettingsService.Load());
        Game.Display.Detour = other => Build(other, region, cars, hour, settings);
    }

    [Showcase("region-stress")]
    static void Show(GameHost game)
    {
        var test = Build(game, 1, 100, 10);
        for (int i = 0; i < 3600 && test is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(45); // they come from out of sight, and wait behind the truck
        var truck = Vehicle.VehicleManager.Instance!.ActiveVehicle!.vehicle!;
        game.Add(new Thing("Eye", new Camera { Rank = 200_000 }) { Position = truck.ToWorld(new(-3, 9, 16)), Rotation = truck.WorldRotation * Turns.Of(new(13, 180, 0)) });
    }

    internal static TrafficTest Build(GameHost game, int region, int cars, float hour, SettingsData? settings = null)
    {
        DriveShowcases.AddManagers(game);
        if (settings != null) GameSettingsService.Save(settings);
        game.Add(new Thing("LoadingManager", new LoadingManager()));
        LoadingManager.Instance!.ShowFull();
        game.Scenes.Register(GameScenes.Menu, _ => game.WantsToQuit = true); // the way to the menu leads out
        DriveScene.Build(game.Scenes.Active);
        DriveScene.Road(game.Scenes.Active);
        var test = game.Add(new TrafficTest { Cars = cars, Hour = hour });
        test.Begin(Layout.Whole.First(one => one.Record.Id == $"WorldRegion{region}"));
        return test;
    }

    public Live<bool> IsReady { get; } = new(false);

    async Routine Begin(Layout layout)
    {
        var usual = Game.Find<GameSceneInitializer>()!;
        usual.Enabled = false; // it would bring the player's own truck
        var (spawner, fuel) = (usual.runtimeSpawner, usual.fuelManager);
        if (await spawner.SpawnWorldByID(layout.Record.Id, isFront: true, setParentPosition: true) is not { } region) return;
        var (at, turn) = RoadPilot.Place(layout, RoadPilot.Busiest(layout));
        var place = region.Add(new Thing("Spawn point") { Position = at, Rotation = turn });
        Thing.Add(new TrafficTestBootstrap
        {
            spawnPoint = place, runtimeSpawner = spawner, fuelManager = fuel, trafficPoolOverride = Cars, trafficDensity = Cars, startHour = Hour + 1, // counts from midnight as 1
        }).IsReady.Watch(this, ShowCosts);
    }

    void ShowCosts(bool isReady)
    {
        if (!isReady) return;
        (Game.Find<CostsView>() ?? Game.Add(new CostsView())).Show(true);
        LoadingManager.Instance?.HideFull();
        IsReady.Now = true;
    }
}
