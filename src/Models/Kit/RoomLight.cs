using System.Runtime.CompilerServices;
using System.Threading.Tasks;

namespace Roadmirth.Models;

/// Bakes into every corner of a room the root of the share of its view that is sky, seen through the windows,
/// and darkens its colour where it sits deep in a crease.
sealed class RoomLight
{
    const int Rays = 32;
    const float Far = 5, Near = .22f, LongestEdge = .5f;

    record struct Box(Vector3 Min, Vector3 Max, int Left, int First, int Count);

    readonly List<Box> sorted = [];
    readonly Box[] boxes;
    readonly Vector3[] a, ab, ac;
    readonly int[] order;

    public static void Bake(Forge forge)
    {
        var all = forge.Nodes.SelectMany(node => node.Skins.Where(skin => skin.Key != Slot.Glass).Select(skin => (node, corners: skin.Value))).ToList();
        foreach (var (_, corners) in all) Split(corners);
        var walls = new List<Vector3>(all.Sum(static skin => skin.corners.Count));
        foreach (var (node, corners) in all) if (!node.Loose) walls.AddRange(corners.Select(c => c.At + node.Pivot));
        var light = new RoomLight([.. walls]);
        foreach (var (node, corners) in all) light.Shine(corners, node.Pivot);
    }

    /// For what moves about: the same light everywhere.
    public static void Even(Forge forge, float open)
    {
        foreach (var skin in forge.Nodes.SelectMany(node => node.Skins.Values))
            for (int i = 0; i < skin.Count; i++) skin[i] = skin[i] with { Open = open };
    }

    RoomLight(Vector3[] corners)
    {
        int n = corners.Length / 3;
        (a, ab, ac) = (new Vector3[n], new Vector3[n], new Vector3[n]);
        order = [.. Enumerable.Range(0, n)];
        var middle = new Vector3[n];
        for (int i = 0; i < n; i++)
        {
            a[i] = corners[i * 3];
            (ab[i], ac[i]) = (corners[i * 3 + 1] - a[i], corners[i * 3 + 2] - a[i]);
            middle[i] = a[i] + (ab[i] + ac[i]) / 3;
        }
        sorted.Add(default);
        Sort(0, 0, n, middle);
        boxes = [.. sorted];
    }

