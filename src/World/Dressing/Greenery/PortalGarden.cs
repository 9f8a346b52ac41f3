/*
 * Dresses one end of a tunnel with plants, and with gulls by the sea. Plant works out which way
 * the portal looks, then goes by the region: a desert gets five bushes and nothing more, other
 * land gets creepers at the coping and shrubs on both slopes, and the south gets cypresses too.
 * Slope and Cypresses test the ground at each spot and drop those that don't suit, while creepers
 * and gulls are placed by pillar and coping alone.
 */
namespace Roadmirth.World;

/// What hangs over a tunnel's portal and grows on the bare slopes beside it, and by the sea who sits there.
static class PortalGarden
{
    static readonly Prop ivy = Creepers.Make("ivy", null),
        scrub = Plants.Bush with { IsLush = true }, gull = new("sitting gull", [Gull(20), Gull(8)], [40, 160], Shadow: true);

    /// Pillar: the middle of one, beside the road; its coping is that high.
    public static void Plant(Pieces pieces, Layout region, GroundShape ground, Station at, int way, double pillar, double top)
    {
        var facing = at.Ahead * way;
        double heading = at.Heading + (way > 0 ? 0 : 180);
        // Share counts in pillar distances from the station. Way turns its sign together with
        // facing, so a positive share is on the same hand at either end as one looks along facing.
        Vector3 On(double share, double up, float before) => at.Beside(way * share * pillar, top + up) + facing * before;
        if (region.Record.Ground.IsDesert)
        {
            for (int i = 0; i < 5; i++) pieces.Put(Plants.Bush, On(.26 * (i - 2.2 + .5 * Noise.Dice(i, 1, 98)), .3, -.3f), i * 70, .6f + .3f * Noise.Dice(i, 2, 98));
            return;
        }
        // more on one side; the name stays free
        foreach (var (share, up, before, size) in (ReadOnlySpan<(double, double, float, float)>)[(1, .5, 2.6f, 1.05f), (.80, .4, 1.35f, 1.3f), (.74, -2.2, 1.1f, .8f), (-1.03, .5, 2.6f, .7f), (-.80, .4, 1.35f, .75f)])
            pieces.Put(region.IsSouthern ? Creepers.Bougainvillea : ivy, On(share, up, before), heading, size);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Slope(pieces, region, ground, at, facing, side, pillar + 3);
        // This distance is signed, unlike the one for Slope, so they stand on one side alone, the
        // one with more creeper. With a pillar at 6 and a way of -1 they begin at -14.
        if (region.IsSouthern) Cypresses(pieces, ground, at, facing, way * (pillar + 8));
        if (!region.IsByTheSea) return;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) pieces.Put(gull, On(side, 1.85, .9f), heading + side * 50, 1.6f);
        foreach (double share in (ReadOnlySpan<double>)[-.48, -.38, .52]) pieces.Put(gull, On(share, .95, .5f), heading + share * 160, 1.5f);
    }

    /// A group of them parts the portal from bare rock beside it.
    static void Cypresses(Pieces pieces, GroundShape ground, Station at, Vector3 facing, double from)
    {
        var shape = Trees.Get("cypress").Shapes[0];
        foreach (var (aside, before, tall) in (ReadOnlySpan<(float, float, float)>)[(0, 2.5f, 12), (2.4f, 3.6f, 16), (4.6f, 2.6f, 14), (7.2f, 3.4f, 10)])
        {
            // The sign of from carries each one outwards: from -14, an aside of 2.4 leads to
            // -16.4. Only X and Z of this point are used further on.
            var foot = at.Beside(from + Math.Sign(from) * aside) + facing * before;
            if (ground.FromPavement(foot.X, foot.Z) < 6) continue;
            foot = ground.On(foot.X, foot.Z, -.15);
            // Turns of 0, 144, 276 and 432 degrees keep the one shape from looking copied.
            pieces.Put(shape, foot, 60 * aside, tall / 10);
            pieces.Block(foot, new(.045f * tall, 4, .045f * tall), 0);
        }
    }

    /// Shrubs where it is too steep for grass, and between them carpets of flowers, each of one kind.
    static void Slope(Pieces pieces, Layout region, GroundShape ground, Station at, Vector3 facing, int side, double from)
    {
        const int shrubs = 120, above = 60, carpets = 20, plants = 11;
        const float broad = 24, high = 20, length = 7; // metres
        Prop[] flowers = region.IsSouthern ? [Plants.Oleander, Plants.LowBroom, Plants.LowLavender] : [Plants.LowLavender, Plants.Jessamine, Plants.LowSage];
        float Dice(int i, int seed) => Noise.Dice(i, side, seed);
        for (int i = 0; i < shrubs; i++)
        {
            // Of each twelve the south gets one broom, one briar, three bushes and seven scrub.
            // Elsewhere the guard fails for 0, which falls through to a fourth bush.
            var prop = (i % 12) switch { 0 when region.IsSouthern => Plants.Broom, 1 => Plants.Briar, < 5 => Plants.Bush, _ => scrub };
            Grow(prop, broad * Dice(i, 101), high * Dice(i, 102), i * 70, .9f + 1.3f * Dice(i, 103));
        }
        // A negative aside takes back up to all of from, so these lie between the road's line and
        // the slope; both sides together cover the tunnel's breadth.
        for (int i = 0; i < above; i++) Grow(scrub, (float)-from * Dice(i, 107), 5 + 30 * Dice(i, 108), i * 70, 1.2f + 1.5f * Dice(i, 109)); // over the tunnel, behind its rocks
        for (int i = 0; i < carpets; i++)
            for (int k = 0; k < plants; k++)
            {
                // Thick is 1 in the middle of a carpet and about .17 at its ends (k = 0 gives
                // along -.45), so it tapers like a lens.
                float along = (k + .5f) / plants - .5f, thick = 1 - 4 * along * along, chance = Dice(i * plants + k, 104);
                // Steps of .618 spread the carpets without clumps: 0, 14.8, 5.7 and 20.5 metres
                // for the first four. Depth is drawn by i alone, so a carpet's plants stay
                // together.
                Grow(flowers[i % flowers.Length], broad * (i * .618f % 1) + length * along, high * Dice(i, 106) + 1.6f * thick * (chance - .5f), k * 70, .8f + .5f * thick + .3f * chance);
            }

        void Grow(Prop prop, float aside, float behind, int turn, float size)
        {
            const float steep = .84f;
            var foot = at.Beside(side * (from + aside)) - facing * behind;
            // A normal's Y of .84 is a slope of about 33 degrees. Gentler spots are dropped
            // without another try, so the counts above are upper limits.
            if (ground.Normal(foot.X, foot.Z).Y <= steep) pieces.Put(prop, ground.On(foot.X, foot.Z, -.1), turn, size);
        }
    }

    /// <summary>
    /// Its feet are at height 0 and its beak points along Z, so it is put at the height it stands
    /// on and turned by heading. The legs end at .2, inside the body, whose underside is at .17.
    /// </summary>
    static Mesh Gull(int faces)
    {
        Vector3 white = Hex(0xF6F3EC), grey = Hex(0x8C98A2), yellow = Hex(0xF0B23C);
        var mesh = new MeshBuilder();
        mesh.Puff(new(0, .30f, 0), new(.13f, .13f, .27f), white, white * .8f, 0, 1, faces);
        mesh.Puff(new(0, .37f, -.08f), new(.125f, .08f, .27f), grey, grey * .9f, 0, 2, faces); // folded wings
        mesh.Puff(new(0, .52f, .20f), new(.09f), white, white * .85f, 0, 3, faces);
        mesh.Tube(new(0, .51f, .27f), new(0, .48f, .41f), .03f, .008f, 4, yellow, false);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) mesh.Tube(new(s * .05f, 0, .02f), new(s * .05f, .2f, .02f), .014f, .014f, 3, yellow, false);
        return mesh.ToMesh();
    }
}
