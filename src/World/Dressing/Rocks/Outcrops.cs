using System.Threading.Tasks;

namespace Roadmirth.World;

/// Groups of rocks and bushes in the open land between the verge and the woods, so that the middle distance has something
/// to show. In dry land more of them are of rock.
sealed class Outcrops(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    const double cell = 17, reach = 170, grassReach = 50;
    readonly bool isDesert = region.Record.Ground.IsDesert, isNorthern = region.Record.Ground.SnowFrom > 0;

    public void Build(Pieces pieces)
    {
        int rows = (int)(2 * region.Half / cell);
        var parts = new Pieces[rows];
        Parallel.For(0, rows, Crew.OfRegion, j =>
        {
            parts[j] = pieces.Like();
            for (int i = 0; i < rows; i++) Group(parts[j], i, j);
        });
        foreach (var part in parts) pieces.Add(part);
    }

    void Group(Pieces pieces, int i, int j)
    {
        var dice = new Random(i * 7919 + j);
        double x = -region.Half + (i + dice.NextDouble()) * cell, z = -region.Half + (j + dice.NextDouble()) * cell;
        if (dice.NextDouble() > .55 * Smooth(.40, .56, Noise.At(x / 62, z / 62, 41) + (isDesert ? .12f : 0)) || ground.FromRoad(x, z) > reach || !IsOpen(x, z, 9)) return;
        bool isRocky = Noise.At(x / 120, z / 120, 42) > (isDesert ? .5f : .58f);
        double turn = dice.NextDouble() * 6;
        float first = (isDesert && isRocky ? 1.2f : 1.1f) + (isDesert ? 1.7f : .7f) * dice.NextSingle() * dice.NextSingle();
        for (int k = 0; k < 9; k++) // one large, two middling ones that lean on it, and many small ones around them
        {
            var (sin, cos) = Math.SinCos(turn + k * 2.4);
            var (away, size) = k == 0 ? (0, first) : k < 3 ? (1.35f * first, .66f * first) : (first * (1.9f + 1.8f * dice.NextSingle()), .28f + .34f * dice.NextSingle());
            bool isStone = isRocky ? k is not (2 or 5 or 7) : k == 8;
            Put(isStone ? !isDesert ? Plants.Boulder : k > 0 ? RedStones.Boulder : dice.Next(3) switch { 0 => RedStones.Slab, 1 => RedStones.Boulder, _ => RedStones.Balanced } : Shrub(k), x + sin * away, z + cos * away, size);
        }
        if (isDesert && dice.Next(3) == 0 && ground.On(x + first * 2.1, z + first * 1.2) is var tall && IsOpen(tall.X, tall.Z, 16)) // behind what drivers read
            pieces.PutLoose(dice.Next(2) == 0 ? Plants.Cactus : Plants.Agave, tall, dice.Next(360), .8f + .5f * dice.NextSingle(), trunk: .5f);
        for (int k = 0; k < 5 && ground.FromRoad(x, z) < grassReach; k++)
        {
            var (sin, cos) = Math.SinCos(turn + 1 + k * 1.3);
            double px = x + sin * first * 1.9, pz = z + cos * first * 1.9;
            if (IsOpen(px, pz, 3)) pieces.Put(isDesert ? Plants.DryGrass : Plants.Tussock, ground.On(px, pz), dice.Next(360), .7f + .5f * dice.NextSingle(), cover.Dye(ground.On(px, pz), ground.Normal(px, pz)));
        }

        void Put(Prop prop, double px, double pz, float size)
        {
            bool isStone = prop == Plants.Boulder || RedStones.Has(prop);
            if (!IsOpen(px, pz, isStone ? 8 : 5.5) || Fences.RunThrough(region, ground.FromPavement(px, pz), 1.3f * size)) return;
            var tint = isStone ? cover.Stones : isDesert ? new(.82f, .78f, .82f) : Vector3.One;
            pieces.Put(prop, ground.On(px, pz, -.25 * size), dice.Next(360), size, tint * (.88f + .24f * dice.NextSingle()));
            if (isStone && Stops(size, ground.FromPavement(px, pz))) Block(pieces, ground.On(px, pz), size, dice.Next(360));
        }
    }

    /// Small stones only where trucks turn; what is as high as a wheel, wherever one may get to.
    public static bool Stops(float size, float fromPavement) => fromPavement < 30 ? size > .5f : size > 1.3f && fromPavement < 100;

    /// Never as low as a truck's frame: on uneven ground it would get over, and have the stone between itself and its trailer.
    public static void Block(Pieces pieces, Vector3 at, float size, double heading)
    {
        const float buried = .5f, bumper = 1.1f;
        pieces.Block(at - buried * Vector3.UnitY, new(size * 2.2f, MathF.Max(size, bumper) + buried, size * 2.2f), heading);
    }

    Prop Shrub(int number) => number == 6 && isNorthern ? Plants.Sapling : number is 1 or 5 && !isDesert ? region.IsSouthern ? Plants.Broom : Plants.Briar : Plants.Bush;

    bool IsOpen(double x, double z, double edge) => ground.FromPavement(x, z) > edge && ground.FromWater(x, z) > 2 && ground.Normal(x, z).Y > .88f
        && clearings.IsFree(x, z, 5) && cover.FieldAt(x, z) is null or { Crop: "meadow" } && cover.WoodAt(x, z) is not { Density: Density.Closed } && !region.IsKeptClear(x, z)
        && (isDesert || !Patchwork.IsBaled(x, z, region.IsSouthern) || !Patchwork.Farmed(ground, cover, x, z, ground.Height(x, z), ground.Normal(x, z).Y)); // no baler would get through
}
