namespace Roadmirth.Engine;

/// How something swings around its place: so many times, and with which share of its strength beyond it. A seed makes
/// it a shake, which goes a new way each time.
public readonly record struct Swing(int Times, float Elasticity, uint Seed = 0)
{
    /// The share of the strength on each axis; 0 at the start and at the end.
    public Vector3 At(float t) => Seed == 0 ? new(Punch(t, Times, Elasticity)) : Shake(t);

    /// Out first, then back beyond its place, less and less.
    public static float Punch(float t, int times, float elasticity)
    {
        float side = MathF.Sin(t * Math.Max(1, times) * MathF.PI) * (1 - t);
        return side < 0 ? side * elasticity : side;
    }

    Vector3 Shake(float t)
    {
        float at = t * Math.Max(1, Times);
        int step = (int)at;
        return Vector3.Lerp(Way(step), Way(step + 1), Ease.Smooth(at - step)) * (1 - t);
    }

    Vector3 Way(int step)
    {
        if (step == 0) return Vector3.Zero;
        var dice = new Chance(Seed + (ulong)step * 7919);
        return new(dice.Between(-1, 1), dice.Between(-1, 1), dice.Between(-1, 1));
    }
}
