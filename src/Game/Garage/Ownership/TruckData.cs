namespace Roadmirth.Game.Garage;

/// A truck of the catalogue.
public sealed record TruckData(string truckId)
{
    /// Shorter, for others who only need to know which one.
    public string Id => truckId;
    /// Name of its model and of its physics.
    public string vehicle { get; init; } = "";
    public string displayName { get; init; } = "";
    public string iosDisplayName { get; init; } = "";
    public EngineUpgradeData? engineData { get; init; }
    /// 0: not told.
    public float maxTowWeightTons { get; init; }
    /// Whole dollars.
    public int price { get; init; }

    public string ShownName => displayName;
}
