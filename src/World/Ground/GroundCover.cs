using System.Threading.Tasks;

namespace Roadmirth.World;

/// What covers the ground where: woods, fields, rock and water, and the colour that follows from it.
sealed class GroundCover
{
    readonly Layout region;
    readonly GroundShape ground;
    readonly Patches woods, fields, rocks;
    readonly Landmark? fall;
    readonly (Area Ground, Vector3 Soil)[] worked;
    readonly Vector3 lush, dry, deep, high, rock, paleRock, shore;
    readonly GroundLook look;

    public GroundCover(Layout region, GroundShape ground)
    {
        (this.region, this.ground, look) = (region, ground, region.Record.Ground);
        fall = region.Record.Landmarks.FirstOrDefault(l => l.Id == "Waterfall");
        (lush, dry, deep, high) = (Hex(look.Lush), Hex(look.Dry), Hex(look.Deep), Hex(look.High));
        (rock, paleRock, shore) = (Hex(look.Rock), Hex(look.PaleRock), Hex(look.Shore));
        var terrain = region.Record.Terrain;
        worked = [.. region.Record.SetPieces.Where(piece => piece.IsWorked).Select(piece => (piece.Ground, Soil(piece.Kind)))];
        woods = new(region, terrain.Woods.Select(w => w.Area));
        fields = new(region, terrain.Fields.Select(f => f.Area));
        rocks = new(region, terrain.Features.Where(f => f.Edge != null).Select(f => f.Area!), 50);
    }

    public Wood? WoodAt(double x, double z) => woods.At(x, z) is >= 0 and var k ? region.Record.Terrain.Woods[k] : null;
    public Field? FieldAt(double x, double z) => fields.At(x, z) is >= 0 and var k ? region.Record.Terrain.Fields[k] : null;
    public bool IsNearRock(double x, double z) => rocks.At(x, z) >= 0;

    /// How thick what has fallen from a face of rock lies there, at its foot.
    public float Scree(double x, double z)
    {
        if (rocks.At(x, z) is not (>= 0 and var k) || rocks[k].Contains(x, z)) return 0;
        float reach = 9 + 20 * Noise.At(x / 24, z / 24, 92);
        return Smooth(reach, reach * .4, rocks[k].FromOutline(x, z)) * Smooth(2.5, 8, ground.FromPavement(x, z));
    }

    /// By how much stones here differ from grey ones.
    public Vector3 Stones => Vector3.Lerp(rock, paleRock, .6f) / Hex(0xAEA497);

    static readonly Vector3 needles = Hex(0x54583A), moss = Hex(0x455E36), gold = Hex(0x94803F), leaves = Hex(0x666639), snow = Hex(0xE2E9F3), bloom = Hex(0xC9BC6A), straw = Hex(0x958A62);

    public Vector3 Colour(Vector3 p, Vector3 normal)
    {
        float broad = Noise.Layers(p.X / 130, p.Z / 130, 3, 40), patch = Noise.At(p.X / 23, p.Z / 23, 50);
        var c = Mix(lush, dry, Smooth(.48, .72, broad) * .55 + patch * .14);
        c = Mix(c, deep, Smooth(.50, .26, broad) * .75);
        c = Mix(c, high, Smooth(look.HighFrom, look.HighFrom + 65, p.Y) * .7);
        var field = FieldAt(p.X, p.Z);
        if (field != null) c = Crops.Colour(c, field, p.X, p.Z);
        else if (look.Farmed && Patchwork.Farmed(ground, this, p.X, p.Z, p.Y, normal.Y)) c = Patchwork.Colour(c, p.X, p.Z, region.IsSouthern);
        if (field is null or { Crop: "meadow" }) c = Grown(c, p.X, p.Z);
        if (look.SnowFrom > 0) c = Mix(c, straw, .75 * Smooth(look.SnowFrom - 80, look.SnowFrom - 45, p.Y + 14 * patch)); // frost has bleached the grass
        if (WoodAt(p.X, p.Z) is { } trees)
        {
            float share = trees.Density switch { "closed" => .85f, "loose" => .4f, _ => .12f } * Smooth(5, 14, ground.FromPavement(p.X, p.Z));
            var litter = trees.Trees switch { "larch" => gold, "spruce" or "pine" or "umbrella pine" => needles, _ => leaves };
            c = Mix(c, Mix(litter, moss, patch), share);
            // seen from where nobody drives, a wood is all crowns
            if (trees.Density == "closed") c = Mix(c, Hex(Trees.Get(trees.Trees).Far) * (.60f + .3f * patch), .9f * Smooth(25, 80, ground.FromPavement(p.X, p.Z)));
        }
        foreach (var (site, soil) in worked)
            if (site.Within(p.X, p.Z, fray)) c = Mix(c, soil * (.86f + .24f * patch), (site.Contains(p.X, p.Z) ? 1 : Smooth(fray, 0, site.FromOutline(p.X, p.Z))) * (.95 - .28 * Smooth(.55, .8, Noise.At(p.X / 7, p.Z / 7, 52))));
        float scree = Scree(p.X, p.Z);
        c = Mix(c, Mix(rock, paleRock, .25 + .6 * Noise.At(p.X / 3.1, p.Z / 3.1, 93)), scree * .78);
        float water = ground.FromWater(p.X, p.Z);
        c = Mix(c, shore, Smooth(look.ShoreWidth + 3.5, look.ShoreWidth, water) * .85);
        float cliff = Smooth(.87, .73, normal.Y), streak = Noise.At(p.X / 2.6, p.Z / 2.6, 91);
        float band = .5f + .5f * MathF.Sin(p.Y * .9f + patch * 5);
        c = Mix(c, Mix(rock, paleRock, band * look.Strata + streak * (1 - look.Strata)) * (.84f + .24f * streak), cliff);
        if (fall is { } wet) // spray darkens the rock
            c *= 1 - .42f * Smooth(34, 12, Math.Sqrt((p.X - wet.X) * (p.X - wet.X) + (p.Z - wet.Z) * (p.Z - wet.Z))) * cliff;
        if (look.SnowFrom > 0) c = Mix(c, snow, Smooth(look.SnowFrom, look.SnowFrom + 30, p.Y + 22 * patch + 45 * Math.Max(cliff, scree)) * Smooth(.5, .72, normal.Y)); // the first stays on cold stone
        return c * (.94f + (Noise.Dice((int)(p.X * 10), (int)(p.Z * 10), 3) - .5f) * .05f);
    }

