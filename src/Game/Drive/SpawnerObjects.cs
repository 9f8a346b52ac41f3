using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What brings regions, truck and trailers, and leads through a drive.
static class SpawnerObjects
{
    public static void AddTo(DriveParts parts)
    {
        var (world, truck, trailer) = (parts.World, parts.Truck, parts.Trailer);
        var rebaser = new WorldOriginRebaser { worldRoot = world, recoveryManager = parts.Recovery };
        var trailers = new TrailerSpawner { worldParent = world, trailerHandler = trailer };
        var spawner = new JobRuntimeSpawner
        {
            worldLoader = new() { rebaseManager = rebaser, trafficComponent = parts.Traffic, worldParent = world }, playerloader = new(), trailerloader = trailers,
            trafficComponent = parts.Traffic, worldOriginRebaser = rebaser, vehicleHandler = truck, trailerHandler = trailer,
        };
        var free = new FreeTrailers { worldRoot = world };
        var setUp = new GameSceneInitializer { runtimeSpawner = spawner, fuelManager = parts.Fuel, trailerLoader = trailers, freeTrailers = free };
        parts.Scene.Add(new Thing("Spawners", rebaser, spawner.worldLoader, spawner.playerloader, trailers, spawner, free));
        parts.Scene.Add(new Thing("Drive", setUp, new WorldStreamManager { rebaseManager = rebaser, worldSpawner = spawner.worldLoader, gameSceneInitializer = setUp },
            new GamePlayManager { trailerHandler = trailer, activeJobSpawner = setUp, fuelManager = parts.Fuel, saveManager = parts.Saves, routeTracker = parts.Distance }));
    }
}
