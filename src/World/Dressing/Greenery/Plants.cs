/*
 * Makes the shared props of grass, flowers, shrubs and stones while the class is initialised. Each
 * prop is a list of recipes with the distance up to which each one serves; Small, Flowers and
 * Large hand it to Make, which runs every recipe at once on a MeshBuilder of its own. The order in
 * the source therefore counts: Root stands above the props because recipes read it, and All stands
 * below them because it gathers them. Two props of one name in All would make the initialisation
 * throw.
 */
namespace Roadmirth.World;

/// Grass, flowers, bushes and stones.
static class Plants
{
    /// Grass takes the colour of its ground; this is what it was painted for.
    public static readonly Vector3 Root = Hex(0x6D8454);
    /// Of boulders and slabs before they are tinted.
    public static readonly Vector3 Stonework = Hex(0xB9AD9C);

    /// <summary>
    /// Levels run from near to far, and the finer ones that LushLevels counts come first: the fern
    /// has two that end at 50, then a plain one that ends there too. Recipes of one plant share
    /// their seed, so that it keeps its shape when the level changes.
    /// </summary>
    public static readonly Prop
        Turf = Small("turf", (26, b => Tufts(b, 12, 2, .30f, 1.25f, 0x84985C, 6))),
        Lawn = Turf with { Name = "lawn", IsPlain = true },
        Grass = Small("grass", (18, b => Tufts(b, 8, 2, .55f, 1.3f, 0x849C5E, 1, true)), (58, b => Tufts(b, 8, 1, .55f, 1.3f, 0x849C5E, 1))) with { LushLevels = 1 },
        DryGrass = Small("dry grass", (18, b => Tufts(b, 7, 2, .80f, 1.1f, 0x9CA860, 2, true)), (60, b => Tufts(b, 7, 1, .80f, 1.1f, 0x9CA860, 2))) with { LushLevels = 1 },
        Tussock = Small("tussock", (20, b => { Tufts(b, 12, 2, .92f, 1.25f, 0x88A25E, 9, true); Ears(b, 12, 1.05f); }), (62, b => Tufts(b, 12, 1, .92f, 1.25f, 0x88A25E, 9))) with { LushLevels = 1 },
        Fern = Small("fern", (14, b => Fronds(b, true)), (50, b => Fronds(b, false)), (50, b => Blades(b, 9, .55f, .5f, .13f, 0x6E9444, Hex(0x466B34), 4))) with { LushLevels = 2 },
        Reeds = Small("reeds", (90, b =>
        {
            Blades(b, 16, 1.7f, .25f, .07f, 0x9AA155, Hex(0x6E7F42), 3, .9f);
            // The heads have no stalks of their own. They stand .5 from the middle, among blades
            // whose feet spread to .9 and whose tips reach from about 1.1 to 1.96.
            for (int i = 0; i < 4; i++) b.Box(new(MathF.Cos(i * 2) * .5f, 1.75f, MathF.Sin(i * 2) * .5f), new(.06f, .24f, .06f), Hex(0x5E432E));
        })),
        Toadstool = Small("toadstool", (26, b =>
        {
            foreach (var (x, z, h) in (ReadOnlySpan<(float, float, float)>)[(0, 0, .24f), (.2f, .1f, .16f)])
            {
                b.Tube(new(x, 0, z), new(x, h, z), .035f, .03f, 4, Hex(0xE9E4D8), false);
                // The cap begins at the height where the stem ends and is far wider there, so it
                // covers the stem's open top.
                b.Tube(new(x, h, z), new(x, h + .09f, z), .13f, .03f, 6, Hex(0xCC3B2B));
            }
        })),
        Daisies = LowFlowers.Patch("daisies", 0xF6F1E4, 21, static (b, top, wide, dice) => Blossoms.Daisy(b, top, Blossoms.Looks(dice, 1.5f), wide * 1.15f, 9, Hex(0xF8F3E6), Hex(0xEDB52C)), 0xCCCDB4),
        Buttercups = LowFlowers.Patch("buttercups", 0xF2C53C, 22, static (b, top, wide, dice) => Blossoms.Bowl(b, top, Blossoms.Looks(dice, 1.1f), wide * .84f, 5, Hex(0xF7CB3A), Hex(0xC98A24))),
        Bells = LowFlowers.Patch("bells", 0x8D74C4, 23, static (b, top, wide, dice) => Blossoms.Bells(b, top, wide * .62f, Hex(0x977DD0), dice)),
        Poppies = LowFlowers.Patch("poppies", 0xD2452E, 24, static (b, top, wide, dice) => Blossoms.Bowl(b, top, Blossoms.Looks(dice, 1.1f), wide * 1.2f, 4, Hex(0xE2482C), Hex(0x2E2028))),
        Parsley = Flowers("parsley", (24, b => Umbels(b, 7, true)), (64, b => Umbels(b, 5, false))),
        Cactus = Cacti.Columns("cactus", (0, 0, 4.6f, .34f), (1.0f, 2.0f, 3.7f, .22f), (-.95f, 2.7f, 3.9f, .2f)),
        YoungCactus = Cacti.Columns("young cactus", (0, 0, 2.7f, .30f), (.62f, .7f, 1.6f, .19f)),
        Agave = Large("agave", false, (70, Cacti.Agave)),
        Bush = Shrubs.Bush("bush", null), Briar = Shrubs.Bush("briar", 0xF0C8CC), Broom = Shrubs.Bush("broom", 0xF0C63A),
        Hedge = Large("hedge", true, (34, b => Shrubs.Leafy(b, [(0, .44f, 0, .76f, .50f)], 30, .60f)), (110, b => Shrubs.Leafy(b, [(0, .42f, 0, 1.26f, .88f)], 0, 0))),
        Oleander = Shrubs.Bed("low oleander", 0xE8508A), Jessamine = Shrubs.Bed("low jessamine", 0xF2E6D6), LowLavender = Shrubs.Bed("low lavender", 0x9C84E0), LowBroom = Shrubs.Bed("low broom", 0xF0C63A), LowSage = Shrubs.Bed("low sage", 0xC86A9A), LowBox = Shrubs.Bed("low box", null),
        Sapling = Large("young spruce", true, (40, b => Young(b, 5, 5)), (130, b => Young(b, 3, 4))),
        Stump = Large("stump", true, (70, b => b.Tube(new(0, -.2f, 0), new(0, .45f, 0), .36f, .28f, 7, Hex(0x76573F), true, 0, Hex(0xD8B98A)))),
        Stone = Large("stone", false, (60, Boulders.Sunken)),
        Rubble = Large("rubble", false, (15, b => Boulders.Heap(b, true)), (62, b => Boulders.Heap(b, false))),
        Boulder = Large("boulder", true, (80, b => Boulders.Rock(b, 6, true, .76f)), (420, b => Boulders.Rock(b, 6, false, .76f))),
        Slab = Large("rock slab", true, (80, b => Boulders.Rock(b, 9, true, .5f)), (420, b => Boulders.Rock(b, 9, false, .5f))),
        Fallen = Large("fallen rock", true, (80, b => Boulders.Rock(b, 6, true, .8f, isFresh: true)), (420, b => Boulders.Rock(b, 6, false, .8f, isFresh: true))),
        FallenSlab = Large("fallen slab", true, (80, b => Boulders.Rock(b, 9, true, .55f, isFresh: true)), (420, b => Boulders.Rock(b, 9, false, .55f, isFresh: true))),
        Bale = Large("bale", true, (140, b => RoundBale.Build(b, 12)), (140, b => RoundBale.BuildShaded(b, 12)), (500, b => RoundBale.BuildShaded(b, 6))) with { LushLevels = 1 },
        HayRack = Large("hay rack", true, (320, b =>
        {
            b.Tube(new(0, -.3f, 0), new(0, 2.5f, 0), .05f, .04f, 4, Hex(0x6A4A36), false);
            b.Tube(new(0, .35f, 0), new(0, 1.5f, 0), .85f, .75f, 7, Hex(0xB9A764), false);
            // Starts a little wider than the lower hay ends, .78 against .75, so that it overhangs
            // the seam. The pole shows .15 above it.
            b.Tube(new(0, 1.5f, 0), new(0, 2.35f, 0), .78f, .08f, 7, Hex(0xCDBB74), false, .4f);
        }));

