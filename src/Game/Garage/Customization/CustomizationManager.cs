namespace Roadmirth.Game.Garage;

public enum GarageViewMode { Exterior, Interior }

/// Changes how a truck looks. So far it only knows whether the player looks at it from outside or from the driver's seat.
public sealed class CustomizationManager : Component
{
    public GarageViewMode CurrentViewMode { get; private set; }
    public TruckData? TargetTruck { get; private set; }
    public Signal<GarageViewMode> OnViewModeChanged { get; } = new();

    public void SetTargetTruck(TruckData? truck) => TargetTruck = truck;

    public void SetViewMode(GarageViewMode mode)
    {
        CurrentViewMode = mode;
        OnViewModeChanged.Send(mode);
    }
}
