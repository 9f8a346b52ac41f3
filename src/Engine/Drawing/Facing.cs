namespace Roadmirth.Engine;

/// Where some triangles look: around Way, and how far aside at most. Whoever is behind all of them sees none.
public readonly record struct Facing(Vector3 Way, float Cos, float Sin, float Behind)
{
    /// So many metres further, since the graphics card counts coarsely.
    const float Spare = .05f;

    /// Fronts: of each triangle. Middle: of the box around them.
    public static Facing Of(ReadOnlySpan<Vertex> corners, ReadOnlySpan<uint> indices, ReadOnlySpan<Vector3> fronts, Vector3 middle)
    {
        var sum = Vector3.Zero;
        foreach (var front in fronts) sum += front;
        if (sum.LengthSquared() < 1e-6f) return default;
        var way = Vector3.Normalize(sum);
        var (cos, behind) = (1f, float.MaxValue);
        for (int i = 0; i < fronts.Length; i++)
        {
            if (fronts[i] == Vector3.Zero) continue;
            (cos, behind) = (Math.Min(cos, Vector3.Dot(fronts[i], way)), Math.Min(behind, Vector3.Dot(fronts[i], corners[(int)indices[3 * i]].Position - middle)));
        }
        return cos <= 0 ? default : new(way, cos, MathF.Sqrt(1 - cos * cos), behind);
    }

    /// Zero for what has no face.
    internal static Vector3 Front(ReadOnlySpan<Vertex> corners, ReadOnlySpan<uint> triangle)
    {
        var a = corners[(int)triangle[0]].Position;
        var front = Vector3.Cross(corners[(int)triangle[1]].Position - a, corners[(int)triangle[2]].Position - a);
        return front.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(front);
    }

    /// Whether an eye, seen from their middle, has all of them before it with their backs.
    public bool TurnsFrom(Vector3 eye)
    {
        float away = eye.Length(), ahead = Vector3.Dot(eye, Way), aside = MathF.Sqrt(Math.Max(0, away * away - ahead * ahead));
        return (ahead > away * Cos ? away : ahead * Cos + aside * Sin) < Behind - Spare;
    }
}
