namespace Roadmirth.World;

/// Tall flowers beside country roads: long drifts, each of one kind with some guests, and calm grass between them. Behind some of them stand shrubs and stones.
sealed class Drifts(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
{
    /// Metres between the clumps of a drift, and the nearest of them to the road's edge.
    const double step = 1.2, near = 2.6;

    /// Ribbons beside the road and ovals on the land behind it: how far from its edge, how far from one to the next, half their length and their depth.
    static readonly (double From, double To, double Apart, double Long, double Deep)[] rows = [(3.6, 7, 20, 10, 1.8), (10, 32, 16, 9, 3.4)];

    readonly Prop[] kinds = Of(region.Record.Id);

    static Prop[] Of(string region) => region[^1] switch
    {
        '1' => [TallFlowers.Lupins, TallFlowers.Marguerites, TallFlowers.Fireweed, TallFlowers.Lupins, TallFlowers.Plumes, TallFlowers.Coneflowers],
        '2' => [TallFlowers.TallPoppies, TallFlowers.Lavender, TallFlowers.Plumes, TallFlowers.Marguerites, TallFlowers.Lavender],
        '3' => [TallFlowers.TallPoppies, TallFlowers.Cornflowers, TallFlowers.Coneflowers, TallFlowers.Plumes, TallFlowers.Marguerites],
        _ => [],
    };

    public void Build(Pieces pieces)
    {
        if (kinds.Length == 0) return;
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                foreach (var (from, to, apart, half, deep) in rows)
                {
                    var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 67 + side * (int)to));
                    int number = dice.Next(kinds.Length);
                    for (double s = 20; s < curve.Length - 20; s += apart * (.5 + dice.NextDouble()))
                    {
                        double away = from + (to - from) * dice.NextDouble(), size = .65 + .7 * dice.NextDouble(), turn = to * (dice.NextDouble() - .5);
                        if (region.PavementAt(road, s) != null || region.Has(road, "tunnel", s, 20) || region.Has(road, "bridge", s, 12) || !Streets.IsOpen(region, mouths, road, s, side, 12)) continue;
                        var at = curve.At(s);
                        var middle = at.Beside(side * (region.WidthAt(road, s) / 2 + away));
                        number += 1 + dice.Next(2);
                        Grow(pieces, new(middle.X, middle.Z, middle.Y, at.Heading + turn), half * size, deep * size, kinds[number % kinds.Length], kinds[(number + 1) % kinds.Length], dice);
                    }
                }
    }

    /// An oval that thins out towards its rim.
    void Grow(Pieces pieces, Pose middle, double length, double deep, Prop main, Prop guest, Random dice)
    {
        for (double a = -length; a < length; a += step)
            for (double b = -deep; b < deep; b += step)
            {
                double along = a + step * dice.NextDouble(), across = b + step * dice.NextDouble(), rim = along * along / (length * length) + across * across / (deep * deep);
                float chance = dice.NextSingle(), size = dice.NextSingle();
                int turn = dice.Next(360);
                var at = middle.Beside(across + .9 * Math.Sin(along * .35), along).At;
                if (rim + .5 * chance > 1.1 || !IsOpen(at.X, at.Z)) continue;
                var foot = ground.Surface(at.X, at.Z);
                pieces.Put(chance > .86f ? guest : main, foot, turn, .78f + .4f * size, cover.Dye(foot, ground.Normal(at.X, at.Z)));
            }
    }

    bool IsOpen(double x, double z)
    {
        float edge = ground.FromPavement(x, z);
        return edge > near && !GroundCover.IsMown(edge, x, z) && ground.FromWater(x, z) > 2 && ground.Normal(x, z).Y > .82f && clearings.IsFree(x, z, 1.5) && !Patchwork.IsTrack(x, z)
            && cover.FieldAt(x, z) is null or { Crop: "meadow" } && cover.WoodAt(x, z) is not { Density: "closed" } && !region.IsKeptClear(x, z);
    }
}
