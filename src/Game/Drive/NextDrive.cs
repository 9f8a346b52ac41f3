using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Drive;

/// While the player looks around in the menu, the region of his next drive is built already.
public sealed class NextDrive : Component
{
    protected override void OnStart()
    {
        if (GarageDatabase.Instance?.GetData().activeTruckId is { } truck && TruckLocationSave.TryGetTruckRegion(truck, out var region, out _))
            DriveAssets.Prepare(Game, region, truck);
    }
}
