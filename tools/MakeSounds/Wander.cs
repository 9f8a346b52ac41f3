namespace Roadmirth.MakeSounds;

/// Slow random movement between −1 and 1 that closes on itself: the same at phase 0 and 1.
sealed class Wander(uint seed, int points)
{
    readonly float[] values = [.. Enumerable.Range(0, points).Select(i => new Hiss(seed * 977 + (uint)i * 131 + 7).Next())];

    public float At(double phase)
    {
        double place = (phase - Math.Floor(phase)) * values.Length;
        int before = (int)place % values.Length;
        return Wave.Between(values[before], values[(before + 1) % values.Length], Ease.Smooth(0, 1, (float)(place - Math.Floor(place))));
    }
}
