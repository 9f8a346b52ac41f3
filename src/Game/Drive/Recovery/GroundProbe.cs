using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Whether something can stand at a place: there is ground below it, and no deep water over that.
static class GroundProbe
{
    const float above = 1, deep = 150;
    /// The engine breathes water then.
    const float drowns = 1.4f;

    public static bool Finds(Vector3 place, out Hit ground) =>
        GameHost.Current.Physics.Ray(place + new Vector3(0, above, 0), -Vector3.UnitY, deep, out ground, Layers.Ground)
        && !IsDeep(ground);

    /// Whether a truck there has water up to its engine.
    public static bool IsUnderWater(Vector3 place) =>
        GameHost.Current.Physics.Ray(place + new Vector3(0, above, 0), -Vector3.UnitY, deep, out var ground, Layers.Ground) && IsDeep(ground);

    static bool IsDeep(in Hit ground) => ground.Tag == Surfaces.Water && DepthAt(ground.Point) > drowns;

    /// Of lakes and the sea; rivers are shallow.
    static float DepthAt(Vector3 ground)
    {
        if (WorldFrame.root is not { } root || WorldFrame.regionId is not { } id || RegionRecord.Get(id) is not { } region) return 0;
        var at = ground - root.WorldPosition - region.Placement.WorldPosition.At;
        foreach (var water in region.Terrain.Water)
            if (water.Area is { } shore && new World.Area(shore).Contains(at.X, at.Z)) return (float)water.Y - at.Y;
        return 0;
    }
}
