/*
 * Keeps a table from a tree's name to its shapes, far colour and crowns, and grows a kind only
 * when Get first asks for it. Conifers go through Firs, which varies one fir into four and builds
 * near and far meshes of each. Most others go through Leafy, which hands each crown to TreeShapes
 * and keeps it, so that far trees can be drawn from the same clumps. In turns the name of a wood
 * and a chance into the name of one tree, which Get then takes.
 */
using static Roadmirth.World.TreeShapes;

namespace Roadmirth.World;

/// All kinds of trees that the regions name, each in a few shapes.
static class Trees
{
    /// Shapes to choose from; the colour and the proportions of a far one among others. Conifers have no crowns.
    public sealed record Kind(Prop[] Shapes, uint Far, float FarWide, float FarFoot, Crown[] Crowns)
    {
        /// Of a conifer: each shape as one sees it from some way off.
        public Mesh[] Boughs { get; init; } = [];
        /// The same in a wood from afar, and from farther away.
        public Mesh[] Tiers { get; init; } = [];
        /// <summary>
        /// Boughs, Tiers and Cones are filled by Firs and stay empty for other kinds here, so check
        /// the length before taking one, as TreeShapes.Alone does with Boughs.
        /// </summary>
        public Mesh[] Cones { get; init; } = [];
    }

    /// <summary>
    /// The usual shape of each conifer, from which Mixed derives three more. They must stand above
    /// the dictionary: static fields are set in the order of the text, and Sow hands these to Firs
    /// at once.
    /// </summary>
    static readonly Conifers.Fir
        spruce = new(0x1E3026, 0x2F4A37, 0x66844F, .98f, .30f, 10, 8, 1.1f),
        larch = new(0x80581E, 0xC08E34, 0xEABC4C, .84f, .30f, 11, 8, 1.4f),
        pine = new(0x2A3C2C, 0x3C573A, 0x788C50, .92f, .06f, 6, 8, 3.4f);

    const uint grey = 0x77675A, red = 0x7D5C49;
    /// <summary>
    /// More than a colour: TreeShapes.Leafy compares a crown's stem with it and gives those that
    /// match the birch's marked bark. A birch with a stem one shade off would lose its marks.
    /// </summary>
    public const uint White = 0xE9E4D8;

    /// <summary>
    /// Filling it builds no meshes. Only the clumps of the crowns are worked out at once; each Lazy
    /// grows its kind at the first Get and then keeps it. A second call of Sow gives kinds that
    /// grow anew, from the same seeds.
    /// </summary>
    static readonly Dictionary<string, Lazy<Kind>> all = Sow();

