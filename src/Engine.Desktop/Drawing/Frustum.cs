namespace Roadmirth.Engine.Desktop;

/// What a view can see: six planes, pointing inward.
readonly struct Frustum(in Matrix4x4 m)
{
    readonly Vector4 left = W(m) + new Vector4(m.M11, m.M21, m.M31, m.M41), right = W(m) - new Vector4(m.M11, m.M21, m.M31, m.M41),
        low = W(m) + new Vector4(m.M12, m.M22, m.M32, m.M42), high = W(m) - new Vector4(m.M12, m.M22, m.M32, m.M42),
        near = W(m) + new Vector4(m.M13, m.M23, m.M33, m.M43), far = W(m) - new Vector4(m.M13, m.M23, m.M33, m.M43);

    static Vector4 W(in Matrix4x4 m) => new(m.M14, m.M24, m.M34, m.M44);

    public bool Sees(Vector3 min, Vector3 max)
    {
        var (middle, half) = (new Vector4((min + max) / 2, 1), new Vector4((max - min) / 2, 0));
        return Reaches(left, middle, half) && Reaches(right, middle, half) && Reaches(near, middle, half)
            && Reaches(low, middle, half) && Reaches(high, middle, half) && Reaches(far, middle, half);
    }

    static bool Reaches(Vector4 plane, Vector4 middle, Vector4 half) =>
        Vector4.Dot(plane, middle) + Vector4.Dot(Vector4.Abs(plane), half) >= 0;

    public bool Sees(Vector3 middle, float radius) => Sees(middle - new Vector3(radius), middle + new Vector3(radius));
}
