using System.Threading.Tasks;

namespace Roadmirth.World;

/// What covers the ground where: woods, fields, rock and water, and the colour that follows from it.
sealed partial class GroundCover
{
    readonly Layout region;
    readonly GroundShape ground;
    readonly Patches woods, fields, rocks;
    readonly Harvest?[] harvests;
    readonly Landmark? fall;
    readonly (Area Ground, Vector3 Soil)[] worked;
    readonly Vector3 lush, dry, deep, high, rock, paleRock, shore;
    public bool IsDesert { get; }
    /// Without any rock: slopes are as green as the rest.
    public bool IsEarth { get; }
    readonly GroundLook look;
    readonly Beds beds;
    readonly List<TunnelMouth> tunnels;

    public GroundCover(Layout region, GroundShape ground)
    {
        (this.region, this.ground, look) = (region, ground, region.Record.Ground);
        fall = region.Record.Landmarks.FirstOrDefault(l => l.Id == "Waterfall");
        (lush, dry, deep, high) = (Hex(look.Lush), Hex(look.Dry), Hex(look.Deep), Hex(look.High));
        (rock, paleRock, shore) = (Hex(look.Rock), Hex(look.PaleRock), Hex(look.Shore));
        (IsDesert, beds, tunnels) = (look.IsDesert, new(look), TunnelMouth.All(region));
        var terrain = region.Record.Terrain;
        worked = [.. region.Record.SetPieces.Where(piece => piece.IsWorked).Select(piece => (piece.Ground, Soil(piece.Kind)))];
        woods = new(region, terrain.Woods.Select(w => w.Area));
        fields = new(region, terrain.Fields.Select(f => f.Area));
        harvests = [.. terrain.Fields.Select(field => Harvest.Of(region, field))];
        rocks = new(region, terrain.Features.Where(f => f.Edge != null).Select(f => f.Area!), 50);
        IsEarth = !terrain.Features.Any(f => f.Edge != null);
    }

    public Wood? WoodAt(double x, double z) => woods.At(x, z) is >= 0 and var k ? region.Record.Terrain.Woods[k] : null;
    public Harvest? HarvestOf(Field field) => harvests[Array.IndexOf(region.Record.Terrain.Fields, field)];
    public Field? FieldAt(double x, double z) => fields.At(x, z) is >= 0 and var k ? region.Record.Terrain.Fields[k] : null;
    /// How much of a slope is bare rock, by how steep it is: green hills begin to show it at once, rubble in dry land hides it.
    public float Bare(float up, double from = .87, double to = .73) => IsEarth ? 0 : IsDesert ? Smooth(.60, .46, up) : Smooth(from, to, up);

    public bool IsNearRock(double x, double z) => rocks.At(x, z) >= 0;

    /// Whether the face of a rock stands there, before the ground or on it.
    public bool IsInFace(double x, double z) => rocks.IsAtRim(x, z, 6);

    /// Earth that was heaped up for a road, and is overgrown.
    public bool IsBank(double x, double z) => !IsNearRock(x, z) && ground.IsBank(x, z);

    /// How thick what has fallen from a face of rock lies there, at its foot.
    public float Scree(double x, double z)
    {
        if (rocks.At(x, z) is not (>= 0 and var k) || rocks[k].Contains(x, z)) return 0;
        float reach = 9 + 20 * Noise.At(x / 24, z / 24, 92);
        return Smooth(reach, reach * .4, rocks[k].FromOutline(x, z)) * Smooth(2.5, 8, ground.FromPavement(x, z));
    }

    /// By how much stones here differ from grey ones.
    public Vector3 Stones => Vector3.Lerp(rock, paleRock, .6f) / Hex(0xAEA497);

    static readonly Vector3 needles = Hex(0x54583A), moss = Hex(0x455E36), gold = Hex(0x7A7E3C), leaves = Hex(0x666639), snow = Hex(0xE2E9F3), bloom = Hex(0xC9BC6A), straw = Hex(0x958A62), crust = Hex(0xDCB28C), pebbles = Hex(0xD3B08C), litter = Hex(0x8C7452), pasture = Hex(0x869650), meadow = Hex(0xABA65C), lawn = Hex(0x7C9650);

