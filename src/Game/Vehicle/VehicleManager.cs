namespace Roadmirth.Game.Vehicle;

/// Names the truck that is driven now.
[Single(Second.Replaces)]
public sealed class VehicleManager : Component
{
    public static VehicleManager? Instance => GameHost.Single<VehicleManager>();
    public VehicleHandler? ActiveVehicle { get => field.IfAlive; init; }
    /// Metres per second.
    public float GetSpeed() => ActiveVehicle?.GetVehicleSpeed() ?? 0;
}
