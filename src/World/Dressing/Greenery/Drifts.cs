namespace Roadmirth.World;

/// Tall flowers beside country roads: long drifts, each of one kind with some guests, and calm grass between them. Behind some of them stand shrubs and stones.
sealed class Drifts(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
{
    /// Metres between the clumps of a drift, and the nearest of them to the road's edge.
    const double step = 1.1, near = 2.6;
    /// From its edge: shrubs stand no nearer, and flowers go no deeper into a wood.
    const float thickets = 9, shade = 13;

    /// Ribbons beside the road and ovals on the land behind it: how far from its edge, how far from one to the next, half their length and their depth.
    static readonly (double From, double To, double Apart, double Long, double Deep)[] rows = [(3.8, 8, 23, 11, 2), (10, 19, 24, 8, 2.6), (20, 36, 23, 10, 4)];

    /// In dry land drifts lie farther apart, with swept sand between them, and rain has left stones behind.
    readonly double rare = region.Record.Ground.IsDesert ? 1.25 : 1;
    static readonly Prop rubble = RedStones.Chips with { IsLush = true };

    /// What grows in one drift, and what among it.
    readonly (Prop Main, Prop Guest)[] kinds = Of(region.Record.Id);

    /// Weak computers show few of them, and those as from afar.
    readonly Dictionary<Prop, Prop> plain = TallFlowers.All.ToDictionary(static prop => prop, static prop => prop with { Levels = [prop.Levels[^1]], Until = [prop.Until[^1]], IsLush = false, IsPlain = true });
    readonly Prop bush = Plants.Bush with { IsLush = true }, bloom = (region.IsSouthern ? Plants.Broom : Plants.Briar) with { IsLush = true },
        tall = (region.Record.Ground.SnowFrom > 0 ? Plants.Sapling : Plants.Bush) with { IsLush = true };

    static (Prop, Prop)[] Of(string region) => region[^1] switch
    {
        '1' => [(TallFlowers.Lupins, TallFlowers.Marguerites), (TallFlowers.Fireweed, TallFlowers.Lupins), (TallFlowers.Lupins, TallFlowers.Fireweed), (TallFlowers.Marguerites, TallFlowers.Coneflowers)],
        '2' => [(TallFlowers.TallPoppies, TallFlowers.Marguerites), (TallFlowers.Lavender, TallFlowers.Plumes), (TallFlowers.TallPoppies, TallFlowers.Lavender), (TallFlowers.Lavender, TallFlowers.TallPoppies)],
        '3' => [(TallFlowers.TallPoppies, TallFlowers.Cornflowers), (TallFlowers.Marguerites, TallFlowers.TallPoppies), (TallFlowers.Coneflowers, TallFlowers.Plumes), (TallFlowers.TallPoppies, TallFlowers.Marguerites), (TallFlowers.Cornflowers, TallFlowers.Coneflowers)],
        _ => [(TallFlowers.Lupins, TallFlowers.Plumes), (TallFlowers.Primroses, TallFlowers.Lavender), (rubble, TallFlowers.Plumes), (TallFlowers.Paintbrush, TallFlowers.Plumes), (TallFlowers.Lupins, TallFlowers.Primroses)],
    };

    public void Build(Pieces pieces)
    {
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                foreach (var (from, to, apart, half, deep) in rows)
                {
                    var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 67 + side * (int)to));
                    int number = dice.Next(kinds.Length);
                    for (double s = 20; s < curve.Length - 20; s += rare * apart * (.5 + dice.NextDouble()))
                    {
                        double away = from + (to - from) * dice.NextDouble(), size = .65 + .7 * dice.NextDouble(), turn = to * (dice.NextDouble() - .5);
                        if (region.PavementAt(road, s) != null || region.Has(road, SectionKind.Tunnel, s, 20) || (cover.IsDesert || from < thickets) && region.Has(road, SectionKind.Bridge, s, 12) || !Streets.IsOpen(region, mouths, road, s, side, 12)) continue;
                        var at = curve.At(s);
                        var middle = at.Beside(side * (region.WidthAt(road, s) / 2 + away));
                        var (pose, own) = (new Pose(middle.X, middle.Z, middle.Y, at.Heading + turn), new Random((int)(middle.X * 31 + middle.Z)));
                        Grow(pieces, pose, half * size, deep * size, kinds[number++ % kinds.Length], own);
                        if (to > thickets && own.Next(5) == 0) Thicket(pieces, pose.Beside(side * deep * size, half * size * .7), own);
                    }
                }
    }

    /// An oval that thins out towards its rim.
    void Grow(Pieces pieces, Pose middle, double length, double deep, (Prop Main, Prop Guest) kind, Random dice)
    {
        for (double a = -length; a < length; a += step)
            for (double b = -deep; b < deep; b += step)
            {
                double along = a + step * dice.NextDouble(), across = b + step * dice.NextDouble(), rim = along * along / (length * length) + across * across / (deep * deep);
                float chance = dice.NextSingle(), size = dice.NextSingle();
                int turn = dice.Next(360);
                var at = middle.Beside(across + .9 * Math.Sin(along * .35), along).At;
                if (rim + .4 * chance > 1.1 || !IsOpen(at.X, at.Z)) continue;
                var foot = ground.Surface(at.X, at.Z);
                var prop = chance > .86f ? kind.Guest : kind.Main;
                if (prop == rubble && turn % 6 > 0) continue; // sand shows between them
                var dye = prop == rubble ? Meadow.Dyed(cover, RedStones.Chips, foot, Vector3.UnitY) : cover.Dye(foot, ground.Normal(at.X, at.Z));
                pieces.Put(prop, foot, turn, .78f + .4f * size, dye);
                if (!cover.IsDesert && turn % 9 == 0) pieces.Put(plain[prop], foot, turn, .9f + .4f * size, dye);
            }
    }

    /// One that is taller than the others, what leans on it, and one that keeps away.
    void Thicket(Pieces pieces, Pose middle, Random dice)
    {
        double turn = dice.Next(360);
        for (int k = 0; k < 6; k++)
        {
            var (sin, cos) = Math.SinCos(turn + k * 2.4);
            double away = k == 0 ? 0 : k == 5 ? 5.5 : 1.1 + .45 * k;
            var at = middle.Beside(sin * away, cos * away).At;
            float size = (k == 0 ? 1.7f : 1.25f) - .14f * k + .3f * dice.NextSingle(), edge = ground.FromPavement(at.X, at.Z);
            if (edge < thickets || !IsOpen(at.X, at.Z) || !clearings.IsFree(at.X, at.Z, 4) || Fences.RunThrough(region, edge, 1.4f)) continue;
            pieces.Put(k == 0 ? tall : k % 2 == 0 ? bush : bloom, ground.On(at.X, at.Z, -.12), dice.Next(360), size, new(.88f + .24f * dice.NextSingle()));
        }
    }

    bool IsOpen(double x, double z)
    {
        float edge = ground.FromPavement(x, z);
        return edge > near && !GroundCover.IsMown(edge, x, z) && ground.FromWater(x, z) > 2 && ground.Normal(x, z).Y > (!cover.IsDesert && cover.IsBank(x, z) ? .72f : .82f) && clearings.IsFree(x, z, 1.5) && !Patchwork.IsTrack(x, z)
            && cover.FieldAt(x, z) is null or { Crop: "meadow" } && (edge < shade || cover.WoodAt(x, z) is not { Density: Density.Closed }) && !region.IsKeptClear(x, z);
    }
}
