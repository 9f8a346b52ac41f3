using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// How the parts of a truck find each other.
public sealed class VehicleInitialzer : Component
{
    public required VehicleController vc { get; init; }
    public required VehicleEngine vehicleEngine { get; init; }
    /// The scene's handle, once it has taken this truck.
    public VehicleHandler? vehicleHandler { get => field.IfAlive; set; }
}
