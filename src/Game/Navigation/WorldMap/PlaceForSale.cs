using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// What the player could buy at a place of the map.
public sealed record PlaceForSale(string PlaceId, string Name, int Price, int Level = 0)
{
    /// Nothing when all of it is his, or while he drives for others: then he can't buy.
    public static PlaceForSale? At(string mapId)
    {
        if (JobRuntimeHandler.Instance is { HasActiveQuickJob: true }) return null;
        foreach (var region in RegionRecord.All)
            foreach (var stop in region.Stops)
            {
                if (stop.MapIcon?.Id != mapId) continue;
                if (GarageCatalogue.All.FirstOrDefault(hall => hall.garageId == stop.Id && GarageDatabase.Instance?.IsGarageOwned(hall.garageId) == false) is { } garage)
                    return new(stop.Id, garage.displayName, garage.purchaseCost);
                return region.Properties.FirstOrDefault(property => property.At == stop.Id && !PropertyDiscoveryManager.Instance.IsPropertyOwned(property.Id)) is { } one
                    ? new(stop.Id, one.Name, one.Price, one.RequiredLevel) : null;
            }
        return null;
    }

    public Words Offer => P.ForSale.With($"{Name}, {MoneyFormatter.Text(Price)}");
    public bool IsInReach => SaleTerms.Lacks(Price, Level) == null;
    /// What he lacks, or how it is bought.
    public (Words Says, Color Ink) Terms => SaleTerms.Of(Price, Level);
}
