using System.Text.Json;
using System.Text.Json.Serialization;

namespace Roadmirth.World;

/// Where the region's object goes under the world root, and where the root stands when one enters from the front or the back.
public sealed record Placement(WorldPoint WorldPosition, WorldPoint WorldPositionParentFront, WorldPoint WorldPositionParent, int GpsMapIndex);

public sealed record WorldPoint(double X, double Y, double Z)
{
    public Vector3 At => new((float)X, (float)Y, (float)Z);
}

/// One region, as content/regions describes it. Everybody reads the same record: whoever moves a road there moves all of it.
public sealed record RegionRecord(string Id, string Name, string Theme, double SizeMetres, Placement Placement, Horizon Horizon, GroundLook Ground,
    Terrain Terrain, Road[] Roads, Junction[] Junctions, Rails Rails, Place[] Sites, Place[] Stops, Property[] Properties, Town[] Towns, Border[] Borders,
    SpawnPoint[] SpawnPoints, Landmark[] Landmarks, Control[] Controls, SetPiece[] SetPieces, PetSpot[] PetSpots, SceneSpot[] SceneSpots,
    MusicZone[] MusicZones, SoundZone[] SoundZones, MainLoop MainLoop)
{
    static readonly JsonSerializerOptions strict = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
    };

    /// Region ids from west to east.
    public static readonly string[] Ids = ["WorldRegion1", "WorldRegion2", "WorldRegion3", "WorldRegion4"];

    public static RegionRecord Load(string id) =>
        JsonSerializer.Deserialize<RegionRecord>(File.ReadAllBytes(Content.File($"regions/{id}.json")), strict)!;
}
