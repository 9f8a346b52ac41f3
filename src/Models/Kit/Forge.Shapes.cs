namespace Roadmirth.Models;

/// Surface over a flat drawing: bends a point of it into space.
public delegate Vector3 Skin(float u, float v);

/// Basic shapes. Each ends with Done(), so each is one thing that a level of detail keeps or drops.
public sealed partial class Forge
{
    /// A box whose edges catch the light.
    public void Box(Vector3 c, Vector3 size, float bevel = 0)
    {
        var h = size / 2;
        if (Level > 0 && bevel < .07f || Level == 2) bevel = 0;
        bevel = MathF.Min(bevel, .45f * MathF.Min(size.X, MathF.Min(size.Y, size.Z)));
        Vector3 P(int i, int axis)
        {
            float X(int a) => axis == a ? 0 : bevel;
            return c + new Vector3(((i & 1) != 0 ? 1 : -1) * (h.X - X(0)), ((i & 2) != 0 ? 1 : -1) * (h.Y - X(1)),
                ((i & 4) != 0 ? 1 : -1) * (h.Z - X(2)));
        }
        for (int a = 0; a < 3; a++)
        {
            int one = 1 << a, b = (a + 1) % 3, d = (a + 2) % 3;
            foreach (int s in new[] { 0, one })
            {
                var n = new Vector3(a == 0 ? 1 : 0, a == 1 ? 1 : 0, a == 2 ? 1 : 0) * (s == 0 ? -1 : 1);
                Quad(P(s, a), P(s | 1 << b, a), P(s | 1 << b | 1 << d, a), P(s | 1 << d, a), n);
            }
            if (bevel > 0)
                for (int q = 0; q < 4; q++) // the edges along this axis
                {
                    int i = ((q & 1) != 0 ? 1 << b : 0) | ((q & 2) != 0 ? 1 << d : 0);
                    var (m, n) = (P(i, b), P(i, d));
                    Quad(m, P(i | one, b), P(i | one, d), n,
                        (m + n) / 2 - c - new Vector3(a == 0 ? (m.X - c.X) : 0, a == 1 ? (m.Y - c.Y) : 0, a == 2 ? (m.Z - c.Z) : 0));
                }
        }
        if (bevel > 0) for (int i = 0; i < 8; i++) Tri(P(i, 0), P(i, 1), P(i, 2), P(i, 0) - c);
        Done();
    }

