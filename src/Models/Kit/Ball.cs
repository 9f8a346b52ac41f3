namespace Roadmirth.Models;

/// A ball of twenty equal triangles, the same with each cut in four, and one of eight whose lower half is the shorter one.
static class Ball
{
    public static readonly (Vector3[] Corners, int[] Faces) Plain = Make();
    public static readonly (Vector3[] Corners, int[] Faces) Fine = Finer();
    /// With a corner on top.
    public static readonly (Vector3[] Corners, int[] Faces) Upright = ([.. Plain.Corners.Select(static p => Vector3.Transform(p, Matrix4x4.CreateRotationZ(MathF.Atan2(Plain.Corners[1].X, Plain.Corners[1].Y))))], Plain.Faces);
    public static readonly (Vector3[] Corners, int[] Faces) Coarse =
        ([new(0, 1, 0), new(1, -.3f, 0), new(0, -.3f, 1), new(-1, -.3f, 0), new(0, -.3f, -1), new(0, -1, 0)], [0, 2, 1, 0, 3, 2, 0, 4, 3, 0, 1, 4, 5, 1, 2, 5, 2, 3, 5, 3, 4, 5, 4, 1]);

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
