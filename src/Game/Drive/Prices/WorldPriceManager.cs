using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Says what a tow, a repair, a toll and a litre of fuel cost.
[Single(Second.Replaces)]
public sealed class WorldPriceManager : Component
{
    public static WorldPriceManager? Instance => GameHost.Single<WorldPriceManager>();

    public WorldPriceConfig priceConfig { get; init; } = Content.Only<WorldPriceConfig>();

    /// The first of that name; none for nobody's.
    public AreaPriceData? GetArea(string? areaID) => Array.Find(priceConfig.areaPrices, area => area.areaID == areaID);

    public int GetRecoveryCost(float distanceKm, string? areaID) =>
        Math.Min(priceConfig.maxRecoveryCost, InArea(areaID, priceConfig.baseRecoveryCost + Whole(priceConfig.recoveryCostPerKm * distanceKm)));

    public int GetRepairCost(float damage01, string? areaID) =>
        InArea(areaID, priceConfig.RepairCost(damage01));

    /// A scratch costs much more than another one later, and here he reads why.
    public Words RepairFee => GetRepairCost(0, null) is > 0 and var fee ? D.RepairFee.With(MoneyFormatter.Format(fee)) : default;

    public int GetTollPrice(string? areaID) => GetArea(areaID)?.tollPrice ?? 1;
    public float GetFuelPrice(string? areaID) => GetArea(areaID)?.fuelPricePerLiter ?? 1;

    int InArea(string? areaID, int cost) => GetArea(areaID) is { } area ? Whole(area.serviceMultiplier * cost) : cost;

    static int Whole(float dollars) => (int)MathF.Round(dollars);
}