    /// All of them by their names.
    public static IReadOnlyDictionary<string, Prop> All { get; } = ((Prop[])[Turf, Grass, DryGrass, Tussock, Fern, Reeds, Toadstool, Daisies, Buttercups, Bells, Poppies, Parsley,
        Cactus, YoungCactus, Agave, Bush, Briar, Broom, Hedge, Oleander, Jessamine, LowLavender, LowBroom, LowSage, LowBox, Sapling, Stump, Stone, Rubble, Boulder, Slab, Fallen, FallenSlab, Bale, HayRack]).ToDictionary(static prop => prop.Name);

    /// <summary>
    /// Small things cast no shadow and bend; those made by Large stand stiff, and each says for
    /// itself whether it casts one.
    /// </summary>
    public static Prop Small(string name, params (float Until, Action<MeshBuilder> Make)[] levels) => Make(name, false, true, levels);
    /// Their petals keep their own colour on any ground.
    public static Prop Flowers(string name, params (float Until, Action<MeshBuilder> Make)[] levels)
    {
        var flowers = Small(name, levels);
        // Takes the mean colour of the farthest mesh's corners with a Share of 0. That level must
        // therefore set Share to 0 for its blooms: with no such corner Aggregate would throw.
        // Stalks drawn with the same Share count too.
        Vector3[] petals = [.. flowers.Levels[^1].Vertices.Where(static corner => corner.Share == 0).Select(static corner => corner.Colour)];
        return flowers with { Bloom = petals.Aggregate(Vector3.Add) / petals.Length };
    }

