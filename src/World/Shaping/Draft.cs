namespace Roadmirth.World;

/// The corners and triangles of a mesh in the making.
public sealed class Draft
{
    public List<Vector3> Vertices { get; } = [];
    public List<Vector3> Normals { get; } = [];
    public List<Vector2> Uvs { get; } = [];
    public List<int> Triangles { get; } = [];

    public int Add(Vector3 at, Vector3 normal, Vector2 uv)
    {
        Vertices.Add(at);
        Normals.Add(normal);
        Uvs.Add(uv);
        return Vertices.Count - 1;
    }

    /// a–b and c–d are opposite edges. Its front looks towards (b − a) × (c − a).
    public void AppendQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD)
    {
        int k = Add(a, normal, uvA);
        Add(b, normal, uvB);
        Add(c, normal, uvC);
        Add(d, normal, uvD);
        Triangles.AddRange([k, k + 1, k + 2, k + 1, k + 3, k + 2]);
    }

    /// The same, turned so that its front looks along the normal.
    public void AppendOrientedQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD)
    {
        if (Vector3.Dot(CalculateQuadNormal(a, b, c), normal) < 0) (b, c, uvB, uvC) = (c, b, uvC, uvB);
        AppendQuad(a, b, c, d, normal, uvA, uvB, uvC, uvD);
    }

    public static Vector3 CalculateQuadNormal(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        return normal.LengthSquared() <= PlaneMaths.Nothing ? Vector3.UnitY : Vector3.Normalize(normal);
    }
}
