namespace Roadmirth.Models;

/// One row of a bonnet: place along the truck, half width, height of the top, radius of the shoulder.
public record struct BonnetRow(float Z, float Half, float Top, float Shoulder);

/// Skin of a bonnet. u runs from the middle (0) to the shoulder (1), round it (2), then down the side in metres; v is z.
public sealed class BonnetShape
{
    /// From the windscreen to the nose.
    public required BonnetRow[] Rows { get; init; }
    public float Crown { get; init; } = .04f;
    public float Low { get; init; } = 1;

    public BonnetRow Row(float z)
    {
        int k = 0;
        while (k < Rows.Length - 2 && z > Rows[k + 1].Z) k++;
        var (o, a, b, c) = (Rows[Math.Max(0, k - 1)], Rows[k], Rows[k + 1], Rows[Math.Min(Rows.Length - 1, k + 2)]);
        float t = Math.Clamp((z - a.Z) / (b.Z - a.Z), 0, 1);
        float Soft(Func<BonnetRow, float> f)
        {
            float m0 = (f(b) - f(o)) / (b.Z - o.Z) * (b.Z - a.Z), m1 = (f(c) - f(a)) / (c.Z - a.Z) * (b.Z - a.Z), t2 = t * t, t3 = t2 * t;
            return f(a) * (2 * t3 - 3 * t2 + 1) + m0 * (t3 - 2 * t2 + t) + f(b) * (3 * t2 - 2 * t3) + m1 * (t3 - t2);
        }
        return new(z, Soft(r => r.Half), Soft(r => r.Top), Soft(r => r.Shoulder));
    }

    public Vector3 At(float u, float z)
    {
        if (u < 0) return At(-u, z) * new Vector3(-1, 1, 1);
        var r = Row(z);
        float flat = r.Half - r.Shoulder, side = r.Top - Crown - r.Shoulder;
        if (u <= 1) return new(u * flat, r.Top - Crown * u * u, z);
        if (u >= 2) return new(r.Half + .03f * MathF.Min(1, u - 2), side - (u - 2), z);
        float a = (u - 1) * MathF.PI / 2;
        return new(flat + r.Shoulder * MathF.Sin(a), side + r.Shoulder * MathF.Cos(a), z);
    }

    public float Bottom(float z) => 2 + MathF.Max(.05f, Row(z).Top - Crown - Row(z).Shoulder - Low);

    public float[] CutU(Forge f) => f.Level switch
    {
        0 => [-2, -1.75f, -1.5f, -1.25f, -1, -.5f, 0, .5f, 1, 1.25f, 1.5f, 1.75f, 2],
        1 => [-2, -1.5f, -1, 0, 1, 1.5f, 2],
        _ => [-1.5f, 1.5f],
    };

    public float[] CutZ(Forge f)
    {
        int n = f.Level == 0 ? 12 : f.Level == 1 ? 4 : 1;
        return Enumerable.Range(0, n + 1).Select(i => float.Lerp(Rows[0].Z, Rows[^1].Z, i / (float)n)).ToArray();
    }
}