    /// New ones: drawings keep no second copy of those that a game has shown.
    internal static Dictionary<string, Lazy<Kind>> Sow() => new()
    {
        ["spruce"] = Firs("spruce", spruce, 0x446044, .18f, .06f),
        ["larch"] = Firs("larch", larch, 0xC49C46, .15f, .10f),
        ["pine"] = Firs("pine", pine, 0x4F6742, .17f, .28f),
        ["umbrella pine"] = Leafy("umbrella pine", 0x6C8348, .34f, .74f,
            new Crown(0x7C9150, 0x3D5636, red, .2f, 8.0f, [(0, 8.9f, 0, 2.9f, .95f), (1.9f, 8.3f, .8f, 1.7f, .7f), (-1.8f, 8.4f, -.7f, 1.8f, .7f), (.3f, 8.3f, -1.9f, 1.6f, .65f)]),
            new Crown(0x87975A, 0x435A38, red, .22f, 7.6f, [(.2f, 8.7f, .1f, 2.5f, 1.0f), (-1.7f, 8.0f, 1.1f, 1.8f, .75f), (1.8f, 8.2f, -.9f, 1.7f, .7f)])),
        ["birch"] = Leafy("birch", 0x8A9A4A, .20f, .22f,
            new Crown(0xA2AC52, 0x5F7D38, White, .15f, 8.6f, Grown(1, 2.6f, 10, 1.95f)),
            new Crown(0xD3AC46, 0x94742E, White, .14f, 8.6f, Grown(4, 3.0f, 10, 1.75f)),
            new Crown(0xB9B04E, 0x74803A, White, .12f, 8.4f, Grown(9, 3.6f, 9.8f, 1.55f))),
        ["linden"] = Leafy("linden", 0x6C803F, .26f, .36f,
            new Crown(0x8A9C4E, 0x4C6434, grey, .25f, 7.6f, Grown(2, 3.3f, 9.8f, 2.7f)),
            new Crown(0xA39C48, 0x666E36, grey, .24f, 7.6f, Grown(7, 3.5f, 10, 2.45f))),
        ["oak"] = Leafy("oak", 0x687E42, .36f, .24f,
            new Crown(0x7F954C, 0x456032, grey, .36f, 7.2f, Grown(3, 2.6f, 9.6f, 4.0f)),
            new Crown(0x92984A, 0x546832, grey, .33f, 7.4f, Grown(8, 2.9f, 9.8f, 3.6f))),
        ["alder"] = Leafy("alder", 0x66803E, .24f, .2f, new Crown(0x6F9148, 0x3C5C36, grey, .2f, 8, Grown(5, 1.9f, 9.8f, 2.4f))),
        ["willow"] = Leafy("willow", 0x7A9050, .36f, .08f,
            new Crown(0x96A85C, 0x557240, grey, .32f, 7.0f, Grown(6, 1.2f, 9.6f, 3.6f)),
            new Crown(0xBDB460, 0x7C8242, grey, .30f, 7.2f, Grown(17, 1.6f, 10, 3.2f))),
        ["poplar"] = Leafy("poplar", 0x7A8E48, .1f, .08f,
            new Crown(0x6A8856, 0x52703E, grey, .16f, 8, Slim(11, .9f, 10, .98f, .34f), IsSlim: true),
            new Crown(0x768C58, 0x5E7642, grey, .16f, 8, Slim(14, 1.9f, 9.4f, 1.20f, -.22f), IsSlim: true),
            new Crown(0x7A925C, 0x587444, grey, .14f, 8, Slim(19, 1.5f, 10.4f, .74f, .16f), IsSlim: true)),
        ["apple"] = Leafy("apple", 0x7F9446, .40f, .24f, new Crown(0xA4AE54, 0x52703A, grey, .42f, 6.6f, Grown(12, 2.6f, 9.6f, 4.2f))),
        ["cottonwood"] = Leafy("cottonwood", 0x9A9E4C, .33f, .62f,
            new Crown(0xA9A866, 0x757A44, grey, .30f, 6.6f, [(.1f, 8.5f, 0, 2.2f, 1.0f), (2.0f, 7.6f, .6f, 1.8f, .80f), (-1.9f, 7.9f, -.5f, 1.9f, .85f), (.5f, 7.3f, -1.9f, 1.7f, .75f), (-.7f, 7.1f, 1.8f, 1.7f, .75f)]),
            new Crown(0x9E9C5C, 0x6E713F, grey, .27f, 6.2f, [(-.2f, 8.0f, .1f, 2.1f, .95f), (1.7f, 7.2f, -.8f, 1.8f, .80f), (-1.8f, 7.0f, .9f, 1.8f, .80f), (.8f, 6.8f, 1.8f, 1.5f, .70f), (-1.1f, 6.7f, -1.7f, 1.5f, .70f)])),
        ["olive"] = Leafy("olive", 0x7F8A66, .40f, .18f,
            new Crown(0xA3AC86, 0x505E44, grey, .40f, 6.0f, Grown(13, 2.0f, 9.2f, 4.1f)),
            new Crown(0x98A27E, 0x4C5A40, grey, .38f, 6.0f, Grown(16, 1.8f, 9.0f, 3.9f))),
        ["cypress"] = Leafy("cypress", 0x3F5638, .1f, .05f, new Crown(0x566E44, 0x293D2A, grey, .16f, 7, Slim(15, .6f, 10, .84f), IsSlim: true)),
        ["juniper"] = Leafy("juniper", 0x84855C, .40f, .44f,
            new Crown(0xA7A273, 0x676A47, red, .34f, 5.6f, [(.2f, 7.0f, .1f, 2.4f, 1.3f), (2.1f, 6.0f, .7f, 2.0f, 1.05f), (-2.0f, 6.2f, -.6f, 2.1f, 1.1f), (.5f, 5.4f, -2.0f, 1.8f, .90f), (-.8f, 5.2f, 2.0f, 1.7f, .90f)]),
            new Crown(0x9C9868, 0x5E6443, red, .36f, 5.0f, [(-.6f, 6.2f, .3f, 2.5f, 1.2f), (1.8f, 5.5f, -.6f, 2.1f, 1.0f), (-2.3f, 5.0f, .8f, 1.8f, .90f), (.9f, 4.8f, 1.9f, 1.7f, .85f)])),
        ["fan palm"] = new(static () => new([Palms.Tall], 0x8FAE52, .2f, .75f, [])),
        // at the coast the wind has bent it inland
        ["bent pine"] = Leafy("bent pine", 0x6C8348, .34f, .60f,
            new Crown(0x7F9152, 0x3F5637, red, .24f, 6.4f, [(2.2f, 7.3f, 0, 2.0f, .75f), (4.1f, 8.0f, .4f, 2.1f, .70f), (5.9f, 8.4f, -.2f, 1.5f, .50f), (3.3f, 7.0f, -1.5f, 1.4f, .55f), (3.0f, 6.9f, 1.5f, 1.3f, .50f)], 3.4f),
            new Crown(0x87975A, 0x455C39, red, .26f, 5.6f, [(2.8f, 6.2f, .2f, 2.1f, .75f), (4.9f, 6.8f, -.3f, 1.9f, .60f), (1.2f, 5.4f, -.8f, 1.3f, .55f), (3.6f, 5.7f, 1.4f, 1.3f, .45f)], 3.0f)),
    };

