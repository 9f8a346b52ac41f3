namespace Roadmirth.Game.Garage;

/// What the player owns. Saved as it stands here: field names and their order are part of the save.
public sealed class PlayerGarageData
{
    /// The truck he drives; empty: none.
    public string activeTruckId = "";
    public List<OwnedTruckData> ownedTrucks = [];
    public List<OwnedGarageData> ownedGarages = [];

    /// In the hall stands the one he drives. Who bought his first while he drove for others sees that one.
    public string ShownTruckId => activeTruckId != "" ? activeTruckId : ownedTrucks.FirstOrDefault()?.truckId ?? "";

    public OwnedTruckData? Truck(string? truckId) => string.IsNullOrEmpty(truckId) ? null : ownedTrucks.Find(truck => truck.truckId == truckId);
}

public sealed class OwnedTruckData
{
    public string truckId = "", garageId = "";
    /// The slot's own index, not its place in a list; −1: it stands in none.
    public int garageSlotIndex = -1;
    public TruckUpgradeData upgrades = new();
}

public sealed class TruckUpgradeData
{
    public string engineUpgradeId = "", transmissionUpgradeId = "";
}

public sealed class OwnedGarageData
{
    public string garageId = "";
}
