using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// Triangles sorted into boxes within boxes, so that a ray or a wheel meets only the few that are near. A tree of our
/// own: the solver's would take seconds to move, and lets one ray in twelve fall through where triangles meet.
sealed class TriangleTree
{
    /// Holds triangles when Count > 0; else First and the next are its two halves.
    struct Node
    {
        public Vector3 Min;
        public int First;
        public Vector3 Max;
        public int Count;
    }

    [ThreadStatic] static int[]? stack;

    readonly TriangleMesh mesh;
    readonly Node[] nodes;
    readonly int[] order;
    /// Three corners for each triangle, in the order of the tree.
    readonly Vector3[] corners;
    int used = 1;

    public TriangleTree(ReadOnlySpan<Vector3> points, ReadOnlySpan<uint> indices)
    {
        mesh = TriangleMesh.Create(points, indices);
        int count = mesh.Indices.Length;
        order = [.. Enumerable.Range(0, count)];
        nodes = new Node[Math.Max(1, 2 * count)];
        corners = new Vector3[3 * count];
        if (count == 0) return;

        var boxes = new (Vector3 Min, Vector3 Max)[count];
        for (int i = 0; i < count; i++)
        {
            var (a, b, c) = Corners(i);
            boxes[i] = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        }
        Build(0, 0, count, boxes);
        for (int i = 0; i < count; i++) (corners[3 * i], corners[3 * i + 1], corners[3 * i + 2]) = Corners(order[i]);
    }

    public TriangleTree Scaled(Vector3 by)
    {
        var points = new Vector3[mesh.Vertices.Length];
        for (int i = 0; i < points.Length; i++) points[i] = (Vector3)mesh.Vertices[i] * by;
        var indices = new uint[3 * Count];
        for (int i = 0; i < Count; i++)
            (indices[3 * i], indices[3 * i + 1], indices[3 * i + 2]) = ((uint)this[i].IndexA, (uint)this[i].IndexB, (uint)this[i].IndexC);
        return new(points, indices);
    }

    public int Count => order.Length;
    public Vector3 Min => nodes[0].Min;
    public Vector3 Max => nodes[0].Max;
    public Vector3 Normal(int triangle) => mesh.Indices[triangle].Normal;
    public ref readonly TriangleMesh.Triangle this[int triangle] => ref mesh.Indices[triangle];

    public (Vector3 A, Vector3 B, Vector3 C) Corners(int triangle)
    {
        ref readonly var one = ref mesh.Indices[triangle];
        return (mesh.Vertices[one.IndexA], mesh.Vertices[one.IndexB], mesh.Vertices[one.IndexC]);
    }

    void Build(int node, int first, int count, (Vector3 Min, Vector3 Max)[] boxes)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue), low = min, high = max;
        for (int i = first; i < first + count; i++)
        {
            var box = boxes[order[i]];
            var middle = (box.Min + box.Max) / 2;
            (min, max) = (Vector3.Min(min, box.Min), Vector3.Max(max, box.Max));
            (low, high) = (Vector3.Min(low, middle), Vector3.Max(high, middle));
        }
        nodes[node] = new() { Min = min, Max = max, First = first, Count = count };
        if (count <= 4) return;

        var wide = high - low;
        int axis = wide.X > wide.Y ? wide.X > wide.Z ? 0 : 2 : wide.Y > wide.Z ? 1 : 2;
        float half = low[axis] + high[axis]; // twice the middle, as the sums below
        int left = first, right = first + count - 1;
        while (left <= right)
        {
            var (from, to) = boxes[order[left]];
            if (from[axis] + to[axis] < half) left++;
            else (order[left], order[right]) = (order[right--], order[left]);
        }
        int lower = left - first;
        if (lower == 0 || lower == count) lower = count / 2; // all in one place
        int child = used;
        used += 2;
        (nodes[node].First, nodes[node].Count) = (child, 0);
        Build(child, first, lower, boxes);
        Build(child + 1, first + lower, count - lower, boxes);
    }

    /// The first front face along the way, or −1. The share of the way is at most 1.
    public int Ray(Vector3 from, Vector3 way, out float share)
    {
        share = 1;
        int found = -1, top = 0;
        if (Count == 0) return found;
        var inverse = new Vector3(Inverse(way.X), Inverse(way.Y), Inverse(way.Z));
        var todo = stack ??= new int[128];
        todo[top++] = 0;
        while (top > 0)
        {
            ref var node = ref nodes[todo[--top]];
            if (!Crosses(node, from, inverse, share)) continue;
            if (node.Count == 0) { todo[top++] = node.First; todo[top++] = node.First + 1; continue; }
            for (int i = node.First; i < node.First + node.Count; i++)
                if (Meets(i, from, way, ref share)) found = order[i];
        }
        return found;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool Crosses(in Node node, Vector3 from, Vector3 inverse, float share)
    {
        Vector3 a = (node.Min - from) * inverse, b = (node.Max - from) * inverse;
        Vector3 near = Vector3.Min(a, b), far = Vector3.Max(a, b);
        return MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0)) <= MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, share));
    }

    /// Never 0 × ∞ where a ray runs along a box's side.
    static float Inverse(float x) => 1 / (MathF.Abs(x) < 1e-20f ? 1e-20f : x);

    bool Meets(int at, Vector3 from, Vector3 way, ref float share)
    {
        Vector3 a = corners[3 * at], ab = corners[3 * at + 1] - a, ac = corners[3 * at + 2] - a;
        var across = Vector3.Cross(way, ac);
        float size = Vector3.Dot(ab, across);
        if (size <= 1e-12f) return false; // seen from behind, or along its face
        var apart = from - a;
        float seam = size * 1e-4f; // closes the gaps between neighbours
        float u = Vector3.Dot(apart, across);
        if (u < -seam || u > size + seam) return false;
        var over = Vector3.Cross(apart, ab);
        float v = Vector3.Dot(way, over);
        if (v < -seam || u + v > size + seam) return false;
        float hit = Vector3.Dot(ac, over) / size;
        if (hit < 0 || hit >= share) return false;
        share = hit;
        return true;
    }

    /// All triangles whose boxes touch this one.
    public void Near(Vector3 min, Vector3 max, List<int> found)
    {
        if (Count == 0) return;
        var todo = stack ??= new int[128];
        int top = 0;
        todo[top++] = 0;
        while (top > 0)
        {
            ref var node = ref nodes[todo[--top]];
            if (IsApart(node.Min, node.Max, min, max)) continue;
            if (node.Count == 0) { todo[top++] = node.First; todo[top++] = node.First + 1; continue; }
            for (int i = node.First; i < node.First + node.Count; i++)
            {
                Vector3 a = corners[3 * i], b = corners[3 * i + 1], c = corners[3 * i + 2];
                if (!IsApart(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)), min, max)) found.Add(order[i]);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsApart(Vector3 min, Vector3 max, Vector3 otherMin, Vector3 otherMax) =>
        max.X < otherMin.X || max.Y < otherMin.Y || max.Z < otherMin.Z || min.X > otherMax.X || min.Y > otherMax.Y || min.Z > otherMax.Z;
}
