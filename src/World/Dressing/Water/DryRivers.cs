/*
 * Walks each dry river of the region in short steps and strews plants and stones in its bed, and
 * bushes on its banks. Build draws where and what; its inner Put sets the piece on the ground
 * unless pavement is near. The dice start from the length of the river's Id, so the same record
 * gives the same draws.
 */
namespace Roadmirth.World;

/// Dry river beds: what the last flood left lying in them, and the bushes on their banks, which still find water.
static class DryRivers
{
    const double step = 1.7;
    static readonly Vector3 pebbles = new(1.22f, 1.16f, 1.08f), green = new(.98f, 1.04f, 1.0f);

    public static void Build(Pieces pieces, Layout region, GroundShape ground, GroundCover cover)
    {
        var stone = cover.Stones;
        foreach (var river in region.Record.Terrain.DryRivers ?? [])
        {
            var (line, dice) = (new Curve(river.Line, 0), new Random(river.Id.Length));
            for (double s = 0; s < line.Length; s += step)
            {
                // Shares of chance: bush .16, chips .26, boulder .05, and nothing in the bed for
                // the rest.
                double aside = dice.NextDouble() * 2 - 1, chance = dice.NextDouble();
                float size = dice.NextSingle();
                if (chance < .16) Put(Plants.Bush, aside * .4 * river.Width, .4f + .6f * size, .1f, green); // on islands of sand
                else if (chance < .42) Put(RedStones.Chips, aside * .42 * river.Width, .8f + .7f * size, 0, pebbles);
                else if (chance < .47) Put(RedStones.Boulder, aside * .5 * river.Width, .5f + size, .25f, stone);
                int side = chance > .5 ? 1 : -1;
                if (Noise.At(s / 15, side * 3, 59) > .48f) Put(Plants.Bush, side * (river.Width / 2 + 2.2 + 2.4 * Math.Abs(aside)), .7f + 1.1f * size * size, .1f, green);

                void Put(Prop prop, double right, float large, float sunk, Vector3 tint)
                {
                    var at = line.At(s).Beside(right);
                    // The turn is drawn only for what is put, so moved pavement shifts all later
                    // draws of that river.
                    if (ground.FromPavement(at.X, at.Z) > 4) pieces.Put(prop, ground.On(at.X, at.Z, -sunk * large), dice.Next(360), large, tint * (.9f + .2f * size));
                }
            }
        }
    }
}
