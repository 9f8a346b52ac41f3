using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading.Tasks;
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
        public readonly ConcurrentDictionary<string, Lazy<Task<Region>>> Regions = new();
        public RegionUse? Use;
        /// How long one took the last time: nobody can look into the work, but the bar moves at the right pace.
        public double Seconds = 5;
    }

    public static void Register(GameHost game, RegionUse use = RegionUse.Whole)
    {
        RegisterVehicles(game);
        game.Layers.Ignore(Layers.Traffic, Layers.BoundaryStopper);
        game.Layers.Ignore(Layers.Triggers, Layers.Default); // what couples is no ground
        var ahead = game.Of<Ahead>();
        ahead.Use = use;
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
            Begin(ahead, record, isAside: true).Wait();
            TruckTemplate.Prepare(Garage.TruckCatalogue.VehicleOf(truck), face);
            game.Stage.TidyUp(); // once, and nothing moves in the menu
        });
    }

    /// While he is on his way to a border.
    public static void Prepare(GameHost game, string region)
    {
        if (game.Of<Ahead>() is not { Use: not null } ahead || RegionRecord.Get(region) is not { } record) return;
        var building = Begin(ahead, record, isAside: true);
        game.Assets.Background(() => Task.WaitAny(building));
    }

    /// Nothing that was begun is still being worked on.
    public static bool IsReady(GameHost game, string region) => !game.Of<Ahead>().Regions.TryGetValue(region, out var begun) || begun.Value.IsCompleted;

    /// He went elsewhere.
    public static void Forget(GameHost game, string region) => game.Of<Ahead>().Regions.TryRemove(region, out _);

    static Task<Region> Begin(Ahead ahead, RegionRecord record, bool isAside) => ahead.Regions.GetOrAdd(record.Id, _ => new(() => Crew.Build(() =>
    {
        long start = Stopwatch.GetTimestamp();
        Props.RegionTrains.Prepare(record.Id);
        Props.RegionScenes.Prepare(record.Id);
        var region = new Region(record, ahead.Use!.Value);
        ahead.Seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        return region;
    }, isAside))).Value;

    /// A region can be put into the world once.
    static Region Take(Ahead ahead, RegionRecord record, Action<float> report)
    {
        foreach (var other in ahead.Regions.Keys) if (other != record.Id) ahead.Regions.TryRemove(other, out _); // he goes here instead
        long start = Stopwatch.GetTimestamp();
        try
        {
            var region = Begin(ahead, record, isAside: false);
            while (!region.Wait(100)) report(1 - MathF.Exp(-1.5f * (float)(Stopwatch.GetElapsedTime(start).TotalSeconds / ahead.Seconds)));
            return region.Result;
        }
        finally { ahead.Regions.TryRemove(record.Id, out _); }
    }
}
