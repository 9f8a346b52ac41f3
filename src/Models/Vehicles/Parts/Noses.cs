namespace Roadmirth.Models;

public enum Bars { Level, Upright, Mesh }

/// Noses: bonnets, grilles, bumpers.
public static class Noses
{
    public static void OnBonnet(this Forge f, BonnetShape s, Vector2[][] loops, float depth = 0, float lift = 0) =>
        f.Sheet(s.At, new(0, s.Low, (s.Rows[0].Z + s.Rows[^1].Z) / 2), loops, s.CutU(f), s.CutZ(f), depth, lift);

    /// The bonnet's sheet metal; stripes are more painted areas, in (u, z).
    public static void Bonnet(this Forge f, BonnetShape s, params (Slot slot, Vector2[] area)[] stripes)
    {
        f.With(Slot.Paint);
        f.Marks = f.Livery.OnBonnet(f, s).Concat(stripes).ToList();
        var (a, b) = (s.Rows[0].Z, s.Rows[^1].Z);
        int n = 8;
        var p = new List<Vector2>();
        for (int i = 0; i <= n; i++)
            p.Add(new(s.Bottom(float.Lerp(a, b, i / (float)n)), float.Lerp(a, b, i / (float)n)));
        f.Pair(() => f.OnBonnet(s, [p.Append(new(0, b)).Append(new(0, a)).ToArray()], .03f));
        f.Marks = new();
    }

    /// Both halves of the bonnet open upwards: a bright hinge lies along the middle, as far as the nose's emblem.
    public static void Hinge(this Forge f, BonnetShape s, float to)
    {
        if (!f.Fine) return;
        f.Fixed(Slot.Dark, 0x1C1A1C);
        f.Pair(() => f.OnBonnet(s, [Flat.Rect(0, s.Rows[0].Z + .02f, .026f, to)], 0, .003f));
        f.With(Slot.Chrome);
        f.Pair(() => f.OnBonnet(s, [Flat.Rect(0, s.Rows[0].Z + .02f, .015f, to)], 0, .007f));
    }

    /// Air inlet: frame, dark depth and bars, from an outline seen from ahead (x, y). Rake leans it back.
    public static void Grille(this Forge f, Vector2[] outline, float z, Bars bars, int count, float frame = .06f, float rake = 0,
        Slot metal = Slot.Chrome, Slot bar = Slot.Chrome, float thick = .05f)
    {
        float low = outline.Min(p => p.Y), high = outline.Max(p => p.Y), left = outline.Min(p => p.X), right = outline.Max(p => p.X);
        Vector3 At(float x, float y) => new(x, y, z - (y - low) * rake);
        var inner = outline.Inset(frame);
        f.With(metal);
        f.Thin = f.Fine; // the frame stands higher than the bonnet
        if (frame > (f.Fine ? 0 : .03f)) f.Sheet(At, new(0, low, z - 2), [outline, inner], [], [], .07f, thick * .5f);
        f.Thin = false;
        // from afar narrow bars and gaps would flicker: one sees what they mix to
        const float narrow = .11f;
        if (!f.Fine) count = Math.Max(3, count / 3);
        bool isNarrow = bars == Bars.Mesh || (bars == Bars.Upright ? right - left : high - low) / count < narrow, isMixed = f.Level == 2 || !f.Fine && isNarrow;
        f.Fixed(Slot.Dark, !isMixed ? 0x3A3A3Eu : bars == Bars.Mesh ? 0x28282Cu : isNarrow || bar != Slot.Chrome ? 0x55555Au : 0x8C8A88u); // thin wire leaves the dark behind it, broad chrome outshines it
        bool isKept = f.Keep;
        f.Keep |= f.Level == 2; // without it a face is blank until one is near
        f.Sheet(At, new(0, low, z - 2), [inner.Inset(-.01f)], [], [], 0, -.03f);
        f.Keep = isKept;
        if (isMixed) return;
        f.With(bar);
        var turn = Matrix4x4.CreateRotationX(-MathF.Atan(rake));
        void Bar(bool upright, int n, float width)
        {
            for (int i = 0; i < n; i++)
            {
                float t = (i + .5f) / n, at = upright ? float.Lerp(left + frame, right - frame, t)
                    : float.Lerp(low + frame, high - frame, t);
                var hits = new List<float>();
                for (int k = 0; k < inner.Length; k++)
                {
                    var (a, b) = (inner[k], inner[(k + 1) % inner.Length]);
                    var (pa, pb, qa, qb) = upright ? (a.X, b.X, a.Y, b.Y) : (a.Y, b.Y, a.X, b.X);
                    if (pa > at != pb > at) hits.Add(qa + (qb - qa) * (at - pa) / (pb - pa));
                }
                if (hits.Count < 2) continue;
                float s = hits.Min(), e = hits.Max();
                if (f.Level > 0)
                {
                    Flat(upright, at, s, e, width / 2);
                    continue;
                }
                var m = upright ? At(at, (s + e) / 2) : At((s + e) / 2, at);
                f.At(turn * Matrix4x4.CreateTranslation(m),
                    () => f.Box(Vector3.Zero, upright ? new(width, e - s, thick) : new(e - s, width, thick),
                    width < .015f ? 0 : width * .3f));
            }
        }
        // a bar by itself is too small for this level, but without them all the grille is a hole
        void Flat(bool upright, float at, float s, float e, float half)
        {
            var ahead = Vector3.UnitZ * (thick / 2);
            Vector3 Corner(float aside, float along) => (upright ? At(at + aside, along) : At(along, at + aside)) + ahead;
            f.Quad(Corner(-half, s), Corner(half, s), Corner(half, e), Corner(-half, e), Vector3.UnitZ);
        }
        if (bars == Bars.Mesh)
        {
            Bar(true, count, .008f);
            Bar(false, (int)(count * (high - low) / (right - left)), .008f);
        }
        else
            Bar(bars == Bars.Upright, count, bars == Bars.Upright ? (right - left) / count * (f.Fine ? .34f : .5f) : (high - low) / count * .38f);
        f.Done();
    }

