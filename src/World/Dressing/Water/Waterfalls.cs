namespace Roadmirth.World;

/// White water that follows the rock down, with foam where it lands.
static class Waterfalls
{
    static readonly Vector3 foam = Hex(0xCBDFEA), blue = Hex(0x4F86A6);

    /// How far it falls before a steep wall, whose rock would hide it.
    const float free = 2.2f, step = 1.5f, edge = 20;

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
        Vector3[] ledges = region.Record.Ground.IsDesert ? [.. Ledges(new(ground, foot with { Y = 0 }, way, edge, 2, 0, float.MinValue, isTiered: true), foot.Y)] : [];
        var mesh = ledges.Length > 0 ? pieces.LitMesh(at => .55f - .35f * Smooth(foot.Y, top, at.Y)) : new MeshBuilder(); // lamps at its foot: it would be black before moonlit rock
        mesh.LitAs = Vector3.Normalize(-way + Vector3.UnitY * .8f);
        var dice = new Random(3);
        float half = region.Record.Id[^1] switch { '2' => 9, '4' => 6, _ => 15 };
        float end = ledges.Length > 0 ? ledges.Length * step : 24;
        if (ledges.Length > 0) Strand(-.72f * half, 1.44f * half, 0, .6f, 0); // before a sunlit wall one would see through the others
        for (float o = -half; o < half;)
        {
            // strands of their own, some before others, which fan out on their way down; rock shows between those at the sides
            float wide = .35f + .9f * dice.NextSingle(), out1 = 1.1f * dice.NextSingle(), tone = dice.NextSingle(), from = o, outer = Math.Abs(o + wide / 2) / half;
            o += wide * (1 + .5f * outer * dice.NextSingle());
            Strand(from, wide, out1, tone, ledges.Length > 0 ? 0 : -9 + 4 * outer * dice.NextSingle());
        }

        void Strand(float from, float wide, float out1, float tone, float start)
        {
            for (float s = start; s < end; s += step)
            {
                Vector3 a = P(s, from), b = P(s, from + wide), c = P(s + step, from + wide), d = P(s + step, from);
                if (d.Y >= a.Y - .4f) mesh.Wall(-way + Vector3.UnitY, Colour(s), Colour(s + step), a, b, c, d);
            }

            Vector3 P(float along, float across)
            {
                if (ledges.Length > 0) return ledges[Math.Clamp((int)MathF.Round(along / step), 0, ledges.Length - 1)] - way * out1 + side * (across * (1.2f - .02f * along) + MathF.Sin(along * .4f + from) * .3f);
                var p = foot + way * along + side * (across * (1.12f - .02f * along) + MathF.Sin(along * .4f + from) * .3f);
                var on = ground.On(p.X, p.Z, .4f + .3f * Noise.Dice((int)(along * 2), (int)(from * 9), 31));
                return on - way * ((free + out1) * Smooth(0, .16, (top - on.Y) / (top - foot.Y))); // it bends over the rim
            }

            Vector3 Colour(float along) => Vector3.Lerp(blue, foam, Math.Clamp(.9f * tone * tone + .6f * Noise.Dice((int)(along * 2), (int)(from * 9), 32) - .12f + .6f * Smooth(4, -2, along), 0, 1));
        }
        pieces.Add(Engine.Ground.Solid, mesh, float.MaxValue);
        for (int i = 0; i < 26; i++)
        {
            var p = foot + side * ((dice.NextSingle() - .5f) * half * 3) - way * (dice.NextSingle() * 9 - 3);
            pieces.Smoke.Add(new(p with { Y = ground.Height(p.X, p.Z) + 1 + 5 * dice.NextSingle() * dice.NextSingle() }, 4 + dice.NextSingle() * 4, 4, new(.86f, .92f, .97f), .26f, false));
        }
    }

    /// Level beds stand upright, one tier behind the other: it falls freely, and springs from the top of each. From its foot to the rim.
    static IEnumerable<Vector3> Ledges(RockPost cliff, float foot)
    {
        const float drop = 2.6f, jump = 1.5f, above = .5f, spring = 5.5f, clear = 4.2f; // beds stand out by as much
        float rim = cliff.Rim + above;
        for (float y = foot; y < rim; y += drop)
        {
            yield return cliff.Point(y, clear);
            float low = y, high = Math.Min(y + drop, rim);
            if (cliff.Into(high) - cliff.Into(low) < jump) continue;
            while (high - low > .1f)
                if ((low + high) / 2 is var middle && cliff.Into(middle) - cliff.Into(y) < jump) low = middle;
                else high = middle;
            y = Math.Min(high + spring, rim);
            yield return cliff.Point(low, clear) with { Y = y };
            yield return cliff.Point(high, clear) with { Y = y + .1f };
        }
        yield return cliff.Point(cliff.Rim, clear) with { Y = rim };
        yield return cliff.Point(cliff.Rim, -6) with { Y = rim + .1f };
    }
}
