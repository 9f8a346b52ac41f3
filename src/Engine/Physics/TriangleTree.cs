using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// Triangles sorted into boxes within boxes, so that a ray or a wheel meets only the few that are near. A tree of our
/// own: the solver's would take seconds to move, and lets one ray in twelve fall through where triangles meet.
sealed class TriangleTree
{
    /// Holds triangles when Count > 0; else First and the next are its two halves.
    internal struct Node
    {
        public Vector3 Min;
        public int First;
        public Vector3 Max;
        public int Count;
    }

    [ThreadStatic] static int[]? stack;

    readonly SmallBoxes nodes;
    /// Where there are corners. Who is near in the tree is near in here.
    readonly Vector3[] places;
    /// Three for each triangle: the numbers of their places.
    readonly SmallNumbers corners;
    /// Whom each one meets across its sides AB, BC and CA; −1 at the border.
    readonly SmallNumbers beside;

    /// Three corners for each triangle; `order` tells which of them each number in here stands for.
    public TriangleTree(ReadOnlySpan<Vector3> triangles, out int[] order)
    {
        int count = triangles.Length / 3;
        order = new int[count];
        using var boxes = new Scratch<(Vector3, Vector3)>(count);
        using var sorted = new Scratch<Node>(Math.Max(1, 2 * count));
        nodes = new(sorted.All[..new Sorting(sorted.All, order, boxes.All).Run(triangles)]);
        (Min, Max) = (sorted.All[0].Min, sorted.All[0].Max);
        using Scratch<int> welded = new(3 * count), neighbours = new(3 * count);
        places = Seams.Weld(triangles, order, welded.All);
        Seams.Find(welded.All, neighbours.All);
        (corners, beside) = (new(welded.All), new(neighbours.All));
    }

    TriangleTree(TriangleTree other, Vector3 by) => (nodes, places, corners, beside, Min, Max) =
        (other.nodes.Scaled(by), [.. other.places.Select(place => place * by)], other.corners, other.beside, other.Min * by, other.Max * by);

    public int Count => corners.Length / 3;
    public Vector3 Min { get; }
    public Vector3 Max { get; }

    public (Vector3 A, Vector3 B, Vector3 C) Corners(int triangle) => (places[corners[3 * triangle]], places[corners[3 * triangle + 1]], places[corners[3 * triangle + 2]]);
    public (int Ab, int Bc, int Ca) Beside(int triangle) => (beside[3 * triangle], beside[3 * triangle + 1], beside[3 * triangle + 2]);

    public Vector3 Normal(int triangle)
    {
        var (a, b, c) = Corners(triangle);
        return Vector3.Normalize(Vector3.Cross(b - a, c - a));
    }

    public TriangleTree Scaled(Vector3 by) => new(this, by);

    /// Halves the triangles again and again by the longest side of where they are.
    readonly ref struct Sorting(Span<Node> nodes, Span<int> order, Span<(Vector3 Min, Vector3 Max)> boxes)
    {
        readonly Span<Node> nodes = nodes;
        readonly Span<int> order = order;
        readonly Span<(Vector3 Min, Vector3 Max)> boxes = boxes;

        /// Returns how many nodes there are.
        public int Run(ReadOnlySpan<Vector3> corners)
        {
            int used = 1;
            for (int i = 0; i < order.Length; i++)
            {
                Vector3 a = corners[3 * i], b = corners[3 * i + 1], c = corners[3 * i + 2];
                boxes[i] = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
                order[i] = i;
            }
            if (order.Length > 0) Halve(0, 0, order.Length, ref used);
            return used;
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)] // the first region is loaded before the code is warm
        void Halve(int node, int first, int count, ref int used)
        {
            Vector3 min = new(float.MaxValue), max = new(float.MinValue), low = min, high = max;
            foreach (int triangle in order.Slice(first, count))
            {
                ref readonly var box = ref boxes[triangle];
                var middle = box.Min + box.Max; // twice as far: only compared with its like
                (min, max) = (Vector3.Min(min, box.Min), Vector3.Max(max, box.Max));
                (low, high) = (Vector3.Min(low, middle), Vector3.Max(high, middle));
            }
            nodes[node] = new() { Min = min, Max = max, First = first, Count = count };
            if (count <= 4) return;

            var wide = high - low;
            int axis = wide.X > wide.Y ? wide.X > wide.Z ? 0 : 2 : wide.Y > wide.Z ? 1 : 2;
            float half = (low[axis] + high[axis]) / 2;
            int left = first, right = first + count - 1;
            while (left <= right)
            {
                ref readonly var box = ref boxes[order[left]];
                if (box.Min[axis] + box.Max[axis] < half) left++;
                else (order[left], order[right]) = (order[right--], order[left]);
            }
            int lower = left - first;
            if (lower == 0 || lower == count) lower = count / 2; // all in one place
            int child = used;
            used += 2;
            (nodes[node].First, nodes[node].Count) = (child, 0);
            Halve(child, first, lower, ref used);
            Halve(child + 1, first + lower, count - lower, ref used);
        }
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
            var node = nodes[todo[--top]];
            if (!Crosses(node, from, inverse, share)) continue;
            if (node.Count == 0) { todo[top++] = node.First; todo[top++] = node.First + 1; continue; }
            for (int i = node.First; i < node.First + node.Count; i++)
                if (Meets(i, from, way, ref share)) found = i;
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
        Vector3 a = places[corners[3 * at]], ab = places[corners[3 * at + 1]] - a, ac = places[corners[3 * at + 2]] - a;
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
            var node = nodes[todo[--top]];
            if (IsApart(node.Min, node.Max, min, max)) continue;
            if (node.Count == 0) { todo[top++] = node.First; todo[top++] = node.First + 1; continue; }
            for (int i = node.First; i < node.First + node.Count; i++)
            {
                var (a, b, c) = Corners(i);
                if (!IsApart(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)), min, max)) found.Add(i);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsApart(Vector3 min, Vector3 max, Vector3 otherMin, Vector3 otherMax) =>
        max.X < otherMin.X || max.Y < otherMin.Y || max.Z < otherMin.Z || min.X > otherMax.X || min.Y > otherMax.Y || min.Z > otherMax.Z;
}
