using Roadmirth.Game.Drive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Regions that are one plain, at the height of their garage: ready at once, for tests that only need something to stand on.
static class FlatWorld
{
    public static void Register(GameHost game)
    {
        DriveAssets.RegisterVehicles(game);
        foreach (var region in RegionRecord.All)
        {
            float height = region.Stops.First(stop => stop.Kind == "OwnedGarage").Slots![0].At.Y;
            game.Assets.Register(region.Id, () => new Thing(region.Id, new Thing("Plain", new Box(4000, 2, 4000)) { Position = new(0, height - 1, 0), Tag = new("Road") }));
        }
    }
}
