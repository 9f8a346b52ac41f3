namespace Roadmirth.World;

public enum ShadowCastingMode { Off, On, TwoSided, ShadowsOnly }

/// What a generator has built: triangles in its object's own space, each made of a named surface. It becomes part of the
/// land's scenery with everything else: see Surfacing.
public sealed class GeneratedMesh : Component
{
    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; private set; } = [];
    public Vector3[] Normals { get; private set; } = [];
    public Vector2[] Uvs { get; private set; } = [];
    /// The triangles of each surface. One may be made of nothing yet.
    public (string Material, int[] Triangles)[] Parts { get; private set; } = [];
    /// Grows with every change.
    public int Edition { get; private set; }

    /// What it lies on or stands for; see Engine.Ground.
    public Ground Lies { get; set; } = Engine.Ground.Solid;
    public bool CastsShadow { get; set; }
    /// Trucks drive on it.
    public bool HasCollider { get; set; }
    /// Its corners stand in columns: where they begin that belong together, how many there are, and how tall.
    public (int First, int Columns, int Rows)[] Nets { get; set; } = [];
    /// Boxes that stop them: a foot, a size, a heading, all in the object's own space.
    internal List<Obstacle> Walls { get; } = [];
    public (Vector3 Min, Vector3 Max) Bounds { get; private set; }

    /// Nobody drives through this stretch. Long ones are cut, since yards slope.
    public void Stop(Vector3 from, Vector3 to, float thick, float high)
    {
        const float most = 8;
        float length = PlaneMaths.XZDistance(from, to);
        int count = (int)MathF.Ceiling(length / most);
        for (int k = 0; k < count; k++)
            Walls.Add(new(Vector3.Lerp(from, to, (k + .5f) / count), new(thick, high, length / count), MathF.Atan2(to.X - from.X, to.Z - from.Z) * 180 / MathF.PI));
    }

    public void Fill(Draft draft, string material) => Fill(draft, (material, [.. draft.Triangles]));

    public void Fill(Draft draft, params (string Material, int[] Triangles)[] parts)
    {
        (Vertices, Normals, Uvs, Parts) = ([.. draft.Vertices], [.. draft.Normals], [.. draft.Uvs], parts);
        Finish();
    }

    /// For whoever moves corners afterwards.
    public void Move(Vector3[] vertices)
    {
        Vertices = vertices;
        RecalculateNormals();
        Finish();
    }

    void Finish()
    {
        Edition++;
        Bounds = Vertices.Length == 0 ? default : (Vertices.Aggregate(Vector3.Min), Vertices.Aggregate(Vector3.Max));
    }

    /// From the triangles, each corner as its faces look on average.
    void RecalculateNormals()
    {
        var normals = new Vector3[Vertices.Length];
        foreach (var (_, triangles) in Parts)
            for (int i = 0; i < triangles.Length; i += 3)
            {
                var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
                var normal = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        Normals = [.. normals.Select(Turns.Unit)];
    }

    /// How far away a line of sight meets it.
    public float? Meets(Vector3 from, Vector3 way)
    {
        Vector3 at = Thing.ToLocal(from), ahead = Thing.ToLocal(from + way) - at, one = (Bounds.Min - new Vector3(.01f) - at) / ahead, other = (Bounds.Max + new Vector3(.01f) - at) / ahead;
        Vector3 into = Vector3.Min(one, other), outOf = Vector3.Max(one, other);
        if (Math.Max(into.X, Math.Max(into.Y, into.Z)) > Math.Min(outOf.X, Math.Min(outOf.Y, outOf.Z))) return null;
        float? nearest = null;
        foreach (var (_, triangles) in Parts)
            for (int i = 0; i < triangles.Length; i += 3)
            {
                Vector3 a = Vertices[triangles[i]], ab = Vertices[triangles[i + 1]] - a, ac = Vertices[triangles[i + 2]] - a, across = Vector3.Cross(ahead, ac);
                float size = Vector3.Dot(ab, across);
                if (MathF.Abs(size) < 1e-9f) continue;
                float u = Vector3.Dot(at - a, across) / size, v = Vector3.Dot(ahead, Vector3.Cross(at - a, ab)) / size, away = Vector3.Dot(ac, Vector3.Cross(at - a, ab)) / size;
                if (u >= 0 && v >= 0 && u + v <= 1 && away > 0 && !(away > nearest)) nearest = away;
            }
        return nearest;
    }
}
