namespace Roadmirth.Models;

/// A ball of twenty equal triangles, the same with each cut in four, and upright ones of 8 to 72 for what is soft. Those of nine and twelve are open below.
static class Ball
{
    public static readonly (Vector3[] Corners, int[] Faces) Plain = Make();
    public static readonly (Vector3[] Corners, int[] Faces) Fine = Finer();
    static readonly (Vector3[], int[]) eight = Upright(4, -.3f), nine = Open(Upright(3, .35f, -.70f)), dome = Open(Upright(10, -.25f)), sixteen = Upright(4, .52f, -.66f), twelve = Open(sixteen), twenty = Upright(5, .62f, -.40f), some = Upright(7, .70f, .05f, -.60f), many = Upright(9, .80f, .35f, -.15f, -.65f);

    /// With at least so many faces, and a corner on top. Ten are a dome, whose rim is round.
    public static (Vector3[] Corners, int[] Faces) Soft(int faces) => faces switch { <= 8 => eight, 9 => nine, 10 => dome, <= 12 => twelve, <= 16 => sixteen, <= 20 => twenty, <= 42 => some, _ => many };

    /// Of rings at these heights, each turned by half a side against the one above it.
    static (Vector3[], int[]) Upright(int sides, params ReadOnlySpan<float> heights)
    {
        var (corners, faces) = (new List<Vector3> { Vector3.UnitY }, new List<int>());
        for (int ring = 0; ring < heights.Length; ring++)
            for (int i = 0; i < sides; i++)
            {
                var (sin, cos) = MathF.SinCos((i + ring * .5f) * MathF.Tau / sides);
                float wide = MathF.Sqrt(1 - heights[ring] * heights[ring]);
                corners.Add(new(cos * wide, heights[ring], sin * wide));
                int own = 1 + ring * sides + i, next = 1 + ring * sides + (i + 1) % sides;
                if (ring == 0) faces.AddRange([0, next, own]);
                faces.AddRange(ring + 1 < heights.Length ? [own, next, own + sides, next, next + sides, own + sides] : [own, next, 1 + heights.Length * sides]);
            }
        corners.Add(-Vector3.UnitY);
        return ([.. corners], [.. faces]);
    }

    /// Nobody gets below a far crown: without its lowest corner, and the faces around that.
    static (Vector3[], int[]) Open((Vector3[] Corners, int[] Faces) ball) =>
        (ball.Corners[..^1], [.. ball.Faces.Chunk(3).Where(face => !face.Contains(ball.Corners.Length - 1)).SelectMany(static face => face)]);

    static (Vector3[], int[]) Make()
    {
        float t = (1 + MathF.Sqrt(5)) / 2;
        Vector3[] corners = [new(-1, t, 0), new(1, t, 0), new(-1, -t, 0), new(1, -t, 0), new(0, -1, t), new(0, 1, t), new(0, -1, -t),
            new(0, 1, -t), new(t, 0, -1), new(t, 0, 1), new(-t, 0, -1), new(-t, 0, 1)];
        return ([.. corners.Select(Vector3.Normalize)], [0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6,
            7, 1, 8, 3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1]);
    }

    static (Vector3[], int[]) Finer()
    {
        var corners = Plain.Corners.ToList();
        var between = new Dictionary<(int, int), int>();
        int Middle(int a, int b)
        {
            var key = a < b ? (a, b) : (b, a);
            if (between.TryGetValue(key, out int found)) return found;
            corners.Add(Vector3.Normalize(corners[a] + corners[b]));
            return between[key] = corners.Count - 1;
        }
        var faces = new List<int>();
        for (int i = 0; i < Plain.Faces.Length; i += 3)
        {
            int a = Plain.Faces[i], b = Plain.Faces[i + 1], c = Plain.Faces[i + 2], ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
            faces.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
        }
        return ([.. corners], [.. faces]);
    }
}
