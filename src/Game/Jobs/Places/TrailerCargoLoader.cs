using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// Puts the load on a trailer: its looks and its weight.
public sealed class TrailerCargoLoader : Component
{
    /// Its load can be seen.
    public bool canLoadCargo { get; init; }
    public IReadOnlyList<CargoEntry> cargoVisuals { get; init; } = [];
    public float fallbackCargoWeightTons { get; init; } = 7.5f;
    /// New things hang on the trailer now.
    public Signal CargoLoaded { get; } = new();

    public void LoadCargo(CargoDefinitionSO? cargo) => LoadCargo(cargo, fallbackCargoWeightTons);

    public void LoadCargo(CargoDefinitionSO? cargo, float cargoWeightTons)
    {
        if (cargo == null) { Game.Log.Error("[TrailerCargoLoader] Cargo is null"); return; }
        if (canLoadCargo) Show(cargo.cargoID);
        ApplyTrailerSkin();
        float tons = Math.Max(0, cargoWeightTons);
        if (Thing.Get<VehicleController>() is { } vehicle) vehicle.Weight.Total = MathF.Round(vehicle.Weight.Empty + tons * 1000);
        else Game.Log.Error("[TrailerCargoLoader] Cannot update vehicle COM");
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Loaded Cargo {cargo.cargoID} {cargo.cargoType} ({tons:0.#}t) in {Thing.Name}"));
        CargoLoaded.Send();
    }

    void Show(string cargoID)
    {
        CargoEntry? found = null;
        foreach (var entry in cargoVisuals)
        {
            entry.cargoObject.Active = false;
            if (found == null && string.Equals(entry.cargoID, cargoID, StringComparison.OrdinalIgnoreCase)) found = entry;
        }
        if (found != null) found.cargoObject.Active = true;
        else Game.Log.Error($"No visual mapped for cargo ID: {cargoID}");
    }

    public void ApplyTrailerSkin()
    {
        if (Thing.Get<TrailerSkinApplier>() is not { } painter) return;
        string skin = JobRuntimeHandler.Instance?.GetOrResolveActiveTrailerSkinId() ?? "";
        Game.Log.Info($"Active SKin ID {skin}");
        painter.ApplySkin(skin);
    }
}
