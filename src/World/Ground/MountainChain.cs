namespace Roadmirth.World;

/// Mountains along the horizon in two rows, the farther ones higher and paler.
sealed class MountainChain(Skyline[] sides, double half, HorizonPaint paint)
{
    /// How far beyond the land they stand, how high the lowest and the highest are, how many would stand all around, how wide they are for their
    /// height, and how much of their colour the air has taken.
    readonly record struct Row(float Away, float Low, float High, int Count, float Wide, float Air);

    static readonly Row[] rows = [new(2050, 210, 430, 12, 2.3f, .10f), new(3500, 640, 1180, 15, 1.5f, .26f)];

    public void Build(Pieces pieces)
    {
        foreach (var (away, low, high, count, wide, air) in rows)
            for (int k = 0; k < count; k++)
            {
                float Dice(int of) => Noise.Dice(k, of + (int)away, 57);
                float around = (k + .5f * Dice(1)) / count, share = Share(around), tall = float.Lerp(low, high, Dice(2)) * share;
                if (share < .3f) continue;
                var (sin, cos) = MathF.SinCos(around * MathF.Tau);
                new Mountain(paint, new Vector2(sin, cos) * ((float)half + away + 400 * Dice(3)), tall * wide * (1 + .3f * Dice(4)), tall, k + count * (int)away, air, Dice(5) < .5f).Build(pieces, 2);
            }
    }

    /// Whether nobody sees the land behind them there.
    public bool Hides(Vector3 at) => at.Plan().Length() > half + rows[1].Away && Share(MathF.Atan2(at.X, at.Z) / MathF.Tau) == 1;

    /// How high they rise at a share of the way around: each side of the land goes over into the next at the corners.
    float Share(float around)
    {
        float quarter = (around + 1) % 1 * 4, next = Smooth(.36, .64, quarter % 1);
        float Of(int side) => sides[side % 4] == Skyline.Mountains ? 1 : 0;
        return float.Lerp(Of((int)quarter), Of((int)quarter + 1), next);
    }
}
