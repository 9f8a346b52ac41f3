using System.Runtime.Intrinsics;

namespace Roadmirth.Engine.Desktop;

/// What a view can see: six planes, pointing inward. Every picture asks for thousands of boxes, so all planes are tried at once.
readonly struct Frustum
{
    /// The planes' values, one plane after the other; the last two come twice.
    readonly Vector256<float> x, y, z, w;

    public Frustum(in Matrix4x4 m) => (x, y, z, w) = (Planes(m.X), Planes(m.Y), Planes(m.Z), Planes(m.W));

    static Vector256<float> Planes(Vector4 row) => Vector256.Create(row.W) + Vector256.Create(row.X, -row.X, row.Y, -row.Y, row.Z, -row.Z, row.Z, -row.Z);

    public bool Sees(Vector3 min, Vector3 max) => Reaches((min + max) / 2, (max - min) / 2);

    /// Or any of its way.
    public bool Sees(Vector3 min, Vector3 max, Vector3 way) => Reaches((min + max) / 2, (max - min) / 2, way);

    public bool Sees(Vector3 middle, float radius) => Reaches(middle, new(radius));

    bool Reaches(Vector3 middle, Vector3 half, Vector3 way = default)
    {
        var inside = x * middle.X + y * middle.Y + z * middle.Z + w;
        var reach = Vector256.Abs(x) * half.X + Vector256.Abs(y) * half.Y + Vector256.Abs(z) * half.Z;
        var nearer = Vector256.Max(x * way.X + y * way.Y + z * way.Z, Vector256<float>.Zero);
        return Vector256.GreaterThanOrEqualAll(inside + reach + nearer, Vector256<float>.Zero);
    }
}
