using Jitter2;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// A collider's triangles at their place in the still world.
sealed class Soup : IOwned, IRayCastable, ISweepTestable
{
    readonly Triangles owner;
    readonly List<int> near = [];
    JBoundingBox box;

    public Soup(Triangles owner, TriangleTree tree)
    {
        (this.owner, Tree) = (owner, tree);
        FirstId = World.RequestId(Math.Max(1, tree.Count)).min;
    }

    public TriangleTree Tree { get; private set; }
    public Vector3 Scale { get; private set; } = Vector3.One;
    /// Each triangle meets others under a number of its own, from here on.
    public ulong FirstId { get; }
    public Vector3 At { get; private set; }
    public Quaternion Turn { get; private set; } = Quaternion.Identity;
    /// Which one the last ray met.
    public int Met { get; private set; }

    public Collider Owner => owner;
    public JVector Velocity => JVector.Zero;
    public JBoundingBox WorldBoundingBox => box;
    public int SetIndex { get; set; } = -1;
    public int NodePtr { get; set; }

    public void Place(Vector3 at, Quaternion turn, Vector3 scale)
    {
        if (scale != Scale) (Tree, Scale) = (Tree.Scaled(scale / Scale), scale);
        (At, Turn) = (at, turn);
        var middle = (Tree.Min + Tree.Max) / 2;
        var half = Spread((Tree.Max - Tree.Min) / 2, turn);
        middle = at + Vector3.Transform(middle, turn);
        box = new(middle - half, middle + half);
    }

    /// The upright box around a turned one, as halves.
    static Vector3 Spread(Vector3 half, Quaternion turn) =>
        Vector3.Abs(Vector3.Transform(half with { Y = 0, Z = 0 }, turn)) +
        Vector3.Abs(Vector3.Transform(half with { X = 0, Z = 0 }, turn)) +
        Vector3.Abs(Vector3.Transform(half with { X = 0, Y = 0 }, turn));

    Vector3 Inward(Vector3 point) => Vector3.Transform(point - At, Quaternion.Conjugate(Turn));

    /// The triangles in reach of an upright box of the still world.
    public List<int> Near(Vector3 min, Vector3 max)
    {
        near.Clear();
        var (middle, half) = (Inward((min + max) / 2), Spread((max - min) / 2, Quaternion.Conjugate(Turn)));
        Tree.Near(middle - half, middle + half, near);
        return near;
    }

    public Facet Facet(int triangle)
    {
        var (a, b, c) = Tree.Corners(triangle);
        return new() { A = a, B = b, C = c };
    }

    // ---- Questions ----

    public bool RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        Met = Tree.Ray(Inward(origin), Vector3.Transform(direction, Quaternion.Conjugate(Turn)), out lambda);
        normal = Met < 0 ? default : Vector3.Transform(Tree.Normal(Met), Turn);
        return Met >= 0;
    }

    public bool Sweep<T>(in T support, in JQuaternion orientation, in JVector position, in JVector sweep,
        out JVector pointA, out JVector pointB, out JVector normal, out float lambda) where T : ISupportMappable
    {
        Shapes.Bounds(support, orientation, position, out Vector3 min, out Vector3 max);
        Vector3 way = sweep;
        (pointA, pointB, normal, lambda) = (default, default, default, 1);
        bool hits = false;
        var back = Quaternion.Conjugate(Turn);
        JQuaternion turned = back * (Quaternion)orientation;
        JVector from = Inward(position), along = Vector3.Transform(way, back);
        foreach (int triangle in Near(Vector3.Min(min, min + way), Vector3.Max(max, max + way)))
        {
            var facet = Facet(triangle);
            if (JVector.Dot(Tree.Normal(triangle), along) >= 0) continue;
            if (!NarrowPhase.Sweep(facet, support, turned, from, along, out var a, out var b, out var n, out float share)) continue;
            if (share <= 0 || share >= lambda) continue;
            (hits, lambda, Met) = (true, share, triangle);
            pointA = pointB = At + Vector3.Transform(a, Turn);
            normal = -Vector3.Transform(n, Turn); // from the one who moves
        }
        return hits;
    }

    public bool Overlaps<T>(in T support, Quaternion turn, Vector3 at, Vector3 min, Vector3 max) where T : ISupportMappable
    {
        JQuaternion turned = Quaternion.Conjugate(Turn) * turn;
        JVector from = Inward(at);
        foreach (int triangle in Near(min, max))
            if (NarrowPhase.Overlap(Facet(triangle), support, turned, from)) return true;
        return false;
    }
}

/// One triangle, as the solver's algorithms want it.
struct Facet : ISupportMappable
{
    public JVector A, B, C;

    public readonly void SupportMap(in JVector direction, out JVector result)
    {
        float a = JVector.Dot(A, direction), b = JVector.Dot(B, direction), c = JVector.Dot(C, direction);
        result = a >= b ? a >= c ? A : C : b >= c ? B : C;
    }

    public readonly void GetCenter(out JVector point) => point = (A + B + C) * (1f / 3);
}

static class Shapes
{
    public static void Bounds<T>(in T support, in JQuaternion turn, in JVector at, out Vector3 min, out Vector3 max) where T : ISupportMappable
    {
        Jitter2.Collision.Shapes.ShapeHelper.CalculateBoundingBox(support, turn, at, out var box);
        (min, max) = (box.Min, box.Max);
    }
}
