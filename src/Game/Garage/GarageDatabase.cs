using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// What the player owns. So far the one truck that he is given at the start, parked where one buys the first garage.
[Single(Second.RemovesItsObject, Stays = true), Order(10)]
public sealed class GarageDatabase : Component
{
    const string firstTruck = "juniper", firstRegion = "WorldRegion1", firstGarage = "R1_WestgateGarage";

    public sealed record Data(string activeTruckId);

    public static GarageDatabase? Instance => GameHost.Single<GarageDatabase>();

    public Data GetData() => new(firstTruck);

    protected override void OnStart()
    {
        GameSessionManager.Instance?.SetActiveTruck(new(firstTruck));
        if (TruckLocationSave.TryGetTruckRegion(firstTruck, out _, out _) || RegionRecord.Get(firstRegion) is not { } region) return;
        var slot = region.Stops.First(stop => stop.Id == firstGarage).Slots![0];
        using var together = SaveSystem.Batch();
        TruckLocationSave.SaveTruckRegion(firstTruck, firstRegion, isFront: true);
        TruckLocationSave.SaveInitialVehicleState(firstTruck,
            region.Placement.WorldPositionParentFront.At + region.Placement.WorldPosition.At + slot.At, Turns.Of(0, (float)slot.Heading));
    }
}