    /// A body drawn from the side: outline in (z, y), as wide as the function says, with rounded edges.
    /// Crown bulges roof and bonnet upwards in the middle, bow the nose and the tail outwards. Round may differ from place to place.
    public void Hull(Vector2[] side, Func<float, float, float> half, float round = 0, float[]? cutZ = null, float[]? cutY = null,
        float crown = 0, Vector2[][]? holes = null, int steps = 2, float bow = 0, Func<Vector2, float>? rounding = null)
    {
        cutZ ??= [];
        cutY ??= [];
        bool marked = Slot == Slot.Paint && Marks.Count > 0;
        if (marked) // the rim changes its colour wherever a painted area ends
            cutY =
            [
                .. cutY, .. Flat.Crossings([side], [.. Marks.Select(m => m.area)]),
                .. Marks.SelectMany(m => m.area.Where((p, i) => MathF.Abs(p.Y - m.area[(i + 1) % m.area.Length].Y) < .001f)).Select(p => p.Y),
            ];
        if (Flat.Area(side) < 0) side = side.Reverse().ToArray();
        int edge = Level == 0 ? steps : Level == 1 && round > .05f ? 1 : 0;
        if (edge == 0) round = 0;
        var p = side.Cut(cutZ, cutY);
        int n = p.Length, across = crown + bow > 0 && Level < 2 ? (Level == 0 ? 6 : 2) : 1;
        float[] r = [.. p.Select(at => edge == 0 ? 0 : rounding?.Invoke(at) ?? round)];
        var inset = p.Inset(1);
        Vector2[] q = [.. p.Select((at, i) => at + (inset[i] - at) * r[i])];
        Vector3 P(int i, int k, int s)
        {
            float a = edge == 0 ? 1 : k / (float)edge * MathF.PI / 2;
            var v = edge == 0 ? p[i] : Vector2.Lerp(q[i], p[i], MathF.Sin(a));
            return new(s * (half(v.X, v.Y) - r[i] * (1 - MathF.Cos(a))), v.Y, v.X);
        }
        void Rim(Slot slot)
        {
            for (int i = 0; i < n; i++)
            {
                int j = (i + 1) % n;
                var e = p[j] - p[i];
                var outward = new Vector3(0, -e.X, e.Y);
                var middle = (p[i] + p[j]) / 2;
                if (!marked || SlotAt(Vector2.Lerp(middle, (q[i] + q[j]) / 2, .2f)) == slot)
                    foreach (int s in new[] { -1, 1 })
                    for (int k = 0; k < edge; k++)
                        Quad(P(i, k, s), P(j, k, s), P(j, k + 1, s), P(i, k + 1, s), Vector3.Normalize(outward) + new Vector3(s, 0, 0));
                if (marked && SlotAt(middle) != slot) continue;
                var (ni, nj) = (Out(i), Out(j));
                Vector3 Across(int at, float t, Vector3 dir) => Vector3.Lerp(P(at, edge, -1), P(at, edge, 1), t)
                    + dir * (4 * t * (1 - t) * (crown * MathF.Max(0, dir.Y) + bow * MathF.Abs(dir.Z)));
                for (int x = 0; x < across; x++)
                    Quad(Across(i, x / (float)across, ni), Across(j, x / (float)across, nj), Across(j, (x + 1f) / across, nj),
                        Across(i, (x + 1f) / across, ni), outward);
            }
        }
        Vector3 Out(int i)
        {
            var e = Vector2.Normalize(p[(i + 1) % n] - p[(i + n - 1) % n]);
            return new(0, -e.X, e.Y);
        }
        Slot SlotAt(Vector2 at) => Marks.Where(m => Flat.Holds(m.area, at)).Select(m => m.slot).DefaultIfEmpty(Slot.Paint).First();
        var loops = holes == null ? new[] { q } : holes.Select(h => h.Cut(cutZ, cutY)).Prepend(q).ToArray();
        void Walls(Vector2[][]? mask, bool outside)
        {
            foreach (var (a, b, c) in Flat.Fill(loops, cutZ, cutY, mask, outside))
            foreach (int s in new[] { -1, 1 })
                Tri(new(s * half(a.X, a.Y), a.Y, a.X), new(s * half(b.X, b.Y), b.Y, b.X), new(s * half(c.X, c.Y), c.Y, c.X), new(s, 0, 0));
        }
        Rim(Slot);
        Walls(marked ? Marks.Select(m => m.area).ToArray() : null, true);
        Done();
        if (!marked) return;
        foreach (var g in Marks.GroupBy(m => m.slot).ToArray())
        {
            Slot = g.Key;
            Rim(g.Key);
            foreach (var m in g) Walls([m.area], false);
            Done();
        }
        Slot = Slot.Paint;
    }

    /// The same between two planes.
    public void Extrude(Vector2[] side, float x0, float x1, float bevel = 0)
    {
        var was = Place;
        Place = Matrix4x4.CreateTranslation((x0 + x1) / 2, 0, 0) * Place;
        float h = MathF.Abs(x1 - x0) / 2;
        Hull(side, (_, _) => h, bevel, steps: 1);
        Place = was;
    }

    /// A sheet cut from a flat drawing and bent over a surface, with edges as deep as the metal is thick.
    public void Sheet(Skin skin, Vector3 inside, Vector2[][] loops, float[] cutU, float[] cutV, float depth = 0, float lift = 0)
    {
        if (Slot != Slot.Paint || Marks.Count == 0)
        {
            Sheet(skin, inside, loops, cutU, cutV, depth, lift, null, false);
            return;
        }
        Sheet(skin, inside, loops, cutU, cutV, depth, lift, Marks.Select(m => m.area).ToArray(), true);
        foreach (var (slot, area) in Marks)
        {
            Slot = slot;
            Sheet(skin, inside, loops, cutU, cutV, depth, lift, [area], false);
        }
        Slot = Slot.Paint;
    }

