namespace Roadmirth.Models;

/// Geometry in the plane in which all arms move. Side view: z ahead, y up.
public static class Hinge
{
    public static Vector2 Dir(float degrees) => new(MathF.Cos(degrees * Deg), MathF.Sin(degrees * Deg));

    public static Vector3 On(this Vector2 zy, float x = 0) => new(x, zy.Y, zy.X);

    public static Vector3 Level(Vector3 v, Vector3 axis) => v - axis * Vector3.Dot(v, axis);

    /// Signed angle in degrees that brings u onto w.
    public static float Between(Vector3 u, Vector3 w, Vector3 axis)
    {
        if (u.LengthSquared() < 1e-10f || w.LengthSquared() < 1e-10f) return 0;
        var c = Vector3.Cross(u, w);
        float a = MathF.Atan2(c.Length(), Vector3.Dot(u, w)) / Deg;
        return Vector3.Dot(c, axis) < 0 ? -a : a;
    }

    public static Vector3 Turned(Vector3 p, Vector3 pivot, Vector3 axis, float degrees)
        => pivot + Vector3.Transform(p - pivot, Quaternion.CreateFromAxisAngle(axis, degrees * Deg));

    /// Where two bars meet that hang on two pins: the two answers. The gap is negative when they cannot meet.
    public static (Vector3 A, Vector3 B, float Gap) Meet(Vector3 c0, float r0, Vector3 c1, float r1, Vector3 axis)
    {
        var d = Level(c1 - c0, axis);
        float l = d.Length();
        if (l < 1e-5f) return (c0, c0, -1);
        var u = d / l;
        float x = (r0 * r0 - r1 * r1 + l * l) / (2 * l), gap = r0 * r0 - x * x, h = MathF.Sqrt(MathF.Max(gap, 0));
        var n = Vector3.Cross(axis, u);
        return (c0 + u * x + n * h, c0 + u * x - n * h, gap);
    }
}

/// A part that always points at the pin of another one: rams, links.
sealed class Aimed
{
    readonly Bone part, target;
    readonly Quaternion rest;
    readonly Vector3 towards;

    public Aimed(Bone part, Bone target)
    {
        (this.part, this.target, rest) = (part, target, part.Turn);
        towards = part.In(target.World - part.World);
    }

    public void Aim(Vector3 axis)
    {
        part.Turn = rest;
        var want = Hinge.Level(target.World - part.World, axis);
        if (want.LengthSquared() > 1e-8f) part.About(axis, Hinge.Between(Hinge.Level(part.Out(towards), axis), want, axis));
    }
}
