namespace Roadmirth.Models;

/// Outlines on paper. The kit cuts doors, windows and stripes from them and bends them over a surface.
public static class Flat
{
    /// Rounds every corner of an outline. Half: the outline is the right half of something, so corners on the middle line stay.
    public static Vector2[] Round(this Vector2[] p, float radius, int steps, bool half = false)
    {
        if (steps < 1 || radius <= 0) return p;
        var o = new List<Vector2>();
        for (int i = 0; i < p.Length; i++)
        {
            var (a, b, c) = (p[(i + p.Length - 1) % p.Length], p[i], p[(i + 1) % p.Length]);
            if (half && MathF.Abs(b.X) < .001f)
            {
                o.Add(b);
                continue;
            }
            float r = MathF.Min(radius, .48f * MathF.Min((a - b).Length(), (c - b).Length()));
            var (s, e) = (b + Vector2.Normalize(a - b) * r, b + Vector2.Normalize(c - b) * r);
            for (int k = 0; k <= steps; k++)
            {
                float t = k / (float)steps;
                o.Add((1 - t) * (1 - t) * s + 2 * t * (1 - t) * b + t * t * e);
            }
        }
        return o.ToArray();
    }

    public static Vector2[] Rect(float u0, float v0, float u1, float v1) =>
        new Vector2[] { new(u0, v0), new(u1, v0), new(u1, v1), new(u0, v1) };

    public static Vector2[] Arc(Vector2 centre, float radius, float from, float to, int steps) => Enumerable.Range(0, steps + 1)
        .Select(i => float.DegreesToRadians(from + (to - from) * i / steps))
        .Select(a => centre + radius * new Vector2(MathF.Cos(a), MathF.Sin(a))).ToArray();

    public static float Area(Vector2[] p)
    {
        float a = 0;
        for (int i = 0; i < p.Length; i++)
        {
            var (s, e) = (p[i], p[(i + 1) % p.Length]);
            a += s.X * e.Y - e.X * s.Y;
        }
        return a / 2;
    }

    /// The outline moved inwards (negative: outwards).
    public static Vector2[] Inset(this Vector2[] p, float by)
    {
        float side = MathF.Sign(Area(p));
        var o = new Vector2[p.Length];
        for (int i = 0; i < p.Length; i++)
        {
            var before = Vector2.Normalize(p[i] - p[(i + p.Length - 1) % p.Length]);
            var after = Vector2.Normalize(p[(i + 1) % p.Length] - p[i]);
            var (m, n) = (new Vector2(-before.Y, before.X) * side, new Vector2(-after.Y, after.X) * side);
            o[i] = p[i] + (m + n) * by / MathF.Max(.5f, 1 + Vector2.Dot(m, n));
        }
        return o;
    }

    /// Leaves out the points of a line that nobody misses when it may be off by the error.
    public static Vector2[] Thin(Vector2[] line, float error)
    {
        if (line.Length < 3) return line;
        var (a, along) = (line[0], line[^1] - line[0]);
        float most = 0;
        int at = 0;
        for (int i = 1; i + 1 < line.Length; i++)
        {
            var d = line[i] - a;
            float t = along.LengthSquared() < 1e-9f ? 0 : Math.Clamp(Vector2.Dot(d, along) / along.LengthSquared(), 0, 1),
                off = (d - along * t).Length();
            if (off > most) (most, at) = (off, i);
        }
        return most < error ? new[] { line[0], line[^1] } : Thin(line[..(at + 1)], error).SkipLast(1)
            .Concat(Thin(line[at..], error)).ToArray();
    }

    /// Adds a corner wherever an edge crosses a line on which the surface bends.
    public static Vector2[] Cut(this Vector2[] p, float[] atU, float[] atV)
    {
        var o = new List<Vector2>();
        for (int i = 0; i < p.Length; i++)
        {
            var (a, b) = (p[i], p[(i + 1) % p.Length]);
            var t = new List<float>();
            foreach (float u in atU) if ((a.X - u) * (b.X - u) < 0) t.Add((u - a.X) / (b.X - a.X));
            foreach (float v in atV) if ((a.Y - v) * (b.Y - v) < 0) t.Add((v - a.Y) / (b.Y - a.Y));
            t.Sort();
            o.Add(a);
            float last = 0;
            foreach (float x in t.Where(x => x < .998f))
                if (x - last > .002f)
                {
                    o.Add(Vector2.Lerp(a, b, x));
                    last = x;
                }
        }
        return o.ToArray();
    }

