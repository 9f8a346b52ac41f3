namespace Roadmirth.World;

/// The lot between two shops in dry land: flagstones up to the pavement, tables, and behind them a wall with what needs no water.
sealed partial class HouseMason
{
    /// Weak computers do without them.
    static readonly Prop broom = Plants.Broom with { IsLush = true }, agave = Plants.Agave with { IsLush = true };

    /// Each shop has the one on its right, and the one on its left if nobody lives there.
    void Courts()
    {
        const float neighbour = 14, alone = 6;
        if (Free(1) is > 2.4f and var right) Court(1, Math.Min(right, neighbour));
        if (Free(-1) > neighbour) Court(-1, alone);
    }

    /// How many metres it is to the next house.
    float Free(int side)
    {
        const float step = .25f, farthest = 8;
        float half = 0;
        while (half < farthest && IsOpen(side, half + step)) half += step;
        return 2 * half;
    }

    void Court(int side, float wide)
    {
        const float wall = .1f;
        float middle = side * (hx + wide / 2), back = hz - 1.2f;
        var court = new ShopYard(ground, Vector3.Transform(new(middle, 0, back + .3f), pose), Vector3.TransformNormal(Vector3.UnitZ, pose));
        court.Pave(paving, farPaving, soil, Hex(style.Flags), wide / 2 - wall);
        Inlay.Lay(pieces, court, wide / 2 - wall, style.Trim, isWoven: true);
        Wall(new(middle - wide / 2 + wall, back), new(middle + wide / 2 - wall, back));
        for (float x = .7f; x < wide - .5f; x += 1.1f)
        {
            Plant(trimDice.Next(3) == 0 ? broom : Plants.Oleander, side * (hx + x), back - .8f, 1.1f + .5f * trimDice.NextSingle());
            if (trimDice.Next(3) > 0) Plant(trimDice.Next(2) == 0 ? agave : Plants.LowLavender, side * (hx + x), back + .75f, .7f);
        }
        var trees = Trees.Get("cottonwood").Shapes;
        Grown(trees[trimDice.Next(trees.Length)], wide * .2f, 2.4f, .62f + .1f * trimDice.NextSingle());
        Grown(Plants.YoungCactus, wide * -.2f, 1.5f, 1);
        int tables = (int)(wide / 4.4f);
        for (int i = 0; i < tables; i++)
            Streets.PutTable(pieces, 3 * trimDice.Next(4), Vector3.Transform(On(middle + wide * ((i + .5f) / tables - .5f), hz + 1.2f + 1.4f * (i % 2), .06f), pose), heading + 20 * i);

        void Grown(Prop prop, float aside, float behind, float size) => pieces.PutLoose(prop, Vector3.Transform(On(middle + side * aside, back - behind, -.05f), pose), trimDice.Next(360), size, trunk: .4f);
    }
}
