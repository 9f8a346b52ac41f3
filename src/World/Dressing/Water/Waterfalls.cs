namespace Roadmirth.World;

/// Water that comes over a wall of rock in veils, breaks on ledges, and lands in a cloud of spray. The shader lets it fall (fall.frag).
static class Waterfalls
{
    /// How far it falls before a steep wall, whose rock would hide it; how far sheets hang before each other.
    const float free = 2.2f, apart = 1.1f;
    const float step = 1.5f, edge = 20;
    static readonly Vector3 white = new(.90f, .95f, 1);
    const int sheets = 2;
    public const int Columns = 6;

    public static void Build(Pieces pieces, Layout region, GroundShape ground, Landmark mark)
    {
        var foot = new Vector3((float)mark.X, (float)mark.Y, (float)mark.Z);
        // it falls from the highest ground around its foot
        var (way, top) = (Vector3.UnitX, float.MinValue);
        for (int k = 0; k < 24; k++)
        {
            var out1 = new Vector3(MathF.Sin(k * MathF.Tau / 24), 0, MathF.Cos(k * MathF.Tau / 24));
            float y = ground.Height(foot.X + out1.X * 26, foot.Z + out1.Z * 26);
            if (y > top) (way, top) = (out1, y);
        }
        var side = new Vector3(way.Z, 0, -way.X);
        bool isTiered = region.Record.Ground.IsDesert;
        float half = region.Record.Id[^1] switch { '2' => 9, '4' => 6, _ => 13 };
        Vector3[] middle = isTiered ? [.. Leap(new(ground, foot with { Y = 0 }, way, edge, 2, 0, float.MinValue, isTiered: true), foot.Y)] : [];
        for (int sheet = 0; sheet < sheets; sheet++)
        {
            float wide = half * (1 - .3f * sheet), out1 = apart * sheet;
            var lines = Enumerable.Range(0, Columns + 1).Select(k => 2f * k / Columns - 1).Select(u => (Share: u, Line: isTiered ? Tiers(u * wide, out1) : Veil(u * wide, out1))).ToArray();
            var mesh = isTiered ? pieces.LitMesh(at => .55f - .35f * Smooth(foot.Y, top, at.Y)) : pieces.Mesh(); // lamps at its foot: it would be black before moonlit rock
            mesh.LitAs = -way;
            mesh.Rows(FallingWater.Rows(lines, foot.Y, sheet), -way);
            pieces.Add(Engine.Ground.Fall, [mesh], [float.MaxValue])!.LushLevels = sheet; // weak computers do with the first
        }
        Spray(pieces, ground, foot, side, way, half, isTiered ? 11 : 26);
        if (!isTiered) Plant(pieces, region, ground, foot, side, way, half, top);

        // from its rim to its foot
        Vector3[] Tiers(float across, float out1)
        {
            float rim = middle[0].Y;
            return [.. middle.Select(at => at - way * out1 + side * (across * float.Lerp(.62f, 1.2f, Smooth(rim - 3, foot.Y, at.Y))))];
        }

        Vector3[] Veil(float across, float out1)
        {
            const float from = 24, to = -1.5f, ledge = .52f, leap = 1.5f; // metres; the third as a share of its height
            var line = new List<Vector3>();
            for (float s = from; s >= to; s -= step)
            {
                var p = foot + way * s + side * (across * (1.12f - .012f * s));
                var on = ground.On(p.X, p.Z, .4f);
                float fallen = Math.Clamp((top - on.Y) / (top - foot.Y), 0, 1);
                on -= way * ((free + out1) * Smooth(0, .16f, fallen) + leap * Smooth(ledge - .1f, ledge, fallen)); // it bends over the rim
                if (line.Count == 0 || on.Y < line[^1].Y + .5f) line.Add(on);
                else line.Add(line[^1]);
            }
            line[^1] = line[^1] with { Y = Math.Min(line[^1].Y, foot.Y) };
            return [.. line];
        }
    }

    /// They stand on both sides of it, on the rim and at its foot: where it has worn the rock down, they find water.
    static void Plant(Pieces pieces, Layout region, GroundShape ground, Vector3 foot, Vector3 side, Vector3 way, float half, float top)
    {
        const int all = 22, low = 8; // the last at its foot
        const float room = 14; // metres from pavement
        var shapes = Trees.Get(new Beds(region.Record.Ground).Tree).Shapes;
        var dice = new Random(7);
        for (int i = 0; i < all; i++)
        {
            float away = half + 2 + (i < low ? 9 : 30) * dice.NextSingle(), into = i < low ? -2 - 3 * dice.NextSingle() : 0, size = (i < low ? .45f : .6f) + .5f * dice.NextSingle();
            var p = foot + side * (i % 2 == 0 ? away : -away);
            while (i >= low && into < 40 && ground.Height(p.X + way.X * into, p.Z + way.Z * into) < top - 2.5f) into++;
            if (i >= low) into += 2 + 7 * dice.NextSingle();
            p += way * into;
            if (ground.FromPavement(p.X, p.Z) > room && ground.FromWater(p.X, p.Z) > 1) pieces.Put(shapes[i % shapes.Length], ground.On(p.X, p.Z, -.2f), dice.Next(360), size);
        }
    }

    static void Spray(Pieces pieces, GroundShape ground, Vector3 foot, Vector3 side, Vector3 way, float half, int clouds)
    {
        var dice = new Random(3);
        for (int i = 0; i < clouds; i++)
        {
            float high = dice.NextSingle() * dice.NextSingle();
            var p = foot + side * ((dice.NextSingle() - .5f) * half * (2.8f - 1.2f * high)) - way * (1 + (1 - high) * dice.NextSingle() * 7);
            pieces.Smoke.Add(new(p with { Y = ground.Height(p.X, p.Z) + 1 + 10 * high }, 5 + dice.NextSingle() * 4, 4.5f, white, .42f - .18f * high, false));
        }
    }

    /// Level beds stand upright, one tier behind the other: it leaps over all of them. From its rim to its foot.
    static IEnumerable<Vector3> Leap(RockPost cliff, float foot)
    {
        const float drop = 2, above = .4f, clear = 4.2f, bend = 4; // beds stand out by as much; metres until it falls
        float rim = cliff.Rim + above, high = rim - foot, reach = 0;
        for (float fallen = drop; fallen < high; fallen += drop) reach = Math.Max(reach, (cliff.Into(cliff.Rim) - cliff.Into(rim - fallen)) / MathF.Sqrt(fallen / high));
        yield return cliff.Point(cliff.Rim, -6) with { Y = rim };
        for (float fallen = 0; fallen < high + drop; fallen += fallen < bend ? .5f : drop)
            yield return cliff.Point(cliff.Rim, clear * MathF.Sqrt(Math.Min(fallen / bend, 1)) + reach * MathF.Sqrt(fallen / high)) with { Y = Math.Max(rim - fallen, foot) };
    }
}