    /// Metres over which bare earth goes over into grass.
    const float fray = 3.5f;

    Vector3 Soil(string kind) => kind switch { "forestry" => Hex(0x776049), "ploughing" => Hex(0xA3956C), "roadworks" => Hex(0x5A5450), _ => Mix(shore, Hex(0x948470), .6f) };

    /// Grass grows in tufts, dries here and stays dark there, and is worn beside roads; where flowers keep company one sees it from afar.
    Vector3 Grown(Vector3 c, double x, double z)
    {
        float tuft = Noise.At(x / 6.1, z / 6.1, 51) * .65f + Noise.At(x / 2.7, z / 2.7, 52) * .35f;
        c = Mix(c * (.86f + .28f * tuft), deep, .46 * Smooth(.56, .80, tuft));
        float damp = Noise.Layers(x / 41, z / 41, 2, 53);
        c = Mix(c, dry, .40 * Smooth(.47, .35, damp));
        c = Mix(c, deep, .75 * Smooth(.53, .68, damp));
        if (look.Strata > .6f) return c;
        float mown = Mown(x, z), verge = Smooth(6, 1.5, ground.FromPavement(x, z));
        c = Mix(c, straw, (.1 + .3 * tuft) * mown * verge);
        c = Mix(c, deep, .5 * (1 - mown) * verge);
        return Mix(c, bloom, .16 * Smooth(.58, .80, Noise.At(x / 19, z / 19, 31)) * (.5 + tuft));
    }

    /// Whether somebody cuts the grass beside the road there: 1, or lets it grow up to the gravel: 0.
    public static float Mown(double x, double z) => Smooth(.47, .63, Noise.At(x / 75, z / 75, 54));

    /// Finds the first of many areas that a point lies in: at once inside and outside, exactly at their rims.
    sealed class Patches
    {
        const short none = -1, rim = -2;
        readonly Lattice grid;
        readonly Area[] areas;
        readonly double margin;
        readonly short[] cells;

        public Patches(Layout region, IEnumerable<Point[]> outlines, double margin = 0)
        {
            this.margin = margin;
            grid = new(region.Reach, 6);
            areas = [.. outlines.Select(ring => new Area(region.Beyond(ring)))];
            cells = new short[grid.Size];
            Parallel.For(0, grid.Count, Crew.Same, j => { for (int i = 0; i < grid.Count; i++) cells[j * grid.Count + i] = Sort(grid.At(i), grid.At(j)); });
        }

        short Sort(double x, double z)
        {
            for (int k = 0; k < areas.Length; k++)
            {
                if (!areas[k].Within(x, z, margin + grid.Step)) continue;
                return areas[k].Contains(x, z) && areas[k].FromOutline(x, z) > grid.Step ? (short)k : rim;
            }
            return none;
        }

        public Area this[int k] => areas[k];

        public int At(double x, double z)
        {
            int found = cells[grid.Index(x, z)];
            if (found != rim) return found;
            for (int k = 0; k < areas.Length; k++) if (margin > 0 ? areas[k].Within(x, z, margin) : areas[k].Contains(x, z)) return k;
            return none;
        }
    }
}