    internal static Prop Large(string name, bool shadow, params (float Until, Action<MeshBuilder> Make)[] levels) => Make(name, shadow, false, levels);

    static Prop Make(string name, bool shadow, bool small, (float Until, Action<MeshBuilder> Make)[] levels) => new(name, [.. levels.Select(level =>
    {
        // A new builder for each level, so that a recipe may leave Share or Round changed without
        // touching the next. Recipes can rely on a Share of 1 at their start.
        var mesh = new MeshBuilder { Share = 1, Unevenness = .07f, Bends = small ? .6f : 0 };
        level.Make(mesh);
        return mesh.ToMesh();
    })], [.. levels.Select(level => level.Until)], shadow, small);

    static void Young(MeshBuilder b, int tiers, int boughs)
    {
        b.Round = new(0, -.5f, 0);
        for (int t = 0; t < tiers; t++)
        {
            // k climbs from 0 toward 1, and the tiers narrow with it. With five tiers the lowest
            // is .72 wide and the highest .224.
            float k = t / (float)tiers, wide = .62f * (1 - k) + .10f;
            for (int i = 0; i < boughs; i++)
            {
                // Each tier is turned by .45 of the gap between two boughs, so that boughs do not
                // stand right above each other.
                var (sin, cos) = MathF.SinCos((i + t * .45f) * MathF.Tau / boughs);
                // Boughs start higher at the trunk than they end, so they hang: the lowest of five
                // tiers falls from .56 to .10. Tiers above the middle get the lighter green.
                Foliage.Bough(b, new(0, .16f + 1.55f * (k + 1.3f / tiers), 0), new(cos * wide, .10f + 1.55f * k, sin * wide), wide * .42f, Hex(0x2A4030), Hex(k > .5f ? 0x688A50u : 0x4C6E44u), null);
            }
        }
    }