    public Vector3 Colour(Vector3 p, Vector3 normal)
    {
        float patch = Noise.At(p.X / 23, p.Z / 23, 50), edge = ground.FromPavement(p.X, p.Z);
        var c = IsDesert ? Sand(p.X, p.Z) : Green(p.X, p.Z, patch);
        c = Mix(c, high, Smooth(look.HighFrom, look.HighFrom + 65, p.Y) * .7);
        var field = FieldAt(p.X, p.Z);
        float sown = field is null or { Crop: "meadow" } ? 0 : Smooth(.4, 4, Math.Min(fields.Into(p.X, p.Z), edge - 4.6f) - 2 * Noise.At(p.X / 6, p.Z / 6, 53));
        if (field is { Crop: "meadow" }) c = Crops.Colour(c, field, p.X, p.Z);
        if (!IsDesert && sown < 1) c = Grown(c, p.X, p.Z, edge);
        if (sown > 0) c = Mix(c, Crops.Colour(c, harvests[fields.At(p.X, p.Z)]?.Took(p.X, p.Z) == true ? "stubble" : field!.Crop, Crops.Along(field!), p.X, p.Z), sown);
        if (!IsDesert && normal.Y < .996f) c = Mix(c, deep, .4 * Smooth(.996, .986, normal.Y) * Trodden(p.Y / 1.9 + 1.4 * patch));
        if (field == null && Patchwork.Farmed(ground, this, p.X, p.Z, p.Y, normal.Y))
        {
            float plot = IsDesert ? 0 : Smooth(-2, 7, edge - Verge(p.X, p.Z)); // nobody mows along a line
            c = Mix(Patchwork.Tracked(c, p.X, p.Z), Patchwork.Colour(c, p.X, p.Z, region.IsSouthern), plot);
        }
        if (!IsDesert && sown < 1)
        {
            float tone = Noise.Layers(p.X / 48, p.Z / 48, 2, 51);
            c *= Vector3.Lerp(Vector3.Lerp(Vector3.One, new(1.07f, 1.05f, .99f), Smooth(.54, .57, tone)), new(.87f, .93f, .90f), Smooth(.46, .43, tone));
        }
        if (look.SnowFrom > 0) c = Mix(c, straw, .75 * Smooth(look.SnowFrom - 80, look.SnowFrom - 45, p.Y + 14 * patch)); // frost has bleached the grass
        if (WoodAt(p.X, p.Z) is { } trees)
        {
            float share = trees.Density switch { Density.Closed => .85f, Density.Loose => .4f, _ => .12f } * Smooth(5, 14, edge);
            var litter = trees.Trees switch { "larch" => gold, "spruce" or "pine" or "umbrella pine" => needles, _ => leaves };
            c = Mix(c, Mix(litter, moss, patch), share);
            // seen from where nobody drives, a wood is all crowns
            if (trees.Density == Density.Closed) c = Mix(c, (trees.Trees == "larch" ? moss * 1.15f : Hex(Trees.Get(trees.Trees).Far)) * (.60f + .3f * patch), .9f * Smooth(25, 80, edge));
        }
        foreach (var (site, soil) in worked)
            if (site.Within(p.X, p.Z, fray)) c = Mix(c, soil * (.86f + .24f * patch), (site.Contains(p.X, p.Z) ? 1 : Smooth(fray, 0, site.FromOutline(p.X, p.Z))) * (.95 - .28 * Smooth(.55, .8, Noise.At(p.X / 7, p.Z / 7, 52))));
        float scree = Scree(p.X, p.Z);
        bool isBank = IsBank(p.X, p.Z);
        if (!IsDesert) c = Mix(c, Mix(rock, litter, .45) * (.62f + .3f * Noise.At(p.X / 4.3, p.Z / 4.3, 93)), .72 * scree * Smooth(.46, .58, Noise.At(p.X / 8, p.Z / 8, 94))); // in tongues, with grass between them
        else c = isBank ? Rills(c, p, normal.Y) : Talus(c, p, normal.Y, scree);
        float water = ground.FromWater(p.X, p.Z);
        if (IsDesert && water < watered) c = Watered(c, p.X, p.Z, water);
        c = Mix(c, shore, Smooth(look.ShoreWidth + 3.5, look.ShoreWidth, water) * .85);
        float bed = ground.FromDryRiver(p.X, p.Z);
        if (bed < 4) c = Washed(c, p.X, p.Z, bed);
        bool isFaced = !IsDesert && IsNearRock(p.X, p.Z); // blocks stand before it, with turf between them where it can hold
        float garden = isFaced ? Garden(p) : 0;
        c = Mix(c, lawn, .8 * garden * Smooth(.96, .84, normal.Y));
        float cliff = isBank ? 0 : Bare(normal.Y) * (isFaced ? .2f + .8f * Smooth(.76, .62, normal.Y) : 1) * (1 - garden), streak = Noise.At(p.X / 2.6, p.Z / 2.6, 91);
        float band = .5f + .5f * MathF.Sin(p.Y * .9f + patch * 5);
        c = Mix(c, Mix(rock, paleRock, band * look.Strata + streak * (1 - look.Strata)) * ((IsDesert ? .84f : isFaced ? .42f : .56f) + .24f * streak), cliff);
        if (fall is { } wet) // spray darkens the rock
            c *= 1 - .42f * Smooth(34, 12, Math.Sqrt((p.X - wet.X) * (p.X - wet.X) + (p.Z - wet.Z) * (p.Z - wet.Z))) * cliff;
        if (look.SnowFrom > 0) c = Mix(c, snow, Smooth(look.SnowFrom, look.SnowFrom + 30, p.Y + 22 * patch + 45 * Math.Max(cliff, scree)) * Smooth(.5, .72, normal.Y)); // the first stays on cold stone
        return c * .94f;
    }

