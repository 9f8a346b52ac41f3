/*
 * Strews plants and stones over a square region by walking a grid of 2.2 by 2.2 cells and giving
 * each cell its chance. Build runs Grow over strips in parallel, each filling Pieces of its own,
 * then joins them and lets Fringe lay short grass along the verges. Grow takes a place through a
 * chain of tests, from water over slopes, scree, woods and fields to open land, and most of them
 * end the search once they fit. Chance comes from dice tied to the cell and noise read at the
 * place, so the threads need no common generator.
 */
using System.Threading.Tasks;

namespace Roadmirth.World;

/// Small plants and stones, thick beside the roads and thinner with distance. The ground's cover decides what grows.
sealed class Meadow(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    /// <summary>
    /// Both the step of the walk and the divisor that numbers the cells for the dice, so the two
    /// must stay equal. Half of it would mean four times as many tries.
    /// </summary>
    const double cell = 2.2;
    /// Grass and flowers are seen near the road, shrubs farther out.
    const float reach = 56, shrubReach = 95, carpet = 11;
    /// <summary>
    /// A fixed number rather than one per processor, because each strip starts its rows at its own
    /// border: another count would move the rows and with them the plants.
    /// </summary>
    const int strips = 16;
    /// <summary>
    /// Dyed looks props up here and gives those it finds the colour of their ground. A new grass
    /// that is not listed keeps the colour it was painted with.
    /// </summary>
    static readonly Prop[] grasses = [Plants.Turf, Plants.Lawn, Plants.Grass, Plants.DryGrass, Plants.Tussock, Plants.Daisies, Plants.Buttercups, Plants.Bells, Plants.Poppies, Plants.Parsley];
    static readonly Vector3 sage = new(.82f, .88f, .84f), ruddy = new(1.18f, .96f, .90f);
    readonly bool isDesert = region.Record.Ground.IsDesert;

    public void Build(Pieces pieces, List<EdgeRun> edges)
    {
        var parts = new Pieces[strips];
        double wide = 2 * region.Half / strips;
        Parallel.For(0, strips, Crew.OfRegion, k =>
        {
            // Each strip writes only to its own slot and its own Pieces, so no lock is needed.
            parts[k] = pieces.Like();
            for (double z = -region.Half + k * wide; z < -region.Half + (k + 1) * wide; z += cell)
                for (double x = -region.Half; x < region.Half; x += cell) Grow(parts[k], x, z);
        });
        // Joined in the order of the strips, not in the order the threads finish, so the outcome
        // does not hang on timing.
        foreach (var part in parts) pieces.Add(part);
        foreach (var run in edges.Where(e => e.Kind == EdgeKind.Verge)) Fringe(pieces, run);
    }

    void Grow(Pieces pieces, double x, double z)
    {
        // Measured at the corner of the grid, before the shift below, as a first sieve. Only what
        // is put before the test against reach can stand as far out as this.
        if (ground.FromRoad(x, z) > shrubReach) return;
        // Floor, because a cast alone rounds toward zero: x = -1 and x = 1 would both give 0 and
        // share their dice.
        int i = (int)Math.Floor(x / cell), j = (int)Math.Floor(z / cell);
        // a and b shift the plant by up to half a cell and later vary its size, c picks kind and
        // turn, chance decides whether anything grows. Since they are reused, a test on one of
        // them also narrows what later tests on it can meet.
        float a = Noise.Dice(i, j, 1), b = Noise.Dice(i, j, 2), c = Noise.Dice(i, j, 3), chance = Noise.Dice(i, j, 4);
        double px = x + (a - .5) * cell, pz = z + (b - .5) * cell;
        float edge = ground.FromPavement(px, pz);
        float tall = GroundCover.IsDitch(edge) ? 1 : GroundCover.Tall(px, pz);
        bool isMown = GroundCover.IsMown(edge, px, pz), isTall = !isDesert && !isMown && tall > .25f * b;
        // Beyond 9 from the pavement the share of filled cells falls evenly until reach: at 32.5,
        // halfway, it is .32, and tall growth raises that to .48. Below 9 tall growth comes to
        // 1.29, so there it fills each cell.
        float thick = edge < 9 ? .86f : isDesert ? .70f : float.Lerp(.52f, .12f, Math.Min(1, (edge - 9) / (reach - 9)));
        if (edge < 1.5 || chance > thick * (isTall ? 1.5f : 1)) return;
        float water = ground.FromWater(px, pz);
        if (water < -1.2 || !clearings.IsFree(px, pz, 3) || Patchwork.IsTrack(px, pz)) return;
        if (!isDesert && cover.IsInFace(px, pz)) return; // grass would stick out of it
        var (normal, foot) = (ground.Normal(px, pz), ground.Surface(px, pz));
        float shade = .94f + .12f * c;
        var tint = new Vector3(shade, shade, shade * .97f);
        void Put(Prop prop, float size, float sink = 0) => pieces.Put(prop, foot - Vector3.UnitY * sink, c * 720, size, tint * Dyed(cover, prop, foot, normal));

        // The shore takes everything from 1.2 inside the water to 1.2 outside. Stones may lie at
        // any depth here, while reeds need ground less than .3 below the water level; where it is
        // deeper the cell stays empty.
        if (water < 1.2)
        {
            const float shallow = .3f; // a brook's middle is deeper
            bool isReedy = c < .66 && region.Record.Ground.ShoreWidth < 4;
            if (!isReedy || foot.Y > ground.WaterLevel(px, pz) - shallow) Put(isReedy ? Plants.Reeds : Plants.Stone, .7f + .6f * a);
            return;
        }
        bool isBank = !isDesert && normal.Y < .93f && !cover.IsNearRock(px, pz) && (cover.IsEarth || ground.IsBank(px, pz)); // nobody mows so steep a slope
        bool isBlooming = GroundCover.Bloom(px, pz) > (isBank ? .5f : edge < 14 ? .61f : .66f); // most where nobody mows, and beside the road
        if (isDesert && edge > 2.5f && normal.Y < .97f && (normal.Y > .72f || ground.IsBank(px, pz)))
        {
            // Stones of boulder size keep 5 away from the pavement. The product a * b is small
            // more often than large, so big plants are rare.
            if (OnSand(px, pz, c) is { } one && (edge > 5 || one != RedStones.Boulder)) Put(one, Size(one, a * b), one == Plants.Bush || one == RedStones.Boulder ? .15f : 0);
            return;
        }
        if (normal.Y < .80f && !isBank) { if (c < .035) Put(Plants.Bush, .5f + .5f * a, .1f); return; }
        // The dice in the threshold fray the rim of the scree: at a value of .57 about half the
        // cells count as scree, those with b below .5.
        if (cover.Scree(px, pz) > .12f + .9f * b)
        {
            // In the desert, places with a from .3 up get a thicket or nothing, and stones share
            // the rest: boulders where c is below .07, chips only where a is below .1. A boulder's
            // turn comes from a, since c below .07 would turn them all within some 50 degrees.
            if (isDesert && a >= .3f && AtFoot(px, pz, chance, c) is { } finder) Put(finder, .6f + .8f * b);
            else if (!isDesert || a < (c < .07f ? .3f : .1f)) pieces.Put(c >= .07f ? isDesert ? RedStones.Chips : Plants.Rubble : isDesert ? RedStones.Boulder : Plants.Boulder, foot, a * 720, c < .07f ? .4f + 6 * c : .7f + .7f * a, tint * cover.Stones);
            return;
        }
        if (edge > 6 && cover.WoodAt(px, pz) is { Density: Density.Closed }) { Put(UnderTrees(c, out float size), size * (.8f + .5f * a), .1f); return; }
        if (edge > 6 && cover.FieldAt(px, pz) is { Crop: not "meadow" }) return;
        if (!isDesert && edge > GroundCover.Verge(px, pz) && Patchwork.IsCut(px, pz, region.IsSouthern) && Patchwork.Farmed(ground, cover, px, pz, foot.Y, normal.Y))
        {
            // Chance has already passed the test against thick, so this keeps about half of what
            // is left, and small.
            if (chance < .5f * thick) Put(Plants.Grass, .4f + .3f * a);
            return;
        }
        if (isDesert)
        {
            if (Dry(px, pz, edge, a, c) is not { } plant) return;
            // The square of b keeps most plants near their base size: b = .5 adds .2, and only b
            // near 1 adds .8.
            float size = (plant == Plants.DryGrass ? .75f : plant == Plants.Bush ? .25f + .45f * Smooth(.60, .76, GroundCover.Drift(px, pz)) : .7f) + .8f * b * b; // shrubs are tallest amid their own
            if (plant == Plants.Cactus || plant == Plants.YoungCactus) pieces.PutLoose(plant, foot, c * 720, size, trunk: .5f, tint: tint * Dyed(cover, plant, foot, normal));
            else Put(plant, size, plant == RedStones.Boulder ? .2f : 0);
            return;
        }
        // Does not return: this lawn lies beneath whatever the lines below still add to the cell.
        if (edge < carpet && !isMown && !isTall && !isBank) Put(Plants.Lawn, 1.05f + .5f * b); // between them one sees each blade from the road
        // Ends all growth beyond reach. Nearer, calm land keeps only cells with a chance up to
        // .22.
        if (edge > reach || !isMown && !isTall && !isBank && !isBlooming && chance > .22f) return; // calm land lies farther out
        if (isMown && !isBank)
        {
            Put(Plants.Lawn, .9f + .4f * b); // short grass fills the verge, with what blooms again between two cuts
            // Left out where something blooms, since the flowers further down then come on top of
            // the lawn and the cell would get two kinds.
            if (!isBlooming && Noise.At(px / 9, pz / 9, 41) > .54f) Put(Noise.At(px / 27, pz / 27, 43) < .5f ? Plants.Daisies : Plants.Buttercups, .5f + .25f * a);
        }
        else if (edge is > 5.5f and < 22 && c < .04f * Smooth(.50, .62, Noise.At(px / 26, pz / 26, 42)))
        {
            Put(Plants.Bush, .35f + .4f * a, .1f);
            return;
        }
        // The noise changes slowly, so neighbours get the same kind. Tall growth below is held low
        // at the pavement: at an edge of 1.5 its size is multiplied by .7, and from 3 on by 1.
        if (isBlooming && c < .93f) Put(Bloom(Noise.At(px / 43, pz / 43, 32)), (isBank ? 1.2f : .8f) + .5f * a); // flowers keep company
        else if (isTall || isBank) Put(tall < .45f && !isBank ? Plants.Grass : c > .45f && edge > 2.6f && Noise.At(px / 13, pz / 13, 44) > .68f ? Plants.Parsley : Plants.Tussock, (.4f + .4f * tall + .6f * a) * Math.Min(1, .4f + .2f * edge));
        else if (c < .12f * Smooth(.60, .74, Noise.At(px / 24, pz / 24, 35))) Put(Plants.Stone, .5f + .7f * a);
        else if (!isMown) Put(c < .16f ? Plants.DryGrass : Plants.Grass, .75f + .6f * a);
    }

    /// On slopes of sand stones gather in some places, tufts and low shrubs in others.
    public static Prop? OnSand(double x, double z, float chance)
    {
        // Stony places stay mostly bare. Elsewhere grown runs from .3 to 1 and scales both limits,
        // so that at 1 shrubs take c up to .14 and grass up to .58, at .3 only up to .042 and
        // .174.
        float stony = Noise.At(x / 12, z / 12, 47);
        if (stony > .54f) return chance < .05f ? RedStones.Chips : chance is > .24f and < .28f ? RedStones.Boulder : null;
        float grown = .3f + .7f * Smooth(.34, .50, Noise.At(x / 9, z / 9, 48));
        return chance < .14f * grown ? Plants.Bush : chance < .58f * grown ? Plants.DryGrass : chance > .95f ? RedStones.Chips : null;
    }

    public static float Size(Prop onSand, float chance) => onSand == RedStones.Chips ? .9f + .9f * chance : onSand == Plants.DryGrass ? .55f + .6f * chance : .42f + .75f * chance;

    /// Where rain runs down red walls, thickets grow at their foot, with flowers at their rims.
    static Prop? AtFoot(double x, double z, float chance, float kind)
    {
        // Below .46 nothing grows. Up to .56 lies the rim with its flowers; above it shrubs take
        // kinds up to .55, so that only Paintbrush is left beside them.
        float thicket = Noise.At(x / 13, z / 13, 65);
        return chance > .42f || thicket < .46f ? null : kind < .09f ? thirsty : thicket > .56f && kind < .55f ? sheltered : kind < .5f ? TallFlowers.Lupins : TallFlowers.Paintbrush;
    }
    static readonly Prop sheltered = Plants.Bush with { IsLush = true }, thirsty = Plants.Agave with { IsLush = true };

    /// Dry land grows in drifts: grass around sage, stones and blossoms at their rims, between them sand with tufts, and gravel.
    static Prop? Dry(double x, double z, float edge, float a, float c)
    {
        // The bounds stand in falling order, so the bonus grows toward the road.
        float drift = GroundCover.Drift(x, z) + .10f * Smooth(15, 6, edge); // rain that runs off the road feeds them
        float family = Smooth(.60, .68, Noise.At(x / 37, z / 37, 45)), thicket = Smooth(.38, .50, Noise.At(x / 90, z / 90, 46));
        // The tests on c go from rare to common. The wide range for shrubs below would otherwise
        // swallow these few.
        if (c < .001f + .024f * family && edge > 16) return a < .45f ? Plants.Cactus : a < .8f ? Plants.YoungCactus : Plants.Agave; // behind what drivers read
        if (c < .003f && edge > 5) return Plants.Agave;
        if (c < .5f * thicket * Smooth(.58, .70, drift) && edge > 3) return c < .012f ? RedStones.Boulder : Plants.Bush;
        // What is chosen above may stand out to shrubReach; the smaller growth below ends here.
        if (edge > reach) return null;
        if (drift < .50f)
        {
            if (edge > 3 && Noise.At(x / 7, z / 7, 50) > .66f) return c < .5f ? Plants.DryGrass : c < .68f ? RedStones.Chips : c < .82f ? Plants.Bush : null; // islands where something took hold
            if (GroundCover.Gravel(x, z) > .5f) return null; // wind keeps it bare
            if (a < .45f && edge is > 3 and < 28 && Noise.At(x / 17, z / 17, 34) > .56f) return Plants.Bush;
            return a < .9f && GroundCover.Tufts(x, z) > .62f ? Plants.DryGrass : null;
        }
        if (drift < .58f && c > .82f) return RedStones.Chips;
        if (Noise.At(x / 11, z / 11, 31) > .56f && c > .55f) return a < .7f ? Plants.Buttercups : Plants.Bells;
        return a < .75f ? drift < .56f || c < .3f ? Plants.Grass : Plants.DryGrass : null;
    }

    Prop Bloom(float place) => region.Record.Ground.Farmed && !region.IsSouthern
        ? place < .42f ? Plants.Daisies : place < .60f ? Plants.Buttercups : Plants.Bells
        : place < .50f ? Plants.Poppies : place < .60f ? Plants.Daisies : Plants.Buttercups;

    /// <summary>
    /// The size is only a base, which Grow multiplies by .8 to 1.3. The limits are running sums:
    /// ferns take 42 in a hundred, stumps the 2 between .68 and .70.
    /// </summary>
    Prop UnderTrees(float chance, out float size)
    {
        (var prop, size) = chance switch
        {
            < .42f => (Plants.Fern, 1.3f), < .56f => (Plants.Bush, .9f), < .68f => region.Record.Ground.SnowFrom > 0 ? (Plants.Sapling, 1.1f) : (Plants.Bush, 1.2f), < .70f => (Plants.Stump, .9f), < .73f => (Plants.Toadstool, 1.3f), < .76f => (Plants.Boulder, .6f), _ => (Plants.DryGrass, 1.2f),
        };
        return prop;
    }

    /// Grass takes the colour of its ground, and so do the stones of red land, where shrubs are grey.
    public static Vector3 Dyed(GroundCover cover, Prop prop, Vector3 foot, Vector3 normal) => Array.IndexOf(grasses, prop) >= 0 ? cover.Dye(foot, normal) * (cover.IsDesert ? sage : Vector3.One)
        : !cover.IsDesert ? Vector3.One : prop == Plants.Bush ? Vector3.Lerp(new(.90f, .80f, .90f), new(1.22f, 1.02f, 1.50f), Smooth(.44f, .56f, Noise.At(foot.X / 34, foot.Z / 34, 38))) : prop == Plants.Stone || prop == RedStones.Boulder || prop == RedStones.Chips ? cover.Colour(foot, normal) / Plants.Stonework * ruddy : Vector3.One;

    /// Short grass creeps over the gravel and hides its straight edge.
    void Fringe(Pieces pieces, EdgeRun run)
    {
        // Seeded by where the run begins, so that the same run gets the same tufts. It needs at
        // least one point.
        var dice = new Random((int)run.Points[0].Position.X * 31 + (int)run.Points[0].Position.Z);
        for (int i = 0; i + 1 < run.Points.Length; i++)
        {
            var (a, b) = (run.Points[i], run.Points[i + 1]);
            // One tuft for each .9 of length, rounded down, but at least one: a stretch of 4 gets
            // four, one of .5 still gets one.
            int count = Math.Max(1, (int)(Vector3.Distance(a.Position, b.Position) / .9f));
            for (int k = 0; k < count; k++)
            {
                // Each tuft has its own share of the stretch, so none bunch up. The root draws
                // them outward, between .30 and 1.90 from the edge.
                var p = Vector3.Lerp(a.Position, b.Position, (k + dice.NextSingle()) / count) + a.Out * (.30f + 1.6f * MathF.Sqrt(dice.NextSingle()));
                float size = .45f + .35f * dice.NextSingle();
                int turn = dice.Next(360);
                // Skips only after all dice are thrown, so a clearing does not move the tufts
                // behind it. Desert keeps one in three.
                if (isDesert && k % 3 > 0 || !clearings.IsFree(p.X, p.Z, 2)) continue;
                p = ground.Surface(p.X, p.Z);
                pieces.Put(Plants.Lawn, p, turn, size, cover.Dye(p, Vector3.UnitY));
            }
        }
    }
}