    /// <summary>
    /// All meshes of a conifer grow together at its first Get. Shapes, Boughs, Tiers and Cones come
    /// from the same list in the same order, so one index means the same tree in each of them.
    /// Crowns stay empty.
    /// </summary>
    static Lazy<Kind> Firs(string name, Conifers.Fir kind, uint far, float wide, float foot) =>
        new(() => new(Each(kind, (seed, shape) => Conifers.Shape($"{name} {seed}", seed, shape)), far, wide, foot, [])
        {
            // That there are any makes TreeShapes.Alone plant these; with none it would reach into
            // Crowns, which is empty here.
            Boughs = Each(kind, Conifers.Coarse),
            Tiers = Each(kind, static (seed, shape) => Conifers.Afar(seed, shape)),
            Cones = Each(kind, static (seed, shape) => Conifers.Afar(seed, shape, isPlain: true)),
        });

    /// <summary>
    /// The seed follows from the place in Mixed: 1, 8, 15 and 22 for its four firs. Putting a new
    /// one anywhere but at the end would give those after it other seeds.
    /// </summary>
    static T[] Each<T>(Conifers.Fir kind, Func<int, Conifers.Fir, T> make) => [.. Mixed(kind).Select((shape, k) => make(k * 7 + 1, shape))];

    /// No wood is of one mould: usual ones, a slim spire, one in full skirts, an old one that has lost its lower boughs.
    static Conifers.Fir[] Mixed(Conifers.Fir kind) =>
    [
        kind, kind with { Wide = kind.Wide * .62f, Droop = kind.Droop + .22f, Tiers = kind.Tiers + 2 },
        kind with { Wide = kind.Wide * 1.2f, Bare = kind.Bare * .5f, Boughs = kind.Boughs + 1 },
        kind with { Wide = kind.Wide * .94f, Bare = kind.Bare + 2.1f, Tiers = kind.Tiers - 2, Droop = kind.Droop * .5f },
    ];

    /// <summary>
    /// The second birch crown becomes "birch 1" with seed 2. That seed only parts and strews the
    /// leaves, as the clumps were made with their own in Sow. Crowns keep the order of the shapes,
    /// so an index fits both. TreeShapes must be named in the call, since this method hides the one
    /// of the same name there.
    /// </summary>
    static Lazy<Kind> Leafy(string name, uint far, float wide, float foot, params Crown[] crowns) =>
        new(() => new([.. crowns.Select((crown, k) => TreeShapes.Leafy($"{name} {k}", k + 1, crown))], far, wide, foot, crowns));

    /// What people plant beside roads and houses where such a tree grows by itself; metres that the slim one grows to.
    public static (string Broad, string Slim, float High) Planted(string singleTree) => singleTree switch
    {
        "oak" => ("oak", "poplar", 17), "olive" => ("umbrella pine", "cypress", 9), "juniper" => ("cottonwood", "fan palm", 10), _ => ("linden", "birch", 11),
    };

    public static IEnumerable<string> Names => all.Keys;
    /// <summary>
    /// The name must be a key, or the dictionary throws. "single" is none: it is a mix that In must
    /// first turn into spruce or birch. The first call for a kind bears the cost of its meshes.
    /// </summary>
    public static Kind Get(string name) => all[name].Value;

    /// <summary>
    /// Factors, not colours: Autumn mixes them with One, which leaves a larch its own gold. The
    /// first takes away 30 percent of the red, the second 16 percent of the green.
    /// </summary>
    static readonly Vector3 green = new(.70f, .96f, 1.10f), rust = new(.99f, .84f, .86f);

    /// Larches turn from green to gold to rust, the tallest first.
    public static Vector3 Autumn(string kind, float age) => kind != "larch" ? Vector3.One
        : age < .5f ? Mix(green, Vector3.One, Smooth(.05, .42, age)) : Mix(Vector3.One, rust, Smooth(.55, .95, age));

    /// A wood is never of one kind alone: by a number from 0 to 1.
    public static string In(string wood, float chance) => wood switch
    {
        "spruce" => chance < .05f ? "larch" : "spruce",
        "larch" => chance < .20f ? "spruce" : "larch",
        "birch" => chance < .12f ? "spruce" : "birch",
        "pine" => chance < .035f ? "birch" : "pine",
        "oak" => chance < .12f ? "birch" : chance < .18f ? "poplar" : "oak",
        "alder" => chance < .12f ? "birch" : chance < .20f ? "poplar" : chance < .32f ? "willow" : "alder",
        "willow" => chance < .10f ? "birch" : "willow",
        "single" => chance < .4f ? "spruce" : "birch",
        "olive" => chance < .5f ? "olive" : chance < .78f ? "cypress" : "umbrella pine",
        _ => wood,
    };
}