    /// Bumper swept across the front. Ends bend back.
    public static void Bumper(this Forge f, float z, float y, float half, float high, float bend = .22f, float deep = .16f,
        Slot skin = Slot.Chrome, float lean = 0, float round = .05f, float bulge = .11f)
    {
        int n = f.Level == 0 ? 20 : f.Level == 1 ? 8 : 2;
        var section = new List<Vector2>(); // (z, y) from the upper rear edge over the face to the lower one
        section.Add(new(-deep, high / 2));
        int e = f.Level == 0 ? 3 : 1, face = f.Level == 0 ? 4 : 0; // the face bulges, so that it mirrors sky above and road below
        for (int i = 0; i <= e; i++)
            section.Add(new(-round + round * MathF.Sin(i * MathF.PI / 2 / e) + lean * high,
                high / 2 - round + round * MathF.Cos(i * MathF.PI / 2 / e)));
        for (int i = 1; i < face; i++)
            section.Add(new(lean * high * (1 - i / (float)face) + high * bulge * MathF.Sin(i * MathF.PI / face),
                (high / 2 - round) * (1 - 2f * i / face)));
        for (int i = e; i >= 0; i--)
            section.Add(new(-round + round * MathF.Sin(i * MathF.PI / 2 / e), -high / 2 + round - round * MathF.Cos(i * MathF.PI / 2 / e)));
        section.Add(new(-deep, -high / 2));
        f.With(skin);
        Vector3 P(int i, int j)
        {
            float t = i / (float)n * 2 - 1, end = MathF.Max(0, (MathF.Abs(t) - .72f) / .28f);
            return new(t * half, y + section[j].Y, z + section[j].X - bend * end * end - .03f * t * t);
        }
        for (int i = 0; i < n; i++)
        for (int j = 0; j < section.Count; j++) // round the back as well: one looks behind the far end
        {
            int next = (j + 1) % section.Count;
            var m = (P(i, j) + P(i + 1, next)) / 2;
            float behind = (P(i, 0).Z + P(i + 1, 0).Z) / 2; // the ends bend back, so the middle of the metal does too
            f.Quad(P(i, j), P(i + 1, j), P(i + 1, next), P(i, next), new(0, (m.Y - y) * 1.5f, m.Z - behind - deep * .1f));
        }
        for (int j = 1; j + 1 < section.Count; j++) // closed ends
        {
            f.Tri(P(0, 0), P(0, j), P(0, j + 1), -Vector3.UnitX);
            f.Tri(P(n, 0), P(n, j), P(n, j + 1), Vector3.UnitX);
        }
        f.Done();
        f.With(Slot.Dark);
        f.Pair(() => f.Box(new(.42f, y, z - deep - .15f), new(.1f, .14f, .5f)));
    }
}
