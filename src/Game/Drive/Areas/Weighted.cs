namespace Roadmirth.Game.Drive;

/// Picks by weight: who weighs twice as much comes up twice as often, who weighs nothing never.
static class Weighted
{
    public static T? Pick<T>(IReadOnlyList<T> from, Func<T, float> weight, Chance chance) where T : class
    {
        float total = 0, sum = 0;
        foreach (var one in from) total += MathF.Max(0, weight(one));
        if (total <= 0) return null;
        float drawn = chance.Between(0, total);
        foreach (var one in from) if (weight(one) > 0 && (sum += weight(one)) >= drawn) return one;
        return null;
    }

    /// Between both ends, leaning to the least at 0 and to the most at 1.
    public static int Count(int least, int most, float lean, Chance chance)
    {
        if (least >= most) return least;
        float power = MathF.Pow(2, 3 * (1 - 2 * Math.Clamp(lean, 0, 1)));
        return Math.Clamp((int)MathF.Round(least + MathF.Pow(chance.Between(0, 1), power) * (most - least)), least, most);
    }
}
