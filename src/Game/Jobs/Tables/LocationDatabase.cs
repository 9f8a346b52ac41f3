using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

public enum LocationType
{
    Forest, Sawmill, Factory, Warehouse, FuelDepot, Supermarket, Port, CarDealer, ConstructionSite, Garage, Restaurant, Farm, JunkYard, Turbine, Refinery,
}

/// A place where jobs begin and end. Its region is a town: no short hops within one are offered.
public sealed record LocationDataSO(string locationID, string regionID, string regionName, string worldRegionID,
    LocationType locationType = LocationType.Forest, string companyID = "", IReadOnlyList<CargoType>? producedCargoTypes = null)
{
    public IReadOnlyList<CargoType> producedCargoTypes { get; init; } = producedCargoTypes ?? [];

    /// Whether both ends lie in the same town.
    public bool SharesRegionWith(LocationDataSO other) =>
        !string.IsNullOrWhiteSpace(regionID) && string.Equals(regionID, other.regionID, StringComparison.OrdinalIgnoreCase);
}

/// Who owns sites and paints his trailers.
[Content("jobs/companies.json")]
public sealed record CompanyRecord(string Name, string[] Locations);

/// Every job location of the world, loaded or not: the sites of the regions.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LocationDatabase : Component
{
    public static LocationDatabase? Instance => GameHost.Single<LocationDatabase>();

    public IReadOnlyList<LocationDataSO> Locations { get; init; } = [.. RegionRecord.All.SelectMany(region => region.Yards.Select(site => Read(site, region.Id)))];

    static LocationDataSO Read(Place site, string region) => new(site.Id, site.Town, site.Name, region, Enum.Parse<LocationType>(site.Type),
        Content.All<CompanyRecord>().FirstOrDefault(company => company.Value.Locations.Contains(site.Id)).Key ?? "",
        [.. (site.Produces ?? []).Select(Enum.Parse<CargoType>)]);

    // ---- By id ----

    public LocationDataSO? GetByID(string? locationID)
    {
        foreach (var location in Locations) if (location.locationID == locationID) return location;
        return null;
    }

    /// Both ends are known, and lie in one town.
    public static bool IsSameRegionRoute(string originLocationID, string destinationLocationID) => Instance is { } table
        && table.GetByID(originLocationID) is { } origin && table.GetByID(destinationLocationID) is { } destination && origin.SharesRegionWith(destination);

    public string? GetRegionIdByLocationId(string locationID) => GetByID(locationID)?.regionID;
    public string? GetWorldRegionIdByLocationId(string locationID) => GetByID(locationID)?.worldRegionID;

    public List<string> GetLocationIDsByRegion(string regionID) => string.IsNullOrWhiteSpace(regionID) ? [] :
        [.. Locations.Where(location => string.Equals(location.regionID, regionID, StringComparison.OrdinalIgnoreCase) && !string.IsNullOrWhiteSpace(location.locationID))
            .Select(location => location.locationID)];

    // ---- Draws ----

    public LocationDataSO? GetRandomOrigin()
    {
        if (Locations.Count > 0) return Game.Random.Pick(Locations);
        Game.Log.Warn("No Location Database specified. Unable to Get Origin");
        return null;
    }

    public string? GetRandomDestination(string originLocationID, JobLengthBand length) =>
        string.IsNullOrEmpty(originLocationID) ? null : Draw([.. Locations.Where(location => location.locationID != originLocationID)])?.locationID;

    /// Those that accept the cargo, in the order of the table.
    public List<LocationDataSO> GetDestinationCandidatesForCargo(LocationDataSO? origin, CargoType cargo, bool excludeSameRegion, CargoDefinitionSO? detail = null)
    {
        var found = new List<LocationDataSO>();
        if (origin == null || CargoRouteRuleDatabase.Instance?.GetValidDestinations(cargo) is not { } accepting) return found;
        foreach (var location in Locations)
            if (location.locationID != origin.locationID && !(excludeSameRegion && location.SharesRegionWith(origin)) && accepting.Contains(location.locationType) && detail?.GoesTo(location.locationType) != false)
                found.Add(location);
        return found;
    }

    public LocationDataSO? GetRandomDestinationForCargo(LocationDataSO? origin, CargoType cargo, bool excludeSameRegion, CargoDefinitionSO? detail = null) =>
        Draw(GetDestinationCandidatesForCargo(origin, cargo, excludeSameRegion, detail));

    /// Places without a known distance are never chosen.
    public LocationDataSO? GetRandomDestinationForCargoInDistanceRange(LocationDataSO? origin, CargoType cargo, float minDistanceKm, float maxDistanceKm, bool excludeSameRegion, CargoDefinitionSO? detail = null)
    {
        var candidates = GetDestinationCandidatesForCargo(origin, cargo, excludeSameRegion, detail);
        float high = Math.Max(minDistanceKm, maxDistanceKm), low = Math.Min(Math.Max(0, Math.Min(minDistanceKm, maxDistanceKm)), high);
        candidates.RemoveAll(one => !DistanceEstimator.TryEstimate(origin!.locationID, one.locationID, out float km) || km < low || km > high);
        return Draw(candidates);
    }

    LocationDataSO? Draw(List<LocationDataSO> from) => from.Count == 0 ? null : Game.Random.Pick(from);
}
