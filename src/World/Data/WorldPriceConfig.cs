namespace Roadmirth.World;

/// What one area takes: stations, toll booths and workshops there name it.
public sealed record AreaPriceData(string areaID, float fuelPricePerLiter, int tollPrice, float serviceMultiplier);

/// The driver's upkeep in whole dollars, from content/prices.json.
[Content("prices.json", IsOne = true)]
public sealed record WorldPriceConfig(int baseRecoveryCost, int recoveryCostPerKm, int maxRecoveryCost, int baseRepairCost, int maxRepairCost,
    int overspeedPenalty, int wrongWayPenalty, int accidentPenalty, AreaPriceData[] areaPrices) : IChecked
{
    /// For the signs of a toll.
    public static int TollOf(Control toll) => Array.Find(Content.Only<WorldPriceConfig>().areaPrices, area => area.areaID == toll.PriceArea)?.tollPrice ?? 0;

    /// Of a truck that is so broken, from 0 to 1, where no area adds to it.
    public int RepairCost(float damage) => baseRepairCost + (int)MathF.Round(Math.Clamp(damage, 0, 1) * maxRepairCost);

    public IEnumerable<string> Faults()
    {
        foreach (var region in RegionRecord.All)
            if (!areaPrices.Any(area => area.areaID == region.Id)) yield return $"no prices for {region.Id}";
        foreach (var toll in RegionRecord.All.SelectMany(region => region.Controls).Where(control => control.Kind == ControlKind.Toll))
            if (Array.Find(areaPrices, area => area.areaID == toll.PriceArea) is not { tollPrice: > 0 }) yield return $"'{toll.Id}' takes a toll, but nobody says what '{toll.PriceArea}' charges";
        foreach (var area in areaPrices)
            if (area.fuelPricePerLiter <= 0 || area.tollPrice < 0 || area.serviceMultiplier <= 0) yield return $"{area.areaID} gives things away";
    }
}
