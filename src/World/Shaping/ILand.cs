namespace Roadmirth.World;

/// What generators ask about the land that they stand on.
interface ILand
{
    /// The first thing straight below a place that isn't part of `besides`. Surfaces: the names of those that count; none means all.
    bool Find(Vector3 from, float length, string[] surfaces, Thing besides, out Vector3 point, out Vector3 normal);
    /// Whether anything of these surfaces is so near.
    bool IsNear(Vector3 at, float radius, string[] surfaces);
    /// How high the hill is, as if nobody had cut into it. Nothing beyond the land, and while nobody knows.
    float? Hill(double x, double z);
    /// The yard there.
    YardLevel? YardAt(double x, double z);
    /// Where a yard opens into its road: nothing else lies there.
    bool IsMouth(double x, double z);
    /// The colour of a painted lane.
    Vector3? PaintAt(double x, double z);
}

/// On top of everything that designers placed: which land that is.
sealed class OnLand(ILand land) : Component
{
    public ILand Land => land;
}

/// The surfaces that masks may name.
public static class Masks
{
    public static IEnumerable<string> Names { get; } = [Surfaces.Road.Name, Surfaces.DirtRoad.Name, Surfaces.Terrain.Name, Surfaces.Water.Name, Tags.Wall.Name];
    /// All of them.
    public static readonly string[] Every = [];
}
