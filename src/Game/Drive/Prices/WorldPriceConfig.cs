using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What one area takes: stations, toll booths and workshops there name it.
public sealed record AreaPriceData(string areaID, float fuelPricePerLiter, int tollPrice, float serviceMultiplier);

/// The driver's upkeep in whole dollars, from content/prices.json.
[Content("prices.json", IsOne = true)]
public sealed record WorldPriceConfig(int baseRecoveryCost, int recoveryCostPerKm, int maxRecoveryCost, int baseRepairCost, int maxRepairCost,
    int overspeedPenalty, int wrongWayPenalty, int accidentPenalty, AreaPriceData[] areaPrices) : IChecked
{
    public IEnumerable<string> Faults()
    {
        foreach (var region in RegionRecord.All)
            if (!areaPrices.Any(area => area.areaID == region.Id)) yield return $"no prices for {region.Id}";
        foreach (var area in areaPrices)
            if (area.fuelPricePerLiter <= 0 || area.tollPrice < 0 || area.serviceMultiplier <= 0) yield return $"{area.areaID} gives things away";
    }
}
