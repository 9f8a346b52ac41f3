using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// Patches on a pavement, each a small net that lies on its triangles.
sealed class SurfaceDetails(List<Vector3> outline, List<int> triangulation, int seed, float lift)
{
    readonly List<string> materials = [];
    readonly List<List<int>> triangles = [];

    public SeededDice Dice { get; } = new(seed);
    public Draft Draft { get; } = new();
    /// One for each material, in the order in which they came.
    public (string, int[])[] Parts => [.. materials.Zip(triangles, static (material, own) => (material, own.ToArray()))];

    /// Anywhere, with the same chance for each square metre.
    public bool TrySamplePointInPolygon(out Vector3 point)
    {
        point = Vector3.Zero;
        var sizes = new float[triangulation.Count / 3];
        float total = 0;
        for (int k = 0; k < sizes.Length; k++) sizes[k] = total += MathF.Abs(CrossXZ(Corner(3 * k), Corner(3 * k + 1), Corner(3 * k + 2))) / 2;
        if (total <= Nothing) return false;
        float at = Dice.Between(0, total);
        int found = Math.Min(Array.FindIndex(sizes, size => size >= at) is >= 0 and var k1 ? k1 : sizes.Length - 1, sizes.Length - 1);
        float r1 = MathF.Sqrt(Dice.Share()), r2 = Dice.Share();
        point = (1 - r1) * Corner(3 * found) + r1 * (1 - r2) * Corner(3 * found + 1) + r1 * r2 * Corner(3 * found + 2);
        return true;
    }

    Vector3 Corner(int index) => outline[triangulation[index]];

    /// Just inside an edge.
    public bool TrySamplePointNearOutline(float maxDistance, out Vector3 point, out Vector3 edgeDirection)
    {
        const int attempts = 12;
        const float nearest = .1f;
        (point, edgeDirection) = (Vector3.Zero, Vector3.UnitZ);
        for (int left = attempts; left > 0; left--)
        {
            int i = Dice.Index(outline.Count);
            var (a, b) = (outline[i], outline[(i + 1) % outline.Count]);
            if (XZDistance(a, b) <= Generator.MinimumPointDistance) continue;
            edgeDirection = XZDirection(b - a);
            float depth = Dice.Between(nearest, Math.Max(maxDistance, nearest));
            var candidate = Vector3.Lerp(a, b, Dice.Share()) - Outlines.GetSegmentOutwardNormal(a, b) * depth;
            if (!IsPointInsidePolygonXZ(candidate, outline)) continue;
            point = candidate;
            return true;
        }
        return false;
    }

    public static bool IsPointInsidePolygonXZ(Vector3 point, IReadOnlyList<Vector3> polygon)
    {
        bool isInside = false;
        for (int i = 0, j = polygon.Count - 1; i < polygon.Count; j = i++)
            if (point.Z < polygon[i].Z != point.Z < polygon[j].Z && point.X < polygon[i].X + (point.Z - polygon[i].Z) * (polygon[j].X - polygon[i].X) / (polygon[j].Z - polygon[i].Z)) isInside = !isInside;
        return isInside;
    }

    /// Its length runs along the angle.
    public void AppendDetailSurfaceGrid(string material, Vector3 centre, float width, float length, float angleRadians, int widthSegments, int lengthSegments)
    {
        int kind = materials.IndexOf(material);
        if (kind < 0)
        {
            kind = materials.Count;
            materials.Add(material);
            triangles.Add([]);
        }
        var (sine, cosine) = MathF.SinCos(angleRadians);
        Vector3 along = new(cosine, 0, sine), across = new(-sine, 0, cosine);
        int first = Draft.Vertices.Count, row = widthSegments + 1;
        for (int r = 0; r <= lengthSegments; r++)
            for (int c = 0; c <= widthSegments; c++)
            {
                float u = c / (float)widthSegments, v = r / (float)lengthSegments;
                var at = ProjectDetailPointToPavement(centre + along * (length * (v - .5f)) + across * (width * (u - .5f)), out var normal);
                Draft.Add(at, normal, new(u, v));
            }
        for (int r = 0; r < lengthSegments; r++)
            for (int c = 0; c < widthSegments; c++)
            {
                int p = first + r * row + c, q = p + row;
                triangles[kind].AddRange([p, p + 1, q, p + 1, q + 1, q]);
            }
    }

    Vector3 ProjectDetailPointToPavement(Vector3 point, out Vector3 normal)
    {
        normal = Vector3.UnitY;
        for (int k = 0; k < triangulation.Count; k += 3)
            if (TryGetBarycentricXZ(point, Corner(k), Corner(k + 1), Corner(k + 2), out var share))
            {
                normal = Draft.CalculateQuadNormal(Corner(k), Corner(k + 1), Corner(k + 2));
                if (normal.Y < 0) normal = -normal;
                return point with { Y = share.X * Corner(k).Y + share.Y * Corner(k + 1).Y + share.Z * Corner(k + 2).Y + lift };
            }
        TrySampleNearestOutlineHeight(point, outline, out float height);
        return point with { Y = height + lift };
    }
}