    /// White umbels on tall stalks, as they stand beside every lane in early summer.
    static void Umbels(MeshBuilder b, int stalks, bool fine)
    {
        // Must come before Share is set to 0, so that the grass still takes the colour of its
        // ground.
        Tufts(b, 5, fine ? 2 : 1, .60f, .9f, 0x84985C, 8);
        b.Share = 0; // white stays white on any ground
        var dice = new Random(5);
        Vector3 stalk = Hex(0x7E9450), bloom = fine ? Hex(0xDEDBC8) : Hex(0xC8CAAE);
        for (int i = 0; i < stalks; i++)
        {
            // Three throws for each stalk, fine or not, so the five stalks of the far mesh stand
            // exactly where the first five of the near one do. Steps of 2.4 radians, close to the
            // golden angle, never line up in rows, and the root spreads the feet evenly over the
            // disc.
            float a = i * 2.4f, r = .75f * MathF.Sqrt(dice.NextSingle()), high = .62f + .5f * dice.NextSingle(), wide = .04f + .03f * dice.NextSingle();
            Vector3 foot = new(MathF.Cos(a) * r, -.05f, MathF.Sin(a) * r), top = foot + new Vector3(MathF.Sin(a * 3) * .12f, high, MathF.Cos(a * 3) * .12f);
            Stalk(b, foot, top, a, stalk);
            int petals = fine ? 5 : 2;
            for (int k = 0; k < petals; k++)
            {
                float from = k * MathF.Tau / petals, to = (k + 1) * MathF.Tau / petals;
                // Every second petal is lifted, from .03 to .06, so that neighbours do not merge
                // into one flat plate.
                Vector3 Rim(float angle) => top + new Vector3(MathF.Cos(angle) * wide, .03f + .03f * (k & 1), MathF.Sin(angle) * wide);
                b.Blade(Rim(from), Rim(to), top + Vector3.UnitY * .02f, bloom, bloom * .92f);
                // With two petals, from and to lie opposite each other and the blade runs straight
                // through the middle. A second one, turned by one radian, crosses it and gives
                // breadth where the first is seen end-on.
                if (!fine) b.Blade(Rim(from + 1), Rim(to + 1), top + Vector3.UnitY * .04f, bloom, bloom);
            }
        }
    }

    /// Broad right below the flower, which from some way off would hang in the air before water or sky, and thin where grass hides it.
    public static void Stalk(MeshBuilder b, Vector3 foot, Vector3 top, float turn, Vector3 green, float wide = .014f)
    {
        Vector3 aside = new(MathF.Sin(turn) * wide, 0, MathF.Cos(turn) * wide);
        // The broad end is at the top and the point at the foot, where it also takes the colour of
        // the ground.
        b.Blade(top - aside, top + aside, foot, green, Root);
    }

    /// Grass in seed, above the blades.
    static void Ears(MeshBuilder b, int count, float tall)
    {
        // The count is the seed as well, so another number of ears changes all of them.
        var dice = new Random(count);
        Vector3 stalk = Hex(0x93A062), ear = Hex(0xBDB466);
        for (int i = 0; i < count; i++)
        {
            // Same angles and spacing as in Tufts, but within 1.1: with equal counts each ear
            // stands in the direction of its tuft, a little nearer the middle. For a tall of 1.05
            // necks end between .76 and 1.18, about where the tallest blades do.
            float turn = i * 2.4f, away = 1.1f * MathF.Sqrt((i + .3f) / count), high = tall * (.72f + .4f * dice.NextSingle());
            var (sin, cos) = MathF.SinCos(turn + dice.NextSingle());
            Vector3 foot = new(MathF.Cos(turn) * away, 0, MathF.Sin(turn) * away), neck = foot + new Vector3(cos * .08f, high, sin * .08f), aside = new Vector3(-sin, 0, cos) * .013f, tip = neck + new Vector3(cos * .10f, .20f, sin * .10f);
            b.Blade(foot - aside * .5f, foot + aside * .5f, neck, Root, stalk);
            // This triangle and the next share their base at the neck and make a slim lozenge, .20
            // up and .09 down.
            b.Blade(neck - aside, neck + aside, tip, ear, ear * 1.12f);
            b.Blade(neck - aside, neck + aside, neck - Vector3.UnitY * .09f, ear, ear * .8f);
        }
    }

