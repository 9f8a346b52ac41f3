namespace Roadmirth.Game.Garage;

/// A truck with everything that can be fitted, for whoever measures or photographs.
public static class FittedTruck
{
    static readonly Dictionary<string, string> worn = new()
    {
        ["BullBar"] = "hoop", ["BarLamps"] = "bar-round", ["Exhaust"] = "chimneys", ["RoofLamps"] = "roof-pods", ["Beacon"] = "twin-beacons", ["Horn"] = "train-horn", ["HoodFlag"] = "flag-pinewater", ["RoofMarkers"] = "roof-bullets",
        ["SideMarkers"] = "side-bars", ["Paint"] = "flames", ["Rims"] = "rims-polished", ["Seats"] = "seats-wine", ["Dashboard"] = "moose", ["CabinLight"] = "light-blue", ["Engine"] = "engine-strongest",
    };

    /// For the truck that he has when he has none yet.
    public static void Save()
    {
        var categories = CustomizationCatalogue.Of(TruckCatalogue.VehicleOf(GivenTruck.Usual));
        CustomizationRecords.Write(new()
        {
            vehicleId = GivenTruck.Usual,
            appliedItems = [.. categories.Select(static category => new CustomizationEntry { categoryId = category.categoryId, selectedIndex = Math.Max(0, category.items.ToList().FindIndex(item => item.itemId == worn.GetValueOrDefault(category.categoryId))) })],
        });
    }
}
