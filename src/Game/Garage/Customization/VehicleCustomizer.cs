namespace Roadmirth.Game.Garage;

/// Paints and fits out a truck as its owner wants it. So far every truck is as it left the factory.
public sealed class VehicleCustomizer : Component
{
    public string vehicleID { get; private set; } = "";
    public void SetVehicleID(string id, bool reload) => vehicleID = id;
}