    /// Feathered leaves that rise from one root and bow outwards; from afar each is a single one.
    static void Fronds(MeshBuilder b, bool isFine)
    {
        const int count = 11;
        var dice = new Random(4);
        Vector3 inside = Hex(0x34522A), light = Hex(0x5C8040);
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // This line and the colour below throw three dice for each leaf whether isFine is set
            // or not, so both meshes have the same leaves.
            float reach = .46f + .34f * dice.NextSingle(), high = .20f + .30f * dice.NextSingle();
            Vector3 way = new(cos, 0, sin), neck = way * (reach * .42f) + Vector3.UnitY * high;
            var own = Vector3.Lerp(inside, light, .4f + .6f * dice.NextSingle());
            // The tip lies lower than the neck, which makes the bow: with a reach of .6 and a high
            // of .4 the neck is .25 out and .4 up, the tip .6 out and .29 up.
            var tip = way * reach + Vector3.UnitY * high * .72f;
            Foliage.Bough(b, Vector3.UnitY * .02f, isFine ? neck : tip, isFine ? .09f : .12f, inside, own, null);
            // Starts .05 before the neck, so that the two halves overlap and no gap opens at the
            // bend.
            if (isFine) Foliage.Bough(b, neck - way * .05f, tip, .12f, own * .8f, own, null);
        }
    }

    /// A loose patch of leaning blades. They are lit like the ground, so that they melt into it.
    static void Blades(MeshBuilder b, int count, float tall, float lean, float wide, uint tip, Vector3 root, int seed, float spread = .12f)
    {
        var dice = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            // The foot below is set by 1.7 times the angle of the lean, so blades lean every way
            // and not just outward.
            float a = i * 2.4f + dice.NextSingle(), r = spread * MathF.Sqrt(dice.NextSingle()), h = tall * (.65f + .5f * dice.NextSingle());
            // Feet lie .05 below the ground, which hides their cut ends on uneven land. The side
            // is at right angles to the lean, so a blade shows its full breadth along it.
            Vector3 foot = new(MathF.Cos(a * 1.7f) * r, -.05f, MathF.Sin(a * 1.7f) * r), way = new(MathF.Cos(a), 0, MathF.Sin(a)), side = new(-way.Z * wide, 0, way.X * wide);
            b.Blade(foot - side, foot + side, foot + way * lean * (.5f + dice.NextSingle()) + new Vector3(0, h, 0), root, Vector3.Lerp(root, Hex(tip), .35f + .65f * dice.NextSingle()));
        }
    }

    /// Grass in tufts, each of a few upright sheets of blades. They are lit like the ground, so that they melt into it; the tips of tall ones catch the light.
    public static void Tufts(MeshBuilder b, int count, int sheets, float tall, float spread, uint tip, int seed, bool isTall = false)
    {
        // Three throws for each tuft and none for its sheets, so a mesh with one sheet has the
        // same tufts as one with two. Fabric and LitAs are set for the tufts alone and cleared at
        // the end, not put back: a caller with values of its own must set them again.
        var dice = new Random(seed);
        (b.Fabric, b.LitAs) = (Fabric.Tuft, Vector3.UnitY);
        for (int i = 0; i < count; i++)
        {
            // The root gives each tuft an equal share of the disc: with 12 tufts and a spread of
            // 1.25 the first stands .20 from the middle and the last 1.21. The .3 keeps the first
            // off the very centre.
            float away = spread * MathF.Sqrt((i + .3f) / count), high = tall * (.65f + .5f * dice.NextSingle()), turn = dice.NextSingle() * 3;
            // The foot is sunk by .8 of the height and the top lies 1.9 above it, so 1.1 times
            // high shows.
            var foot = new Vector3(MathF.Cos(i * 2.4f) * away, -.8f * high, MathF.Sin(i * 2.4f) * away);
            var light = Vector3.Lerp(Root, Hex(tip), .5f + .5f * dice.NextSingle()) * (isTall ? 1.12f : 1);
            for (int k = 0; k < sheets; k++)
            {
                // Half a circle is enough, as a sheet turned by a whole half circle would lie in
                // its own plane again. Two sheets cross at right angles.
                var (sin, cos) = MathF.SinCos(turn + k * MathF.PI / sheets);
                Vector3 aside = new Vector3(cos, 0, sin) * (high * .62f), top = foot + new Vector3(-sin * .3f, 1.9f, cos * .3f) * high;
                // A triangle on its point. Because the point is buried, the sheet is already about
                // .52 times high wide where it leaves the ground, and 1.24 at the top. Tall grass
                // gets a darker root here and a lighter tip above.
                b.Leaf(Vector3.UnitY, (foot, Root * (isTall ? .66f : .8f)), (top - aside, light), (top + aside, light));
            }
        }
        (b.Fabric, b.LitAs) = (Fabric.None, null);
    }
}
