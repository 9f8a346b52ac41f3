using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// The world's root, with all that other regions refer to. Scenery streams in later.
static class WorldObjects
{
    public static void AddTo(DriveParts parts)
    {
        var world = new Thing("World");
        foreach (var light in JobLocations.All().Concat(RoadNode.All()).Concat(MapPlaces.All())) world.Add(light);
        world.Add(Props.BrokenObjectPool.New());
        parts.Scene.Add(world);
        WorldFrame.Reset(world);
        parts.World = world;
    }
}