    /// How much a tunnel's portal is near: somebody keeps the slopes around it green.
    float Garden(Vector3 p)
    {
        double nearest = 999;
        foreach (var mouth in tunnels) nearest = Math.Min(nearest, PlaneMaths.XZDistance(mouth.At, p));
        return Smooth(52, 40, nearest);
    }

    /// Metres over which bare earth goes over into grass.
    const float fray = 3.5f;

    Vector3 Soil(string kind) => kind switch { "forestry" => Hex(0x776049), "ploughing" => Hex(0xA3956C), "roadworks" => Hex(0x5A5450), _ => Mix(shore, Hex(0x948470), .6f) };

    /// On slopes cattle tread paths along the hill.
    static float Trodden(double height) => height - Math.Floor(height) is var share ? Smooth(.50, .60, share) * Smooth(1, .9, share) : 0;

    /// The strip beside a road, up to where fences stand.
    const float verge = 8.4f;

    /// Where farmland begins: here at the fence, there far behind it.
    public static float Verge(double x, double z) => verge + 17 * Smooth(.40, .60, Noise.At(x / 64, z / 64, 37));

    Vector3 Green(double x, double z, float patch)
    {
        float broad = Noise.Layers(x / 130, z / 130, 3, 40);
        var c = Mix(lush, dry, Smooth(.56, .64, broad + .10 * (patch - .5)) * .62 + patch * .08); // halfway between them it would be as yellow as lemons
        return Mix(c, deep, Smooth(.50, .26, broad) * .75);
    }

    /// What grass takes from its ground: its foot has the same colour.
    public Vector3 Dye(Vector3 foot, Vector3 normal) => Vector3.Clamp(Colour(foot, normal) / Plants.Root, new(.5f), new(1.9f));

    /// Grass dries here and stays dark there, and the strip beside a road is mown, or grows as it likes; where flowers keep company one sees it from afar.
    Vector3 Grown(Vector3 c, double x, double z, float edge)
    {
        c = Mix(c, dry, .4 * Smooth(.43, .41, Noise.Layers(x / 80, z / 80, 2, 53)));
        c = Mix(c, deep, .75 * (IsDitch(edge) ? 1 : Tall(x, z)));
        if (edge < ditch) c = Mown(x, z) is var mown && edge < 3 ? Mix(c, straw, .24 * mown) : Mix(Mix(c, deep, .4), Mix(c, straw, .18), mown);
        return Mix(c, bloom, .14 * Smooth(.655, .675, Bloom(x, z)));
    }

    /// Where grass grows tall: in drifts that rise from their rims.
    public static float Tall(double x, double z) => Smooth(.51, .60, Noise.Layers(x / 42, z / 42, 2, 36));

    /// Where flowers keep company: above two thirds.
    public static float Bloom(double x, double z) => Noise.At(x / 30, z / 30, 31);

    /// Behind the mown strip water stands after rain, and nobody reaches the grass. By the distance from the road's edge.
    public static bool IsDitch(float edge) => edge is > ditch and < ditch + 2.6f;
    const float ditch = 4.5f;

    /// Whether somebody cuts the grass beside the road there: 1, or lets it grow up to the gravel: 0.
    public static float Mown(double x, double z) => Smooth(.52, .57, Noise.At(x / 75, z / 75, 54));
    public static bool IsMown(float edge, double x, double z) => edge < ditch && Mown(x, z) > .5f;

    /// How much of the gravel beside a road is hidden: nobody mows the grass there, or sand has blown over it.
    public float Hidden(double x, double z) => IsDesert ? .72f : .42f - .30f * Mown(x, z);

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
            Parallel.For(0, grid.Count, Crew.OfRegion, j => { for (int i = 0; i < grid.Count; i++) cells[j * grid.Count + i] = Sort(grid.At(i), grid.At(j)); });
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

        /// Metres from the rim of the one that a point lies in, as far as one cell.
        public double Into(double x, double z) => cells[grid.Index(x, z)] == rim && At(x, z) is >= 0 and var k ? areas[k].FromOutline(x, z) : grid.Step;

        /// Whether one of them holds a place, and ends near it.
        public bool IsAtRim(double x, double z, double near) => cells[grid.Index(x, z)] == rim && Array.Exists(areas, area => area.Contains(x, z) && area.FromOutline(x, z) < near);

        public int At(double x, double z)
        {
            int found = cells[grid.Index(x, z)];
            if (found != rim) return found;
            for (int k = 0; k < areas.Length; k++) if (margin > 0 ? areas[k].Within(x, z, margin) : areas[k].Contains(x, z)) return k;
            return none;
        }
    }
}
