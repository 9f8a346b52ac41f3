using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// Puts the load on a trailer: so far only its weight.
public sealed class TrailerCargoLoader : Component
{
    /// New things hang on the trailer now.
    public Signal CargoLoaded { get; } = new();

    public void LoadCargo(CargoDefinitionSO? cargo, float cargoWeightTons)
    {
        if (cargo == null) { Game.Log.Error("[TrailerCargoLoader] Cargo is null"); return; }
        if (Thing.Get<VehicleController>() is { } vehicle) vehicle.Weight.Total = vehicle.Weight.Empty + Math.Max(0, cargoWeightTons) * 1000;
        CargoLoaded.Send();
    }
}