    void Sheet(Skin skin, Vector3 inside, Vector2[][] loops, float[] cutU, float[] cutV, float depth, float lift,
        Vector2[][]? mask, bool outside)
    {
        Vector3 Normal(Vector2 p)
        {
            const float d = .004f;
            var at = skin(p.X, p.Y);
            var n = Vector3.Cross(skin(p.X + d, p.Y) - skin(p.X - d, p.Y), skin(p.X, p.Y + d) - skin(p.X, p.Y - d));
            n = n.LengthSquared() < 1e-14f ? at - inside : Vector3.Normalize(n);
            return Vector3.Dot(n, at - inside) < 0 ? -n : n;
        }
        Vector3 On(float u, float v) => skin(u, v) + Normal(new(u, v)) * lift;
        // a lining is flat between two bends, also where a strip ends there: else daylight shines through its joints
        Vector3 At(Vector2 p)
        {
            float from = float.MinValue, to = float.MaxValue;
            if (Inside)
                foreach (float u in cutU)
                    if (u <= p.X) from = MathF.Max(from, u);
                    else to = MathF.Min(to, u);
            return from == float.MinValue || to == float.MaxValue ? On(p.X, p.Y) : Vector3.Lerp(On(from, p.Y), On(to, p.Y), (p.X - from) / (to - from));
        }
        var keep = new List<Vector3>();
        void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 na, Vector3 nb, Vector3 nc)
        {
            int before = corners.Count;
            Tri(a, b, c, na + nb + nc);
            if (corners.Count == before) return;
            bool swapped = corners[before + 1] != b;
            keep.Add(na);
            keep.Add(swapped ? nc : nb);
            keep.Add(swapped ? nb : nc);
        }
        foreach (var (a, b, c) in Flat.Fill(loops, cutU, cutV, mask, outside)) Add(At(a), At(b), At(c), Normal(a), Normal(b), Normal(c));
        if (depth > 0 && Level == 0)
            for (int l = 0; l < loops.Length; l++)
            {
                var p = loops[l].Cut(cutU, cutV);
                float side = MathF.Sign(Flat.Area(p)) * (l == 0 ? 1 : -1);
                for (int i = 0; i < p.Length; i++)
                {
                    var (s, e) = (p[i], p[(i + 1) % p.Length]);
                    if ((s - e).Length() < .001f) continue;
                    if (mask != null && mask.Any(m => Flat.Holds(m, (s + e) / 2)) == outside) continue; // another colour's edge
                    var (ns, ne) = (Normal(s), Normal(e));
                    var (a, b) = (skin(s.X, s.Y) + ns * lift, skin(e.X, e.Y) + ne * lift);
                    if (pair && MathF.Abs(a.X) < .001f && MathF.Abs(b.X) < .001f) continue; // the middle line has no edge
                    var away = Vector2.Normalize(e - s);
                    var m = (s + e) / 2 + new Vector2(away.Y, -away.X) * side * .01f;
                    var outward = skin(m.X, m.Y) - skin((s.X + e.X) / 2, (s.Y + e.Y) / 2);
                    outward = Vector3.Normalize(outward - ns * Vector3.Dot(outward, ns));
                    Add(a, b, b - ne * depth, outward, outward, outward);
                    Add(a, b - ne * depth, a - ns * depth, outward, outward, outward);
                }
            }
        normals.AddRange(keep);
        Done();
    }

    /// A net of points, rows by columns. Outward tells from a point which side is seen.
    public void Net(int rows, int columns, Func<int, int, Vector3> at, Func<Vector3, Vector3> outward, Func<int, int, bool>? open = null)
    {
        for (int i = 0; i < rows; i++)
        for (int j = 0; j < columns; j++)
        {
            if (open?.Invoke(i, j) == true) continue;
            var (a, b, c, d) = (at(i, j), at(i + 1, j), at(i + 1, j + 1), at(i, j + 1));
            Quad(a, b, c, d, outward((a + b + c + d) / 4));
        }
        Done();
    }
}
