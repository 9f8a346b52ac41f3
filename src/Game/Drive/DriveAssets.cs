using System.Collections.Concurrent;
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
        public readonly ConcurrentDictionary<string, Lazy<Region>> Regions = new();
        public RegionUse? Use;
    }

    public static void Register(GameHost game, RegionUse use = RegionUse.Whole)
    {
        RegisterVehicles(game);
        var ahead = game.Of<Ahead>();
        ahead.Use = use;
        foreach (var region in RegionRecord.All)
            game.Assets.Register<Region>(region.Id, _ => Take(ahead, region), static built => Environment.RegionSounds.AddTo(built.NewLivingThing(), built.Record));
    }

    public static void RegisterVehicles(GameHost game)
    {
        foreach (var truck in Content.All<TruckData>().Keys) game.Assets.Register<string>(truck, _ => TruckTemplate.Prepare(truck), TruckTemplate.Build);
        foreach (var owned in Garage.TruckCatalogue.All) game.Assets.Register<string>(owned.truckId, _ => TruckTemplate.Prepare(owned.vehicle), TruckTemplate.Build);
        foreach (var trailer in Content.All<TrailerData>().Keys) game.Assets.Register<string>(trailer, _ => TrailerTemplate.Prepare(trailer), TrailerTemplate.Build);
    }

    /// While the player is still in the menu.
    public static void Prepare(GameHost game, string region, string truck)
    {
        if (game.Of<Ahead>() is not { Use: not null } ahead || RegionRecord.Get(region) is not { } record || !game.Assets.Has(truck)) return;
        game.Assets.Background(() =>
        {
            _ = Begin(ahead, record).Value;
            TruckTemplate.Prepare(Garage.TruckCatalogue.VehicleOf(truck));
        });
    }

    static Lazy<Region> Begin(Ahead ahead, RegionRecord record) => ahead.Regions.GetOrAdd(record.Id, _ => new(() => new(record, ahead.Use!.Value)));

    /// A region can be put into the world once.
    static Region Take(Ahead ahead, RegionRecord record)
    {
        try { return Begin(ahead, record).Value; }
        finally { ahead.Regions.TryRemove(record.Id, out _); }
    }
}
