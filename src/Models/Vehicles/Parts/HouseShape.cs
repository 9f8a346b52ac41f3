namespace Roadmirth.Models;

/// Windows and roof of a car: a soft ring at the belt, another at the roof, skin between.
/// u: 0 middle of the windscreen, 1–2 front pillar, 2–3 side, 3–4 rear pillar, 5 middle of the rear window. v: 0 belt, 1 roof.
public sealed class HouseShape
{
    public required float Belt { get; init; }
    public required float Top { get; init; }
    public required (float front, float rear, float half) Low { get; init; }
    public required (float front, float rear, float half) High { get; init; }
    public float Corner { get; init; } = .18f;
    public float Bow { get; init; } = .10f;
    /// Bulge of the sides.
    public float Barrel { get; init; } = .02f;
    public float Rise { get; init; } = .05f;

    public Vector3 At(float u, float v)
    {
        if (u < 0) return At(-u, v) * new Vector3(-1, 1, 1);
        float f = float.Lerp(Low.front, High.front, v), r = float.Lerp(Low.rear, High.rear, v),
            w = float.Lerp(Low.half, High.half, v) + Barrel * 4 * v * (1 - v), c = Corner, y = float.Lerp(Belt, Top, v);
        float flat = w - c;
        float Bend(float x) => Bow * x * x / (w * w);
        if (u <= 1) return new(u * flat, y, f - Bend(u * flat));
        if (u <= 2)
        {
            float a = (u - 1) * MathF.PI / 2;
            return new(flat + c * MathF.Sin(a), y, f - Bend(flat) - c * (1 - MathF.Cos(a)));
        }
        float front = f - Bend(flat) - c, rear = r + Bend(flat) * .5f + c;
        if (u <= 3) return new(w, y, float.Lerp(front, rear, u - 2));
        if (u <= 4)
        {
            float a = (u - 3) * MathF.PI / 2;
            return new(flat + c * MathF.Cos(a), y, rear - c * MathF.Sin(a));
        }
        float x = flat * (5 - u);
        return new(x, y, r + Bend(x) * .5f);
    }

    public float[] CutU(Forge f) => f.Level switch
    {
        0 => [-1, -.5f, 0, .5f, 1, 1.33f, 1.66f, 2, 3, 3.33f, 3.66f, 4, 4.5f, 5],
        1 => [0, 1, 1.5f, 2, 3, 3.5f, 4, 5],
        _ => [1.5f, 3.5f],
    };

    public float[] CutV(Forge f) => f.Level == 0 ? new[] { .33f, .66f } : [];
}
