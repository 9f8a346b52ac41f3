namespace Roadmirth.Engine.Desktop;

/// From the game's space to the screen's. The game's is left-handed, the screen's is not, and only this file knows.
/// Triangles that face the eye turn clockwise on the screen: see Painter, which says so to the card once.
static class Space
{
    public static Matrix4x4 View(Vector3 from, Vector3 ahead, Vector3 up)
    {
        var z = Vector3.Normalize(ahead);
        var x = Vector3.Cross(up, z);
        x = x.LengthSquared() > 1e-9f ? Vector3.Normalize(x) : Vector3.UnitX;
        var y = Vector3.Cross(z, x);
        return new(x.X, y.X, z.X, 0, x.Y, y.Y, z.Y, 0, x.Z, y.Z, z.Z, 0,
            -Vector3.Dot(from, x), -Vector3.Dot(from, y), -Vector3.Dot(from, z), 1);
    }

    /// Wide and tall are half the picture's size one metre ahead.
    public static Matrix4x4 Perspective(float wide, float tall, float near, float far) => new(
        1 / wide, 0, 0, 0,
        0, 1 / tall, 0, 0,
        0, 0, (far + near) / (far - near), 1,
        0, 0, -2 * far * near / (far - near), 0);

    /// What lies in a box, seen from its low z side.
    public static Matrix4x4 Box(Vector3 low, Vector3 high)
    {
        var size = high - low;
        return new(2 / size.X, 0, 0, 0, 0, 2 / size.Y, 0, 0, 0, 0, 2 / size.Z, 0,
            -(low.X + high.X) / size.X, -(low.Y + high.Y) / size.Y, -(low.Z + high.Z) / size.Z, 1);
    }
}
