using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// A place where jobs begin and end.
public sealed record LocationDataSO(string locationID, string regionID, string regionName, string worldRegionID);

/// Every job location of the world, loaded or not: the sites of the regions.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LocationDatabase : Component
{
    public static LocationDatabase? Instance => GameHost.Single<LocationDatabase>();

    public IReadOnlyList<LocationDataSO> Locations { get; } =
        [.. RegionRecord.All.SelectMany(region => region.Sites.Select(site => new LocationDataSO(site.Id, site.Town, site.Name, region.Id)))];

    public LocationDataSO? GetByID(string locationID) => Locations.FirstOrDefault(location => location.locationID == locationID);
    public string? GetWorldRegionIdByLocationId(string locationID) => GetByID(locationID)?.worldRegionID;
}
