namespace Roadmirth.Models;

/// Shapes of rooms and furniture: rings, padding, pipes that grow thinner.
public static class SoftShapes
{
    public static void Cone(this Forge f, Vector3 a, Vector3 b, float ra, float rb, int sides = 10)
        => f.Lathe(a, b - a, sides, (0, 0), (ra, 0), (rb, Vector3.Distance(a, b)), (0, Vector3.Distance(a, b)));

    /// Around an axis. With a second colour, the part between two shares of the way round takes it.
    public static void Ring(this Forge f, Vector3 centre, Vector3 axis, float radius, float thick, int around = 20, int sides = 6)
    {
        axis = Vector3.Normalize(axis);
        Forge.Frame(axis, out var u, out var v);
        around = f.Sides(around);
        Vector3 Spoke(float i) => u * MathF.Cos(i * MathF.Tau / around) + v * MathF.Sin(i * MathF.Tau / around);
        f.Net(around, sides, (i, j) =>
        {
            var (sin, cos) = MathF.SinCos(j * MathF.Tau / sides);
            return centre + Spoke(i) * (radius + thick * cos) + axis * thick * sin;
        }, m =>
        {
            var level = m - centre - axis * Vector3.Dot(m - centre, axis);
            return m - centre - Vector3.Normalize(level) * radius;
        });
    }

    /// A pipe whose radius changes on its way, from 0 to 1.
    public static void Tube(this Forge f, Vector3[] path, Func<float, float> radius, int sides = 8)
    {
        sides = f.Sides(sides);
        var rings = new List<Vector3[]>();
        Vector3 u = default;
        for (int k = 0; k < path.Length; k++)
        {
            var d = Vector3.Normalize(path[Math.Min(k + 1, path.Length - 1)] - path[Math.Max(k - 1, 0)]);
            if (k == 0) Forge.Frame(d, out u, out _);
            u = Vector3.Normalize(u - d * Vector3.Dot(u, d)); // carried along: no twist
            var v = Vector3.Cross(d, u);
            float r = radius(k / (path.Length - 1f));
            rings.Add([.. Enumerable.Range(0, sides).Select(i => path[k] + (u * MathF.Cos(i * MathF.Tau / sides) + v * MathF.Sin(i * MathF.Tau / sides)) * r)]);
        }
        float was = f.Smooth;
        f.Smooth = MathF.Max(50, 360f / sides + 4);
        f.Loft(rings);
        f.Smooth = was;
    }

    /// A round bow through three points.
    public static Vector3[] Bow(Vector3 a, Vector3 m, Vector3 c, int n = 7) => [.. Enumerable.Range(0, n).Select(i =>
    {
        float t = i / (n - 1f);
        return Vector3.Lerp(Vector3.Lerp(a, m, t), Vector3.Lerp(m, c, t), t);
    })];

    /// Two pieces of leather sewn together: a fold along the line, and stitches beside it. Up: away from the leather.
    public static void Seam(this Forge f, Vector3[] line, Vector3 up, CabinStyle style)
    {
        const float stitch = .015f, each = .025f, thick = .0026f, fold = .0022f, beside = .0066f, above = .0028f; // metres
        f.Fixed(Slot.Trim, Palette.Darker(style.Pad, .55f));
        for (int i = 0; i + 1 < line.Length; i++) Strip(line[i], line[i + 1], 0, fold, above * .5f);
        f.Fixed(Slot.Trim, style.Thread);
        float length = 0;
        for (int i = 0; i + 1 < line.Length; i++) length += Vector3.Distance(line[i], line[i + 1]);
        for (float from = (each - stitch) / 2; from + stitch < length; from += each) Strip(At(from), At(from + stitch), beside, thick, above);

        Vector3 At(float along)
        {
            int i = 0;
            for (float part; i + 2 < line.Length && along > (part = Vector3.Distance(line[i], line[i + 1])); i++) along -= part;
            return line[i] + Vector3.Normalize(line[i + 1] - line[i]) * along;
        }

        void Strip(Vector3 a, Vector3 b, float aside, float half, float lift)
        {
            var side = Vector3.Normalize(Vector3.Cross(b - a, up));
            var away = Vector3.Normalize(Vector3.Cross(side, b - a));
            var (middle, wide) = (side * aside + away * lift, side * half);
            f.Quad(a + middle - wide, a + middle + wide, b + middle + wide, b + middle - wide, up);
            f.Done();
        }
    }

    /// Padding with diamond tufts, from one corner along two edges. It swells towards where right × up points.
    public static void Quilt(this Forge f, Vector3 corner, Vector3 right, Vector3 up, int columns, int rows, float swell, uint colour, uint seam, bool isCover = false)
    {
        var n = Vector3.Normalize(Vector3.Cross(right, up)) * swell;
        Vector3 P(float x, float y) => corner + right * (x / columns) + up * (y / rows);
        foreach (bool isSeam in new[] { true, false })
        {
            if (isCover) f.With(isSeam ? Slot.Paint2 : Slot.Paint);
            else f.Fixed(Slot.Trim, isSeam ? seam : colour);
            for (int i = 0; i < columns; i++)
                for (int j = 0; j < rows; j++)
                {
                    Vector3[] edge = [P(i, j), P(i + 1, j), P(i + 1, j + 1), P(i, j + 1)];
                    var top = P(i + .5f, j + .5f) + n;
                    for (int k = 0; k < 4; k++)
                    {
                        var (a, b) = (edge[k], edge[(k + 1) % 4]);
                        var (low, high) = (Vector3.Lerp(a, top, .35f) + n * .35f, Vector3.Lerp(b, top, .35f) + n * .35f);
                        if (isSeam) f.Quad(a, b, high, low, n);
                        else f.Tri(low, high, top, n);
                    }
                }
            f.Done();
        }
    }
}
