namespace Roadmirth.World;

/// What decks walls: beams in gables, cut stone at corners, painted boards, a coloured foot.
enum Trim { Timber, Stone, Boards, Paint }

/// How people build in a region. Bloom: what climbs up their walls. Flags: what they pave with.
sealed record HouseStyle(uint[] Walls, uint[] Gables, uint[] Shutters, float Pitch, float Overhang, bool IsFlat, uint Beam, uint BeamLight, float Flowers, float Fences, Trim Trim, uint Bloom, uint Flags)
{
    static readonly HouseStyle
        valley = new([0xEFE4CC, 0xF2ECE0, 0xE3C592, 0xE0B79C, 0xCDD3B8, 0xDFD3BE], [0x8C6242, 0x6D4A33, 0], [0x5B7D58, 0x9A4634, 0x5C7385, 0x7A5638], .78f, .75f, false, 0x6D4A33, 0x8C6242, .6f, 1, Trim.Timber, 0xE58AA0, 0x9E9282),
        harbour = new([0xF3EBDC, 0xF0D9B0, 0xEBC0A0, 0xE6A98C, 0xF4E2A8, 0xD8DCC8, 0xDDB8A8], [0], [0x3F7F86, 0x4F6F9A, 0x5B8A62, 0x9A4634], .42f, .45f, false, 0x8A5A3E, 0xB07A50, .45f, .9f, Trim.Stone, 0xD0458E, 0xBAA48A),
        plains = new([0xF2EDE0, 0xE8E0CC, 0xB8483A, 0x7E9C98, 0xE2CF9C, 0xC9D0C0], [0xF2EDE0, 0], [0x3F6F6C, 0x7A3A2E, 0x4F5F6E], .62f, .55f, false, 0xEDE6D6, 0xF4EFE2, .3f, .8f, Trim.Boards, 0xE0604E, 0xAA9A86),
        desert = new([0xD9A274, 0xF0E2CA, 0xDA9482, 0xBF7850, 0xE6B866, 0xA9BFA8], [0], [0x3FA09C, 0x7A4A6A, 0x4A7A9A], 0, .1f, true, 0x7A5238, 0x9A6A48, .2f, .6f, Trim.Paint, 0xE0508A, 0xB89C80);

    public static HouseStyle Of(RegionRecord region) => region.Id switch { "WorldRegion2" => harbour, "WorldRegion3" => plains, "WorldRegion4" => desert, _ => valley };

    public static readonly Vector3 Clay = Hex(0xC0694A);

    /// At the sea all roofs but a few are of clay.
    public Vector3 Roof(string name) => Hex((name, Trim) switch
    {
        ("white", Trim.Stone) => 0xC9794Eu, ("sand", Trim.Stone) => 0xBE6844u, ("red", _) => 0xB4573Cu, ("sand", _) => 0xA9764Fu, ("teal", _) => 0x4F8684u, ("white", _) => 0xDCD6C8u, _ => 0x5E6872u,
    });
}
