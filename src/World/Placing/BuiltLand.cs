namespace Roadmirth.World;

/// A region while it is built: there are no rays yet, only the ground's shape.
sealed class BuiltLand(Layout region, Mouth[] mouths) : ILand
{
    static readonly Vector3 lane = Blend.Hex(0x606266);
    readonly (Place Place, Area Yard, YardLevel Level, Curve Lane)[] yards =
        [.. region.Places.Select(place => (place, new Area(place.Yard), new YardLevel(place, mouths), region.Roads[region.LaneOf(place).Id]))];

    /// Known once it is shaped.
    public GroundShape? Ground { get; set; }

    public Place? PlaceAt(double x, double z) => At(x, z)?.Place;
    public YardLevel? YardAt(double x, double z) => At(x, z)?.Level;

    public bool IsMouth(double x, double z)
    {
        foreach (var mouth in mouths) if (mouth.Holds(x, z)) return true;
        return false;
    }

    public Vector3? PaintAt(double x, double z)
    {
        const double half = 3.5;
        return At(x, z) is { } yard && yard.Lane.Nearest(x, z).Distance < half ? lane : null;
    }

    (Place Place, Area Yard, YardLevel Level, Curve Lane)? At(double x, double z)
    {
        foreach (var yard in yards) if (yard.Yard.Contains(x, z)) return yard;
        return null;
    }

    /// Only commands ask, and those wait for the finished land.
    public bool IsNear(Vector3 at, float radius, string[] surfaces) => false;

    public float? Hill(double x, double z) => Ground?.Hill(x, z);

    public bool Find(Vector3 from, float length, string[] surfaces, Thing besides, out Vector3 point, out Vector3 normal)
    {
        (point, normal) = (from, Vector3.UnitY);
        if (Ground == null) return false;
        var tag = Ground.FromPavement(from.X, from.Z) < 0 ? Surfaces.Road : Ground.FromWater(from.X, from.Z) < 0 ? Surfaces.Water : Surfaces.Terrain;
        (point, normal) = (Ground.Surface(from.X, from.Z), Ground.Normal(from.X, from.Z));
        return point.Y <= from.Y && point.Y >= from.Y - length && (surfaces.Length == 0 || surfaces.Contains(tag.Name));
    }
}
