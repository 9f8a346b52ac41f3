using System.Threading.Tasks;

namespace Roadmirth.World;

/// Groups of rocks and bushes in the open land between the verge and the woods, so that the middle distance has something
/// to show. Dry land has more of them.
sealed class Outcrops(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    const double cell = 17, reach = 170;
    readonly bool isDesert = region.Record.Ground.Strata > .6f, isNorthern = region.Record.Ground.SnowFrom > 0;

    public void Build(Pieces pieces)
    {
        int rows = (int)(2 * region.Half / cell);
        var parts = new Pieces[rows];
        Parallel.For(0, rows, Crew.Same, j =>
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
        double chance = dice.NextDouble(), company = Noise.At(x / 70, z / 70, 41);
        if (chance > (isDesert ? .6 : .50) * Smooth(.30, .70, company) || ground.FromRoad(x, z) > reach || !IsOpen(x, z, 12)) return;
        bool isRocky = Noise.At(x / 120, z / 120, 42) > (isDesert ? .5f : .58f);
        if (isRocky) Put(isDesert && chance < .2 ? Plants.Slab : Plants.Boulder, x, z, (isDesert ? 1.1f : .6f) + (isDesert ? 2.1f : 1.3f) * dice.NextSingle() * dice.NextSingle());
        for (int k = isRocky ? 2 : 0; k < 7; k++)
        {
            var (sin, cos) = Math.SinCos(dice.NextDouble() * 6.28);
            double away = 1.6 + 5.5 * dice.NextDouble();
            Put(isRocky && k < 4 ? Plants.Boulder : isNorthern && k == 6 ? Plants.Sapling : k == 5 && !isDesert ? region.IsSouthern ? Plants.Broom : Plants.Briar : Plants.Bush, x + sin * away, z + cos * away, isRocky && k < 4 ? .25f + .5f * dice.NextSingle() : .5f + .9f * dice.NextSingle());
        }

        void Put(Prop prop, double px, double pz, float size)
        {
            if (!IsOpen(px, pz, 8) || Fences.RunThrough(region, ground.FromPavement(px, pz), 1.3f * size)) return;
            float shade = .88f + .24f * dice.NextSingle();
            var tint = prop == Plants.Boulder || prop == Plants.Slab ? cover.Stones : !isDesert ? Vector3.One : prop == Plants.Bush ? new(.95f, .90f, .86f) : new Vector3(1.05f, .70f, .52f);
            pieces.Put(prop, ground.On(px, pz, -.25 * size), dice.Next(360), size, tint * shade);
            if ((prop == Plants.Boulder || prop == Plants.Slab) && size > .5f && ground.FromPavement(px, pz) < 30) pieces.Block(ground.On(px, pz, -.5), new(size * 2.2f, size + .5f, size * 2.2f), dice.Next(360));
        }
    }

    bool IsOpen(double x, double z, double edge) => ground.FromPavement(x, z) > edge && ground.FromWater(x, z) > 2 && ground.Normal(x, z).Y > .88f
        && clearings.IsFree(x, z, 5) && cover.FieldAt(x, z) is null or { Crop: "meadow" } && cover.WoodAt(x, z) is not { Density: "closed" }
        && !Array.Exists(region.Record.SetPieces, piece => (piece.X - x) * (piece.X - x) + (piece.Z - z) * (piece.Z - z) < piece.KeepClearRadius * piece.KeepClearRadius);
}
