namespace Roadmirth.Models;

/// A paint scheme: areas drawn once over the truck's side, (z, y), as seen from the right with the nose at greater z.
/// Cab, sleeper and bonnet cut their sheet metal along it.
public sealed class Livery
{
    public readonly List<(Slot slot, Vector2[] area)> Areas = new();
    /// The z of a nose without a bonnet: what is drawn ahead of it goes on round the cab's front.
    public float? Wraps { get; init; }

    public Livery Add(Slot slot, params Vector2[] area)
    {
        Areas.Add((slot, area));
        return this;
    }

    /// Level band right round the truck.
    public Livery Band(Slot slot, float low, float high) => Add(slot, Flat.Rect(-9, low, 9, high));

    /// Stripe along a line; offset shifts it sideways, so that several run side by side.
    public Livery Stripe(Slot slot, float width, float offset, params Vector2[] line)
    {
        Vector2[] Side(float d)
        {
            var o = new Vector2[line.Length];
            for (int i = 0; i < line.Length; i++)
            {
                var a = Vector2.Normalize(line[Math.Max(1, i)] - line[Math.Max(0, i - 1)]);
                var b = Vector2.Normalize(line[Math.Min(line.Length - 1, i + 1)] - line[Math.Min(line.Length - 2, i)]);
                var (m, n) = (new Vector2(-a.Y, a.X), new Vector2(-b.Y, b.X));
                o[i] = line[i] + (m + n) * d / MathF.Max(.4f, 1 + Vector2.Dot(m, n));
            }
            return o;
        }
        return Add(slot, Side(offset).Concat(Side(offset + width).Reverse()).ToArray());
    }

    /// A soft line through a few points.
    public static Vector2[] Soft(params Vector2[] p)
    {
        var o = new List<Vector2>();
        for (int i = 0; i + 1 < p.Length; i++)
        for (int k = 0; k < 6; k++)
        {
            float t = k / 6f;
            var (a, b, c, d) = (p[Math.Max(0, i - 1)], p[i], p[i + 1], p[Math.Min(p.Length - 1, i + 2)]);
            o.Add(.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
        }
        o.Add(p[^1]);
        return o.ToArray();
    }

    /// Tongues of flame that start at z and lick back. Each: tip (z, y) and the notch behind it.
    public Livery Flames(Slot slot, Vector2 top, Vector2 bottom, params (Vector2 tip, Vector2 notch)[] tongues)
    {
        var o = new List<Vector2> { top };
        var at = top;
        foreach (var (tip, notch) in tongues)
        {
            Curve(at, new(float.Lerp(at.X, tip.X, .55f), at.Y + .10f), new(float.Lerp(at.X, tip.X, .75f), tip.Y - .06f), tip);
            Curve(tip, new(float.Lerp(tip.X, notch.X, .45f), tip.Y - .13f), new(float.Lerp(tip.X, notch.X, 1.12f), notch.Y + .10f), notch);
            at = notch;
        }
        Curve(at, new(float.Lerp(at.X, bottom.X, .3f), at.Y - .08f), new(float.Lerp(at.X, bottom.X, .7f), bottom.Y), bottom);
        return Add(slot, o.ToArray());

        void Curve(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
        {
            for (int i = 1; i <= 7; i++)
            {
                float t = i / 7f, s = 1 - t;
                o.Add(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
            }
        }
    }

    /// The areas with as many corners as a level needs.
    IEnumerable<(Slot slot, Vector2[] area)> For(Forge f) => f.Level == 0 ? Areas
        : Areas.Select(a => (a.slot, Flat.Thin(a.area.Append(a.area[0]).ToArray(), f.Level == 1 ? .02f : .07f).SkipLast(1).ToArray()))
        .Where(a => a.Item2.Length > 2);

    public List<(Slot, Vector2[])> OnHull(Forge f) => For(f).ToList();

    public List<(Slot, Vector2[])> OnCab(Forge f, CabShape s) => Wraps != null ? [.. For(f).Select(a => (a.slot, Around(f, s, a.area)))] : For(f)
        .Select(a => (a.slot, f.OnSide(s, a.area.Select(p => new Vector2(Math.Clamp(p.X, s.Back - .2f, 4), p.Y)).ToArray()))).ToList();

    static Vector2[] Around(Forge f, CabShape s, Vector2[] area)
    {
        float corner = s.At(1.6f, (s.Low + s.High) / 2).Z;
        return [.. area.Select(p => new Vector2(Math.Clamp(p.X, s.Back - .2f, corner + 1.3f), p.Y))
            .ToArray().Cut([s.Door, corner - .15f, corner, corner + .2f, corner + .5f, corner + .8f], s.CutV(f)).Select(p =>
            {
                float end = s.At(1.6f, p.Y).Z;
                return new Vector2(p.X <= end ? s.Side(p.X, p.Y) : MathF.Max(0, 1.6f * (1 - (p.X - end) / s.Row(p.Y).Half)), p.Y);
            })];
    }

    /// On a bonnet the height becomes the way down its side; what lies above the side wraps over the shoulder.
    public List<(Slot, Vector2[])> OnBonnet(Forge f, BonnetShape s)
    {
        float first = s.Rows[0].Z, last = s.Rows[^1].Z;
        return For(f).Select(a => (a.slot,
            a.area.Select(p => new Vector2(Math.Clamp(p.X, first - .1f, last + .1f), p.Y)).ToArray()
            .Cut(Enumerable.Range(1, f.Level == 0 ? 15 : f.Level == 1 ? 3 : 0)
            .Select(i => float.Lerp(first, last, i / (f.Level == 0 ? 16f : 4f))).ToArray(), []).Select(p =>
        {
            var r = s.Row(p.X);
            float side = r.Top - s.Crown - r.Shoulder;
            float u = p.Y < side ? 2 + side - p.Y : 2 - MathF.Asin(Math.Clamp((p.Y - side) / r.Shoulder, 0, 1)) / (MathF.PI / 2);
            if (p.Y > r.Top + .02f) u = 0;
            return new Vector2(u, p.X);
        }).ToArray())).ToList();
    }
}
