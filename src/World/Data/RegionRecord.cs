namespace Roadmirth.World;

/// Where the region's object goes under the world root, and where the root stands when one enters from the front or the back.
public sealed record Placement(WorldPoint WorldPosition, WorldPoint WorldPositionParentFront, WorldPoint WorldPositionParent, int GpsMapIndex);

public sealed record WorldPoint(double X, double Y, double Z)
{
    public Vector3 At => new((float)X, (float)Y, (float)Z);
}

/// One region, as content/regions describes it. Everybody reads the same record: whoever moves a road there moves all of it.
[Content("regions")]
public sealed record RegionRecord(string Id, string Name, string Theme, double SizeMetres, Placement Placement, Horizon Horizon, GroundLook Ground,
    Terrain Terrain, Road[] Roads, Junction[] Junctions, Rails Rails, Place[] Sites, Place[] Stops, Property[] Properties, Town[] Towns,
    Border[] Borders, SpawnPoint[] SpawnPoints, Landmark[] Landmarks, Control[] Controls, SetPiece[] SetPieces, PetSpot[] PetSpots,
    SceneSpot[] SceneSpots, MusicZone[] MusicZones, SoundZone[] SoundZones, MainLoop MainLoop, Farm[]? Farms = null) : IChecked
{
    /// From west to east.
    public static IEnumerable<RegionRecord> All => Content.All<RegionRecord>().Values;
    /// Where trailers wait for jobs: all sites, and stops that have room for one.
    public IEnumerable<Place> Yards => Sites.Concat(Stops.Where(static stop => stop.TrailerSpots != null));

    public static RegionRecord? Get(string id) => Content.Get<RegionRecord>(id);

    public IEnumerable<string> Faults() => RegionFaults.Of(this);
}