    /// Fills outlines with triangles; what lies inside two of them is a hole. Works in level strips, so no outline can break it.
    /// With a mask, fills only what lies inside it, or only what lies outside.
    public static List<(Vector2 a, Vector2 b, Vector2 c)> Fill(Vector2[][] loops, float[] atU, float[] atV,
        Vector2[][]? mask = null, bool outside = false)
    {
        var levels = loops.SelectMany(l => l.Select(p => p.Y)).ToList();
        float low = levels.Min(), high = levels.Max();
        var more = atV.ToList();
        if (mask != null)
        {
            more.AddRange(mask.SelectMany(l => l.Select(p => p.Y)));
            more.AddRange(Crossings(loops, mask));
        }
        levels.AddRange(more.Where(v => v > low && v < high));
        levels.Sort();
        var o = new List<(Vector2, Vector2, Vector2)>();
        float v0 = levels[0];
        foreach (float v1 in levels)
        {
            if (v1 - v0 < .0015f) continue;
            var spans = Spans(loops, v0, v1);
            if (mask != null) spans = Common(spans, Spans(mask, v0, v1), outside);
            foreach (var (l, r) in spans)
            {
                var strip = new List<Vector2> { l.Low, r.Low, r.High, l.High };
                float from = strip.Min(p => p.X), to = strip.Max(p => p.X);
                if (to - from < .0005f) continue;
                float left = from - 1;
                foreach (float right in atU.Where(u => u > from + .001f && u < to - .001f).Order().Append(to + 1))
                {
                    var part = Keep(Keep(strip, left, 1), right, -1);
                    for (int k = 1; k + 1 < part.Count; k++)
                        if (MathF.Abs((part[k].X - part[0].X) * (part[k + 1].Y - part[0].Y) - (part[k
                            + 1].X - part[0].X) * (part[k].Y - part[0].Y)) > 1e-6f)
                            o.Add((part[0], part[k], part[k + 1]));
                    left = right;
                }
            }
            v0 = v1;
        }
        return o;
    }

    record struct Side(float Mid, Vector2 Low, Vector2 High);

    /// Where the outlines cover the strip between two levels.
    static List<(Side l, Side r)> Spans(Vector2[][] loops, float v0, float v1)
    {
        float mid = (v0 + v1) / 2;
        var sides = new List<Side>();
        foreach (var l in loops)
        for (int i = 0; i < l.Length; i++)
        {
            var (a, b) = (l[i], l[(i + 1) % l.Length]);
            if (a.Y > mid == b.Y > mid) continue;
            float At(float v) => a.X + (b.X - a.X) * Math.Clamp((v - a.Y) / (b.Y - a.Y), 0, 1);
            sides.Add(new(At(mid), new(At(v0), v0), new(At(v1), v1)));
        }
        sides.Sort((a, b) => a.Mid.CompareTo(b.Mid));
        var o = new List<(Side, Side)>();
        for (int i = 0; i + 1 < sides.Count; i += 2) o.Add((sides[i], sides[i + 1]));
        return o;
    }

    static List<(Side l, Side r)> Common(List<(Side l, Side r)> spans, List<(Side l, Side r)> mask, bool outside)
    {
        var o = new List<(Side, Side)>();
        foreach (var (l, r) in spans)
        {
            var at = l;
            foreach (var (ml, mr) in mask)
            {
                if (mr.Mid <= l.Mid || ml.Mid >= r.Mid) continue;
                var (from, to) = (ml.Mid > l.Mid ? ml : l, mr.Mid < r.Mid ? mr : r);
                if (!outside) o.Add((from, to));
                else if (from.Mid > at.Mid) o.Add((at, from));
                at = to;
            }
            if (outside && at.Mid < r.Mid) o.Add((at, r));
        }
        return o;
    }

    /// Heights at which the edges of two drawings cross.
    public static IEnumerable<float> Crossings(Vector2[][] one, Vector2[][] two)
    {
        foreach (var p in one)
        for (int i = 0; i < p.Length; i++)
        foreach (var q in two)
        for (int j = 0; j < q.Length; j++)
        {
            var (a, c) = (p[i], q[j]);
            var (d, e) = (p[(i + 1) % p.Length] - a, q[(j + 1) % q.Length] - c);
            float cross = d.X * e.Y - d.Y * e.X;
            if (MathF.Abs(cross) < 1e-9f) continue;
            float t = ((c.X - a.X) * e.Y - (c.Y - a.Y) * e.X) / cross, s = ((c.X - a.X) * d.Y - (c.Y - a.Y) * d.X) / cross;
            if (t is > 0 and < 1 && s is > 0 and < 1) yield return a.Y + t * d.Y;
        }
    }

    public static bool Holds(Vector2[] p, Vector2 at)
    {
        bool inside = false;
        for (int i = 0; i < p.Length; i++)
        {
            var (a, b) = (p[i], p[(i + 1) % p.Length]);
            if (a.Y > at.Y != b.Y > at.Y && at.X < a.X + (b.X - a.X) * (at.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
        }
        return inside;
    }

    static List<Vector2> Keep(List<Vector2> p, float u, int side)
    {
        var o = new List<Vector2>();
        for (int i = 0; i < p.Count; i++)
        {
            var (a, b) = (p[i], p[(i + 1) % p.Count]);
            float da = (a.X - u) * side, db = (b.X - u) * side;
            if (da >= 0) o.Add(a);
            if (da * db < 0) o.Add(Vector2.Lerp(a, b, da / (da - db)));
        }
        return o;
    }
}
