namespace Roadmirth.Models;

/// What is turned, bent, or skinned over rings.
public sealed partial class Forge
{
    /// Skin over closed rings of equal length.
    public void Loft(IReadOnlyList<Vector3[]> rings, bool caps = true)
    {
        int n = rings[0].Length;
        var mid = rings.Select(r => r.Aggregate((a, b) => a + b) / n).ToArray();
        for (int k = 0; k + 1 < rings.Count; k++)
        for (int i = 0; i < n; i++)
        {
            int j = (i + 1) % n;
            var (a, b, c, d) = (rings[k][i], rings[k][j], rings[k + 1][j], rings[k + 1][i]);
            Quad(a, b, c, d, (a + b + c + d) / 4 - (mid[k] + mid[k + 1]) / 2);
        }
        if (caps)
            foreach (var (r, m, other) in new[] { (rings[0], mid[0], mid[1]), (rings[^1], mid[^1], mid[^2]) })
            for (int i = 1; i + 1 < n; i++) Tri(r[0], r[i], r[i + 1], m - other);
        Done();
    }

    public static void Frame(Vector3 axis, out Vector3 u, out Vector3 v)
    {
        u = Vector3.Normalize(Vector3.Cross(axis, MathF.Abs(axis.Y) < .9f ? Vector3.UnitY : Vector3.UnitX));
        v = Vector3.Cross(axis, u);
    }

    /// Turned shape: pairs of radius and height along the axis, from the foot on; the metal is to the left of the way.
    public void Lathe(Vector3 foot, Vector3 axis, int sides, params (float r, float h)[] profile)
    {
        axis = Vector3.Normalize(axis);
        Frame(axis, out var u, out var v);
        sides = Near ? Sides(sides) : Math.Min(Sides(sides), 7 + (int)(profile.Max(q => q.r) * 130)); // small things need few sides
        sides += sides & 1; // so that lids fit, whichever way they look
        if (Level > 0)
            profile = Flat.Thin(profile.Select(q => new Vector2(q.r, q.h)).ToArray(), slack)
                .Select(q => (q.X, q.Y)).ToArray();
        float was = Smooth;
        Smooth = MathF.Max(Level == 0 ? 38 : 50, 360f / sides + 4);
        Vector3 P(int i, (float r, float h) q)
        {
            float a = (i + .5f) * MathF.Tau / sides;
            return foot + axis * q.h + (u * MathF.Cos(a) + v * MathF.Sin(a)) * q.r;
        }
        for (int k = 0; k + 1 < profile.Length; k++)
        for (int i = 0; i < sides; i++)
        {
            float a = (i + 1) * MathF.Tau / sides;
            var outward = (u * MathF.Cos(a) + v * MathF.Sin(a)) * (profile[k + 1].h - profile[k].h) - axis * (profile[k
                + 1].r - profile[k].r);
            Quad(P(i, profile[k]), P(i + 1, profile[k]), P(i + 1, profile[k + 1]), P(i, profile[k + 1]), outward);
        }
        Done();
        Smooth = was;
    }

    /// A flat patch; a and b run from its middle to its sides.
    public void Patch(Vector3 c, Vector3 a, Vector3 b, Vector3 outward)
    {
        Quad(c - a - b, c + a - b, c + a + b, c - a + b, outward);
        Done();
    }

    /// Closed cylinder. From afar a long one is thicker, or what it carries would hang in the air.
    public void Rod(Vector3 a, Vector3 b, float r, int sides = 8, float bevel = 0)
    {
        float l = (b - a).Length();
        if (l > 20 * r) r = MathF.Max(r, hair);
        if (bevel > 0 && Level == 0)
            Lathe(a, b - a, sides, (0, 0), (r - bevel, 0), (r, bevel), (r, l - bevel), (r - bevel, l), (0, l));
        else Lathe(a, b - a, sides, (0, 0), (r, 0), (r, l), (0, l));
    }

    /// Bent pipe.
    public void Tube(Vector3[] path, float radius, int sides = 8, bool caps = true)
    {
        sides = Sides(sides);
        var rings = new List<Vector3[]>();
        Vector3 u = default;
        for (int k = 0; k < path.Length; k++)
        {
            var d = Vector3.Normalize(path[Math.Min(k + 1, path.Length - 1)] - path[Math.Max(k - 1, 0)]);
            if (k == 0) Frame(d, out u, out _);
            u = Vector3.Normalize(u - d * Vector3.Dot(u, d));
            var v = Vector3.Cross(d, u);
            rings.Add(Enumerable.Range(0, sides)
                .Select(i => path[k] + (u * MathF.Cos(i * MathF.Tau / sides) + v * MathF.Sin(i * MathF.Tau / sides)) * radius).ToArray());
        }
        float was = Smooth;
        Smooth = MathF.Max(50, 360f / sides + 4);
        Loft(rings, caps);
        Smooth = was;
    }

    /// Rounds the corners of a path for Tube.
    public Vector3[] Bend(float radius, params Vector3[] p)
    {
        int steps = Level == 0 ? 4 : 1;
        var o = new List<Vector3> { p[0] };
        for (int i = 1; i + 1 < p.Length; i++)
        {
            float r = MathF.Min(radius, .48f * MathF.Min((p[i - 1] - p[i]).Length(), (p[i + 1] - p[i]).Length()));
            var (s, e) = (p[i] + Vector3.Normalize(p[i - 1] - p[i]) * r, p[i] + Vector3.Normalize(p[i + 1] - p[i]) * r);
            for (int k = 0; k <= steps; k++)
            {
                float t = k / (float)steps;
                o.Add((1 - t) * (1 - t) * s + 2 * t * (1 - t) * p[i] + t * t * e);
            }
        }
        o.Add(p[^1]);
        return o.ToArray();
    }
}
