namespace Roadmirth.World;

/// The flagstones before a shop, from its wall to the pavement, which they go over into without a step.
sealed class ShopYard
{
    /// How far the pavement covers their end, as distances from roads count it.
    const float end = .9f;
    const float farthest = 15, step = .25f, above = .05f;

    readonly GroundShape ground;
    readonly Vector3 wall, way, along;

    /// Wall: the middle of the shop's front. Way: out of it.
    public ShopYard(GroundShape ground, Vector3 wall, Vector3 way) => (this.ground, this.wall, this.way, along) = (ground, wall, way, new(way.Z, 0, -way.X));

    /// How many metres it is to the pavement, or no way at all.
    public float Deep(float aside)
    {
        for (float away = 0; away < farthest; away += step)
            if (At(aside, away) is var at && ground.FromPavement(at.X, at.Z) < end) return away;
        return 0;
    }

    public Vector3 On(float aside, float away) => On(aside, away, Deep(aside));

    Vector3 On(float aside, float away, float deep)
    {
        Vector3 near = Ground(aside, 0), here = Ground(aside, away);
        if (deep > 0) here.Y = Math.Max(here.Y, float.Lerp(near.Y, Ground(aside, deep).Y + .12f, Math.Clamp(away / deep, 0, 1)));
        return here + Vector3.UnitY * above;
    }

    Vector3 At(float aside, float away) => wall + along * aside + way * away;
    Vector3 Ground(float aside, float away) => At(aside, away) is var at ? ground.Surface(at.X, at.Z) : default;

    /// Flowers along both of its sides. Only strong computers show them.
    public void Plant(Pieces pieces, Func<Vector3, Prop?> flowers, float half)
    {
        const float beside = .85f, apart = 1.05f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (float away = .6f, deep = Deep(side * half); away < deep - .3f; away += apart)
                for (int row = 0; row < 2; row++)
                {
                    var foot = Ground(side * (half + beside + row * apart), away + row * apart / 2);
                    if (ground.FromPavement(foot.X, foot.Z) > end && flowers(foot) is { } prop) pieces.Put(prop, foot, away * 77, .9f);
                }
    }

    /// Half: of the shop's width. Soil: banks of grass on both sides.
    public void Pave(MeshBuilder mesh, MeshBuilder far, MeshBuilder soil, Vector3 colour, float half)
    {
        const float wide = 1.34f, row = 1.66f; // of the pavement's flags
        const int slabs = 5; // so many of them are one from afar
        int across = (int)MathF.Round(half * 2 / wide);
        float[] deep = [.. Enumerable.Range(0, across + 1).Select(i => Deep(Aside(i)))];
        if (deep.Min() < row) return;
        for (int i = 0; i < across; i++)
        {
            int rows = (int)MathF.Ceiling(deep[i] / row);
            for (int k = 0; k < rows; k++) Roadside.Flag(mesh, i == 0 || i == across - 1 || k == 0 || k == rows - 1 ? colour * .86f : colour, P(i, k), P(i + 1, k), P(i + 1, k + 1), P(i, k + 1));

            Vector3 P(int column, int number) => On(Aside(column), deep[column] * number / rows, deep[column]);
        }
        for (int i = 0, next; i < across; i = next)
        {
            next = Math.Min(i + slabs, across);
            far.Face(Vector3.UnitY, colour, On(Aside(i), 0, deep[i]), On(Aside(next), 0, deep[next]), On(Aside(next), deep[next], deep[next]), On(Aside(i), deep[i], deep[i]));
        }
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Rim(side, deep[side < 0 ? 0 : across]);

        float Aside(int column) => half * (2f * column / across - 1);

        // a kerb towards the grass
        void Rim(int side, float deep)
        {
            const float kerb = .2f, bank = 2;
            const int pieces = 4;
            Vector3 P(float aside, int number, float up) => On(side * half, deep * number / pieces, deep) + along * (side * aside) + Vector3.UnitY * up;
            for (int i = 0; i < pieces; i++)
            {
                Roadside.Kerb(mesh, P(0, i, .03f), P(0, i + 1, .03f), P(kerb, i + 1, .03f), P(kerb, i, .03f));
                Roadside.Kerb(mesh, P(kerb, i, .03f), P(kerb, i + 1, .03f), P(kerb + .05f, i + 1, -.1f), P(kerb + .05f, i, -.1f), isSide: true);
            }
            soil.Rows([.. Enumerable.Range(0, pieces + 1).Select(i => ((Vector3, Vector3)[])[(P(kerb + .02f, i, -.04f), Vector3.One), (Ground(side * (half + bank), deep * i / pieces) - Vector3.UnitY * .15f, Vector3.One)])]);
        }
    }
}
