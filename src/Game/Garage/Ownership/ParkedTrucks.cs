using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Garage;

/// Where the next drive finds a truck that stands in a garage, and in which state.
static class ParkedTrucks
{
    /// Above the slot: the truck comes to rest on its own springs.
    public const float SpawnHeight = .35f;

    /// A new truck, unless it keeps its state. Nothing for a slot that isn't there.
    public static void Save(string truckId, GarageDefinitionSO? garage, int slotIndex, bool keepsState, float height = SpawnHeight)
    {
        if (garage?.slots.FirstOrDefault(slot => slot.slotIndex == slotIndex) is not { } slot) return;
        using var together = SaveSystem.Batch();
        TruckLocationSave.SaveTruckRegion(truckId, garage.worldRegionId, garage.isFront);
        var (position, rotation) = (slot.position + new Vector3(0, height, 0), Turns.Of(slot.rotationEuler.X, slot.rotationEuler.Y));
        if (keepsState) { TruckLocationSave.SaveExistingVehicleStateAtPosition(truckId, position, rotation); return; }
        TruckLocationSave.SaveInitialVehicleState(truckId, position, rotation);
        Fill(truckId);
    }

    /// Nobody has to look for a pump on the first job with a new truck.
    static void Fill(string truckId)
    {
        var key = truckId + TruckLocationSave.VehicleStateKeySuffix;
        if (SaveSystem.GetRecord<VehicleStateData>(key) is not { } state) return;
        if (Content.Get<Simulation.TruckData>(TruckCatalogue.VehicleOf(truckId)) is not { } vehicle) return;
        state.fuel = vehicle.TankLitres;
        SaveSystem.SetRecord(key, state);
        SaveSystem.SaveToDisk();
    }
}
