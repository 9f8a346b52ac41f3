using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading.Tasks;

namespace Roadmirth.Models;

/// Bakes into every corner how open it is to the sky. The model is drawn into small depth pictures from many directions;
/// a corner is open where nothing lies before it.
static class SkyLight
{
    record struct Spot(Vector3 At, Vector3 Normal);

    /// How many pictures, and how many dots they are wide: less for what is seen from far away.
    static (int Directions, int Size) Effort(int level) => level switch { 0 => (48, 192), 1 => (24, 128), _ => (16, 96) };

    public static void Bake(Forge forge)
    {
        var shades = new List<Vector3>(forge.Nodes.Sum(static node => node.Large.Count)); // small things would only leave blots
        foreach (var node in forge.Nodes) shades.AddRange(node.Large); // an array of unknown length would borrow others, which stay with its thread
        if (shades.Count == 0) return;
        var skins = forge.Nodes.Where(node => !node.Loose).SelectMany(node => node.Skins.Values.Select(skin => (skin, node.Pivot))).ToList();
        var spots = new List<Spot>();
        var index = Spots(skins, spots);
        var open = Look([.. shades], [.. spots], Effort(forge.Level));
        int k = 0;
        foreach (var (skin, _) in skins)
            foreach (ref var corner in CollectionsMarshal.AsSpan(skin))
                corner.Open = open[index[k++]];
    }

    /// A little off each corner, towards the middle of its triangle. Corners that nearly share a place and a direction share a spot.
    static List<int> Spots(List<(List<Corner> Skin, Vector3 Pivot)> skins, List<Spot> spots)
    {
        var known = new Dictionary<(int, int, int, int), int>();
        var index = new List<int>();
        foreach (var (skin, pivot) in skins)
            for (int i = 0; i < skin.Count; i++)
            {
                int t = i / 3 * 3;
                var (at, normal) = (skin[i].At, skin[i].Normal);
                var centre = (skin[t].At + skin[t + 1].At + skin[t + 2].At) / 3;
                float far = (centre - at).Length();
                var p = Vector3.Lerp(at, centre, MathF.Min(.3f, .09f / MathF.Max(far, .001f))) + pivot;
                var way = normal * 8;
                var key = ((int)MathF.Round(p.X * 40), (int)MathF.Round(p.Y * 40), (int)MathF.Round(p.Z * 40),
                    (int)way.X + 16 | (int)way.Y + 16 << 8 | (int)way.Z + 16 << 16);
                if (!known.TryGetValue(key, out int k))
                {
                    known[key] = k = spots.Count;
                    spots.Add(new(p + normal * .025f, normal));
                }
                index.Add(k);
            }
        return index;
    }

    static float[] Look(Vector3[] shades, Spot[] spots, (int Directions, int Size) effort)
    {
        var (low, high) = (shades.Aggregate(Vector3.Min), shades.Aggregate(Vector3.Max));
        var middle = (low + high) / 2;
        float reach = (high - low).Length() / 2 + .05f;
        var open = new float[spots.Length];
        var all = new float[spots.Length];
        Parallel.For(0, effort.Directions, Crew.Same, () => (depth: new float[effort.Size * effort.Size], open: new float[spots.Length], all: new float[spots.Length]),
            (i, _, own) =>
            {
                float y = 1 - 2 * (i + .5f) / effort.Directions, r = MathF.Sqrt(1 - y * y), turn = i * 2.399963f;
                var towards = new Vector3(r * MathF.Cos(turn), y, r * MathF.Sin(turn));
                From(towards, shades, middle, reach, spots, own.depth, effort.Size, own.open, own.all);
                return own;
            },
            own =>
            {
                lock (open)
                    for (int k = 0; k < open.Length; k++)
                    {
                        open[k] += own.open[k];
                        all[k] += own.all[k];
                    }
            });
        for (int k = 0; k < open.Length; k++) open[k] = all[k] > 0 ? open[k] / all[k] : 1;
        return open;
    }

    /// Adds the light that comes from one direction. Runs hot in the first second of the game: no time to warm up.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void From(Vector3 towards, Vector3[] shades, Vector3 middle, float reach, Spot[] spots, float[] depth, int size,
        float[] open, float[] all)
    {
        Forge.Frame(towards, out var u, out var v);
        Array.Fill(depth, float.MinValue);
        float scale = size / (2 * reach), pixel = 1 / scale;
        Vector3 Seen(Vector3 p)
        {
            p -= middle;
            return new(Vector3.Dot(p, u) * scale + size / 2f, Vector3.Dot(p, v) * scale + size / 2f, Vector3.Dot(p, towards));
        }
        for (int t = 0; t < shades.Length; t += 3) Draw(depth, size, Seen(shades[t]), Seen(shades[t + 1]), Seen(shades[t + 2]));
        bool below = towards.Y < -.1f;
        float weight = below ? .55f : 1; // light from the ground is weaker
        for (int k = 0; k < spots.Length; k++)
        {
            var (at, normal) = spots[k];
            float facing = Vector3.Dot(normal, towards);
            if (facing < .05f) continue;
            all[k] += facing * weight;
            var q = Seen(at);
            int x = (int)q.X, y = (int)q.Y;
            // slanting surfaces must not shade themselves
            float slack = .03f + pixel * 1.3f * MathF.Min(6, MathF.Sqrt(1 - facing * facing) / facing);
            bool clear = x < 0 || y < 0 || x >= size || y >= size || depth[y * size + x] < q.Z + slack;
            if (clear && below && at.Y < .9f) clear = MathF.Abs((at - towards * (at.Y / towards.Y)).X) > 1.1f; // the road below is dark
            if (clear) open[k] += facing * weight;
        }
    }

    /// Fills one triangle line by line, keeping what is nearest to the light.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Draw(float[] depth, int size, Vector3 a, Vector3 b, Vector3 c)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        if (MathF.Abs(area) < 1e-4f) return;
        // height above the picture changes evenly along x and y
        float zx = ((b.Z - a.Z) * (c.Y - a.Y) - (c.Z - a.Z) * (b.Y - a.Y)) / area,
            zy = ((c.Z - a.Z) * (b.X - a.X) - (b.Z - a.Z) * (c.X - a.X)) / area;
        int top = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.Y, MathF.Min(b.Y, c.Y)) - .5f)),
            end = Math.Min(size - 1, (int)MathF.Floor(MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) - .5f));
        for (int y = top; y <= end; y++)
        {
            float py = y + .5f, left = float.MaxValue, right = float.MinValue;
            Cross(a, b);
            Cross(b, c);
            Cross(c, a);
            int x0 = Math.Max(0, (int)MathF.Ceiling(left - .5f)), x1 = Math.Min(size - 1, (int)MathF.Floor(right - .5f));
            float z = a.Z + zx * (x0 + .5f - a.X) + zy * (py - a.Y);
            for (int i = y * size + x0; x0 <= x1; x0++, i++, z += zx)
                if (z > depth[i]) depth[i] = z;

            void Cross(Vector3 p, Vector3 q)
            {
                if (p.Y > py == q.Y > py) return;
                float x = p.X + (q.X - p.X) * (py - p.Y) / (q.Y - p.Y);
                left = MathF.Min(left, x);
                right = MathF.Max(right, x);
            }
        }
    }
}
