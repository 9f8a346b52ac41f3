namespace Roadmirth.World;

/// How rock breaks: metres from crack to crack and from ledge to ledge, how far blocks stand before each other, and how much of a
/// low bank is grown over.
readonly record struct Rock(float Wide, float Step, float Uneven, float Grown);

/// What a surface shows besides its colours.
enum Grain { Plain, Worn, Soil, Rock, Stain, Crack }

/// A named surface in the palette's colours. Texture coordinates say where one slab, stone or board ends and the next begins:
/// so many of them lie side by side on each repeat, every second row set off by half a stone if they are laid in bond.
sealed record Material(uint Colour, uint Other, float Across = 1, float Up = 1, bool IsBonded = false, Grain Grain = Grain.Plain, Rock Rock = default)
{
    static readonly Dictionary<string, Material> all = new()
    {
        // to drive on
        ["concrete"] = new(0x8E8B85, 0x73706C, Grain: Grain.Worn),
        ["pale concrete"] = new(0xADA799, 0x8E887B, Grain: Grain.Worn),
        ["warm concrete"] = new(0xA29484, 0x7F7265, Grain: Grain.Worn),
        ["red concrete"] = new(0xA6826A, 0x9A755E, Grain: Grain.Worn),
        ["flagstones"] = new(0xB0A79A, 0x9C9386, 4, 4, true),
        ["lawn"] = new(0x7E9450, 0x71884A, 3, 3),
        // kerbs and walls
        ["granite"] = new(0xA4A29C, 0x84837F, 2, 3, true),
        ["timber"] = new(0x8C6440, 0x74502F, .5f, 5),
        ["limestone"] = new(0xDCD2BC, 0xC6BBA3, 2, 3, true),
        ["whitewash"] = new(0xF2EBDD, 0xE6DDCC, .5f, 1),
        ["brick"] = new(0xA5604A, 0x8C4F3E, 4, 8, true),
        ["clay"] = new(0xCB8A58, 0xBB7A4B, .5f, 1),
        ["sandstone"] = new(0xD29A6A, 0xBB7F54, 2, 3, true),
        // beside them
        ["gravel"] = new(0xA6967A, 0x978870, 3, 1),
        ["pale gravel"] = new(0xCBBFA2, 0xBDB194, 3, 1),
        ["red gravel"] = new(0xBE8558, 0xAE774D, 3, 1),
        // on top of pavements
        ["oil"] = new(0x2A2826, 0, Grain: Grain.Stain),
        ["rust"] = new(0x7A4A2C, 0, Grain: Grain.Stain),
        ["sand"] = new(0xD8AE7C, 0, Grain: Grain.Stain),
        ["crack"] = new(0x3A3835, 0, Grain: Grain.Crack),
        // belts
        ["belt"] = new(0xE3A32E, 0xE3A32E),
        // cliffs
        ["soil"] = new(0x7E9450, 0, Grain: Grain.Soil),
        ["granite rock"] = new(0x767882, 0xA4A4A2, Grain: Grain.Rock, Rock: new(3.2f, 2.5f, 1.3f, .6f)),
        ["limestone rock"] = new(0x8E8C87, 0xC2BFB7, Grain: Grain.Rock, Rock: new(2, 1, .7f, .72f)),
        ["loam"] = new(0x7A6549, 0x9A8460, Grain: Grain.Rock, Rock: new(1.5f, .45f, .25f, 2)),
        ["red rock"] = new(0xA85C3C, 0xD4976A, Grain: Grain.Rock, Rock: new(3, 1.1f, .8f, .80f)),
        ["granite rubble"] = new(0x96928B, 0x827E78, 4, 2, true),
        ["limestone rubble"] = new(0xCBBFA6, 0xB5A98F, 4, 2, true),
        ["loam rubble"] = new(0x87835A, 0x7D7450, 4, 2, true),
        ["red rubble"] = new(0xB96E45, 0xA55F3B, 4, 2, true),
    };

    /// What a generator's surface is made of that has none yet.
    static readonly Material none = new(0xB4B0AA, 0xB4B0AA);

    public static IEnumerable<string> Names => all.Keys;
    public static Material Get(string name) => all.GetValueOrDefault(name, none);

    public Vector3 Tone(int column, int row) => Blend.Mix(Blend.Hex(Colour), Blend.Hex(Other), Noise.Dice(column, row, 7));
}
