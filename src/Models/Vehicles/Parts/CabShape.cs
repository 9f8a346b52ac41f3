namespace Roadmirth.Models;

/// One row of a cab's plan: height, half width, middle of the front, radius of the front corner.
public record struct CabRow(float Y, float Half, float Front, float Corner);

/// The skin of a cab. u runs from the middle of the front (0) to its corner (1), round the pillar (2),
/// then back along the side in metres; v is the height. Windows, doors and stripes are drawn in (u, v).
public sealed class CabShape
{
    public required CabRow[] Rows { get; init; }
    /// The rear wall.
    public required float Back { get; init; }
    /// The z behind which the side is measured in metres; no row's front lies further back.
    public required float Door { get; init; }
    /// Bulge of the front.
    public float Bow { get; init; } = .06f;
    /// A soft curve through the rows instead of straight lines.
    public bool Round { get; init; }
    /// The roof above the last row, and its rounded edge, inwards.
    public float RoofRise { get; init; } = .12f;
    public float RoofEdge { get; init; } = .16f;

    public float Low => Rows[0].Y;
    public float High => Rows[^1].Y;
    public float Mid => (Back + Rows.Max(r => r.Front)) / 2;

    /// u of a place on the side.
    public float Side(float z, float y)
    {
        if (z <= Door) return 2 + Door - z;
        float end = At(1.6f, y).Z; // between corner and door line
        return 1.6f + .4f * Math.Clamp((end - z) / MathF.Max(.001f, end - Door), 0, 1);
    }

    public CabRow Row(float y)
    {
        int k = 0;
        while (k < Rows.Length - 2 && y > Rows[k + 1].Y) k++;
        var (a, b) = (Rows[k], Rows[k + 1]);
        float t = Math.Clamp((y - a.Y) / (b.Y - a.Y), 0, 1);
        if (!Round)
            return new(y, float.Lerp(a.Half, b.Half, t), float.Lerp(a.Front, b.Front, t), float.Lerp(a.Corner, b.Corner, t));
        var (o, c) = (Rows[Math.Max(0, k - 1)], Rows[Math.Min(Rows.Length - 1, k + 2)]);
        float Soft(Func<CabRow, float> f)
        {
            float m0 = (f(b) - f(o)) / (b.Y - o.Y) * (b.Y - a.Y), m1 = (f(c) - f(a)) / (c.Y - a.Y) * (b.Y - a.Y), t2 = t * t, t3 = t2 * t;
            return f(a) * (2 * t3 - 3 * t2 + 1) + m0 * (t3 - 2 * t2 + t) + f(b) * (3 * t2 - 2 * t3) + m1 * (t3 - t2);
        }
        return new(y, Soft(r => r.Half), Soft(r => r.Front), Soft(r => r.Corner));
    }

    public Vector3 At(float u, float y)
    {
        if (u < 0) return At(-u, y) * new Vector3(-1, 1, 1);
        var r = Row(y);
        float corner = MathF.Max(.01f, MathF.Min(r.Corner, r.Half * .8f)), flat = r.Half - corner;
        float Z(float x) => r.Front - Bow * x * x / (r.Half * r.Half);
        if (u <= 1) return new(u * flat, y, Z(u * flat));
        if (u >= 2) return new(r.Half, y, Door - (u - 2));
        float z = Z(flat), deep = MathF.Max(.01f, MathF.Min(corner, z - Door));
        if (u <= 1.6f)
        {
            float a = (u - 1) / .6f * MathF.PI / 2;
            return new(flat + corner * MathF.Sin(a), y, z - deep * (1 - MathF.Cos(a)));
        }
        return new(r.Half, y, float.Lerp(z - deep, Door, (u - 1.6f) / .4f));
    }

    /// How far ahead the skin is at a place across the front.
    public float Front(float x, float y)
    {
        x = MathF.Abs(x);
        float from = 0, to = 2;
        for (int i = 0; i < 18; i++)
        {
            float middle = (from + to) / 2;
            if (At(middle, y).X < x) from = middle;
            else to = middle;
        }
        return At(from, y).Z;
    }

    /// Lines on which sheets must bend.
    public float[] CutU(Forge f) => f.Level switch
    {
        0 => [-1.45f, -1.3f, -1.15f, -1, -.66f, -.33f, 0, .33f, .66f, 1, 1.15f, 1.3f, 1.45f, 1.6f, 2],
        1 => [-1, 0, 1, 1.3f, 1.6f],
        _ => [0, 1.3f],
    };

    public float[] CutV(Forge f)
    {
        if (!Round) return Rows.Select(r => r.Y).ToArray();
        int n = f.Level == 0 ? 14 : f.Level == 1 ? 5 : 3;
        return Enumerable.Range(0, n + 1).Select(i => float.Lerp(Low, High, i / (float)n)).ToArray();
    }
}
