using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// The ground under a paved area. On a yard it is level already, and only plants give way.
sealed class PavedGround(Vector3[] outline, bool isYard, float sunk, float padding, float falloff) : IGroundwork
{
    /// From one height of the ground to the next, across.
    const float cell = (float)GroundShape.Step * 1.42f;
    const float under = .35f;
    readonly Area area = new([.. outline.Select(point => new Point(point.X, point.Z, point.Y))]);
    readonly List<int> triangles = TriangulatePolygonXZ(outline);

    public (double, double, double, double) Bounds => (area.MinX - Reach, area.MinZ - Reach, area.MaxX + Reach, area.MaxZ + Reach);
    float Reach => padding + cell + Math.Max(falloff, cell) + 6;
    public double Away(double x, double z) => Math.Max(0, area.Contains(x, z) ? 0 : area.FromOutline(x, z) - padding);
    public (Area, float)? Paved => isYard ? null : (area, outline.Average(point => point.Y));

    public float Height(double x, double z, float hill)
    {
        if (isYard) return hill;
        bool isInside = area.Contains(x, z);
        float away = (float)area.FromOutline(x, z), level = Level(new((float)x, 0, (float)z)) + sunk;
        if (isInside) return away > cell ? level - under : level;
        float from = padding + cell;
        return float.Lerp(level, hill, Blend.Smooth(from, from + Math.Max(falloff, cell), away));
    }

    /// Of the pavement there, or at its nearest edge.
    float Level(Vector3 p)
    {
        for (int i = 0; i < triangles.Count; i += 3)
            if (TryGetBarycentricXZ(p, outline[triangles[i]], outline[triangles[i + 1]], outline[triangles[i + 2]], out var share))
                return share.X * outline[triangles[i]].Y + share.Y * outline[triangles[i + 1]].Y + share.Z * outline[triangles[i + 2]].Y;
        return TrySampleNearestOutlineHeight(p, outline, out float height) ? height : outline[0].Y;
    }
}
