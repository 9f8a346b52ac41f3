using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Props;

/// Places that live, as somebody on foot sees them.
static class LifeShowcases
{
    [Showcase("on-foot")]
    static void Door(GameHost game)
    {
        DriveShowcases.Begin(game, "WorldRegion1", null, null, 12);
        game.Run(3);
        VehicleManager.Instance?.ActiveVehicle?.SpawnFppPlayer();
        game.Find<Walker>()!.LookAt(VehicleManager.Instance!.ActiveVehicle!.vehicle!.WorldPosition + new Vector3(0, 2, 0));
        game.Run(1);
    }
}