    /// Boxes within boxes, so that a ray asks only a few triangles.
    void Sort(int at, int first, int count, Vector3[] middle)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (int t in order.AsSpan(first, count))
        {
            min = Vector3.Min(min, Vector3.Min(a[t], a[t] + Vector3.Min(ab[t], ac[t])));
            max = Vector3.Max(max, Vector3.Max(a[t], a[t] + Vector3.Max(ab[t], ac[t])));
        }
        if (count <= 6)
        {
            sorted[at] = new(min, max, 0, first, count);
            return;
        }
        var size = max - min;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        order.AsSpan(first, count).Sort((p, q) => middle[p][axis].CompareTo(middle[q][axis]));
        int left = sorted.Count;
        sorted.AddRange([default, default]);
        sorted[at] = new(min, max, left, 0, 0);
        Sort(left, first, count / 2, middle);
        Sort(left + 1, first + count / 2, count - count / 2, middle);
    }

    /// Distance to the first surface, or the limit.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    float Cast(Vector3 from, Vector3 way, float limit)
    {
        Span<int> open = stackalloc int[64];
        int top = 1;
        var inverse = Vector3.One / way;
        while (top > 0)
        {
            var box = boxes[open[--top]];
            Vector3 t0 = (box.Min - from) * inverse, t1 = (box.Max - from) * inverse, near = Vector3.Min(t0, t1), far = Vector3.Max(t0, t1);
            if (MathF.Max(0, MathF.Max(near.X, MathF.Max(near.Y, near.Z))) > MathF.Min(limit, MathF.Min(far.X, MathF.Min(far.Y, far.Z)))) continue;
            if (box.Count == 0)
            {
                open[top++] = box.Left;
                open[top++] = box.Left + 1;
                continue;
            }
            foreach (int k in order.AsSpan(box.First, box.Count))
            {
                var p = Vector3.Cross(way, ac[k]);
                float det = Vector3.Dot(ab[k], p);
                if (MathF.Abs(det) < 1e-9f) continue;
                var s = from - a[k];
                float u = Vector3.Dot(s, p) / det;
                if (u is < 0 or > 1) continue;
                var q = Vector3.Cross(s, ab[k]);
                float v = Vector3.Dot(way, q) / det;
                if (v < 0 || u + v > 1) continue;
                float t = Vector3.Dot(ac[k], q) / det;
                if (t > 1e-4f && t < limit) limit = t;
            }
        }
        return limit;
    }

    /// Corners within two centimetres that look the same way share one answer.
    static (int, int, int, int) Spot(in Corner c)
    {
        var (at, way) = (c.At * 50, c.Normal * 4);
        return ((int)MathF.Round(at.X), (int)MathF.Round(at.Y), (int)MathF.Round(at.Z),
            (int)MathF.Round(way.X) + 8 | (int)MathF.Round(way.Y) + 8 << 8 | (int)MathF.Round(way.Z) + 8 << 16);
    }

    void Shine(List<Corner> corners, Vector3 pivot)
    {
        var index = new Dictionary<(int, int, int, int), int>();
        var spots = new List<Corner>();
        for (int i = 0; i < corners.Count; i++)
        {
            var c = corners[i];
            if (!index.TryAdd(Spot(c), spots.Count)) continue;
            // a little towards the face: exactly in a room's corner one looks past the next wall
            int first = i - i % 3;
            spots.Add(c with { At = Vector3.Lerp(c.At, (corners[first].At + corners[first + 1].At + corners[first + 2].At) / 3, .08f) });
        }
        var found = new (float Sky, float Open)[spots.Count];
        Parallel.For(0, spots.Count, Crew.Same, i => found[i] = Look(spots[i].At + pivot, spots[i].Normal));
        for (int i = 0; i < corners.Count; i++)
        {
            var c = corners[i];
            var (sky, open) = found[index[Spot(c)]];
            corners[i] = c with { Open = sky, Tone = Vector3.Min(Vector3.One, c.Tone * (MathF.Sqrt(.30f + .70f * open) * Worn(corners, i - i % 3))) };
        }
    }

    /// Edges are lighter, where hands and sleeves have polished them.
    static float Worn(List<Corner> corners, int first)
    {
        const float round = 25, sharp = 130, lighter = .30f; // one over metres, twice
        float bend = 0;
        for (int k = 0; k < 3; k++)
        {
            Corner a = corners[first + k], b = corners[first + (k + 1) % 3];
            var way = b.At - a.At;
            bend = MathF.Max(bend, Vector3.Dot(b.Normal - a.Normal, way) / MathF.Max(1e-8f, way.LengthSquared()));
        }
        return 1 + lighter * Ease.Smooth(Math.Clamp((bend - round) / (sharp - round), 0, 1));
    }

    (float Sky, float Open) Look(Vector3 at, Vector3 n)
    {
        Forge.Frame(n, out var u, out var v);
        float sky = 0, open = 0;
        for (int k = 0; k < Rays; k++)
        {
            // evenly spread, denser along the normal, and the same for all, so that no noise shows on large walls
            float r = MathF.Sqrt((k + .5f) / Rays);
            var (sin, cos) = MathF.SinCos(k * .618034f * MathF.Tau);
            var way = u * (r * cos) + v * (r * sin) + n * MathF.Sqrt(1 - r * r);
            float t = Cast(at + n * .006f, way, Far);
            if (t >= Far) sky += way.Y > -.05f ? 1 : .45f;
            open += MathF.Min(1, t / Near);
        }
        return (MathF.Sqrt(sky / Rays), open / Rays);
    }

    /// Cuts triangles until no edge is longer than the limit, so that the light has corners to live in.
    /// The cut depends on the edge alone: neighbours agree and no gap opens.
    static void Split(List<Corner> corners)
    {
        var todo = new Stack<(Corner, Corner, Corner)>();
        for (int i = 0; i < corners.Count; i += 3) todo.Push((corners[i], corners[i + 1], corners[i + 2]));
        corners.Clear();
        while (todo.TryPop(out var triangle))
        {
            var (p, q, r) = triangle;
            float pq = Vector3.Distance(p.At, q.At), qr = Vector3.Distance(q.At, r.At), rp = Vector3.Distance(r.At, p.At), most = MathF.Max(pq, MathF.Max(qr, rp));
            if (most <= LongestEdge) corners.AddRange([p, q, r]);
            else if (most == pq) Cut(p, q, r);
            else if (most == qr) Cut(q, r, p);
            else Cut(r, p, q);
        }

        void Cut(Corner first, Corner second, Corner third)
        {
            var middle = first with { At = (first.At + second.At) / 2 };
            todo.Push((first, middle, third));
            todo.Push((middle, second, third));
        }
    }
}
