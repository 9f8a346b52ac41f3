namespace Roadmirth.World;

/// A generator's own chance: the same seed gives the same.
public sealed class SeededDice(int seed)
{
    readonly Chance chance = new((ulong)(uint)seed);

    /// From 0 up to 1, but never 1 itself.
    public float Share() => chance.Share();
    public int Index(int count) => chance.Index(count);

    public float Between(float low, float high) => low + (high - low) * chance.Share();

    /// A range may be given either way round. One of no width costs no draw.
    public float PickRange(Vector2 range)
    {
        float low = Math.Min(range.X, range.Y), high = Math.Max(range.X, range.Y);
        return high - low <= Math.Max(1e-6f * Math.Max(MathF.Abs(low), MathF.Abs(high)), 8 * float.Epsilon) ? low : Between(low, high);
    }

    /// Both ends included.
    public int Between(int least, int most) => least < most ? least + chance.Index(most - least + 1) : least;

    /// Any that isn't empty. It draws until it meets one, at most as often as there are slots.
    public string? Pick(string[] slots)
    {
        for (int left = slots.Length; left > 0; left--) if (slots[chance.Index(slots.Length)] is not "" and var found) return found;
        return null;
    }
}
