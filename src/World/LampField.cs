namespace Roadmirth.World;

/// All lamps of a region that never move. Their light is found once for each corner of the world, so that a night costs
/// the same with ten lamps or a thousand.
sealed class LampField(double half)
{
    const float cell = 24;
    readonly int count = (int)(2 * half / cell) + 2;
    List<(Vector3 At, float Reach, float Strength, bool IsIndoors)>?[] cells = [];

    /// One indoors shines out of windows: at what is around its house, not at that.
    public void Add(Vector3 at, float reach, float strength = 1, bool isIndoors = false)
    {
        if (cells.Length == 0) cells = new List<(Vector3, float, float, bool)>?[count * count];
        for (int j = Cell(at.Z - reach); j <= Cell(at.Z + reach); j++)
            for (int i = Cell(at.X - reach); i <= Cell(at.X + reach); i++) (cells[j * count + i] ??= []).Add((at, reach, strength, isIndoors));
    }

    int Cell(float value) => Math.Clamp((int)((value + half) / cell), 0, count - 1);

    /// From 0 to 1.
    public float At(Vector3 p) => MathF.Min(1, MathF.Sqrt(Sum(p, withIndoors: true)));

    /// On the walls and roofs of houses, which have lamps of their own.
    public float OnHouses(Vector3 p, LampField own) => MathF.Min(1, MathF.Sqrt(.35f * Sum(p, withIndoors: false) + own.Sum(p, withIndoors: true)));

    float Sum(Vector3 p, bool withIndoors)
    {
        if (cells.Length == 0 || cells[Cell(p.Z) * count + Cell(p.X)] is not { } here) return 0;
        float sum = 0;
        foreach (var (at, reach, strength, isIndoors) in here)
        {
            if (isIndoors && !withIndoors) continue;
            float near = 1 - Vector3.DistanceSquared(at, p) / (reach * reach);
            float above = at.Y - p.Y;
            if (near > 0) sum += near * near * near * strength * (1 - .75f * Smooth(2.5, -1, above)) * Smooth(14, 10, above); // lamps have shades, and bridges keep their light from what lies below
        }
        return sum;
    }
}
