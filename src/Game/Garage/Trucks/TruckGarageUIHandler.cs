namespace Roadmirth.Game.Garage;

/// The dealer. So far he only shows his first truck.
public sealed class TruckGarageUIHandler : Component
{
    public void Init() { }
    public void SelectTruck(TruckData truck, bool force) { }
    public void PreviewFirstTruckIfNoneSelected()
    {
        if (TruckGarageManager.Instance is { allTrucks: [var first, ..], previewManager: { } preview }) preview.PreviewTruck(first.truckId);
    }
}
