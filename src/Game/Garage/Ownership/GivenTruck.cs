namespace Roadmirth.Game.Garage;

/// Whoever measures, photographs or tries things out has a truck already, as if he had played before. Players buy theirs.
public static class GivenTruck
{
    public const string Usual = "vehicle_truck01";

    /// For a game that has opened its save and doesn't ask yet who owns what.
    public static void Save(string truckId = Usual)
    {
        if (SaveSystem.HasKey(GarageDatabase.SAVE_KEY)) return;
        var garage = GarageCatalogue.All.First(static garage => garage.garageId == GarageCatalogue.StartingGarageId);
        int slot = garage.slots[0].slotIndex;
        using var together = SaveSystem.Batch();
        SaveSystem.SetRecord(GarageDatabase.SAVE_KEY, new PlayerGarageData
        {
            activeTruckId = truckId, ownedGarages = [new() { garageId = garage.garageId }],
            ownedTrucks = [new() { truckId = truckId, garageId = garage.garageId, garageSlotIndex = slot }],
        });
        ParkedTrucks.Save(truckId, garage, slot, keepsState: false);
    }
}
