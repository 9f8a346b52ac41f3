using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Regions, trucks and trailers by their ids. The long half of the work is done away from the main thread.
public static class DriveAssets
{
    sealed record Built(Region Region, LaneGraph Lanes);

    public static void Register(GameHost game, RegionUse use = RegionUse.Whole)
    {
        RegisterVehicles(game);
        foreach (var region in RegionRecord.All)
            game.Assets.Register<Built>(region.Id, report => Build(region, use, report), built =>
            {
                var thing = built.Region.NewThing();
                thing.Add(new RegionLanes(built.Lanes));
                return thing;
            });
    }

    public static void RegisterVehicles(GameHost game)
    {
        foreach (var truck in Content.All<TruckData>().Keys) game.Assets.Register<string>(truck, _ => TruckTemplate.Prepare(truck), TruckTemplate.Build);
        foreach (var trailer in Content.All<TrailerData>().Keys) game.Assets.Register<string>(trailer, _ => TrailerTemplate.Prepare(trailer), TrailerTemplate.Build);
    }

    static Built Build(RegionRecord record, RegionUse use, Action<float> report)
    {
        var region = new Region(record, use);
        report(.9f);
        return new(region, LaneGraphBuilder.Build(region.Layout, withYards: false));
    }
}
