using Jitter2.Collision.Shapes;

namespace Roadmirth.Engine;

/// Ground, roads, walls: any triangles that don't move by themselves, each with a surface of its own. May be built on
/// any thread. A triangle's front is where (b−a)×(c−a) points; rays meet only fronts.
public sealed class Triangles : Collider
{
    /// The tags that there are, and which of them each triangle has.
    Tag[] tags = [];
    byte[] surfaces = [];

    /// Surfaces: one for each triangle; without them all have the object's tag.
    public Triangles(ReadOnlySpan<Vector3> corners, ReadOnlySpan<uint> indices, ReadOnlySpan<Tag> surfaces = default) =>
        Soup = Read(corners, indices, surfaces);

    public Triangles(Mesh mesh, ReadOnlySpan<Tag> surfaces = default) : this(Corners(mesh), mesh.Indices, surfaces) { }

    /// There is matter behind the fronts: what was pressed in comes out again where it went in.
    public bool IsSolid { get; init; } = true;

    internal Soup Soup { get; private set; }
    internal bool Stands { get; set; }

    public override (Vector3 Min, Vector3 Max) LocalBounds => (Soup.Tree.Min / Soup.Scale, Soup.Tree.Max / Soup.Scale);
    /// By its number in the tree.
    internal Tag SurfaceOf(int triangle) => surfaces.Length > 0 && tags[surfaces[triangle]] is { Name: not null } own ? own : Tag;

    /// For meshes that change while the game runs.
    public void Change(ReadOnlySpan<Vector3> corners, ReadOnlySpan<uint> indices, ReadOnlySpan<Tag> surfaces = default)
    {
        var old = Soup;
        Soup = Read(corners, indices, surfaces);
        if (IsRunning) Game.Physics.Swap(this, old);
    }

    public void Change(Mesh mesh, ReadOnlySpan<Tag> surfaces = default) => Change(Corners(mesh), mesh.Indices, surfaces);

    static Vector3[] Corners(Mesh mesh) => Array.ConvertAll(mesh.Vertices, static corner => corner.Position);

    /// Without triangles that are no more than a line.
    Soup Read(ReadOnlySpan<Vector3> corners, ReadOnlySpan<uint> indices, ReadOnlySpan<Tag> surfaces)
    {
        using var scratch = new Scratch<Vector3>(indices.Length);
        var kept = scratch.All;
        var known = new List<Tag> { default };
        var kinds = surfaces.IsEmpty ? [] : new byte[indices.Length / 3];
        int count = 0;
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            var (a, b, c) = (corners[(int)indices[i]], corners[(int)indices[i + 1]], corners[(int)indices[i + 2]]);
            if (Vector3.Cross(b - a, c - a).LengthSquared() < 1e-10f) continue;
            (kept[3 * count], kept[3 * count + 1], kept[3 * count + 2]) = (a, b, c);
            count++;
            if (i / 3 >= surfaces.Length) continue;
            int kind = known.IndexOf(surfaces[i / 3]);
            if (kind < 0)
            {
                kind = known.Count;
                known.Add(surfaces[i / 3]);
            }
            kinds[count - 1] = checked((byte)kind);
        }
        var tree = new TriangleTree(kept[..(3 * count)], out var order);
        (tags, this.surfaces) = ([.. known], kinds.Length == 0 ? [] : Array.ConvertAll(order, at => kinds[at]));
        return new(this, tree);
    }

    internal override RigidBodyShape Shape(Vector3 scale) => throw new NotSupportedException("Triangles are no convex shape");
}
