namespace Roadmirth.Game.Jobs;

/// One kind of load.
public sealed record CargoDefinitionSO(string cargoID, string displayName, CargoType cargoType);

/// What can be carried. Nothing is listed yet, so every id stands for itself.
[Single(Second.Replaces)]
public sealed class CargoDetailDatabase : Component
{
    public static CargoDetailDatabase? Instance => GameHost.Single<CargoDetailDatabase>();
    public List<CargoDefinitionSO> cargoDetails { get; } = [];
    public CargoDefinitionSO? GetByID(string cargoDetailID) => cargoDetails.Find(cargo => cargo.cargoID == cargoDetailID) ?? new(cargoDetailID, cargoDetailID, default);
}
