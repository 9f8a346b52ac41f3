using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// A location with the side from which its region is entered for it; or, as an answer, a region with its side.
public sealed record locationIdWrapper(string locationIDs, bool isFront = true);

/// What the drive knows about a region. It can be placed in two ways: as it is entered from its front or from its back.
public sealed record WorldRegionData(string regionID, IReadOnlyList<locationIdWrapper> locationIdList, Vector3 worldPosition,
    Vector3 worldPositionParentFront, Vector3 worldPositionParent, int GpsMapIndex)
{
    public Quaternion rotation { get; init; } = Quaternion.Identity;

    /// Where the world root stands on that side.
    public Vector3 ParentPosition(bool isFront) => isFront ? worldPositionParentFront : worldPositionParent;

    public static WorldRegionData Of(RegionRecord region) => new(region.Id, [.. region.Yards.Select(site => new locationIdWrapper(site.Id, site.IsFront))],
        region.Placement.WorldPosition.At, region.Placement.WorldPositionParentFront.At, region.Placement.WorldPositionParent.At, region.Placement.GpsMapIndex);
}

/// The one table of all regions.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class WorldDatabase : Component
{
    readonly Dictionary<string, string> regionsID = [];

    public static WorldDatabase? Instance => GameHost.Single<WorldDatabase>();

    public IReadOnlyList<WorldRegionData> regions { get; init; } = [.. RegionRecord.All.Select(WorldRegionData.Of)];

    protected override void OnCreated()
    {
        foreach (var region in regions)
            foreach (var location in region.locationIdList)
                if (!string.IsNullOrEmpty(location.locationIDs)) regionsID.TryAdd(location.locationIDs, region.regionID);
    }

    public WorldRegionData? GetRegion(string id)
    {
        if (Find(id) is { } region) return region;
        Game.Log.Error($"Region not found: {id}");
        return null;
    }

    /// Without a word when there is none.
    public WorldRegionData? Find(string id) => regions.FirstOrDefault(region => region.regionID == id);

    public string? GetRegionIdByLocationId(string locationID) => regionsID.GetValueOrDefault(locationID ?? "");
}
