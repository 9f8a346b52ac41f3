using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The drive as a player sees it: under way, with and without a trailer, from outside and from the cab. It drives itself, and
/// is already rolling when it is first seen.
public static class DriveShowcases
{
    const string first = "WorldRegion1";

    [Showcase("region-1-drive")]
    static Dictionary<string, Action<GameHost>> Drives => new()
    {
        ["trailer"] = game => Roll(game, 560, "box", 10),
        ["cab"] = game => Roll(game, 560, "box", 17, inCab: true),
        ["night"] = game => Roll(game, 1100, "reefer", 22),
        ["cab at night"] = game => Roll(game, 1100, "reefer", 22, inCab: true),
        ["solo"] = game => Roll(game, 3300, null, 17),
        ["parked"] = game => Begin(game, first, null, null, 9),
        ["cab with a route"] = game => Begin(game, first, null, null, 9, inCab: true),
    };

    /// Each trailer as its driver sees it: the road ahead belongs into the picture.
    [Showcase("rig-from-behind")]
    static Dictionary<string, Action<GameHost>> Trailers => Content.All<TrailerData>().ToDictionary(static one => one.Key, static one => (Action<GameHost>)(game => Roll(game, 560, one.Key, 10)));

    /// Oncoming lights while the sky still glows.
    [Showcase("dusk-traffic")]
    static void Dusk(GameHost game) => Roll(game, 560, "box", 18.8f, inCab: true);

    public static void Roll(GameHost game, double metres, string? trailer, float hour, bool inCab = false, string region = first, Action? before = null)
    {
        const float pace = 14, since = 8.6f; // metres a second; seconds
        Begin(game, region, metres, trailer, hour, inCab, before: before);
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return;
        truck.LaunchRig(pace);
        game.Run(since);
    }

    /// A running drive on the main loop of a region. Without a distance the truck stands where a new player finds it.
    public static void Begin(GameHost game, string region, double? metres, string? trailer, float hour, bool inCab = false, Action<GameHost>? world = null, Action? before = null, string truck = GivenTruck.Usual)
    {
        AddManagers(game, world, truck);
        before?.Invoke();
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        if (metres is { } from) LeaveRig(layout, from, trailer);
        DriveScene.Build(game.Scenes.Active);
        DriveScene.Road(game.Scenes.Active);
        if (TimeManager.StartsAt == null) TimeManager.Instance!.SetDebugHour(hour + 1); // counts from midnight as 1
        game.Find<GameSceneInitializer>()!.IsReady.Watch(game, isReady => { if (isReady) Go(game, layout, metres != null, inCab, hour); });
    }

    /// What a drive needs of the scenes before it.
    internal static void AddManagers(GameHost game, Action<GameHost>? world = null, string truck = GivenTruck.Usual)
    {
        FoundationObjects.AddTo(game);
        GivenTruck.Save(truck);
        FirstMinutes.Skip();
        PropertyDiscoveryManager.MarkPropertyGreetingShown(); // it would halt who drives by himself
        (world ?? (all => DriveAssets.Register(all)))(game);
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Managers", new JobRuntimeHandler(), new JobSpawnPointDatabase(), new JobsManager(), new WorldDatabase(), new GameSessionManager()));
        game.Add(new GarageDatabase());
        game.Add(new PropertySystemBootstrap());
        game.Add(new Thing("Adverts", new Monetization.AdMobManager()));
    }

    /// As if the player had left his truck on the main loop, with a trailer on it or some way behind.
    public static void LeaveRig(Layout layout, double metres, string? trailer, float gap = 0)
    {
        var (at, turn) = RoadPilot.Place(layout, metres);
        LeaveRig(layout, at, turn, trailer, gap);
    }

    /// Somewhere else in its region.
    public static void LeaveRig(Layout layout, Vector3 at, Quaternion turn, string? trailer, float gap = 0)
    {
        var (truck, region) = (GarageDatabase.Instance!.GetData().activeTruckId, WorldDatabase.Instance!.Find(layout.Record.Id)!);
        using var together = SaveSystem.Batch();
        TruckLocationSave.SaveTruckRegion(truck, region.regionID, isFront: true);
        TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, region.ParentPosition(isFront: true) + region.worldPosition + at, turn);
        if (trailer == null) return;
        float fifthWheel = Content.Get<Simulation.TruckData>(TruckCatalogue.VehicleOf(truck))!.FifthWheel.Z;
        FreeTrailers.Leave(trailer, region.worldPosition + at + Vector3.Transform(new(0, 0, fifthWheel - gap), turn), turn);
    }

    static void Go(GameHost game, Layout layout, bool drives, bool inCab, float hour)
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { ve: { } view }) return;
        if (inCab) view.ShowCabinCamera();
        if (drives) Drive(game, layout, hour);
    }

    /// The player's truck follows the main loop by itself.
    public static void Drive(GameHost game, Layout layout, float hour)
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck }) return;
        truck.Powertrain!.Engine.Run();
        truck.Brakes.Handbrake = 0;
        truck.Lights.LowBeam = hour is < 7 or > 18;
        game.Add(new RoadPilot { truck = truck, layout = layout, region = game.Find<RegionLanes>()!.Thing });
    }
}
