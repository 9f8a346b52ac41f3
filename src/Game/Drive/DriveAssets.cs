using System.Collections.Concurrent;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Regions, trucks and trailers by their ids. The long half of the work is done away from the main thread.
public static class DriveAssets
{
    /// Regions that somebody began to build before they were asked for.
    sealed class Ahead
    {
        public readonly ConcurrentDictionary<string, Lazy<RegionBuilding>> Regions = new();
        public RegionUse? Use;
        public Preferences? Memory;
    }

    public static void Register(GameHost game, RegionUse use = RegionUse.Whole)
    {
        RegisterVehicles(game);
        game.Layers.Ignore(Layers.Traffic, Layers.BoundaryStopper);
        game.Layers.Ignore(Layers.Triggers, Layers.Default); // what couples is no ground
        var ahead = game.Of<Ahead>();
        (ahead.Use, ahead.Memory) = (use, game.Preferences);
        foreach (var region in RegionRecord.All)
            game.Assets.Register<Region>(region.Id, report => Take(ahead, region, report), built =>
            {
                var thing = built.NewLivingThing();
                thing.Add(RegionMarks.Of(built.Record));
                Props.RegionBays.AddTo(thing, built.Record);
                Props.RegionPosts.AddTo(thing, built.Record);
                thing.Add(new Props.RegionLights { record = built.Record });
                Props.RegionTrains.AddTo(thing, built.Record);
                var area = Props.RegionPeople.AddTo(thing, built, Props.RegionSprites.AddTo(thing, built));
                Props.RegionScenes.AddTo(thing, built.Record, area, game.Preferences);
                thing.Add(area);
                Props.AnimalManager.AddTo(thing, built);
                Props.RegionTouch.AddTo(thing, built);
                Companions.CompanionSpawnPoint.AddTo(thing, built);
                Props.RegionMovers.AddTo(thing);
                Props.RegionPitches.AddTo(thing, built);
                Environment.RegionLamps.AddTo(thing, built);
                Props.RoadSigns.AddTo(thing, built.Breakables);
                foreach (var site in built.Record.Sites) if (thing.Child(site.Id + "_Board") is { } board) thing.Add(Props.Topples.Board(board));
                Props.Worksites.AddTo(thing, built.Record);
                return Environment.RegionSounds.AddTo(thing, built.Record);
            });
    }

    public static void RegisterVehicles(GameHost game)
    {
        string face = TruckTemplate.Face;
        foreach (var truck in Content.All<TruckData>().Keys) game.Assets.Register<string>(truck, _ => TruckTemplate.Prepare(truck, face), TruckTemplate.Build);
        foreach (var owned in Garage.TruckCatalogue.All) game.Assets.Register<string>(owned.truckId, _ => TruckTemplate.Prepare(owned.vehicle, face), TruckTemplate.Build);
        foreach (var trailer in Content.All<TrailerData>().Keys) game.Assets.Register<string>(trailer, _ => TrailerTemplate.Prepare(trailer), TrailerTemplate.Build);
    }

    /// While the player is still in the menu.
    public static void Prepare(GameHost game, string region, string truck)
    {
        if (game.Of<Ahead>() is not { Use: not null } ahead || RegionRecord.Get(region) is not { } record || !game.Assets.Has(truck)) return;
        string face = TruckTemplate.Face;
        LoadingManager.Later(game, () =>
        {
            var building = Begin(ahead, record, isAside: true);
            TruckTemplate.Prepare(Garage.TruckCatalogue.VehicleOf(truck), face); // he needs it wherever he drives
            building.Wait();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // more would hold up a picture; the drive tidies up behind its cover
        });
    }

    /// While he is on his way to a border, or waits there already.
    public static void Prepare(GameHost game, string region, bool isAside = true)
    {
        if (game.Of<Ahead>() is not { Use: not null } ahead || RegionRecord.Get(region) is not { } record) return;
        var building = Begin(ahead, record, isAside);
        game.Assets.Background(() => building.Wait());
    }

    /// He is on his way there, behind a cover.
    public static void Enter(GameHost game, string region)
    {
        if (game.Of<Ahead>() is { Use: not null } ahead && RegionRecord.Get(region) is { } record) Enter(ahead, record);
    }

    static RegionBuilding Enter(Ahead ahead, RegionRecord record)
    {
        foreach (var other in ahead.Regions.Keys) if (other != record.Id) Forget(ahead, other); // he goes here instead
        var building = Hurry(ahead, record, worthIt: 10); // with twice as many hands
        building.Hurry();
        return building;
    }

    /// He has come, and it isn't there.
    public static void Hurry(GameHost game, string region)
    {
        if (game.Of<Ahead>() is { Use: not null } ahead && RegionRecord.Get(region) is { } record) Hurry(ahead, record);
    }

    /// Patient hands hardly get on where much else is going on, and nothing makes them impatient again: others begin anew, unless little is left.
    static RegionBuilding Hurry(Ahead ahead, RegionRecord record, float worthIt = 5) // seconds
    {
        if (ahead.Regions.TryGetValue(record.Id, out var begun) && begun.Value is { IsAside: true } old && old.SecondsLeft > worthIt) Forget(ahead, record.Id);
        return Begin(ahead, record, isAside: false);
    }

    /// Nothing that was begun is still being worked on.
    public static bool IsReady(GameHost game, string region) => !game.Of<Ahead>().Regions.TryGetValue(region, out var begun) || begun.Value.IsOver;

    /// Some region is being built.
    public static bool IsBuilding(GameHost game) => game.Of<Ahead>().Regions.Values.Any(static begun => !begun.Value.IsOver);

    /// He went elsewhere.
    public static void Forget(GameHost game, string region) => Forget(game.Of<Ahead>(), region);

    static void Forget(Ahead ahead, string region)
    {
        if (ahead.Regions.TryRemove(region, out var begun)) begun.Value.GiveUp();
    }

    static RegionBuilding Begin(Ahead ahead, RegionRecord record, bool isAside) =>
        ahead.Regions.GetOrAdd(record.Id, _ => new(() => new(record, ahead.Use!.Value, Props.RegionScenes.VisitsOf(record.Id, ahead.Memory!), isAside))).Value;

    /// A region can be put into the world once.
    static Region Take(Ahead ahead, RegionRecord record, Action<float> report)
    {
        try
        {
            var building = Enter(ahead, record);
            float before = building.Share;
            while (!building.Wait(100)) report((building.Share - before) / (1 - before));
            return building.Region;
        }
        finally { ahead.Regions.TryRemove(record.Id, out _); }
    }
}
