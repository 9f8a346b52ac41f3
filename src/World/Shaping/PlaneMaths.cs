namespace Roadmirth.World;

/// Geometry on the ground: x and z count, heights go along.
public static class PlaneMaths
{
    /// What is smaller has no direction, no area, no crossing.
    public const float Nothing = 1e-6f;

    public static float XZLength(Vector3 v) => MathF.Sqrt(v.X * v.X + v.Z * v.Z);
    public static float XZDistance(Vector3 a, Vector3 b) => XZLength(a - b);
    public static Vector3 XZDirection(Vector3 v, float length) => length <= Nothing ? Vector3.Zero : new(v.X / length, 0, v.Z / length);
    public static Vector3 XZDirection(Vector3 v) => XZDirection(v, XZLength(v));
    public static float XZDot(Vector3 a, Vector3 b) => a.X * b.X + a.Z * b.Z;
    /// Positive where the way from a over b to c turns left.
    public static float CrossXZ(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);
    public static float Cross2D(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    public static Vector2 ToXZ(Vector3 v) => new(v.X, v.Z);
    public static Vector3 FromXZ(Vector2 p, float y) => new(p.X, y, p.Y);
    /// Away from what a loop encloses that runs counter-clockwise.
    public static Vector2 GetOutwardNormal(Vector2 d) => new(d.Y, -d.X);

    public static bool TryNormalize(Vector2 v, out Vector2 n)
    {
        float length = v.Length();
        n = length <= Nothing ? Vector2.Zero : v / length;
        return length > Nothing;
    }

    public static bool TryGetLineIntersection(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, out Vector2 p)
    {
        float d = Cross2D(a2 - a1, b2 - b1);
        p = MathF.Abs(d) <= Nothing ? Vector2.Zero : a1 + (a2 - a1) * (Cross2D(b1 - a1, b2 - b1) / d);
        return MathF.Abs(d) > Nothing;
    }

    public static float DistanceToSegmentXZSquared(Vector3 p, Vector3 a, Vector3 b) => ToXZ(p - a - (b - a) * ShareOfSegment(p, a, b)).LengthSquared();

    /// Where on a stretch the point nearest to p lies, from 0 to 1.
    public static float ShareOfSegment(Vector3 p, Vector3 a, Vector3 b)
    {
        float squared = XZDot(b - a, b - a);
        return squared <= Nothing ? 0 : Math.Clamp(XZDot(p - a, b - a) / squared, 0, 1);
    }

    public static Vector3 QuadraticBezier(Vector3 start, Vector3 control, Vector3 end, float t) =>
        (1 - t) * (1 - t) * start + 2 * (1 - t) * t * control + t * t * end;

    /// Positive for a loop that runs counter-clockwise.
    public static float SignedAreaXZ(IReadOnlyList<Vector3> points)
    {
        float sum = 0;
        for (int i = 0; i < points.Count; i++)
        {
            var (p, q) = (points[i], points[(i + 1) % points.Count]);
            sum += p.X * q.Z - p.Z * q.X;
        }
        return sum / 2;
    }

    /// Cuts the ears off a counter-clockwise loop. What crosses itself is covered as far as that goes.
    public static List<int> TriangulatePolygonXZ(IReadOnlyList<Vector3> polygon)
    {
        var triangles = new List<int>();
        var left = Enumerable.Range(0, polygon.Count).ToList();
        while (left.Count > 3)
        {
            int ear = 0;
            while (ear < left.Count && !IsEar(ear)) ear++;
            if (ear == left.Count) return triangles;
            triangles.AddRange([left[(ear + left.Count - 1) % left.Count], left[(ear + 1) % left.Count], left[ear]]);
            left.RemoveAt(ear);
        }
        if (left.Count == 3) triangles.AddRange([left[0], left[2], left[1]]);
        return triangles;

        bool IsEar(int k)
        {
            int before = left[(k + left.Count - 1) % left.Count], here = left[k], after = left[(k + 1) % left.Count];
            Vector3 a = polygon[before], b = polygon[here], c = polygon[after];
            if (CrossXZ(a, b, c) <= Nothing) return false;
            foreach (int other in left)
                if (other != before && other != here && other != after && PointInTriangleXZ(polygon[other], a, b, c)) return false;
            return true;
        }
    }

    /// Its edges belong to it.
    public static bool PointInTriangleXZ(Vector3 p, Vector3 a, Vector3 b, Vector3 c) =>
        CrossXZ(a, b, p) >= -Nothing && CrossXZ(b, c, p) >= -Nothing && CrossXZ(c, a, p) >= -Nothing;

    /// How much each corner of a triangle counts at a place in it, and a thousandth beyond.
    public static bool TryGetBarycentricXZ(Vector3 p, Vector3 a, Vector3 b, Vector3 c, out Vector3 barycentric)
    {
        const float beyond = -.001f;
        barycentric = Vector3.Zero;
        float size = (b.Z - c.Z) * (a.X - c.X) + (c.X - b.X) * (a.Z - c.Z);
        if (MathF.Abs(size) <= Nothing) return false;
        float first = ((b.Z - c.Z) * (p.X - c.X) + (c.X - b.X) * (p.Z - c.Z)) / size, second = ((c.Z - a.Z) * (p.X - c.X) + (a.X - c.X) * (p.Z - c.Z)) / size;
        if (first < beyond || second < beyond || 1 - first - second < beyond) return false;
        barycentric = new(first, second, 1 - first - second);
        return true;
    }

    /// As high as the outline is where it comes nearest.
    public static bool TrySampleNearestOutlineHeight(Vector3 point, IReadOnlyList<Vector3>? outline, out float height)
    {
        height = point.Y;
        if (outline == null || outline.Count < 2) return false;
        float least = float.MaxValue;
        for (int i = 0; i < outline.Count; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Count]);
            if (XZDot(b - a, b - a) <= Nothing || DistanceToSegmentXZSquared(point, a, b) is var distance && distance >= least) continue;
            (least, height) = (distance, float.Lerp(a.Y, b.Y, ShareOfSegment(point, a, b)));
        }
        return least < float.MaxValue;
    }
}
